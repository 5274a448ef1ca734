#pragma once

#include <optional>
#include <variant>
#include <vector>

#include "core/Res.h"

// Every animation of the game by its number, and the frames of those that a Sprite can show.
namespace SpriteConfig {

enum Type {
  // What happens at the table: for `playGameAnim`, not for a Sprite.
  TYPE_PENG = 1,
  TYPE_GUAFENG,    // wind: an exposed kong is paid
  TYPE_XIAYU,      // rain: a concealed one
  TYPE_CHADAJIAO,  // found by the big-call check
  TYPE_CHAHUAZHU,  // found by the flower-pig check
  TYPE_FANGPAO,    // a win on a discard, shown at the discarder's seat
  TYPE_ZIMO,       // a self-drawn win

  TYPE_LOADING = 8,
  TYPE_LOADING_ANIM,
  TYPE_TEACH_CLICK,

  TYPE_FACE_EMB = 11,
  TYPE_FACE_HAPPY,
  TYPE_FACE_XE,
  TYPE_FACE_FROZEN,
  TYPE_FACE_ANGRY,
  TYPE_FACE_SCARE,
  TYPE_FACE_XM,
  TYPE_FACE_CLAP,
  TYPE_FACE_CRY,
  TYPE_FACE_WQ,
  TYPE_FACE_PROUD,
  TYPE_FACE_KISS,

  TYPE_BANKRUPT = 23,  // has no frames here
  TYPE_TEACH_READY_TIP,
  TYPE_NOFRIENDS_ANIM
};

struct Frames {
  std::vector<PictureSource> imgDirs;  // in showing order
  // Milliseconds: of one cycle through all frames, or of each frame.
  std::variant<double, std::vector<double>> roundTime;
  std::optional<Point> size;  // else that of the first frame
  int rounds = 1;             // how often the same movement stands in the list
};

// A type without frames is a GameError.
Frames framesOf(Type type);

}  // namespace SpriteConfig
