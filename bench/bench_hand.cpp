// Whole hands against the robots at 1920 × 1080, played by keys from the dice to the result's details: what
// the frames cost against the bare cost of their triangles, and what the table takes.

#include <cstdio>

#include "Screen.h"
#include "data/GameConstant.h"
#include "data/PlayerManager.h"
#include "data/States.h"
#include "game/Entry.h"
#include "table/RoomController.h"
#include "table/SingleRoomState.h"

namespace {
constexpr int kHands = 3, kFramesToThink = 30, kFramesAtResult = 360;

const TableState& table() {
  auto* state = static_cast<GameState*>(StateMachine::getInstance().current());
  return static_cast<RoomController*>(state->getController())->table();
}

// Takes every claim and lets go of the tile that stands up.
Key answer() {
  const Operation& offer = table().hand.offer;
  return !offer || offer.huParam ? Key::Ok : offer.pengParam ? Key::Left : Key::Right;
}
}  // namespace

int main() {
  App app(Screen::options(1920, 1080));
  Canvas& canvas = Canvas::getInstance();
  Entry game;
  std::vector<double> frames, bare;
  const auto frame = [&] {
    const auto show = [&] { canvas.submit(), canvas.show(); };
    frames.push_back(milliseconds([&] { app.frame(game), canvas.begin(true), game.draw(canvas), show(); }));
    bare.push_back(milliseconds(show));
  };
  const auto pass = [&](int count) {
    for (int i = 0; i < count; ++i) frame();
  };

  game.load();
  while (!constants().curGameSceneRef) frame();
  SingleRoomState::s_seed = 3;
  GameState::changeState(States::SingleRoom);
  pass(120);
  frames.clear(), bare.clear();

  double memory = 0;
  for (int hands = 0; hands < kHands;) {
    const Phase phase = phaseOf(table(), myself());
    pass(phase == Phase::Over ? kFramesAtResult : kFramesToThink);
    if (phase == Phase::Over) {
      // Into the details, and to the next seat's.
      for (const Key key : {Key::Right, Key::Ok, Key::Right}) game.key(key), pass(kFramesToThink);
      ++hands;
    }
    memory = std::max(memory, megabytes());
    if (phase != Phase::Idle && phase != Phase::Watching) game.key(answer());
    pass(10);
  }

  std::printf("%zu frames, memory %.0f MB\n", frames.size(), memory);
  for (const auto& [name, share] : {std::pair{"median", 0.5}, {"99th", 0.99}, {"worst", 1.0}}) {
    const size_t at = std::ranges::find(frames, below(share, frames)) - frames.begin();
    std::printf("%-6s frame %5.2f ms, its triangles alone %5.2f ms, ratio %.2f (frame %zu)\n", name,
                frames[at], bare[at], frames[at] / bare[at], at);
  }
}
