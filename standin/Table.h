#pragma once
#include <array>
#include <functional>
#include <optional>
#include <string>

#include "standin/Accounts.h"
#include "standin/OnlineHand.h"

namespace online {

// What all tables share.
struct TableContext {
  Accounts& accounts;
  RandomSource random;
  double pace;
  // Returns seconds since 1970.
  std::function<int64_t()> clock;
  // `say` and `tellCoins` reach any player who is online, whether he is at a table or not.
  std::function<void(int mid, const std::string& packet)> sendPacket;
  std::function<void(int mid)> sendCoins;
  std::string pictureBaseUrl{};  // the address to put in front of picture paths
};

// Four chairs where one hand is played after another. House players take every chair that no person needs.
// The table has no clock: its owner calls advanceTo().
class Table : TableSeats {
 public:
  static constexpr int kType = 1;

  Table(TableContext& house, int roomId, const RoomLevel& level, Millis now);

  int roomId() const { return m_roomId; }
  const RoomLevel& level() const { return m_level; }
  bool isPlaying() const { return m_hand.has_value(); }
  bool hasRoom() const;
  int people() const;
  // Whether a seat is kept here for the player, present or not.
  bool hasSeatFor(int mid) const { return seatOf(mid) >= 0; }
  bool isDeserted() const;

  // Keeps a seat for the player, in place of a house player. hasRoom() must be true.
  void reserveSeat(int mid);
  // Seats an invited house player in place of an uninvited one. Returns false if there is none to replace.
  bool seatInvitedRobot(int houseMid);
  // Called when a player whose seat is kept has arrived. Sends him the table. `userInfo` is his profile.
  void sitDown(int mid, const std::string& userInfo);
  void standUp(int mid);
  void onDisconnect(int mid);
  // Handles a chat message, a face, "ready" or a move. The player must have a seat here.
  void handleMessage(int mid, const ClientCmdParam& said);
  server::NewMoney balances() const;

  Millis nextStepAt() const;
  // Takes every step that is due until `now`, each at its time. `now` is also the time of all later calls.
  void advanceTo(Millis now);

 private:
  enum class Sitter {
    Robot,
    Expected,  // has been sent here, but has not arrived
    Present,
    Disconnected,  // has lost the connection
    Left,          // has left during the hand
  };
  struct Seat {
    Sitter state = Sitter::Robot;
    int mid = 0;
    std::string userinfo;
    int64_t robotCoins = 0;
    bool isReady = false;
    bool isInvited = false;
    Millis reservedUntil = kNever;  // when a house player gets the seat, unless a hand is being played
  };

  int midOf(int seat) const override { return m_seats[seat].mid; }
  bool isRobot(int seat) const override { return m_seats[seat].state == Sitter::Robot; }
  int64_t coinsOf(int seat) const override;
  void addCoins(int seat, int64_t change) override;
  void sendPacket(int seat, const std::string& packet) override;

  int seatOf(int mid) const;
  server::RoomMemberRecord member(int seat) const;
  void seatHousePlayer(int seat);
  void seatHousePlayer(int seat, int which);
  void replaceWithRobot(int seat);
  void welcome(int seat);
  void welcomeBack(int seat);
  void sendRules(int seat);

  void takeStep();
  void handleReady(int seat);
  void getReady(int seat);
  void onReadinessChanged();
  int nextRobotToGetReady() const;
  void beginHand();
  void endHandWhenOver();
  void recordResult(server::StopRoundRecord2::Player& result);

  TableContext& m_context;
  int m_roomId;
  const RoomLevel& m_level;
  std::array<Seat, kSeats> m_seats;
  std::optional<OnlineHand> m_hand;
  int m_dealer = 0;

  Millis m_now;
  Millis m_nextRobotReadyAt = kNever;
  Millis m_readyDeadline = kNever;
  Millis m_handBeganAt = 0;
};

}  // namespace online
