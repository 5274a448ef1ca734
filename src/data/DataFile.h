#pragma once

#include <string>

#include "core/Json.h"

// Reads a JSON file of the assets, such as "sounds". Throws GameError if it is missing or broken.
JsonNode dataFile(const std::string& name);
