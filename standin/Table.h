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
  // `sendPacket` and `sendCoins` reach any player who is online, whether he is at a table or not.
  std::function<void(int mid, const std::string& packet)> sendPacket;
  std::function<void(int mid)> sendCoins;
  std::string pictureBaseUrl{};
};

// Four seats where one hand is played after another. Robots take every seat that no person needs.
// The table has no clock: its owner calls advanceTo().
class Table : TableSeats {
 public:
  static constexpr int kType = 1;

  Table(TableContext& context, int roomId, const RoomLevel& level, Millis now);

  int roomId() const { return m_roomId; }
  const RoomLevel& level() const { return m_level; }
  bool isPlaying() const { return m_hand.has_value(); }
  bool hasFreeSeat() const;
  int people() const;
  // Whether a seat is kept here for the player, present or not.
  bool hasMember(int mid) const { return seatOf(mid) >= 0; }
  bool isDeserted() const;

  // Keeps a seat for the player, in place of a robot. hasFreeSeat() must be true.
  void reserveSeat(int mid);
  // Seats an invited robot in place of an uninvited one. Returns false if there is none to replace.
  bool seatInvitedRobot(int robotMid);
  // Called when a player whose seat is kept has arrived. Sends him the table. `userInfo` is his profile.
  void sitDown(int mid, const std::string& userInfo);
  void standUp(int mid);
  void onDisconnect(int mid);
  // Handles a chat message, a face, "ready" or a move. The player must have a seat here.
  void handleMessage(int mid, const ClientCmdParam& message);
  server::NewMoney balances() const;

  Millis nextStepAt() const;
  // Takes every step that is due until `now`, each at its time. `now` is also the time of all later calls.
  void advanceTo(Millis now);

 private:
  enum class SeatState {
    Robot,
    Expected,  // has been sent here, but has not arrived
    Present,
    Disconnected,
    Left,  // has left during the hand
  };
  struct Seat {
    SeatState state = SeatState::Robot;
    int mid = 0;
    std::string userinfo;
    int64_t robotCoins = 0;
    bool isReady = false;
    bool isInvited = false;
    Millis reservedUntil = kNever;  // when a robot gets the seat, unless a hand is being played
  };

  int midOf(int seat) const override { return m_seats[seat].mid; }
  bool isRobot(int seat) const override { return m_seats[seat].state == SeatState::Robot; }
  int64_t coinsOf(int seat) const override;
  void addCoins(int seat, int64_t change) override;
  void sendPacket(int seat, const std::string& packet) override;

  int seatOf(int mid) const;
  server::RoomMemberRecord member(int seat) const;
  void seatRobot(int seat);
  void seatRobot(int seat, int robot);
  void replaceWithRobot(int seat);
  void join(int seat);
  void rejoin(int seat);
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
