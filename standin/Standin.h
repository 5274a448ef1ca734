#pragma once
#include <ctime>
#include <filesystem>
#include <functional>
#include <memory>
#include <vector>

#include "standin/Accounts.h"

// The web API and the game server, for as long as the object lives.
class Standin {
 public:
  struct Options {
    int webPort = 0, gamePort = 0;  // 0: any free one
    std::filesystem::path data;     // where the accounts are kept
    std::filesystem::path faults, log;
    // Seconds since 1970.
    std::function<int64_t()> clock = [] { return static_cast<int64_t>(std::time(nullptr)); };
    double pace = 1;         // how many times as fast as usual the house plays
    uint32_t seed = 1;       // of walls and house players
    bool isStepped = false;  // time stands still at the tables but for `pass`
  };
  // Both listen when this returns. Throws a std::exception that says what is in the way.
  explicit Standin(const Options& options);
  ~Standin();
  // Whether servers like these, of another process, have this port.
  static bool isAt(int webPort);

  int webPort() const;
  int gamePort() const;

  // For a client in this process: both return when what has arrived is answered.
  void answerRequests();
  void answerPackets();
  // Of the web API, by a fault.
  int heldRequests() const;

  // For tests. Each has happened when it returns, and what the server had to say is on its way.
  void pass(double ms);
  // The next hand that is dealt; see Luck::stackWall. Whoever opens a table has seat 0 and deals its first
  // hand.
  void stackWall(const std::vector<int>& firstTiles);
  void cutLine(int mid);
  int64_t coinsOf(int mid);
  // Reads or changes an account behind the player's back.
  void withAccount(int mid, const std::function<void(Account&)>& work);
  // The player is told.
  void setCoins(int mid, int64_t coins);

 private:
  struct Parts;  // with asio and the web library, which take longer to compile than most tests
  std::unique_ptr<Parts> m_parts;
};
