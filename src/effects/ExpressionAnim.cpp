#include "effects/ExpressionAnim.h"

#include "effects/Sprite.h"

namespace {
constexpr int kFirstFox = 1, kFirstOrdinary = 101, kFirstVip = 401, kHappyBaby = 65537;
constexpr std::array kFoxFrames{9, 11, 8, 11, 13, 17, 10, 13, 12, 9, 14};
constexpr std::array kVipFrames{10, 4, 6, 12, 14, 8, 8, 20, 12, 24, 8, 6};
constexpr int kOrdinaryFaces = 27;
constexpr Point kOldSize{120, 120};

// The panda has twelve moods, which the faces share.
SpriteConfig::Type moodOf(int number) {
  using namespace SpriteConfig;
  return Type(TYPE_FACE_EMB + number % (TYPE_FACE_KISS - TYPE_FACE_EMB + 1));
}

ExpressionAnim::Face playedOnce(int number, int frames, Point size) {
  return {moodOf(number), frames, 1, (frames - 1) * 150., size};
}

Point vipSize(int number) {
  return {number == 2 ? 350. : 250., number == 0 ? 270. : 250.};
}
}  // namespace

std::optional<ExpressionAnim::Face> ExpressionAnim::faceOf(int faceType) {
  const auto among = [&](int first, size_t count) {
    return faceType >= first && faceType < first + int(count);
  };
  if (among(kFirstFox, kFoxFrames.size()))
    return playedOnce(faceType - kFirstFox, kFoxFrames[faceType - kFirstFox], {165, 165});
  if (among(kFirstVip, kVipFrames.size()))
    return playedOnce(faceType - kFirstVip, kVipFrames[faceType - kFirstVip], vipSize(faceType - kFirstVip));
  if (among(kFirstOrdinary, kOrdinaryFaces))
    return Face{moodOf(faceType - kFirstOrdinary), 8, 2, 1000, kOldSize};
  if (faceType == kHappyBaby) return Face{SpriteConfig::TYPE_FACE_HAPPY, 4, 4, 600, kOldSize};
  return std::nullopt;
}

ExpressionAnim::ExpressionAnim(const Face& face, Point pos) : m_cyclesLeft(face.playCount) {
  setPos(pos.x, pos.y);
  setSize(face.size.x, face.size.y);

  const std::vector<PictureSource> pictures = SpriteConfig::framesOf(face.mood).imgDirs;
  const ResImage first(pictures[0]);
  const double fit = std::min(face.size.x / first.getWidth(), face.size.y / first.getHeight());
  SpriteConfig::Frames frames{{}, face.ms, Point{first.getWidth() * fit, first.getHeight() * fit}};
  for (int i = 0; i < face.imgCount; ++i) frames.imgDirs.push_back(pictures[i % pictures.size()]);

  Sprite* sprite = addChild(make<Sprite>(std::move(frames)));
  sprite->setAlign(kAlignCenter);
  sprite->setPlayMode(kAnimRepeat);
  sprite->setSpriteCallback(this, [this] {
    if (--m_cyclesLeft == 0) close();
  });
  sprite->play();
}
