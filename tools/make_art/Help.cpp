// The help's examples: hands laid out in tiles.
#include <string>
#include <vector>

#include "Gallery.h"
#include "Ornaments.h"
#include "Tiles.h"

namespace {

constexpr double kTileWidth = 48, kTileHeight = 68, kStep = 48.5, kBetweenSets = 15, kHeight = 74;

// "w123" means the characters 1, 2 and 3; "t" stands for dots and "s" for bamboo. A "!" makes a set shine: it
// has the winning tile.
struct Hand {
  const char* name;
  double left;  // where the tiles begin, below the row's text
  std::vector<std::string> sets;
};

double widthOf(const Hand& hand) {
  double width = hand.left + 4;
  for (const std::string& set : hand.sets)
    width += (set.size() - 1 - set.ends_with('!')) * kStep + kBetweenSets;
  return width;
}

void layOut(Brush& b, const Hand& hand) {
  double x = hand.left + 2;
  for (const std::string& set : hand.sets) {
    const int suit = set[0] == 'w' ? 0 : set[0] == 't' ? 0x10 : 0x20;
    for (const char digit : set.substr(1)) {
      if (digit == '!') continue;
      const Box place{x, 2, kTileWidth, kTileHeight};
      if (set.ends_with('!')) {
        b.glowing(2.5, kGoldLight, [&] {
          b.round({x - 1, 1, kTileWidth + 2, kTileHeight - 1}, 5);
          b.fill(kGoldLight);
        });
      }
      tile(b, place, suit + digit - '0');
      x += kStep;
    }
    x += kBetweenSets;
  }
}

}  // namespace

void hangHelp(Gallery& gallery) {
  constexpr double kAfterFan = 257;  // where the row's text begins, after the type's name and fan
  const Hand hands[] = {
      {"tianhu", kAfterFan, {"w123", "w567", "s234", "s678", "w8", "w8!"}},
      {"dihu", kAfterFan, {"t123", "t456", "t77", "s345", "s78", "s9!"}},
      {"qinglongqidui", kAfterFan, {"s11", "s22", "s3333", "s55", "s77", "s99"}},
      {"longqidui", kAfterFan, {"w22", "w55", "w8888", "t33", "t66", "t77"}},
      {"qingqidui", kAfterFan, {"t11", "t22", "t44", "t55", "t66", "t88", "t99"}},
      {"qingyaojiu", kAfterFan, {"w123", "w123", "w123", "w789", "w99"}},
      {"qingdui", kAfterFan, {"s222", "s444", "s666", "s888", "s99"}},
      {"jiangdui", kAfterFan, {"w222", "w555", "t555", "t888", "t22"}},
      {"qingyise", kAfterFan, {"t123", "t345", "t678", "t999", "t55"}},
      {"daiyaojiu", kAfterFan, {"w123", "w789", "s111", "s789", "s99"}},
      {"qidui", kAfterFan, {"w11", "w44", "w77", "w99", "t22", "t55", "t88"}},
      {"duiduihu", kAfterFan, {"w333", "w777", "t111", "t666", "t99"}},
      {"pinghu", kAfterFan, {"w234", "w678", "t111", "t456", "t99"}},
  };
  for (const Hand& hand : hands)
    gallery.hang(std::string("help/") + hand.name + ".png", {widthOf(hand), kHeight},
                 [hand](Brush& b) { layOut(b, hand); });
}
