#pragma once

#include <deque>

#include "core/Anim.h"
#include "ui/Levels.h"
#include "ui/Text.h"

// The strip at the top of the screen that shows short messages, one after another. It slides in, scrolls a
// text that is too long for it, and slides out after the last one. It covers every popup, since a message is
// often about the one that is open.
class Banner : public Node, public Single<Banner> {
 public:
  static constexpr int kLevel = Levels::kBanner;
  static constexpr double kWidth = 1017, kHeight = 105;
  static constexpr double kDropTime = 800;  // milliseconds that the strip takes to slide in

  // In a slow banner, each text stands still twice as long.
  explicit Banner(bool slow = false);
  // Ignores a blank text, and one that equals the last text in the queue.
  void showMsg(const std::string& text);
  // Removes a text that is no longer true, even while it shows.
  void removeMsg(const std::string& text);

 private:
  void showNext();
  void scroll(double length);
  void finish();
  void slide(bool down, std::function<void()> then);
  void hold(std::function<void()> then);

  double m_holdTime;  // milliseconds
  std::deque<std::string> m_showTxtList;
  bool m_showing = false;    // true until the strip is out of sight again
  bool m_isFadeout = false;  // sliding out after the last text
  Text* m_msg;
  TimerAnim m_hold;
};

// A banner that does not move: a text stays until the next one or until hide().
class UnautoBanner : public Node, public Single<UnautoBanner> {
 public:
  UnautoBanner();
  void showMsg(const std::string& text);
  void hide() { setVisible(false); }

 private:
  Text* m_msg;
};
