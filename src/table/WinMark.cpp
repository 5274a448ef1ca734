#include "table/WinMark.h"

#include "ui/UICreator.h"

namespace {
constexpr double kGap = 4;
}

WinMark::WinMark(const TableSpots& spots, LocalSeat seat, HandState::WinCounter wins, bool isXueLiu) {
  const bool stacked = seat == kSeatLeft || seat == kSeatRight;
  const auto counted = [&](int count) { return isXueLiu ? std::optional(count) : std::nullopt; };
  if (wins.zimo > 0) addFlag("Room/hu2.png", counted(wins.zimo), stacked);
  if (wins.hu > 0) addFlag("Room/hu1.png", counted(wins.hu), stacked);
  const Point spot = spots.huFlagCoor(seat, getSize(), isXueLiu);
  setPos(spot.x, spot.y);
}

void WinMark::addFlag(const char* picture, std::optional<int> count, bool below) {
  constexpr double kSmaller = 8, kCountWidth = 46;
  const Point size = getSize();
  const double gap = getChildren().empty() ? 0 : kGap;
  const Point at = below ? Point{0, size.y + gap} : Point{size.x + gap, 0};
  Image* flag = addChild(UICreator::createImg(picture, at.x, at.y));
  Point own = flag->getSize();
  if (count) {
    flag->setSize(own.x -= kSmaller, own.y -= kSmaller);
    addChild(UICreator::createText("x" + std::to_string(*count), at.x + own.x + 2, at.y, kCountWidth, own.y,
                                   kAlignLeft, 26, 250, 200, 0));
    own.x += kCountWidth;
  }
  setSize(std::max(size.x, at.x + own.x), std::max(size.y, at.y + own.y));
}
