#pragma once

#include "core/EventDispatcher.h"
#include "core/Sound.h"
#include "core/Stage.h"
#include "core/StateMachine.h"
#include "engine/App.h"

// What every program with screens stands on, in the order in which it lives. A new one is a new start.
struct Framework {
  EventDispatcher events;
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
  nlohmann::json tree() override;
};
