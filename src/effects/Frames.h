#pragma once

#include <string>
#include <vector>

#include "core/DrawingImage.h"

// Lists of pictures for animations. A picture missing from its atlas map causes a GameError.
using FrameList = std::vector<PictureSource>;

AtlasEntry atlasPicture(const std::string& module, const std::string& map, const std::string& name);

// Pictures of an atlas: {"pengPin", "peng", 1, 13} means "peng1.png" to "peng13.png" of `pengPin_map`.
struct FrameRange {
  const char* map;
  const char* stem;
  int first, last = first;
};
FrameList framesIn(const std::vector<FrameRange>& ranges);
PictureSource frameIn(const char* map, const char* stem, int number);

FrameList joined(const std::vector<FrameList>& lists);
// The files that hold these pictures, each once.
std::vector<std::string> filesOf(const FrameList& pictures);

inline constexpr int kFramesSlot = 0;
// Shows the first `count` pictures of the drawing in `ms`, each for the same time, and stays on the last one
// when it runs once. Returns the animated value, on which an event can be set.
AnimBase* runFrames(DrawingImage& drawing, int count, AnimType type, double ms);

// Keeps a light turning, one full turn every five seconds.
void turnSlowly(DrawingBase& light);
