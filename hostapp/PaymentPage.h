#pragma once

#include <functional>
#include <string>

#include "engine/Input.h"
#include "focus/Highlight.h"
#include "focus/RemotePress.h"
#include "ui/Button.h"

// The television's own page over whatever the game shows. It asks before money is spent: "取消" is lit.
//
// Keys come here before the game hears of them, and fingers end here. What was meant for what was there
// before does nothing: a key that is still held, an arrow before a picture has shown the page, and, for a
// moment, OK and fingers; an arrow that has moved the highlight ends that moment.
class PaymentPage : public Node {
 public:
  struct Look {
    std::string title, what, price, note;
    bool canPay = true;  // without it there is only a way back
  };

  // The answer comes once, and may end the page.
  PaymentPage(const Look& look, std::function<void(bool pays)> answered);

  void key(Key key);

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
  Ref<DrawingBase> m_litBelow;  // in the game
  double m_shownAt;
  long m_madeIn;  // a frame
  bool m_hasMoved = false;
};
