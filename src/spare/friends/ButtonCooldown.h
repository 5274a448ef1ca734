#pragma once

#include <map>
#include <string>

#include "core/Anim.h"
#include "engine/FrameClock.h"
#include "ui/Button.h"

// A child of a button. begin() disables and darkens the button for a while. The time belongs to an id, not to
// the button: a new button for the same id stays disabled.
class ButtonCooldown : public Node {
 public:
  using Times = std::map<int, double>;  // by id: when the button can be used again
  struct Look {
    std::string light, dark;
    double ms;
  };

  static ButtonCooldown* on(Button& button, Times& times, int id, Look look) {
    return button.addChild(make<ButtonCooldown>(button, times, id, std::move(look)));
  }
  ButtonCooldown(Button& button, Times& times, int id, Look look)
      : m_button(button), m_times(times), m_id(id), m_look(std::move(look)) {
    if (const auto until = times.find(id); until != times.end() && until->second > now())
      disableFor(until->second - now());
  }

  void begin() {
    m_times[m_id] = now() + m_look.ms;
    disableFor(m_look.ms);
  }

  static void showUsable(Button& button, bool isUsable, const std::string& light, const std::string& dark) {
    button.setEnable(isUsable, false);
    button.setFile(isUsable ? light : dark);
  }

 private:
  static double now() { return FrameClock::getInstance().now(); }
  void disableFor(double ms) {
    showUsable(m_button, false, m_look.light, m_look.dark);
    m_end = callAfter(ms, this, [this] { showUsable(m_button, true, m_look.light, m_look.dark); });
  }

  Button& m_button;
  Times& m_times;
  int m_id;
  Look m_look;
  TimerAnim m_end;
};
