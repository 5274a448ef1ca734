#include "data/GameData.h"

#include "core/GameString.h"
#include "data/DataFile.h"

GameData::GameData() {
  GameString::load("strings");
  dataFile("billing")["mobileCollide"].each([this](const std::string& price, const JsonNode& code) {
    constants.mobileCollide[price] = code.text().value_or("");
  });
}
