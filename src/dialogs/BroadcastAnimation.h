#pragma once

#include "ui/Text.h"

// The marquee of a screen: the waiting broadcasts cross its bar one after another, from right to left. The
// bar shows only while they do.
class BroadcastAnimation : public Object {
 public:
  struct Look {
    double fontSize;
    double left;  // where in the bar the texts vanish
    double barAlpha;
  };
  static constexpr Look kLobby{24, 60, 0.5}, kRoom{26, 5, 1};

  // The view lies in the bar and holds the texts. Both belong to the screen.
  BroadcastAnimation(DrawingBase& viewNode, DrawingBase& bar, const Look& look = kRoom);

  // From here on broadcasts are shown as they come, until pause().
  void play();
  // What crosses the bar goes on to its end; nothing follows it.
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
