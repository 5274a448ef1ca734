#pragma once

#include "wire/ServerMessages.h"

// Handles messages that the game server sends both in the lobby and at a table: a line of text, a notice, or
// a login to the player's account elsewhere. False for any other message.
bool handleNotice(const ServerMsg& msg);
