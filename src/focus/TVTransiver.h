#pragma once

#include "focus/TVFocusList.h"

// The remote's highlight. It is on one visible, live widget of the active list, whatever happens to the widgets
// around it; Stage::focused() tells which.
class TVTransiver : public Object, public Single<TVTransiver> {
 public:
  TVTransiver();

  // Gives a list the remote and lights its default widget.
  void setCurrentDefaultLists(TVFocusList* focusList);
  // Takes the highlight away. Keys only sound until a list gets the remote.
  void removeCurrentDefaultLists();
  // Called when the active list has closed without being withdrawn: another one should get the remote.
  void setEventListLost(const Object* owner, std::function<void()> func);

  void moveLeft();
  void moveRight();
  void moveUp();
  void moveDown();
  // OK: pressed, then released. The widget that was pressed is clicked 100 ms after the release.
  void onKeyClick(bool isPressed);
};
