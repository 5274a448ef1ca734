#pragma once

#include <functional>
#include <string>

#include "dialogs/CustomNode.h"
#include "net/HttpModule.h"
#include "ui/EditText.h"

// The identity form that the rules against gaming addiction require. The web API says whether the player is
// an adult. Only that is stored, not his name or number.
class AvoidWallowWindow : public CustomNode {
 public:
  explicit AvoidWallowWindow(std::function<void()> onVerified = {});

 private:
  void onSubmitClick();
  void requestAvoidWallowCallBack(const WebReply& reply);

  std::function<void()> m_onVerified;
  EditText *m_nameEdit, *m_idEdit;
};
