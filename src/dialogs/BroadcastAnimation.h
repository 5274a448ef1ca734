#pragma once

#include "ui/Text.h"

// The marquee of a screen: broadcasts scroll through its bar from right to left, one after another. The bar
// is hidden while there are none.
class BroadcastAnimation : public Object {
 public:
  struct Look {
    double fontSize;
    double left;  // distance from the bar's left edge at which the texts disappear
    double barAlpha;
  };
  static constexpr Look kLobby{24, 60, 0.5}, kRoom{26, 5, 1};

  // `viewNode` is the part of `bar` that holds the texts. The screen owns both.
  BroadcastAnimation(DrawingBase& viewNode, DrawingBase& bar, const Look& look = kRoom);

  // Shows the waiting broadcasts and later ones as they arrive, until pause().
  void play();
  // Lets a broadcast that is already scrolling finish, and starts no other.
  void pause() { m_paused = true; }

 protected:
  void onClose() override;

 private:
  void onMessages();
  void next();

  Ref<DrawingBase> m_bar;
  Ref<Text> m_textView;
  bool m_paused = true;
};
