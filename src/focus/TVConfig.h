#pragma once

#include "ui/Levels.h"

namespace TVConfig {

// How a widget shows that it holds the highlight, and what the keys do there.
enum Style {
  MOVE_COMMON = 1,                // a frame over it
  MOVE_SCALE = 2,                 // it grows
  MOVE_SCALE_PIC = 3,             // it grows and shows its chosenFile: buttons
  MOVE_CLICK = 4,                 // it grows, and is clicked as soon as it has the highlight: tabs
  MOVE_SCALE_BG = 5,              // it grows, with its chosenFile behind it as a frame: room boards
  NOT_MOVE_ONLY_CLICK = 6,        // it looks the same, and each key presses its own button: the circular pad
  VOICE_MUSIC_MOVE = 7,           // like 3; for sliders
  NO_MOVE_ONLY_CLICK_INROOM = 8,  // like 6, for the simple pad
  MOVE_FRAME  // a gold frame round it, and small widgets grow: for widgets without a chosenFile
};

// The kinds of remote pad at the table.
inline constexpr int compTVRemote = 1, simpleTVRemote = 2;

struct NameAndLevel {
  const char* name;
  int level;
};
namespace TVListsNameAndLevel {
inline constexpr NameAndLevel settingview{"SettingLists", Levels::kWindow};
inline constexpr NameAndLevel userview{"UserInfoLists", Levels::kWindow};
inline constexpr NameAndLevel remote{"TVRemote", Levels::kPad}, simpleremote{"SimpleTVRemote", Levels::kPad};
}  // namespace TVListsNameAndLevel

}  // namespace TVConfig
