#include "effects/ExpressionAnim.h"

#include <array>

#include "effects/Sprite.h"

namespace {
constexpr int kFirstFox = 1, kFirstOrdinary = 101, kFirstVip = 401, kHappyBaby = 65537;
constexpr std::array kFoxFrames{9, 11, 8, 11, 13, 17, 10, 13, 12, 9, 14};
constexpr std::array kVipFrames{10, 4, 6, 12, 14, 8, 8, 20, 12, 24, 8, 6};
constexpr int kOrdinaryFaces = 27;
constexpr Point kSmallSize{120, 120};

struct FaceConfig {
  int imgCount, playCount;
  double ms;
};
constexpr FaceConfig kOrdinary{8, 2, 1000};
// Only the first row is used, for kHappyBaby.
constexpr FaceConfig faceBConfigArray[] = {
    {4, 4, 600},  {15, 1, 2000}, {10, 2, 1000}, {2, 7, 300},  {2, 7, 300}, {4, 4, 600}, {8, 2, 1000},
    {8, 2, 1000}, {19, 1, 2000}, {5, 3, 750},   {8, 2, 1000}, {2, 7, 300}, {2, 7, 300}};

constexpr std::array<Point, 8> coords{
    {{155, 275}, {616, 164}, {155, 18}, {61, 164}, {406, 292}, {522, 164}, {406, 18}, {156, 164}}};

// The panda has twelve moods. The faces use them in rotation, and so do the icons for choosing a face.
SpriteConfig::Type moodOf(int number) {
  using namespace SpriteConfig;
  return Type(TYPE_FACE_EMB + number % (TYPE_FACE_KISS - TYPE_FACE_EMB + 1));
}

ExpressionAnim::Face playedOnce(int number, int frames, Point size) {
  return {moodOf(number), frames, 1, (frames - 1) * 150., size};
}

ExpressionAnim::Face repeated(SpriteConfig::Type mood, const FaceConfig& row) {
  return {mood, row.imgCount, row.playCount, row.ms, kSmallSize};
}

// Repeats a mood's pictures if there are too few for the face, else picks some at even distances.
std::vector<PictureSource> picturesOf(const ExpressionAnim::Face& face) {
  const SpriteConfig::Frames mood = SpriteConfig::framesOf(face.mood);
  const int length = int(mood.imgDirs.size()) / mood.rounds;
  std::vector<PictureSource> pictures;
  for (int i = 0; i < face.imgCount; ++i)
    pictures.push_back(mood.imgDirs[face.imgCount < length ? i * length / face.imgCount : i % length]);
  return pictures;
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
  if (among(kFirstOrdinary, kOrdinaryFaces)) return repeated(moodOf(faceType - kFirstOrdinary), kOrdinary);
  if (faceType == kHappyBaby) return repeated(SpriteConfig::TYPE_FACE_HAPPY, faceBConfigArray[0]);
  return std::nullopt;
}

ExpressionAnim* ExpressionAnim::play(DrawingBase& layer, size_t seat, const Face& face,
                                     std::optional<Point> pos) {
  const std::string name = "face" + std::to_string(seat);
  if (DrawingBase* earlier = layer.getChildByName(name)) earlier->close();
  ExpressionAnim* shown = layer.addChild(make<ExpressionAnim>(face, pos ? *pos : coords.at(seat)));
  shown->setName(name);
  return shown;
}

ExpressionAnim::ExpressionAnim(const Face& face, Point pos) : m_cyclesLeft(face.playCount) {
  setPos(pos.x, pos.y);
  setSize(face.size.x, face.size.y);

  const std::vector<PictureSource> pictures = picturesOf(face);
  const ResImage first(pictures[0]);
  const double fit = std::min(face.size.x / first.getWidth(), face.size.y / first.getHeight());
  SpriteConfig::Frames frames{pictures, face.ms, Point{first.getWidth() * fit, first.getHeight() * fit}};

  Sprite* sprite = addChild(make<Sprite>(std::move(frames)));
  sprite->setAlign(kAlignCenter);
  sprite->setPlayMode(kAnimRepeat);
  sprite->setSpriteCallback(this, [this] {
    if (--m_cyclesLeft == 0) close();
  });
  sprite->play();
}
