#pragma once

#include <functional>
#include <string>

#include "pads/TablePad.h"

class RoomScene;

// What the tutorial adds to the table's screen: a bubble with one tip, pointers and tinted tiles. Each tip
// names the key to press, and removes the previous tip with its pointers and tints.
class TeachRoomScene : public Node {
 public:
  // Adds the layer to the table's pad, which owns it.
  static TeachRoomScene* over(RoomScene& room);
  explicit TeachRoomScene(RoomScene& room) : m_room(room) {}

  // Shows a tip, and a pointer at the button of `key`, which still works. `deed` names the key's effect.
  void askForKey(const std::string& tip, TablePad::PadKey key, const std::string& deed);
  void askForKong(const std::string& tip);
  // Shows a tip that takes the keys. OK or a tap calls `next`.
  void explain(const std::string& tip, std::function<void()> next);
  void showEndView(std::function<void()> onClick);

  void pointAtDrawnTile();  // moves the pointer from the button to the drawn tile
  void tintBySuit(LocalSeat seat);
  void clear();

 private:
  Button& exitButton();

  RoomScene& m_room;
  Ref<CustomNode> m_prompt;
};
