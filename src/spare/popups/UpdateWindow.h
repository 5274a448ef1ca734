#pragma once

#include "dialogs/CustomNode.h"
#include "ui/Text.h"

// An update's window that only tells how much has been loaded.
class UpdateWindow : public CustomNode {
 public:
  explicit UpdateWindow(int percent);

  void setProgress(int percent);  // of the bar alone
  void setShowContent(const std::string& text) { m_progressText->setText(text); }
  void deleteSelf() { removeFromSuper(); }

 private:
  Image* m_bar;
  Text* m_progressText;
};
