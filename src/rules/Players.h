#pragma once

#include <algorithm>
#include <array>

#include "rules/SingleGamePlayer.h"

namespace rules {

/// The four seats of a table, counted from 1 in playing order.
class Players {
 public:
  explicit Players(const std::array<Profile, 4>& profiles) {
    for (int seat = 1; seat <= 4; ++seat) {
      (*this)[seat].seatid = seat;
      (*this)[seat].profile = profiles[seat - 1];
    }
  }

  SingleGamePlayer& operator[](int seat) { return players[seat - 1]; }
  const SingleGamePlayer& operator[](int seat) const { return players[seat - 1]; }
  auto begin() { return players.begin(); }
  auto end() { return players.end(); }
  auto begin() const { return players.begin(); }
  auto end() const { return players.end(); }

  int getHuCount() const {
    return static_cast<int>(std::ranges::count(players, true, &SingleGamePlayer::ishu));
  }

 private:
  std::array<SingleGamePlayer, 4> players;
};

}  // namespace rules
