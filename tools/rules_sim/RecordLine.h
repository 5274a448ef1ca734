#pragma once

#include <string>

#include "rules/ServerRecord.h"
#include "rules/SingleGameServer.h"

// The record as a line of JSON. Nothing for a record that is not about the play: login, table, chat
// and faces.
std::string lineOf(rules::Millis at, const rules::ServerRecord& record);
