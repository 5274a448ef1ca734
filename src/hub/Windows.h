#pragma once

#include <functional>
#include <map>

#include "core/DrawingBase.h"

// Windows that others bring. Whoever has one says here how it opens, for the life of a screen or, without
// one, of the game.
class Windows : public Single<Windows> {
 public:
  enum Id { UserInfo, Settings, Mall, Relief, Recharge };
  using Open = std::function<void(DrawingBase* screen)>;

  void bring(Id window, Open open) { m_windows[window] = std::move(open); }
  // Says something else when nobody has brought it: that it is not there yet, unless the caller knows better.
  void open(Id window, DrawingBase* screen, const std::string& otherwise = "") const;
  static void sayNotYet();

 private:
  std::map<Id, Open> m_windows;
};
