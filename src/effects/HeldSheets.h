#pragma once

#include <string>
#include <vector>

#include "core/Anim.h"
#include "effects/Frames.h"
#include "engine/Texture.h"

// Asks early for pictures whose drawings are made at the very moment when they must move, and keeps them for
// as long as it lives. A window needs none. A plain member or a std::optional.
class HeldSheets {
 public:
  explicit HeldSheets(const std::vector<std::string>& files);
  HeldSheets(const HeldSheets&) = delete;

  bool ready() const;

 protected:
  void hold(const std::vector<std::string>& files, const std::vector<std::string>& sounds);

  TimerAnim m_later;  // until it has asked for all

 private:
  std::vector<TexturePtr> m_held;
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
