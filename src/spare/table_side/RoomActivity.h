#pragma once

#include "core/Json.h"
#include "dialogs/CustomNode.h"

// A popup over the table with a coin promotion, and a button that buys what the player still needs for it.
// The popup is empty until the promotion's record has arrived. Once hidden, it cannot be shown again.
class RoomActivity : public CustomNode {
 public:
  RoomActivity();

  // Requests the record and shows a loading popup meanwhile. Closes this window if no record arrives.
  void requestInfo();
  void updateInfo(const JsonNode& record);
  void hide() override;

 private:
  void showProgress(double rate);
  void buy(double lacking);

  DrawingBase* m_baseNode;
};
