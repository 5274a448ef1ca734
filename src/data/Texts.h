#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "core/Json.h"
#include "data/GameConfig.h"

// What is shown and read as text.

// A text of assets/strings.json by its key; a key that is not there is a GameError.
std::string PromptMessage(const std::string& key);

// A table of what screens show, such as "CreatingViewUsingData". One that is not there is a GameError.
const JsonNode& viewData(const std::string& name);
// A word that many views share, such as "coinStr". One that is not there is a GameError.
std::string commonWord(const char* key);

// "+0", "+1200", "-300".
std::string signedMoney(Coins money);

std::string publ_trim(const std::string& text);
// Nothing but digits, or nothing at all.
bool isDigits(const std::string& text);
// Empty pieces stay: a:b: has three.
std::vector<std::string> publ_stringSplit(const std::string& text, char separator);

// Cut to a width in columns; a Chinese character takes two. ".." marks the cut unless dots is false.
std::string stringFormatWithString(const std::string& text, int width, bool dots = true);
// One more than its columns; 0 for an empty text.
int getStringLen(const std::string& text);

// An amount of coins with a comma before every three digits. With units, 7 digits and more are written in 万
// and 9 and more in 亿, with one decimal, rounded up.
std::string trunNumberIntoThreeOneFormWithInt(std::int64_t value, bool units = false);

// "0x09" and "0x15", as pictures of tiles are named.
std::string toHexByTen(int value);

// `month` is 1 to 12.
int publ_getMaxDaysInMonth(int year, int month);

// The members of an object whose names are numbers, in their order.
std::map<int, JsonNode> pairsByKeys(const JsonNode& node);
