#pragma once

#include <string>

#include "rules/ServerRecord.h"
#include "rules/SingleGameServer.h"

// Returns the record as a line of JSON, or an empty text for logins, the table's details, chat and faces.
std::string lineOf(rules::Millis at, const rules::ServerRecord& record);
