#pragma once

#include <vector>

#include "tiles/TableTiles.h"

// Proposes three tiles of a hand for the swap. The first proposal takes the smallest suit, the second the
// next larger one. If a suit has fewer than three tiles, the next larger suit adds some.
class SwapChooser {
 public:
  static constexpr size_t kCount = 3;

  explicit SwapChooser(const CardList& hand = {});

  std::vector<size_t> proposal() const;  // indices in the hand
  void nextProposal();
  // Moves the choice on by one tile within the proposal's last suit. At the suit's end it starts over.
  void shiftTiles() { ++m_shift; }

 private:
  std::vector<std::vector<size_t>> m_suits;  // indices in the hand by suit, the smallest suit first
  size_t m_proposals = 1;
  size_t m_first = 0, m_shift = 0;
};
