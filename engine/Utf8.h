#pragma once

#include <string>
#include <string_view>
#include <vector>

// The next character of a text and its length in bytes. Each invalid byte gives U+FFFD.
struct Utf8Char {
  char32_t code = 0;
  size_t bytes = 1;
};
Utf8Char utf8At(std::string_view text, size_t at);

// Splits a text into its characters.
std::vector<std::string_view> utf8Split(std::string_view text);
