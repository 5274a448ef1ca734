#pragma once

#include <optional>
#include <string>

// Display texts by key, from a table for the device's language.
class GameString {
 public:
  // Reads "NAME_LANGUAGE" or, when there is none, "NAME". Without either: GameError.
  static void load(const std::string& name, const std::string& language = "");
  static std::optional<std::string> get(const std::string& key);

  // Every platform here shows UTF-8.
  static std::string convert2Platform(std::string text) { return text; }
  // From a code page such as "gbk". What is no character there becomes U+FFFD; an unknown page is a
  // GameError.
  static std::string convert2UTF8(std::string text, const std::string& sourceCode = "utf-8");
};

// A comma before every three digits of the number with which the text begins.
std::string withCommas(std::string text);
