#pragma once

#include <memory>

#include "core/Framework.h"

class BuiltInHost;
class ErrorWorld;
class Game;

// The program that the engine runs: the game or, after an error, a screen that shows the error and starts a
// new game. The new game keeps only what was saved.
class Entry : public StageProgram {
 public:
  // Throws UsageError for a wrong command-line switch.
  Entry();
  ~Entry() override;

  void load() override;
  void pause() override;
  void resume() override;
  void key(Key key) override;
  void failed(const std::string& text) override;

 private:
  void restart();

  std::unique_ptr<BuiltInHost> m_host;  // nullptr on the desktop
  std::unique_ptr<Game> m_game;
  std::unique_ptr<ErrorWorld> m_error;
  TimerAnim m_restart, m_readAhead;
};
