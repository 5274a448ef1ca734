#pragma once

#include "wire/ServerMessages.h"

// What the game server says to a player in the lobby and at a table alike: a line, a notice, or that somebody
// else has come in with his account. False for any other message.
bool hearNotice(const ServerMsg& msg);
