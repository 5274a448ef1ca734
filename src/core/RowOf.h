#pragma once

#include <algorithm>
#include <filesystem>
#include <iterator>
#include <source_location>

#include "engine/Log.h"

// The row of a table whose column holds the key. A table without one is a GameError that names the key, by
// its `nameOf`, and the place.
template <class Rows, class Column, class Key>
const auto& rowOf(const Rows& rows, Column column, Key key,
                  const std::source_location& place = std::source_location::current()) {
  const auto found = std::ranges::find(rows, key, column);
  if (found != std::end(rows)) return *found;
  throw GameError(std::filesystem::path(place.file_name()).filename().string() + ":" +
                  std::to_string(place.line()) + " has no row for " + nameOf(key));
}
