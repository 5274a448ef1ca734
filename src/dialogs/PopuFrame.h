#pragma once

#include "dialogs/SlidingWindow.h"
#include "ui/Levels.h"

class ScrollableNode;

// Optional settings of a dialog.
struct DialogOptions {
  DrawingBase* node = nullptr;            // the dialog closes with this node; nullptr: with the game
  bool isConfirm = false;                 // only an OK button, no Cancel
  std::optional<bool> isBigContent{};     // nullopt: notices are small, dialogs big
  std::string confirmStr{}, cancelStr{};  // empty: "确   定" and "取   消"
  int level = Levels::kQuestion;          // raise it to ask above a higher popup
  bool comesUnasked = false;              // see CustomNode::requirePause
};

// The standard dialog: a title, a text or other content, and its buttons. The highlight starts on the
// first field of the content, or else on OK. A notice has only the close button.
//
// OK and Cancel call their callbacks, which must hide the dialog; without a callback they close it. The close
// button and the back key close it without calling either. Hiding closes the dialog for good, so keep a Ref.
class PopuFrame : public SlidingWindow {
 public:
  // Each shows a dialog. An empty title becomes "提 示". If contentView is nullptr, nothing is shown.
  static PopuFrame* showCustomAlertView(const std::string& title, const std::string& infoStr,
                                        const DialogOptions& options = {});
  static PopuFrame* showNormalDialog(const std::string& title, const std::string& infoStr,
                                     const DialogOptions& options = {});
  static PopuFrame* showCustomDialog(const std::string& title, Own<DrawingBase> contentView,
                                     const DialogOptions& options = {});

  enum Kind { Notice, OkDialog, CancelOkDialog };
  PopuFrame(Kind kind, const std::string& title, const DialogOptions& options);

  void setConfirmCallback(const Object* owner, std::function<void()> func) {
    m_confirm = {owner, std::move(func)};
  }
  void setCancelCallback(const Object* owner, std::function<void()> func) {
    m_cancel = {owner, std::move(func)};
  }
  void setTitle(const std::string& title);
  void setHideCloseBtn();
  // Ignores taps at the sides of a wide screen. Without this call, such a tap closes the dialog.
  void setNotOnClickFeeling() { swallowTouches(*cover); }

 private:
  void setContent(Own<DrawingBase> node);
  void setContentText(const std::string& text);
  Button* showButton(const std::string& name, const std::string& label, const Handler<void()>& listener);
  // Links the buttons for the remote. Arrows also turn the pages of content that is too long.
  void linkButtons(ScrollableNode& content);

  Kind m_kind;
  Handler<void()> m_confirm, m_cancel;
  Button *m_closeBtn, *m_confirmBtn = nullptr, *m_cancelBtn = nullptr;
};
