#pragma once

#include <functional>
#include <string>

#include "engine/Object.h"

// The television's application that hosts the game: device values, login, payment, downloads. A call is named
// by a key; its arguments and results are in the DictStore's dictionaries.
class Host : public Single<Host> {
 public:
  virtual ~Host() = default;

  // Immediate answers are in the dictionary when this returns. onReply is called when a late one arrives.
  virtual void call(const std::string& key) = 0;

  // Called once a frame, before the keys are handled.
  virtual void poll() {}

  // Set by the game. Called when a dictionary holds a late answer, an expired time-out or a web answer.
  std::function<void()> onReply, onTimeout, onHttpReply;
};
