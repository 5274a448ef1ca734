#pragma once

#include <optional>

#include "engine/Input.h"

// The key codes of the remote on the television, and of the keyboard on the desktop. Only one of the two sets
// is in use at a time.
struct KeyCode {
  Key key;
  int tv, desktop;
};

inline constexpr KeyCode kKeyCodes[] = {
    {Key::Up, 19, 38},    {Key::Down, 20, 40},      {Key::Left, 21, 37},
    {Key::Right, 22, 39}, {Key::Ok, 66, 13},        {Key::Back, 4, 90},
    {Key::Menu, 82, 49},  {Key::VolumeUp, 24, 107}, {Key::VolumeDown, 25, 109},
};

constexpr std::optional<Key> keyOfCode(int code, bool onTv) {
  for (const KeyCode& row : kKeyCodes)
    if (code == (onTv ? row.tv : row.desktop)) return row.key;
  return std::nullopt;
}

constexpr int codeOfKey(Key key, bool onTv) {
  for (const KeyCode& row : kKeyCodes)
    if (key == row.key) return onTv ? row.tv : row.desktop;
  return 0;
}
