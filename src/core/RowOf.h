#pragma once

#include <algorithm>
#include <filesystem>
#include <iterator>
#include <source_location>

#include "engine/Log.h"

// Returns the row of a table whose column holds the key. If there is none, it throws a GameError with
// nameOf(key) and the caller's line in the code.
template <class Rows, class Column, class Key>
const auto& rowOf(const Rows& rows, Column column, Key key,
                  const std::source_location& place = std::source_location::current()) {
  const auto found = std::ranges::find(rows, key, column);
  if (found != std::end(rows)) return *found;
  throw GameError(std::filesystem::path(place.file_name()).filename().string() + ":" +
                  std::to_string(place.line()) + " has no row for " + nameOf(key));
}
