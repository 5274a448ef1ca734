#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "core/Json.h"
#include "data/GameConfig.h"

// Texts that the screens show, and functions that format and split texts.

// Returns a text of assets/strings.json by its key. Throws GameError for an unknown key.
std::string PromptMessage(const std::string& key);

// Returns a JSON file of assets/view, such as "CreatingViewUsingData". Throws GameError if there is none.
const JsonNode& viewData(const std::string& name);
// Returns a word that many views share, such as "coinStr". Throws GameError for an unknown key.
std::string commonWord(const char* key);

// "+0", "+1200", "-300".
std::string signedMoney(Coins money);

std::string publ_trim(const std::string& text);
// True for a text of digits only, and for an empty one.
bool isDigits(const std::string& text);
// Keeps empty pieces: "a:b:" has three.
std::vector<std::string> publ_stringSplit(const std::string& text, char separator);

// Cuts a text to a width in columns. A Chinese character takes two, so the result may be one wider. ".."
// marks the cut unless dots is false.
std::string stringFormatWithString(const std::string& text, int width, bool dots = true);
// The width in columns plus one; 0 for an empty text.
int getStringLen(const std::string& text);

// An amount of coins with thousands separators. With `units`, an amount of 7 or 8 digits is written in 万,
// and a longer one in 亿: rounded up to one decimal, or without a decimal if it is whole.
std::string trunNumberIntoThreeOneFormWithInt(std::int64_t value, bool units = false);

// Returns 9 as "0x09" and 21 as "0x15", for the names of tiles' pictures.
std::string toHexByTen(int value);

// `month` is 1 to 12.
int publ_getMaxDaysInMonth(int year, int month);

// An object's members whose names are numbers, in ascending order.
std::map<int, JsonNode> pairsByKeys(const JsonNode& node);
