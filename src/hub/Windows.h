#pragma once

#include <functional>
#include <map>

#include "core/DrawingBase.h"

// Windows that others bring. Whoever has one says here how it opens, for the life of a screen or, without
// one, of the game.
class Windows : public Single<Windows> {
 public:
  enum Id { UserInfo, Settings, Mall };
  using Open = std::function<void(DrawingBase* screen)>;

  void bring(Id window, Open open) { m_windows[window] = std::move(open); }
  // When nobody has brought it, says that it is not there yet.
  void open(Id window, DrawingBase* screen) const;
  static void sayNotYet();

 private:
  std::map<Id, Open> m_windows;
};
