#pragma once

#include <optional>
#include <vector>

#include "data/Tiles.h"

namespace server {
struct GrabCard;
}

// One claim that the player may make: a tile, and what he does with it.
struct OperationParam {
  CardValue card = 0;
  OperatType operatype = GUO;
  bool operator==(const OperationParam&) const = default;
};

// The claims that the player is offered at one time, if any.
struct Operation {
  std::optional<OperationParam> huParam, pengParam;
  std::vector<OperationParam> gangParam;  // concealed kongs before added ones

  static Operation forDraw(const server::GrabCard& draw);
  // The claims on a discard, or on the tile of an added kong. `win` is the flag that the client sends to win.
  static Operation forTile(CardValue card, int operations, OperatType win = QIANG);

  explicit operator bool() const { return huParam || pengParam || !gangParam.empty(); }
};
