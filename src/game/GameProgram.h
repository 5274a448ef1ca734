#pragma once

#include <memory>

#include "core/Framework.h"

class BuiltInHost;
class ErrorScreen;
class Game;

// The program that the engine runs: the game or, after an error, a screen that shows the error and starts a
// new game. The new game keeps only what was saved.
class GameProgram : public StageProgram {
 public:
  // Throws UsageError for a wrong command-line switch.
  GameProgram();
  ~GameProgram() override;

  void load() override;
  void pause() override;
  void resume() override;
  void key(Key key) override;
  void onError(const std::string& text) override;

 private:
  void restart();

  std::unique_ptr<BuiltInHost> m_host;  // nullptr on the desktop
  std::unique_ptr<Game> m_game;
  std::unique_ptr<ErrorScreen> m_error;
  TimerAnim m_restart, m_readAhead;
};
