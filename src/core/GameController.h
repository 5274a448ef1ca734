#pragma once

#include "core/GameScene.h"
#include "core/StateMachine.h"

class GameState;

// A screen's logic. It owns the scene, and the two call each other by numbered commands.
class GameController : public Object {
 public:
  explicit GameController(GameState& state) : m_state(state) {}

  template <class... Args>
  bool handleCmd(Command<Args...> command, std::type_identity_t<Args>... args) {
    return m_cmds.call(command, args...) || noSuchCmd();
  }
  bool testCmd(int number) const { return m_cmds.has(number); }
  template <class... Args>
  bool updateView(Command<Args...> command, std::type_identity_t<Args>... args) {
    return m_view && m_view->handleCmd(command, args...);
  }

  virtual void run();
  virtual void resume();
  virtual void pause();
  virtual void stop();
  GameScene* view() const { return m_view.get(); }
  GameState& state() const { return m_state; }
  // False once a change to another screen has begun. A button's click follows its key press a moment later:
  // if the server has sent the player to a table meanwhile, the click must not take him elsewhere.
  bool isCurrent() const;

 protected:
  void onClose() override { m_view.reset(); }
  // Creates the scene. The derived controller calls this in its constructor.
  template <class Scene, class... Args>
  Scene* makeView(const LayoutNode& layout, Args&&... args) {
    auto view = make<Scene>(layout, *this, std::forward<Args>(args)...);
    Scene* made = view.get();
    m_view = std::move(view);
    return made;
  }

  CommandTable m_cmds;
  GameState& m_state;
  Own<GameScene> m_view;

 private:
  static bool noSuchCmd();
};

// A state with a screen. A derived state makes its controller in load().
class GameState : public State {
 public:
  virtual GameController* getController() { return m_controller.get(); }

  void run() override;
  void resume() override;
  void pause() override;
  void stop() override;

  // The back key calls and removes the last function pushed. If none is left, it calls gobackLastState().
  void pushStateStack(const Object* owner, std::function<void()> func) {
    m_stateStack.push_back({owner, std::move(func)});
  }
  void popStateStack();
  void popState();
  virtual void gobackLastState();
  virtual void onBack() { popState(); }

  static void changeState(int state) { StateMachine::getInstance().changeState(state); }

 protected:
  void onClose() override;

  Own<GameController> m_controller;

 private:
  std::vector<Handler<void()>> m_stateStack;
};

template <class... Args>
bool GameScene::requestCtrlCmd(Command<Args...> command, std::type_identity_t<Args>... args) {
  return m_controller && m_controller->handleCmd(command, args...);
}
