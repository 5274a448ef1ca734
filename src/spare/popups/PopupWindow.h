#pragma once

#include <string>
#include <vector>

#include "core/EventDispatcher.h"
#include "dialogs/CustomNode.h"

enum class PopupWindowStyle { NORMAL = 1, POPUP, FADE, TRANSLATE };

class PopupWindow;
// Hides every PopupWindow.
inline const auto kClosePopupWindows = EventDispatcher::getUserEvent<>();
// Sent when a popup has finished its opening animation.
inline const auto kShowPopupWindows = EventDispatcher::getUserEvent<PopupWindow*>();

// A base class for popups: a layout in the middle of the screen that opens and closes in one of four styles.
// It is hidden at first, and only one shows at a time.
class PopupWindow : public CustomNode {
 public:
  static constexpr int s_level = 15;

  explicit PopupWindow(const std::string& layout);

  // Hides this popup if it is showing. Otherwise shows it, and hides every other PopupWindow.
  void show(PopupWindowStyle style, bool withShade = true);
  void hidden(PopupWindowStyle style);
  void show() override { show(PopupWindowStyle::NORMAL); }
  void hide() override { hidden(m_style); }

  // Makes these drawings ignore touches until the popup is hidden again.
  void shieldTouch(const std::vector<DrawingBase*>& drawings);
  // `func` is called with the name of each operation that the player chooses.
  void setDelegate(const Object* owner, std::function<void(const std::string& name)> func) {
    m_delegate = {owner, std::move(func)};
  }

 protected:
  // Calls the delegate, unless the window is closing.
  void execDelegate(const std::string& name);

  DrawingBase* m_root;

 private:
  void animate(PopupWindowStyle style, bool comes, std::function<void()> end);
  void stopAnimation();
  void onHiddenEnd();

  PopupWindowStyle m_style = PopupWindowStyle::NORMAL;
  bool m_isShow = false;
  std::vector<Ref<DrawingBase>> shieldTouchList;
  Handler<void(const std::string&)> m_delegate;
};
