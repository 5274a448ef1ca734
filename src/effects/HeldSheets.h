#pragma once

#include <string>
#include <vector>

#include "core/Anim.h"
#include "effects/Frames.h"
#include "engine/Texture.h"

// Keeps pictures decoded for as long as it lives, so that no animation stutters when it begins. Making one
// costs nothing: they are decoded beside the following frames. A plain member or a std::optional.
class HeldSheets {
 public:
  explicit HeldSheets(std::vector<std::string> files, std::vector<std::string> sounds = {});
  HeldSheets(const HeldSheets&) = delete;

  bool ready() const { return m_waiting.empty() && m_sounds.empty(); }

 private:
  void decodeSome();

  std::vector<std::string> m_waiting, m_sounds;
  std::vector<TexturePtr> m_held;
  TimerAnim m_timer;
};

// All that `TableEffects.h` shows and sounds, but for the chat faces. The table holds it from its loading
// screen on.
class EventSheets : public HeldSheets {
 public:
  EventSheets();
};

// What `ResultAnimations.h` shows, and the window around it. Held from the end of a hand until its result is
// closed.
class ResultSheets : public HeldSheets {
 public:
  explicit ResultSheets(const FrameList& window = {});
};
