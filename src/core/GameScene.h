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

  // A control by its names from the layout's root down, such as "coin/coin_text". One that the layout lacks
  // is a GameError.
  template <class T = DrawingBase>
  T* control(std::string_view path) const {
    return m_root->need<T>(path);
  }

  // Binds the main event of a control, by its kind: a button's click, a slider's change.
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
  DrawingBase* m_root = nullptr;  // of the layout

 private:
  static bool noSuchCmd();
};

// A screen's view. It shows while its state runs and takes fingers while it is resumed.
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
