#include "data/GameData.h"

#include "core/GameString.h"

GameData::GameData() {
  GameString::load("strings");
}
