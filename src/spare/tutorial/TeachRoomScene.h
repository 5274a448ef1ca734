#pragma once

#include <functional>
#include <string>

#include "pads/TablePad.h"

class RoomScene;

// What the tutorial adds to the table's screen: a bubble with one tip, pointers and tints. Each tip takes the
// place of all that was there before, and says which key leads on.
class TeachRoomScene : public Node {
 public:
  // It lies on the table's pad, and ends with it.
  static TeachRoomScene* over(RoomScene& room);
  explicit TeachRoomScene(RoomScene& room) : m_room(room) {}

  // The pad keeps the keys, and a pointer shows the one that does the deed.
  void askForKey(const std::string& tip, TablePad::PadKey key, const std::string& deed);
  void askForKong(const std::string& tip);
  // The tip has the keys, and waits for OK or a tap.
  void explain(const std::string& tip, std::function<void()> next);
  void showEndView(std::function<void()> onClick);

  void pointAtDrawnTile();  // instead of at the key
  void tintBySuit(LocalSeat seat);
  void clear();

 private:
  Button& exitButton();

  RoomScene& m_room;
  Ref<CustomNode> m_prompt;
};
