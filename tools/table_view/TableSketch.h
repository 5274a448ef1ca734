#pragma once

#include <string>

#include "pads/TablePad.h"
#include "tiles/MahjongManager.h"

// Shows tiles and a pad on the table. The avatars and the clock are only pictures, to see whether the
// tiles or the pad would cover them.
class TableSketch : public Node {
 public:
  TableSketch();
  // Carries out one line of a scene file, as scenes.txt explains. Throws a UsageError for an invalid line.
  void follow(const std::string& line);

 private:
  class Words;
  void clear();
  void markAddFan(CardValue tile);
  void lay(const std::string& what, Words& words);
  void enterPad(Words& words);

  Ref<MahjongManager> m_tiles;
  Ref<TablePad> m_pad;
};
