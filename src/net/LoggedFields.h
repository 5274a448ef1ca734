#pragma once

#include "engine/Log.h"
#include "wire/MessageJson.h"

// Writes a message's fields to the log, one per line.
inline void logFields(const char* title, const MessageJson& fields) {
  FwLog(title);
  using Broken = MessageJson::error_handler_t;
  for (const auto& [name, value] : fields.items())
    FwLog(name + " " + value.dump(-1, ' ', false, Broken::replace));
}
