#pragma once

#include <deque>

#include "core/Anim.h"
#include "ui/Levels.h"
#include "ui/Text.h"

// The strip at the top of the screen that says short things in one line. It slides in, scrolls a text that is
// too long for it, and slides out; texts that come meanwhile follow one another. It lies over everything:
// what it says is often about the dialog that is open.
class Banner : public Node, public Single<Banner> {
 public:
  static constexpr int kLevel = Levels::kBanner;
  static constexpr double kWidth = 1017, kHeight = 105;
  static constexpr double kDropTime = 800;  // milliseconds until a text stands still

  // A slow one holds each text twice as long.
  explicit Banner(bool slow = false);
  // A text that is the same as the last one waiting is not said twice; one of blanks is not said at all.
  void showMsg(const std::string& text);
  // For a text that is no longer true: it goes at once, and the next one follows.
  void takeBack(const std::string& text);

 private:
  void showNext();
  void scroll(double length);
  void finish();
  void slide(bool down, std::function<void()> then);
  void hold(std::function<void()> then);

  double m_ms;  // how long a text stands still
  std::deque<std::string> m_showTxtList;
  bool m_showing = false;    // from the moment a text slides in until the strip is out of sight
  bool m_isFadeout = false;  // sliding out after the last text
  Text* m_msg;
  TimerAnim m_hold;
};

// The same strip for one text that stays: until the next one or until it is hidden.
class UnautoBanner : public Node, public Single<UnautoBanner> {
 public:
  UnautoBanner();
  void showMsg(const std::string& text);
  void hide() { setVisible(false); }

 private:
  Text* m_msg;
};
