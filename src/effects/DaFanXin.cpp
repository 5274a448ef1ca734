#include "effects/DaFanXin.h"

#include <algorithm>
#include <charconv>

#include "core/System.h"
#include "rules/HandType.h"
#include "ui/Image.h"

namespace {
constexpr const char* kBanner = "accountBg";

// Milliseconds from the start.
constexpr double kGrown = 100, kFlies = 700, kArrives = 1000, kFades = 1050, kEnd = 1550;

// Scales are relative to the size with which the previous swell ended.
struct Swell {
  double begins, ends, from, to;
};
constexpr Swell kSwells[] = {{0, kGrown, 0.3, 1.1},
                             {kGrown, 150, 1, 1.4},
                             {150, 300, 1, 0.8},
                             {kFlies, kArrives, 1, 0.5},
                             {kArrives, kFades, 1, 1.1}};

// Darkens the screen. A plain colour takes less time to draw than a stretched picture.
class Mask : public Node {
  void drawSelf(Canvas& canvas, const Matrix& matrix, double width, double height, const Tint& tint,
                std::optional<int>) override {
    canvas.rectangle(matrix, width, height, tint * Tint{0, 0, 0, 0.5});
  }
};

std::string fileOf(const std::string& name) {
  return "Room/dafanxin/" + name + ".png";
}

const char* bannerOf(int paiType) {
  const auto type = std::ranges::find(rules::kHandTypes, paiType, &rules::HandType::paiType);
  return type == rules::kHandTypes.end() ? nullptr : type->banner;
}
}  // namespace

FrameList DaFanXin::pictures() {
  FrameList all{fileOf(kBanner)};
  for (const rules::HandType& type : rules::kHandTypes)
    if (type.banner) all.push_back(fileOf(type.banner));
  return all;
}

bool DaFanXin::isBig(int paiType) {
  return bannerOf(paiType);
}

int DaFanXin::paiTypeOf(const std::string& paiTypeStr) {
  const char* const end = paiTypeStr.data() + paiTypeStr.size();
  int number = 0;
  if (std::from_chars(paiTypeStr.data(), end, number).ptr == end) return number;

  const auto isChinese = [](unsigned char c) { return c >= 128; };
  const char* const first = std::find_if(paiTypeStr.data(), end, isChinese);
  const std::string_view name(first, std::find_if_not(first, end, isChinese));
  for (const rules::HandType& type : rules::kHandTypes)
    if (name == type.name) return type.paiType;
  return 0;
}

DaFanXin::DaFanXin(int paiType, Point winner) {
  const Point screen{System::getScreenScaleWidth(), System::getScreenScaleHeight()};
  setSize(screen.x, screen.y);
  Mask* darkBg = addChild(make<Mask>());
  darkBg->setFillParent(true, true);
  m_unmask = callAfter(kFlies, this, [darkBg] { darkBg->setVisible(false); });

  Image* textBg = addChild(make<Image>(fileOf(kBanner)));
  textBg->setAlign(kAlignCenter);
  textBg->addChild(make<Image>(fileOf(bannerOf(paiType))))->setPos(68, 114);

  int slot = 0;
  textBg->addPropTransparency(slot++, kAnimNormal, kGrown, 0, 0, 1);
  textBg->addPropTranslate(slot++, kAnimNormal, kArrives - kFlies, kFlies, 0, winner.x - screen.x / 2, 0,
                           winner.y - screen.y / 2);
  for (const auto& [begins, ends, from, to] : kSwells)
    textBg->addPropScale(slot++, kAnimNormal, ends - begins, begins, from, to, from, to, kCenterDrawing);

  addPropTransparency(0, kAnimNormal, kEnd - kFades, kFades, 1, 0)->setEvent(this, [this](int) { close(); });
}
