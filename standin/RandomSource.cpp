#include "standin/RandomSource.h"

#include <stdexcept>

namespace online {

rules::Wall RandomSource::shuffled() {
  return rules::generateCard([this](int count) { return below(count); });
}

rules::Wall RandomSource::nextWall() {
  if (m_stacked.empty()) return shuffled();
  rules::Wall wall = m_stacked.front();
  m_stacked.pop_front();
  return wall;
}

void RandomSource::stackWall(const std::vector<rules::CardValue>& first) {
  rules::Wall wall = shuffled();
  rules::Wall::Cards cards;
  for (rules::CardValue& card : cards) card = wall.draw();
  auto place = cards.begin();
  for (rules::CardValue card : first) {
    auto found = std::find(place, cards.end(), card);
    if (found == cards.end()) throw std::invalid_argument("no wall has another tile " + std::to_string(card));
    std::iter_swap(place++, found);
  }
  m_stacked.emplace_back(cards);
}

}  // namespace online
