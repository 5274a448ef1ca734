#pragma once

#include "core/Json.h"
#include "dialogs/CustomNode.h"

// One coin activity, over the table, and a button that buys what the player still lacks for it. It is an
// empty frame until it has its record, and is made anew each time.
class RoomActivity : public CustomNode {
 public:
  RoomActivity();

  // Asks for the record, behind a wait. Without one the popup ends.
  void requestInfo();
  void updateInfo(const JsonNode& record);
  void hide() override;

 private:
  void showProgress(double rate);
  void buy(double lacking);

  DrawingBase* m_baseNode;
};
