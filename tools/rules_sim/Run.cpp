#include "Run.h"

#include <future>
#include <stdexcept>
#include <vector>

namespace {
// A small generator that costs nothing to seed (splitmix64).
class Random {
 public:
  Random(std::uint64_t seed, std::int64_t hand) : m_state(mix(seed) + hand) { m_state = mix(m_state); }

  int operator()(int count) { return int((mix(m_state += 0x9E3779B97F4A7C15) >> 32) * count >> 32); }

 private:
  static std::uint64_t mix(std::uint64_t bits) {
    bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
    return bits ^ bits >> 31;
  }

  std::uint64_t m_state;
};

void count(const rules::ServerRecord& record, Tally& tally) {
  if (std::holds_alternative<server::GrabCard>(record) ||
      std::holds_alternative<server::CurrentPlayer>(record)) {
    ++tally.draws;
  } else if (const auto* end = std::get_if<server::StopRoundRecord>(&record)) {
    ++tally.hands;
    for (const auto& seat : end->resuleInfoList) {
      tally.coins += seat.turnMoney;
      if (seat.paiType) ++tally.winsByType[*seat.paiType - 1];
    }
  }
}

// Plays the hands `first`, `first` + `every` and so on, below `hands`.
Tally playHands(std::int64_t first, std::int64_t hands, int every, std::uint64_t seed) {
  Tally tally;
  std::int64_t hand = first;
  std::array<rules::Profile, 4> profiles;
  profiles[0].isRobot = false;
  rules::SingleGameServer server(
      profiles, [&] { return rules::generateCard(Random(seed, hand)); },
      [&](const rules::ServerRecord& record) { count(record, tally); });

  rules::Millis now = 0;
  for (; hand < hands; hand += every) {
    server.onMsgServerDeal(now, client::Ready{});
    server.onMsgServerDeal(now, client::RequestAi{1});
    while (const auto next = server.nextStepAt()) server.takeStep(now = *next);
  }
  return tally;
}
}  // namespace

void Tally::add(const Tally& other) {
  hands += other.hands;
  for (std::size_t type = 0; type < winsByType.size(); ++type) winsByType[type] += other.winsByType[type];
  draws += other.draws;
  coins += other.coins;
}

Tally run(std::int64_t hands, std::uint64_t seed, int threads) {
  std::vector<std::future<Tally>> parts;
  for (int thread = 0; thread < threads; ++thread) {
    parts.push_back(std::async(std::launch::async, playHands, thread, hands, threads, seed));
  }
  Tally tally;
  for (auto& part : parts) tally.add(part.get());
  if (tally.hands != hands) throw std::runtime_error("a hand did not come to its end");
  return tally;
}
