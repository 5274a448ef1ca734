#pragma once

#include <memory>

#include "core/Framework.h"

class BuiltInHost;
class ErrorWorld;
class Game;

// What the engine runs: the game or, after an error, the screen that tells of it and starts a new game. Of
// the one that failed nothing stays but what was saved.
class Entry : public StageProgram {
 public:
  // Throws UsageError when a switch of the game is wrong.
  Entry();
  ~Entry() override;

  void load() override;
  void pause() override;
  void resume() override;
  void key(Key key) override;
  void failed(const std::string& text) override;

 private:
  void restart();

  std::unique_ptr<BuiltInHost> m_host;  // none on the desktop
  std::unique_ptr<Game> m_game;
  std::unique_ptr<ErrorWorld> m_error;
  TimerAnim m_restart, m_readAhead;
};
