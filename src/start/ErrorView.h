#pragma once

#include "focus/TVFocusList.h"

// What a player sees when the game has failed: what went wrong, and a button that starts anew.
class ErrorView : public Object {
 public:
  ErrorView(const std::string& text, std::function<void()> restart);

 private:
  void onClose() override;

  Own<DrawingBase> m_errorScene;
  Own<TVFocusList> m_errorLists;
};
