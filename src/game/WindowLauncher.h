#pragma once

#include <vector>

#include "core/Anim.h"
#include "game/Openers.h"

// For `--open`: goes to the lobby or to a table after the login, and opens the window there.
class WindowLauncher : public Object, public Single<WindowLauncher> {
 public:
  void launch(const Opener& opener);
  bool isLaunching() const { return bool(m_steps); }
  // Keeps an opener's object until the game ends.
  void keep(Own<Object> made) { m_kept.push_back(std::move(made)); }

 private:
  void step(const Opener& opener);
  bool pollLogin();
  void askForTable();

  std::vector<Own<Object>> m_kept;
  TimerAnim m_steps;
  double m_waited = 0;  // milliseconds, for the answers after the login
  bool m_hasAskedForTable = false;
};
