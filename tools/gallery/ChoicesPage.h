#pragma once

#include "focus/TVFocusList.h"
#include "ui/Levels.h"
#include "ui/Text.h"

// A page of check boxes, radio buttons, a switch, a pager and a tab view, without links for the arrows.
class ChoicesPage : public Node {
 public:
  ChoicesPage();

 protected:
  void onClose() override;

 private:
  void showChoices();
  void showPager();
  void showTabs();
  void showResult(const std::string& text) { m_result->setText(text); }

  Node* m_wall;
  Text* m_result;
  Own<TVFocusList> m_lists = make<TVFocusList>("Choices", Levels::kWindow);
};
