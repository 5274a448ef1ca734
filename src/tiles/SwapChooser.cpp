#include "tiles/SwapChooser.h"

#include <algorithm>

SwapChooser::SwapChooser(const CardList& hand) : m_suits(rules::kSuits.size()) {
  for (size_t i = 0; i < hand.size(); ++i)
    if (rules::isCard(hand[i])) m_suits[suitOf(hand[i])].push_back(i);
  std::ranges::stable_sort(m_suits, {}, [](const auto& suit) { return suit.size(); });
  // If nearly all tiles are of one suit, the only proposal is the other tiles, filled up from that suit.
  const bool nearlyPure = m_suits[0].size() + m_suits[1].size() < kCount;
  std::erase_if(m_suits, [](const auto& suit) { return suit.empty(); });
  m_proposals = nearlyPure ? 1 : m_suits.size();
}

std::vector<size_t> SwapChooser::proposal() const {
  std::vector<size_t> places;
  for (size_t i = m_first; i < m_suits.size() && places.size() < kCount; ++i) {
    const std::vector<size_t>& suit = m_suits[i];
    const size_t share = std::min(kCount - places.size(), suit.size());
    const auto first = suit.begin() + m_shift % (suit.size() - share + 1);
    places.insert(places.end(), first, first + share);
  }
  return places;
}

void SwapChooser::nextProposal() {
  m_first = (m_first + 1) % m_proposals;
  m_shift = 0;
}
