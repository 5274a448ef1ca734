#include "wire/Commands.h"

#include <cstdio>

std::string commandName(int command) {
  switch (command) {
#define COMMAND(name, number) \
  case number:                \
    return #name;
#include "wire/commands.inc"
#undef COMMAND
  }
  return commandNumber(command);
}

std::string commandNumber(int command) {
  char number[16];
  std::snprintf(number, sizeof number, "0x%03x", static_cast<unsigned>(command));
  return number;
}
