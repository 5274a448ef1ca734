#pragma once

#include <string>

#include "core/Json.h"

// Reads a table, such as "sounds", from the folder of assets. Throws GameError if it is missing or broken.
JsonNode dataFile(const std::string& name);
