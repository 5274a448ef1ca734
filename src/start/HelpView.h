#pragma once

#include <array>

#include "dialogs/CustomNode.h"
#include "ui/ScrollView.h"
#include "ui/Text.h"

// The help: how to play, how hands are scored, and two pages of terms, which the television's application
// shows over the screen. Left and right choose a page, up and down scroll it.
class HelpView : public CustomNode {
 public:
  HelpView();

 private:
  struct Tab {
    Button* button;
    Text* notChosen;
    ScrollView* view;
  };

  void onClose() override;
  void addPages();
  void showTab(size_t chosen);
  void showSections(ScrollView& view, const std::string& table);
  void showTerms(ScrollView& view, const char* method, const char* page, int flag);

  DrawingBase* m_layout;
  std::array<Tab, 4> m_tabs;
};
