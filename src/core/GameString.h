#pragma once

#include <optional>
#include <string>

// Display texts by key, from a table for the device's language.
class GameString {
 public:
  // Reads NAME_LANGUAGE.json or, if there is none, NAME.json. Throws a GameError if both are missing.
  static void load(const std::string& name, const std::string& language = "");
  static std::optional<std::string> get(const std::string& key);

  // Changes nothing: every platform here shows UTF-8.
  static std::string convert2Platform(std::string text) { return text; }
  // Converts from a code page such as "gbk". Invalid characters become U+FFFD. Throws a GameError for an
  // unknown code page.
  static std::string convert2UTF8(std::string text, const std::string& sourceCode = "utf-8");
};

// Adds thousands separators to the number at the start of the text: "1,234,567".
std::string withCommas(std::string text);
