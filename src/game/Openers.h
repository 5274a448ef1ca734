#pragma once

#include <span>
#include <string_view>

class GameScene;

// How each window that no screen opens is opened, by `--open NAME`.
struct Opener {
  // The table is one of the first room that the coins allow, and the player is not ready.
  enum Place { kLobby, kTable };

  std::string_view name;
  Place place;
  void (*open)(GameScene& screen);
};

std::span<const Opener> openers();
// Throws a UsageError that lists the names when none has this one.
const Opener& openerNamed(std::string_view name);
