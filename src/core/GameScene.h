#pragma once

#include <string>
#include <string_view>

#include "core/Command.h"
#include "core/DrawingBase.h"
#include "core/LayoutNode.h"

class GameController;

// A view built from a layout.
class GameLayer : public Node {
 public:
  explicit GameLayer(const LayoutNode& layout);

  // Returns the control at a path of names below the layout's root, such as "coin/coin_text". Throws a
  // GameError if the layout has none.
  template <class T = DrawingBase>
  T* control(std::string_view path) const {
    return m_root->need<T>(path);
  }

  // Binds a control's main event: a button's click, a slider's change.
  void bind(std::string_view path, std::function<void()> func) {
    control(path)->setOnAction(this, std::move(func));
  }

  template <class... Args>
  bool handleCmd(Command<Args...> command, std::type_identity_t<Args>... args) {
    return m_cmds.call(command, args...) || noSuchCmd();
  }
  bool testCmd(int number) const { return m_cmds.has(number); }

 protected:
  CommandTable m_cmds;
  DrawingBase* m_root = nullptr;  // the root drawing of the layout

 private:
  static bool noSuchCmd();
};

// A screen's view. It is visible while its state runs, and takes touches while the state is resumed.
class GameScene : public GameLayer {
 public:
  GameScene(const LayoutNode& layout, GameController& controller);

  template <class... Args>
  bool requestCtrlCmd(Command<Args...> command, std::type_identity_t<Args>... args);

  virtual void run();
  virtual void resume();
  virtual void pause();
  virtual void stop();

 protected:
  void onClose() override;

  GameController* m_controller;
};
