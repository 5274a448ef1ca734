#pragma once

#include "ui/Image.h"

// Decorations for the result of a hand. Each is a node at the given position in its parent. It is empty until
// play() and then stays until its parent is closed. None of them makes a sound.
//
//   centre->addChild(make<AnimationWin>(Point{0, -120}))->play();
class ResultAnimation : public Node {
 public:
  void play();  // a second call does nothing

 protected:
  ResultAnimation(Point pos, Point size);
  virtual void start() = 0;

 private:
  bool m_isPlaying = false;
};

// 500 × 400 layout units for the cheering panda, and 110 more below for the banner "胜利".
class AnimationWin : public ResultAnimation {
 public:
  explicit AnimationWin(Point pos) : ResultAnimation(pos, {500, 400}) {}

 private:
  void start() override;
};

// 500 × 400 layout units for the sad panda, and 40 more below for the ribbon with "惜败".
class AnimationLost : public ResultAnimation {
 public:
  explicit AnimationLost(Point pos) : ResultAnimation(pos, {500, 400}) {}

 private:
  void start() override;
};

// 500 × 400 layout units for the panda, and 50 more below for the ribbon with "平局".
class AnimationDraw : public ResultAnimation {
 public:
  explicit AnimationDraw(Point pos) : ResultAnimation(pos, {500, 400}) {}

 private:
  void start() override;
};

// 65 × 156 layout units: the seal for the player's best result ever. It ends at 1.2 times that size.
class AnimationTopScore : public ResultAnimation {
 public:
  explicit AnimationTopScore(Point pos) : ResultAnimation(pos, {65, 156}) {}

 private:
  void start() override;
};
