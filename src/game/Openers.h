#pragma once

#include <span>
#include <string_view>

class GameScene;

// Opens one of the windows that no screen opens, for `--open NAME`.
struct Opener {
  // kTable is a table of the lowest level that the player's coins allow. He is not ready there yet.
  enum Place { kLobby, kTable };

  std::string_view name;
  Place place;
  void (*open)(GameScene& screen);
};

std::span<const Opener> openers();
// Throws a UsageError that lists all names if there is no such window.
const Opener& openerNamed(std::string_view name);
