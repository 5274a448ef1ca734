#pragma once

#include <vector>

#include "core/Anim.h"
#include "game/Openers.h"

// Leads a player who has logged in to the place of a window that no screen opens, and opens it there.
class Door : public Object, public Single<Door> {
 public:
  void leadTo(const Opener& opener);
  bool isOnItsWay() const { return bool(m_steps); }
  // What an opener has made for the rest of the game.
  void keep(Own<Object> made) { m_kept.push_back(std::move(made)); }

 private:
  void step(const Opener& opener);
  bool hasComeIn();
  void askForTable();

  std::vector<Own<Object>> m_kept;
  TimerAnim m_steps;
  double m_waited = 0;  // for the last answers
  bool m_hasAskedForTable = false;
};
