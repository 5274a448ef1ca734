#pragma once

#include <algorithm>
#include <array>

#include "rules/SingleGamePlayer.h"

namespace rules {

// The number of a seat in the single-player table's messages, both as seat id and as user id.
constexpr int idOf(int seat) {
  return seat + 1;
}

// The four seats of a table, in playing order.
class Players {
 public:
  explicit Players(const std::array<Profile, 4>& profiles) {
    for (int seat = 0; seat < 4; ++seat) {
      m_players[seat].seatid = seat;
      m_players[seat].profile = profiles[seat];
    }
  }

  SingleGamePlayer& operator[](int seat) { return m_players[seat]; }
  const SingleGamePlayer& operator[](int seat) const { return m_players[seat]; }
  auto begin() { return m_players.begin(); }
  auto end() { return m_players.end(); }
  auto begin() const { return m_players.begin(); }
  auto end() const { return m_players.end(); }

  int getHuCount() const { return int(std::ranges::count(m_players, true, &SingleGamePlayer::ishu)); }

 private:
  std::array<SingleGamePlayer, 4> m_players;
};

}  // namespace rules
