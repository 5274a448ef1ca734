#pragma once

#include "ui/Text.h"

// The marquee of a screen: the waiting broadcasts cross its bar one after another, from right to left. The
// bar shows only while they do.
class BroadcastAnimation : public Object {
 public:
  // The view lies in the bar and holds the texts. Both belong to the screen.
  BroadcastAnimation(DrawingBase& viewNode, DrawingBase& bar);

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
