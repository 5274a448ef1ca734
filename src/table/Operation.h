#pragma once

#include <optional>
#include <vector>

#include "data/Tiles.h"

namespace server {
struct GrabCard;
}

// One claim that the own player may make: a tile, and what he does with it.
struct OperationParam {
  CardValue card = 0;
  OperatType operatype = GUO;
  bool operator==(const OperationParam&) const = default;
};

// What the own player is offered at one moment. It may be nothing, whatever the server's flags said.
struct Operation {
  std::optional<OperationParam> huParam, pengParam;
  std::vector<OperationParam> gangParam;  // concealed kongs before added ones

  static Operation onOwnDraw(const server::GrabCard& draw);
  // On a discard, or on the tile of an added kong. `win` is the flag with which a win is answered.
  static Operation onTile(CardValue card, int operations, OperatType win = QIANG);

  explicit operator bool() const { return huParam || pengParam || !gangParam.empty(); }
};
