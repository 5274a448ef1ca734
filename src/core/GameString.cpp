/*
 * Keeps one table of texts for the whole program, converts text to UTF-8 with iconv and groups
 * digits. load() adds to the table, so a later file replaces equal keys and leaves the others.
 */
#include "core/GameString.h"

#include <iconv.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <map>

#include "core/Json.h"
#include "core/System.h"
#include "engine/App.h"
#include "engine/Files.h"
#include "engine/Log.h"

namespace {
std::map<std::string, std::string>& texts() {
  static std::map<std::string, std::string> table;
  return table;
}
}  // namespace

void GameString::load(const std::string& name, const std::string& language) {
  const std::string stem = App::getInstance().options().share + "/" + name;
  auto file = readFile(stem + "_" + (language.empty() ? System::getLanguage() : language) + ".json");
  if (!file) file = readFile(stem + ".json");
  if (!file) throw GameError("load string file failed, not default string file exist");
  json::decode_node(*file).each(
      [](const std::string& key, const JsonNode& text) { texts()[key] = text.text().value_or(""); });
}

std::optional<std::string> GameString::get(const std::string& key) {
  const auto found = texts().find(key);
  return found == texts().end() ? std::nullopt : std::optional(found->second);
}

std::string GameString::convert2UTF8(std::string text, const std::string& sourceCode) {
  if (sourceCode == "utf-8") return text;
  const iconv_t converter = iconv_open("utf-8", sourceCode.c_str());
  if (converter == iconv_t(-1)) throw GameError("no such code page: " + sourceCode);
  std::string converted;
  char* from = text.data();
  for (size_t left = text.size(); left > 0;) {
    std::array<char, 256> piece;
    char* to = piece.data();
    size_t room = piece.size();
    // E2BIG only means that the piece is full; the loop goes on with the rest. Any other error
    // stops at a byte that can't be converted, which is replaced and skipped so that the loop
    // ends.
    const bool broken = iconv(converter, &from, &left, &to, &room) == size_t(-1) && errno != E2BIG;
    converted.append(piece.data(), to);
    if (broken) converted += "\uFFFD", ++from, --left;
  }
  iconv_close(converter);
  return converted;
}

std::string withCommas(std::string text) {
  const size_t digits = std::min(text.find_first_not_of("0123456789"), text.size());
  // Works from the right, so that the positions still to come stay valid: 1234567 gets a comma at
  // 4, then at 1. Text without a leading digit gives 0 and stays unchanged.
  for (size_t at = digits; at > 3; at -= 3) text.insert(at - 3, ",");
  return text;
}
