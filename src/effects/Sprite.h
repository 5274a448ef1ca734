#pragma once

#include "effects/SpriteConfig.h"
#include "ui/Image.h"

// Shows its frames one after another: once, over and over, or back and forth. It has their size and shows the
// first one until it is played. If it plays once and has no callback, it closes itself at the end.
class Sprite : public Node {
 public:
  explicit Sprite(SpriteConfig::Type type) : Sprite(SpriteConfig::framesOf(type)) {}
  explicit Sprite(SpriteConfig::Frames frames);

  void setPlayMode(AnimType mode) { m_playMode = mode; }  // for the next `play`
  // Called at the end of each cycle, unless the frames have times of their own.
  void setSpriteCallback(const Object* owner, std::function<void()> callback) {
    m_callback = {owner, std::move(callback)};
  }

  void play();  // from the first frame
  void stop();  // shows nothing until it is played again

 private:
  void playCycles(double roundTime);
  void showFrame(size_t index);
  void onCycleEnd();

  SpriteConfig::Frames m_frames;
  Images* m_image;
  AnimType m_playMode = kAnimNormal;
  bool m_playing = false;
  TimerAnim m_timerAnim;
  Handler<void()> m_callback;
};
