#pragma once

#include "ui/Image.h"

// Decorations for the result of a hand. Each is a node at the given place of its parent, empty until it is
// played; it then stays until its parent is closed. None of them makes a sound.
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

// 500 × 400: the panda cheers before a turning light, and "胜利" unrolls down to 110 below the lower edge.
class AnimationWin : public ResultAnimation {
 public:
  explicit AnimationWin(Point pos) : ResultAnimation(pos, {500, 400}) {}

 private:
  void start() override;
};

// 500 × 400: the panda is sad, and "惜败" drops on a ribbon, down to 40 below the lower edge.
class AnimationLost : public ResultAnimation {
 public:
  explicit AnimationLost(Point pos) : ResultAnimation(pos, {500, 400}) {}

 private:
  void start() override;
};

// 500 × 400: the panda and "平局" on a ribbon, down to 50 below the lower edge.
class AnimationDraw : public ResultAnimation {
 public:
  explicit AnimationDraw(Point pos) : ResultAnimation(pos, {500, 400}) {}

 private:
  void start() override;
};

// 65 × 156: the seal of a best result is stamped, and stays at 1.2 times that size.
class AnimationTopScore : public ResultAnimation {
 public:
  explicit AnimationTopScore(Point pos) : ResultAnimation(pos, {65, 156}) {}

 private:
  void start() override;
};
