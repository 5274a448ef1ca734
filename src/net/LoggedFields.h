#pragma once

#include "engine/Log.h"
#include "wire/Shown.h"

// Writes what a message holds to the log, a field a line.
inline void logFields(const char* title, const ShownMessage& fields) {
  FwLog(title);
  using Broken = ShownMessage::error_handler_t;
  for (const auto& [name, value] : fields.items())
    FwLog(name + " " + value.dump(-1, ' ', false, Broken::replace));
}
