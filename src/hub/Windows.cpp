#include "hub/Windows.h"

#include "hub/Neighbours.h"

void Windows::open(Id window, DrawingBase* screen) const {
  const auto brought = m_windows.find(window);
  if (brought != m_windows.end()) return brought->second(screen);
  sayNotYet();
}

void Windows::sayNotYet() {
  showMsg("这个功能还没有开放，敬请期待！");
}
