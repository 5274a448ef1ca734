#pragma once

#include <string>
#include <vector>

#include "core/Anim.h"
#include "effects/Frames.h"
#include "engine/Texture.h"

// Loads the pictures of effects that must start without a wait, and keeps them as long as this object exists.
// Most windows need no such object, since they appear only when their pictures are loaded.
class PreloadedPictures {
 public:
  explicit PreloadedPictures(const std::vector<std::string>& files);
  PreloadedPictures(const PreloadedPictures&) = delete;

  bool ready() const;

 protected:
  void preload(const std::vector<std::string>& files, const std::vector<std::string>& sounds);

  TimerAnim m_delayedPreload;  // set until all pictures have been requested

 private:
  std::vector<TexturePtr> m_held;
};

// The pictures and sounds of `TableEffects.h`, except for the chat faces. RoomScene holds them.
class EventSheets : public PreloadedPictures {
 public:
  EventSheets();
};

// The pictures of `ResultAnimations.h` and of the window around them. GameResultWindow holds them.
class ResultSheets : public PreloadedPictures {
 public:
  explicit ResultSheets(const FrameList& window = {});
};
