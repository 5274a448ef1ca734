#pragma once

#include <variant>

#include "wire/SettlementMessages.h"
#include "wire/TableMessages.h"

namespace rules {

// The server messages that the single-player table sends.
using ServerRecord =
    std::variant<server::LoginRoomSuccess, server::LevelAndName, server::ReadyStart, server::DealCard,
                 server::GrabCard, server::CurrentPlayer, server::OutCard, server::TakeOperation,
                 server::GfxyToTable, server::OperationHint, server::HuToTableRecord, server::StopRoundRecord,
                 server::UserAi, server::UserChat, server::SendFace>;

}  // namespace rules
