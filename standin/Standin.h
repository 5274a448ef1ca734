#pragma once
#include <ctime>
#include <filesystem>
#include <functional>
#include <memory>
#include <vector>

#include "standin/Accounts.h"

// Runs the web API and the game server until it is destroyed.
class Standin {
 public:
  struct Options {
    int webPort = 0, gamePort = 0;  // 0: any free one
    std::filesystem::path data;     // where the accounts are kept
    std::filesystem::path faults, log;
    // Returns seconds since 1970.
    std::function<int64_t()> clock = [] { return static_cast<int64_t>(std::time(nullptr)); };
    double pace = 1;         // speed of dealing and of the robots; 2 is twice as fast
    uint32_t seed = 1;       // for the walls and the robots
    bool isStepped = false;  // time passes only by pass()
  };
  // Both servers accept connections when this returns. Throws a std::exception if they cannot start.
  explicit Standin(const Options& options);
  ~Standin();
  // Returns whether another stand-in is running, with its web API on this port.
  static bool isRunningOn(int webPort);

  int webPort() const;
  int gamePort() const;

  void waitForWebReplies();  // for a few ms at most
  void waitForGameReplies();
  // The number of web requests whose answer a fault is holding back.
  int heldRequests() const;

  // For tests. Each function returns when the game server has sent all messages that follow from the call.
  void pass(double ms);
  // Sets the tiles of the next hand; see RandomSource::stackWall. The player who opens a table has seat 0 and
  // is the dealer of its first hand.
  void stackWall(const std::vector<int>& firstTiles);
  void disconnect(int mid);
  int64_t coinsOf(int mid);
  // Reads or changes an account without telling the player.
  void withAccount(int mid, const std::function<void(Account&)>& work);
  // Changes the player's coins and tells him.
  void setCoins(int mid, int64_t coins);

 private:
  struct Parts;  // hides asio and the web library, which take long to compile
  std::unique_ptr<Parts> m_parts;
};
