#pragma once

#include <functional>
#include <string>

#include "engine/Input.h"
#include "focus/Highlight.h"
#include "focus/RemotePress.h"
#include "ui/Button.h"

// The television's own page over the game, about a payment. "取消" or "返回" is highlighted first.
//
// It gets keys and touches in place of the game. Input that was meant for the game is ignored:
// a held key, an arrow before the page has been drawn, and for a moment OK and touches. OK works at once
// after an arrow has moved the highlight.
class PaymentPage : public Node {
 public:
  struct Look {
    std::string title, what, price, note;
    bool canPay = true;  // false: only a button to return
  };

  // `answered` is called at most once, and may close the page.
  PaymentPage(const Look& look, std::function<void(bool pays)> answered);

  // `isRepeat`: the same key came just before, perhaps to the game. Such an OK is ignored: somebody who keeps
  // pressing OK must not cancel his order.
  void key(Key key, bool isRepeat);

 protected:
  void onClose() override;

 private:
  Button* showButton(const std::string& name, const std::string& label, bool pays);
  void light(Button* button);
  void press(Button& button);
  bool isNew() const;
  bool wasShown() const;

  std::function<void(bool)> m_answered;
  DrawingBase* m_window;
  Button *m_cancel, *m_pay = nullptr, *m_lit = nullptr;
  Highlight m_highlight;
  RemotePress m_press;
  Ref<DrawingBase> m_litBelow;  // the game's highlighted drawing
  double m_shownAt;
  long m_madeIn;  // the frame in which the page was made
  bool m_hasMoved = false;
};
