#pragma once

#include <functional>
#include <map>

#include "core/DrawingBase.h"

// Windows that others bring. Whoever has one says here how it opens, for the life of a screen or, without one, of
// the game.
class Windows : public Single<Windows> {
 public:
  enum Id { UserInfo, Settings, Mall, Relief };
  using Open = std::function<void(DrawingBase* screen)>;

  void bring(Id window, Open open) { m_windows[window] = std::move(open); }
  // Says so when nobody has brought it.
  void open(Id window, DrawingBase* screen) const;
  static void sayNotYet();

 private:
  std::map<Id, Open> m_windows;
};
