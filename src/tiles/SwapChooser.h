#pragma once

#include <vector>

#include "tiles/TableTiles.h"

// Proposes three tiles of a hand to pass on. A proposal begins with one suit, the scarcest first, and is
// filled up from the next ones.
class SwapChooser {
 public:
  static constexpr size_t kCount = 3;

  explicit SwapChooser(const CardList& hand = {});

  std::vector<size_t> proposal() const;  // places in the hand
  void nextProposal();
  // Moves the share of the proposal's last suit one tile on, and from that suit's end back to its start.
  void slide() { ++m_slid; }

 private:
  std::vector<std::vector<size_t>> m_suits;  // those that are held, the scarcest first
  size_t m_proposals = 1;
  size_t m_first = 0, m_slid = 0;
};
