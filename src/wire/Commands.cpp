#include "wire/Commands.h"

#include <cstdio>

std::string commandName(int command) {
  switch (command) {
#define COMMAND(name, number) \
  case number:                \
    return #name;
#include "wire/commands.inc"
  }
  return commandNumber(command);
}

std::string commandNumber(int command) {
  char number[16];
  std::snprintf(number, sizeof number, "0x%03x", static_cast<unsigned>(command));
  return number;
}

bool isClientCommand(int command) {
  switch (command) {
#define CLIENT_MESSAGE(name, ...) case name:
#include "wire/commands.inc"
    return true;
  }
  return false;
}

bool isServerCommand(int command) {
  switch (command) {
#define SERVER_MESSAGE(name, ...) case name:
#include "wire/commands.inc"
    return true;
  }
  return false;
}
