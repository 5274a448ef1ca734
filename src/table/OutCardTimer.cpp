#include "table/OutCardTimer.h"

namespace {
constexpr int kPulseSlot = 1;
constexpr int kRedArrowSeconds = 3;
constexpr const char* kArrows[] = {"down", "right", "up", "left"};

std::string arrowPicture(LocalSeat seat, bool isRed) {
  return std::string("Room/timer/") + kArrows[seat] + (isRed ? "R.png" : ".png");
}
}  // namespace

OutCardTimer::OutCardTimer() {
  const Point size = addChild(make<Image>("Room/timer/frame.png"))->getSize();
  setSize(size.x, size.y);
  m_arrow = addChild(make<Image>("Room/timer/down.png"));
  m_arrow->addPropTransparency(kPulseSlot, kAnimLoop, 1000, 0, 1, 0.3);
  m_digits = addChild(make<TwoDigits>());
  hide();
}

void OutCardTimer::show(std::optional<LocalSeat> seat, int seconds) {
  setVisible(true);
  m_curTime = seconds;
  m_ticks = callEvery(1000, this, [this](int) {
    m_curTime = std::max(0, m_curTime - 1);
    showTime();
  });
  showTipAtPlayer(seat);
}

void OutCardTimer::showTipAtPlayer(std::optional<LocalSeat> seat) {
  m_seat = seat;
  showTime();
}

void OutCardTimer::hide() {
  setVisible(false);
  m_ticks.reset();
}

void OutCardTimer::test() {
  setVisible(true);
  for (const LocalSeat seat : kLocalSeats) addChild(make<Image>(arrowPicture(seat, false)));
}

void OutCardTimer::showTime() {
  m_digits->setTimeText(m_curTime);
  m_arrow->setVisible(m_seat.has_value());
  if (m_seat) m_arrow->setFile(arrowPicture(*m_seat, m_curTime <= kRedArrowSeconds));
}
