#include "standin/Standin.h"

#include <sys/resource.h>

namespace {

constexpr int kTurnsOfAnAnswer = 16;  // a packet of the answer takes one
constexpr rlim_t kFiles = 8192;       // one for each line, and some

void allowManyLines() {
  rlimit limit{};
  getrlimit(RLIMIT_NOFILE, &limit);
  limit.rlim_cur = std::max(limit.rlim_cur, std::min(limit.rlim_max, kFiles));
  setrlimit(RLIMIT_NOFILE, &limit);
}

std::filesystem::path made(const std::filesystem::path& folder) {
  std::filesystem::create_directories(folder);
  return folder;
}

}  // namespace

// Each turn through the queue lets the sockets be looked at once: a line is accepted, read, answered.
void Standin::answerPackets() {
  std::promise<void> done;
  const std::future<void> answered = done.get_future();
  const auto goRound = [&](const auto& again, int turns) -> void {
    asio::post(m_io, [&, turns] {
      turns == 0 ? std::promise(std::move(done)).set_value() : again(again, turns - 1);
    });
  };
  goRound(goRound, kTurnsOfAnAnswer);
  answered.wait();
}

Standin::Standin(const Options& options)
    : m_faults(options.faults),
      m_log(options.log),
      m_accounts(made(options.data) / "accounts.json"),
      m_game(m_io, options.gamePort, m_accounts, m_faults, m_log, {options.pace, options.seed, options.clock},
             options.isStepped),
      m_api(m_accounts, "127.0.0.1:" + std::to_string(m_game.port()), options.data / "version.json",
            options.clock,
            [this](int mid, const std::string& message) { m_game.lobby().tellCoins(mid, message); }),
      m_runner(m_io),
      m_web(m_io, options.webPort, m_api, m_faults, m_log) {
  allowManyLines();
}

void Standin::pass(double ms) {
  onIo([&] { m_game.pass(ms); });
}

void Standin::stackWall(const std::vector<int>& firstTiles) {
  onIo([&] { m_game.lobby().luck().stackWall(firstTiles); });
}

void Standin::cutLine(int mid) {
  onIo([&] { m_game.cutLine(mid); });
}

int64_t Standin::coinsOf(int mid) {
  return onIo([&] { return m_accounts.at(mid).money; });
}

void Standin::setCoins(int mid, int64_t coins) {
  onIo([&] {
    m_accounts.change(mid).money = coins;
    m_accounts.save();
    m_game.lobby().tellCoins(mid, "");
  });
}
