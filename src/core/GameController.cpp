/*
 * Passes each change of a state's life on to its controller, and from there to the scene, if they
 * exist. Starting steps run the State part first, ending steps run it last. The back key is
 * listened to between resume() and pause(), and by default reaches popState() through onBack().
 */
#include "core/GameController.h"

#include "core/EventDispatcher.h"
#include "engine/Log.h"

bool GameController::noSuchCmd() {
  FwLog("Controller, no such cmd");
  return false;
}

bool GameController::isCurrent() const {
  return StateMachine::getInstance().current() == &m_state;
}

void GameController::run() {
  if (m_view) m_view->run();
}
void GameController::resume() {
  if (m_view) m_view->resume();
}
void GameController::pause() {
  if (m_view) m_view->pause();
}
void GameController::stop() {
  if (m_view) m_view->stop();
}

void GameState::run() {
  State::run();
  if (GameController* controller = getController()) controller->run();
}

void GameState::resume() {
  State::resume();
  EventDispatcher::getInstance().registerEvent(Event::Back, this, &GameState::onBack);
  if (GameController* controller = getController()) controller->resume();
}

void GameState::pause() {
  if (GameController* controller = getController()) controller->pause();
  EventDispatcher::getInstance().unregister(Event::Back, this, &GameState::onBack);
  State::pause();
}

void GameState::stop() {
  if (GameController* controller = getController()) controller->stop();
  State::stop();
}

void GameState::onClose() {
  m_controller.reset();
  State::onClose();
}

void GameState::popStateStack() {
  if (!m_stateStack.empty()) m_stateStack.pop_back();
}

void GameState::popState() {
  while (!m_stateStack.empty()) {
    // Copied and popped before the call, so that the function can push a new handler without
    // losing it. An entry that tests false is dropped and the next one tried.
    const Handler<void()> back = m_stateStack.back();
    m_stateStack.pop_back();
    if (back) return back.call();
  }
  gobackLastState();
}

void GameState::gobackLastState() {
  throw GameError("Sub class must define this function");
}
