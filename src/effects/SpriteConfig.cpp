#include "effects/SpriteConfig.h"

#include <numeric>

#include "effects/Frames.h"
#include "engine/Log.h"

namespace SpriteConfig {
namespace {
std::vector<int> upTo(int last) {
  std::vector<int> numbers(last);
  std::iota(numbers.begin(), numbers.end(), 1);
  return numbers;
}

Frames loading(const std::string& stem, int count, double roundTime) {
  FrameList files;
  for (const int i : upTo(count)) files.push_back("Loading/" + stem + std::to_string(i) + ".png");
  return {files, roundTime};
}

Frames teach(const std::string& stem) {
  FrameList entries;
  for (const char* number : {"00", "01", "02"})
    entries.push_back(atlasPicture("TeachPin", "TeachPin", stem + number));
  return {entries, 1000.};
}

Frames face(const std::string& map, const std::string& stem, const std::vector<int>& numbers, int times,
            double roundTime) {
  FrameList entries;
  for (const int i : numbers)
    entries.push_back(atlasPicture(map, map, "face_anim/" + stem + std::to_string(i)));
  return {joined(std::vector(times, entries)), roundTime};
}

Frames noFriends() {
  const auto cell = [](double x, double y) {
    return AtlasEntry{"friend/anim_no_friends.png", x, y, 165, 165};
  };
  return {{cell(0, 0), cell(165, 0), cell(0, 165)}, 500.};
}
}  // namespace

Frames framesOf(Type type) {
  // clang-format off
  switch (type) {
    case TYPE_LOADING:         return loading("reload_", 3, 1500);
    case TYPE_LOADING_ANIM:    return loading("loading", 8, 500);
    case TYPE_TEACH_CLICK:     return teach("clickH_");
    case TYPE_TEACH_READY_TIP: return teach("clickW_");
    case TYPE_NOFRIENDS_ANIM:  return noFriends();
    case TYPE_FACE_EMB:        return face("faceAnim1", "emb", {1, 2, 9, 12, 9, 12, 7, 8, 9, 10, 11, 12}, 2, 2000);
    case TYPE_FACE_HAPPY:      return face("faceAnim1", "happy", upTo(14), 2, 1500);
    case TYPE_FACE_XE:         return face("faceAnim1", "xe", upTo(3), 4, 1500);
    case TYPE_FACE_FROZEN:     return face("faceAnim2", "frozen", upTo(20), 1, 1500);
    case TYPE_FACE_ANGRY:      return face("faceAnim2", "angry", upTo(6), 3, 1500);
    case TYPE_FACE_SCARE:      return face("faceAnim4", "scare", upTo(10), 2, 1500);
    case TYPE_FACE_XM:         return face("faceAnim4", "xm", upTo(8), 2, 1500);
    case TYPE_FACE_CLAP:       return face("faceAnim4", "clap", upTo(4), 4, 1200);
    case TYPE_FACE_CRY:        return face("faceAnim5", "cry", upTo(4), 3, 1200);
    case TYPE_FACE_WQ:         return face("faceAnim5", "wq", {1, 2, 3, 4, 5, 6, 7, 8, 9, 2, 11, 12}, 2, 1200);
    case TYPE_FACE_PROUD:      return face("faceAnim5", "proud", upTo(2), 5, 1200);
    case TYPE_FACE_KISS:       return face("faceAnim3", "kiss", upTo(24), 1, 1200);
    default:                   break;
  }
  // clang-format on
  throw GameError(" create Sprite failed ! sprite " + std::to_string(type) +
                  " config info is nil on SpriteConfig file.");
}

}  // namespace SpriteConfig
