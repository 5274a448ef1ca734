#pragma once

#include <string>

#include "dialogs/CustomNode.h"

// Asks for the password of a locked room. The typed text stays in the field while the window is hidden.
class InputPswWindow : public CustomNode {
 public:
  static constexpr int kLongestPassword = 10;  // digits

  InputPswWindow();

  // `func` is called after the window is hidden.
  void setConfirmCallback(const Object* owner, std::function<void(const std::string& password)> func) {
    m_confirm = {owner, std::move(func)};
  }

 private:
  Handler<void(const std::string&)> m_confirm;
};
