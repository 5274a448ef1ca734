#pragma once

#include "dialogs/CustomNode.h"
#include "ui/Text.h"

// Shows how much of an update has been downloaded.
class UpdateWindow : public CustomNode {
 public:
  explicit UpdateWindow(int percent);

  void setProgress(int percent);  // moves the bar, but does not change the text
  void setShowContent(const std::string& text) { m_progressText->setText(text); }
  void deleteSelf() { removeFromSuper(); }

 private:
  Image* m_bar;
  Text* m_progressText;
};
