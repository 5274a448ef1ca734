#pragma once

#include <string>

#include "pads/TablePad.h"
#include "tiles/MahjongManager.h"

// The felt with tiles and a pad on it, and stand-ins for the avatars and the clock, which they must leave
// free.
class TableSketch : public Node {
 public:
  TableSketch();
  // One line of a file; scenes.txt tells the words. What is not understood is a UsageError.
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
