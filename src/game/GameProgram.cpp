#include "game/GameProgram.h"

#include "core/SceneLoader.h"
#include "core/System.h"
#include "data/HostCalls.h"
#include "engine/Log.h"
#include "engine/Texture.h"
#include "engine/WorkerPool.h"
#include "focus/TVTransiver.h"
#include "game/Game.h"
#include "hostapp/BuiltInHost.h"
#include "hub/FocusStack.h"
#include "start/ErrorView.h"
#include "ui/UIConfig.h"
#include "ui/Widgets.h"

namespace {
constexpr double kAfterFirstPicture = 1000;  // milliseconds
}

// The error screen, with only those objects that its button needs.
class ErrorScreen {
 public:
  ErrorScreen(const std::string& text, std::function<void()> restart)
      : m_view(make<ErrorView>(text, restart)) {}

  void key(Key key) {
    if (key == Key::Back) EventDispatcher::getInstance().dispatch(Event::Back);
    if (key != Key::Ok) return;
    m_highlight.onKeyClick(true);
    m_highlight.onKeyClick(false);
  }

 private:
  Framework m_framework;
  TVTransiver m_highlight;
  FocusStack m_lists;
  Own<ErrorView> m_view;
};

GameProgram::GameProgram() {
  // Start decoding these while the game is being set up: decoding takes half of the time to the first frame.
  TextureStore::getInstance().preload({"Common/hallBg.png", "StartGame/logo.png"});
  if (WorkerPool::getInstance().isAsync())
    m_readAhead = callAfter(kAfterFirstPicture, nullptr, [] { preloadLayouts(), AtlasMaps::readAhead(); });
  registerWidgets();
  UIConfig::current().scrollViewScrollBarWidth = 0;
  if (System::getPlatform() == kPlatformWin32) return;
  const auto& more = App::getInstance().options().switchValues;
  const auto answers = more.find("--host");
  m_host = std::make_unique<BuiltInHost>(answers == more.end() ? "" : answers->second);
}

GameProgram::~GameProgram() = default;

void GameProgram::load() {
  m_game = std::make_unique<Game>(m_host.get());
}

void GameProgram::pause() {
  if (m_game && System::switches().eventPause) m_game->pause();
}

void GameProgram::resume() {
  if (m_game && System::switches().eventResume) m_game->resume();
}

void GameProgram::key(Key key) {
  if (m_game) m_game->key(key);
  if (m_error) m_error->key(key);
}

void GameProgram::onError(const std::string& text) {
  FwLog("error: " + text);
  m_error.reset();
  m_game.reset();
  DeletionQueue::deleteAll();
  HostCall::reportError(text);
  m_error = std::make_unique<ErrorScreen>(text, [this] { restart(); });
}

// Waits for the next frame, since restarting closes the button that calls this function.
void GameProgram::restart() {
  m_restart = callAfter(0, nullptr, [this] {
    m_restart.reset();
    m_error.reset();
    DeletionQueue::deleteAll();
    load();
  });
}
