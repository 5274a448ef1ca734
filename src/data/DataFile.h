#pragma once

#include <string>

#include "core/Json.h"

// A table that stands beside the program, such as "sounds". One that is missing or broken is a GameError.
JsonNode dataFile(const std::string& name);
