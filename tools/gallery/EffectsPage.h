#pragma once

#include "effects/PreloadedPictures.h"
#include "effects/RoomCoor.h"
#include "focus/TVFocusList.h"
#include "ui/Text.h"

// A mahjong table with a button for each kind of effect. Each press shows the next effect of that kind.
class EffectsPage : public Node {
 public:
  EffectsPage();

 private:
  // Plays the effect of this number in the layer and returns its name.
  using Show = std::string (*)(DrawingBase& layer, int number);
  Button* addKind(const std::string& title, int count, Show show);

  RoomCoor m_spots;
  EventSheets m_eventSheets;
  ResultSheets m_resultSheets;
  Node* m_layer;
  Text* m_said;
  int m_kinds = 0;
  Own<TVFocusList> m_lists;
};
