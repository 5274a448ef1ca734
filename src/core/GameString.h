#pragma once

#include <optional>
#include <string>

// Display texts by key, from a table for the device's language.
class GameString {
 public:
  // Reads "NAME_LANGUAGE" or, when there is none, "NAME". Without either: GameError.
  static void load(const std::string& name, const std::string& language = "");
  static std::optional<std::string> get(const std::string& key);

  // All texts here are UTF-8 already.
  static const std::string& convert2Platform(const std::string& text) { return text; }
  static const std::string& convert2UTF8(const std::string& text) { return text; }
};
