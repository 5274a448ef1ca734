#pragma once

#include "core/Anim.h"
#include "dialogs/CustomNode.h"
#include "ui/Text.h"

// The loading popup: a spinner, a line of text and a button to cancel. It has the remote, and closes with the
// screen that it was opened for. For a request, askAndWait() shows one.
class Loading : public CustomNode {
 public:
  // Shows the loading popup of the login. Closing the popup does not stop the login. An earlier popup of this
  // kind closes without calling its callback. Without a node, the popup closes with the current screen.
  static Loading* showLoadingAnim(const std::string& title = "", DrawingBase* node = nullptr);
  static void hideLoadingAnim();

  explicit Loading(const std::string& title);
  // `func` is called when the player cancels or, after hideOnLogout(), logs out. Then the popup closes.
  void setCloseActionCallback(const Object* owner, std::function<void()> func) {
    m_cancel = {owner, std::move(func)};
  }
  void setTitle(const std::string& title);
  // Calls the function of setCloseActionCallback() and closes the popup.
  void hide() override;

 private:
  static inline Ref<Loading> instance;

  Text* m_loadingText;
  TimerAnim m_showTimer;
  Handler<void()> m_cancel;
};
