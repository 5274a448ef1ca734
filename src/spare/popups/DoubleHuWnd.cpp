#include "popups/DoubleHuWnd.h"

#include "data/Texts.h"

DoubleHuWnd::DoubleHuWnd() : PopupWindow("doubleHuLayout") {
  swallowTouches(*cover);
  const auto bind = [this](const char* path, const char* operation) {
    m_root->need(path)->setOnAction(this, [this, operation] {
      execDelegate(operation);
      hide();
    });
  };
  bind("huView/huBtn", "onHuBtnClick");
  bind("huView/doubleBtn", "onDoubleBtnClick");
  m_root->need("huView/closeBtn")->setOnAction(this, [this] { hide(); });
}

void DoubleHuWnd::showHuWnd(bool isMyChoice, const HuData& huData) {
  DrawingBase& view = *m_root->need("huView");
  const auto write = [&](const char* path, const std::string& text) { view.need<Text>(path)->setText(text); };
  write("title", "合计  " + std::to_string(huData.fansNum) + "番");
  write("ifHu/huNum", trunNumberIntoThreeOneFormWithInt(huData.ifHuMoney));
  write("ifPass/passNum", trunNumberIntoThreeOneFormWithInt(huData.ifPassMoney));
  write("ifHu/huTips", isMyChoice ? "胡牌       得" : "对方胡牌     输");
  write("ifPass/passTips", isMyChoice ? "加倍   可能得" : "对方加倍   可能输");
  for (const char* name : {"huBtn", "doubleBtn"}) view.need(name)->setVisible(isMyChoice);
  // While the player only waits, a close button holds the highlight and lets a finger close the window.
  for (const char* name : {"tips", "closeBtn"}) view.need(name)->setVisible(!isMyChoice);
  show(PopupWindowStyle::FADE);
}
