#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

#include "core/Command.h"
#include "core/DrawingBase.h"
#include "core/LayoutNode.h"

class GameController;

// A view built from a layout.
class GameLayer : public Node {
 public:
  explicit GameLayer(const LayoutNode& layout);
  const char* className() const override { return "GameLayer"; }

  // A control by its names from the layout's root down, such as "coin/coin_text". Found once; none when the
  // layout has no such control of this kind.
  template <class T = DrawingBase>
  T* control(std::string_view path) {
    return dynamic_cast<T*>(getControl(path));
  }

  // Binds the main event of a control, by its kind: a button's click, a slider's change. A control that the
  // layout lacks is passed over.
  void bind(std::string_view path, std::function<void()> func) {
    if (DrawingBase* found = getControl(path)) found->setOnAction(this, std::move(func));
  }

  template <class... Args>
  bool handleCmd(Command<Args...> command, std::type_identity_t<Args>... args) {
    return m_cmds.call(command, args...) || noSuchCmd();
  }

 protected:
  DrawingBase* getControl(std::string_view path);

  CommandTable m_cmds;
  DrawingBase* m_root = nullptr;  // of the layout

 private:
  static bool noSuchCmd();

  std::unordered_map<std::string, Ref<DrawingBase>> m_controlsMap;
};

// A screen's view. It shows while its state runs and takes fingers while it is resumed.
class GameScene : public GameLayer {
 public:
  GameScene(const LayoutNode& layout, GameController& controller);
  const char* className() const override { return "GameScene"; }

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
