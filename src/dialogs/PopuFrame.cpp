#include "dialogs/PopuFrame.h"

#include "dialogs/DialogButtons.h"
#include "focus/OwnWay.h"
#include "ui/ScrollView.h"
#include "ui/Text.h"
#include "ui/TextView.h"

namespace {
constexpr const char* kContent = "img_win_inner_bg/sv_content";
constexpr double kBesideText = 16;    // for the bar that shows where a long text stands
constexpr double kNoticeGrowth = 70;  // into the room that a dialog's buttons take

PopuFrame::Kind kindOf(const DialogLook& look) {
  return look.isConfirm ? PopuFrame::OkDialog : PopuFrame::CancelOkDialog;
}
}  // namespace

PopuFrame* PopuFrame::showCustomAlertView(const std::string& title, const std::string& infoStr,
                                          const DialogLook& look) {
  PopuFrame* frame = open(make<PopuFrame>(Notice, title, look), look.node);
  frame->setContentText(infoStr);
  frame->show();
  return frame;
}

PopuFrame* PopuFrame::showNormalDialog(const std::string& title, const std::string& infoStr,
                                       const DialogLook& look) {
  PopuFrame* frame = open(make<PopuFrame>(kindOf(look), title, look), look.node);
  frame->setContentText(infoStr);
  frame->show();
  return frame;
}

PopuFrame* PopuFrame::showCustomDialog(const std::string& title, Own<DrawingBase> contentView,
                                       const DialogLook& look) {
  PopuFrame* frame = open(make<PopuFrame>(kindOf(look), title, look), look.node);
  frame->setContent(std::move(contentView));
  frame->show();
  return frame;
}

PopuFrame::PopuFrame(Kind kind, const std::string& title, const DialogLook& look)
    : SlidingWindow(look.isBigContent.value_or(kind != Notice) ? "midPopWindow" : "smallPopWindow",
                    "img_win_bg"),
      m_kind(kind),
      m_closeBtn(bind("btn_close", [this] { popWindowUp(); })) {
  endWhenHidden();
  setLevel(look.level);
  setTitle(title);
  if (kind == Notice) {
    auto& frame = part<Image>("img_win_inner_bg");
    frame.setSize({}, frame.getSize().y + kNoticeGrowth);
    return;
  }
  m_confirmBtn = showButton(kind == OkDialog ? "btn_mid" : "btn_right",
                            look.confirmStr.empty() ? "确   定" : look.confirmStr, m_confirm);
  if (look.comesUnasked) bindBuy(m_confirmBtn->getName(), [this] { m_confirm.call(); });
  if (kind == CancelOkDialog)
    m_cancelBtn = showButton("btn_left", look.cancelStr.empty() ? "取   消" : look.cancelStr, m_cancel);
}

Button* PopuFrame::showButton(const std::string& name, const std::string& label,
                              const Handler<void()>& listener) {
  Button* button = bind(name, [this, &listener] {
    if (listener) return listener.call();
    popWindowUp();
  });
  button->setVisible(true);
  part<Text>(name + "/text_name").setText(label);
  return button;
}

void PopuFrame::setContent(Own<DrawingBase> node) {
  auto& frame = part<ScrollView>(kContent);
  frame.setScrollBarWidth(5);
  frame.keepScrollBar();
  frame.addChild(std::move(node));
  // In a form the remote finds its own way.
  if (const auto fields = usableWidgets(frame); !fields.empty()) return beginAt(*fields.front());
  giveList(frame);
}

void PopuFrame::setContentText(const std::string& text) {
  const double width = part<ScrollView>(kContent).getSize().x - kBesideText;
  setContent(make<TextView>(text, width, 0, kAlignTopLeft, "", 30, 255, 220, 190));
}

void PopuFrame::giveList(ScrollableNode& content) {
  auto lists = make<TVFocusList>("PopupFrame" + std::to_string(getID()), getLevel());
  Button *close = m_closeBtn, *cancel = m_cancelBtn, *ok = m_confirmBtn;
  DrawingBase* pages = content.canScroll() ? &content : nullptr;
  switch (m_kind) {
    case Notice:
      lists->add(closeComponent(1, close, {.up = pages, .down = pages}));
      break;
    case OkDialog:
      lists->add(closeComponent(1, close, {.right = ok, .up = ok, .down = ok}));
      lists->add(pages ? buttonComponent(2, ok, {close, close, pages, pages})
                       : buttonComponent(2, ok, {.up = close, .down = close}));
      break;
    case CancelOkDialog:
      lists->add(closeComponent(1, close, {cancel, ok, ok, ok}));
      lists->add(buttonComponent(2, cancel, {ok, ok, close, close}));
      lists->add(pages ? buttonComponent(3, ok, {cancel, close, pages, pages})
                       : buttonComponent(3, ok, {cancel, cancel, close, close}));
      break;
  }
  lists->defaultObject = ok ? ok : close;
  addTVComponent(std::move(lists));
}

void PopuFrame::setTitle(const std::string& title) {
  part<Text>("view_title/text_title").setText(title.empty() ? "提 示" : title);
}

void PopuFrame::setHideCloseBtn() {
  m_closeBtn->setVisible(false);
  dynamic_cast<Image&>(*m_window).setFile("Common/windowsBg_noClose.png");
}
