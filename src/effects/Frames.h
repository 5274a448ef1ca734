#pragma once

#include <string>
#include <vector>

#include "core/DrawingImage.h"

// The pictures of animations, and their turns. A picture that its map lacks is a GameError.
using FrameList = std::vector<PictureSource>;

AtlasEntry packedPicture(const std::string& module, const std::string& map, const std::string& name);

// Of the table's and the result's maps: ("pengPin", "peng", 1, 13) is "peng1.png" to "peng13.png" of
// `pengPin_map`.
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

// Shows the first `count` pictures of the drawing in `ms`, each for the same time, and stays on the last one
// when it runs once. Gives the value, for its event.
inline constexpr int kFramesSlot = 0;
AnimBase* runFrames(DrawingImage& drawing, int count, AnimType type, double ms);

// As the lights behind a celebration do: once in five seconds, without end.
void turnSlowly(DrawingBase& light);
