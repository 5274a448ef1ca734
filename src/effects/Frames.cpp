#include "effects/Frames.h"

#include <algorithm>

#include "core/SceneLoader.h"
#include "engine/Log.h"

namespace {
// Counts to `count`, so that the last frame gets its time too, but returns at most `count` - 1.
class FrameIndex : public AnimInt {
 public:
  FrameIndex(AnimType type, int count, double ms) : AnimInt(type, 0, count, ms), m_last(count - 1) {}
  double getCurValue() const override { return std::min(AnimInt::getCurValue(), m_last); }

 private:
  double m_last;
};
}  // namespace

AtlasEntry atlasPicture(const std::string& module, const std::string& map, const std::string& name) {
  const AtlasEntry* entry = AtlasMaps::find("MahjongPinTu/" + module, map + "_map", name + ".png");
  if (!entry) throw GameError("the map " + map + " has no picture " + name);
  return *entry;
}

PictureSource frameIn(const char* map, const char* stem, int number) {
  return atlasPicture("playCardsAnimPin", map, stem + std::to_string(number));
}

FrameList framesIn(const std::vector<FrameRange>& ranges) {
  FrameList frames;
  for (const FrameRange& range : ranges)
    for (int i = range.first; i <= range.last; ++i) frames.push_back(frameIn(range.map, range.stem, i));
  return frames;
}

FrameList joined(const std::vector<FrameList>& lists) {
  FrameList all;
  for (const FrameList& list : lists) all.insert(all.end(), list.begin(), list.end());
  return all;
}

std::vector<std::string> filesOf(const FrameList& pictures) {
  std::vector<std::string> files;
  for (const PictureSource& picture : pictures) {
    const std::string& file = fileNameOf(picture);
    if (std::ranges::find(files, file) == files.end()) files.push_back(file);
  }
  return files;
}

AnimBase* runFrames(DrawingImage& drawing, int count, AnimType type, double ms) {
  const AnimPtr index = make<FrameIndex>(type, count, ms);
  drawing.removeProp(kFramesSlot);
  drawing.addProp(std::make_unique<PropImageIndex>(index), kFramesSlot);
  return index.get();
}

void turnSlowly(DrawingBase& light) {
  light.addPropRotate(kFramesSlot + 1, kAnimRepeat, 5000, 0, 0, 360, kCenterDrawing);
}
