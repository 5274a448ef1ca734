#pragma once

#include <variant>
#include <vector>

#include "core/Res.h"

// The types of animations, and the frames of those that a Sprite can show.
namespace SpriteConfig {

enum Type {
  // Events at the table: for `playGameAnim`, not for a Sprite.
  TYPE_PENG = 1,
  TYPE_GUAFENG,    // wind: an exposed kong is paid
  TYPE_XIAYU,      // rain: a concealed kong is paid
  TYPE_CHADAJIAO,  // big-call check: a seat was not one tile from winning at the end
  TYPE_CHAHUAZHU,  // flower-pig check: a seat still held three suits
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

  TYPE_BANKRUPT = 23,  // only for `playBankruptAnim`
  TYPE_TEACH_READY_TIP,
  TYPE_NOFRIENDS_ANIM
};

struct Frames {
  std::vector<PictureSource> imgDirs;  // in showing order
  // Milliseconds: of one cycle through all frames, or of each frame.
  std::variant<double, std::vector<double>> roundTime;
};

// Throws a GameError for a type without frames.
Frames framesOf(Type type);

}  // namespace SpriteConfig
