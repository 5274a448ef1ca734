#pragma once

#include "core/EventDispatcher.h"
#include "core/Press.h"
#include "core/Sound.h"
#include "core/Stage.h"
#include "core/StateMachine.h"
#include "engine/App.h"

// The singletons that every program with screens needs, in the order in which they are created.
struct Framework {
  EventDispatcher events;
  Presses presses;
  Stage stage;
  GameMusic music;
  GameEffect effects;
  StateMachine states;
};

// A program that shows the Stage.
class StageProgram : public Program {
 public:
  void finger(FingerAction action, double x, double y) override { Stage::getInstance().finger(action, x, y); }
  void draw(Canvas& canvas) override { Stage::getInstance().draw(canvas); }
  void endFrame() override { Stage::getInstance().endFrame(); }
  nlohmann::json tree() override;
};
