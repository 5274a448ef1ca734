#pragma once

#include "focus/TVFocusList.h"

// Shows what went wrong when the game has failed, and a button that starts it anew.
class ErrorView : public Object {
 public:
  ErrorView(const std::string& text, std::function<void()> restart);

 private:
  void onClose() override;

  Own<DrawingBase> m_errorScene;
  Own<TVFocusList> m_errorLists;
};
