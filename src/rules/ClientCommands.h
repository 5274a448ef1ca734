#pragma once

#include <string>
#include <variant>

#include "rules/CardValue.h"

namespace rules {

// What the own player tells the server.

struct ClientReady {};

/// An answer to what was offered; 0 passes.
struct ClientTakeOperation {
  int operatorValue = 0;
  CardValue cardValue = 0;
};

struct ClientOutCard {
  CardValue card = 0;
};

struct ClientRequestAi {
  int type = 0;  // 1 switches auto-play on, anything else off
};

struct ClientUserChat {
  std::string msg;
};

struct ClientSendFace {
  int faceType = 0;
};

using ClientCommand = std::variant<ClientReady, ClientTakeOperation, ClientOutCard, ClientRequestAi,
                                   ClientUserChat, ClientSendFace>;

}  // namespace rules
