#pragma once

#include <vector>

#include "tiles/TableTiles.h"

// Proposes three tiles of a hand for the swap. The first proposal begins with the scarcest suit, the next
// with the second scarcest; each is filled up from the following suits.
class SwapChooser {
 public:
  static constexpr size_t kCount = 3;

  explicit SwapChooser(const CardList& hand = {});

  std::vector<size_t> proposal() const;  // indices in the hand
  void nextProposal();
  // In the proposal's last suit, moves the choice on by one tile. After the suit's end it starts over.
  void slide() { ++m_slid; }

 private:
  std::vector<std::vector<size_t>> m_suits;  // indices in the hand by suit, the scarcest suit first
  size_t m_proposals = 1;
  size_t m_first = 0, m_slid = 0;
};
