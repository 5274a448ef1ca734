#pragma once
#include <array>
#include <functional>
#include <optional>
#include <string>

#include "standin/Accounts.h"
#include "standin/OnlineHand.h"

namespace online {

// What all tables share.
struct House {
  Accounts& accounts;
  Luck luck;
  double pace;
  // Returns seconds since 1970.
  std::function<int64_t()> calendar;
  // `say` and `tellCoins` reach any player who is online, whether he is at a table or not.
  std::function<void(int mid, const std::string& packet)> say;
  std::function<void(int mid)> tellCoins;
  std::string picturesAt{};  // the address to put in front of picture paths
};

// Four chairs where one hand is played after another. House players take every chair that no person needs.
// The table has no clock: its owner calls advanceTo().
class Table : Chairs {
 public:
  static constexpr int kType = 1;

  Table(House& house, int roomId, const RoomLevel& level, Millis now);

  int roomId() const { return m_roomId; }
  const RoomLevel& level() const { return m_level; }
  bool isPlaying() const { return m_hand.has_value(); }
  bool hasRoom() const;
  int people() const;
  // Whether a seat is kept here for the player, present or not.
  bool keepsSeat(int mid) const { return seatOf(mid) >= 0; }
  bool isDeserted() const;

  // Keeps a seat for the player, in place of a house player. hasRoom() must be true.
  void expect(int mid);
  // Seats an invited house player in place of an uninvited one. Returns false if there is none to replace.
  bool bringIn(int houseMid);
  // Called when a player whose seat is kept has arrived. Sends him the table. `userInfo` is his profile.
  void sitDown(int mid, const std::string& userInfo);
  void standUp(int mid);
  void loseLine(int mid);
  // Handles a chat message, a face, "ready" or a move. The player must have a seat here.
  void hear(int mid, const ClientCmdParam& said);
  server::NewMoney balances() const;

  Millis nextStepAt() const;
  // Takes every step that is due until `now`, each at its time. `now` is also the time of all later calls.
  void advanceTo(Millis now);

 private:
  enum class Sitter {
    House,
    Expected,  // has been sent here, but has not arrived
    Present,
    Away,  // has lost the connection
    Left,  // has left during the hand
  };
  struct Chair {
    Sitter sitter = Sitter::House;
    int mid = 0;
    std::string userinfo;
    int64_t houseCoins = 0;
    bool isReady = false;
    bool wasAskedFor = false;
    Millis keptUntil = kNever;  // when a house player gets the seat, unless a hand is being played
  };

  int midOf(int seat) const override { return m_chairs[seat].mid; }
  bool isOfHouse(int seat) const override { return m_chairs[seat].sitter == Sitter::House; }
  int64_t coinsOf(int seat) const override;
  void addCoins(int seat, int64_t change) override;
  void say(int seat, const std::string& packet) override;

  int seatOf(int mid) const;
  server::RoomMemberRecord member(int seat) const;
  void seatHousePlayer(int seat);
  void seatHousePlayer(int seat, int which);
  void giveToHouse(int seat);
  void welcome(int seat);
  void welcomeBack(int seat);
  void tellRules(int seat);

  void takeStep();
  void askToPlay(int seat);
  void getReady(int seat);
  void lookAtReadiness();
  int nextHouseSeatToGetReady() const;
  void beginHand();
  void endHandWhenOver();
  void book(server::StopRoundRecord2::Player& result);

  House& m_house;
  int m_roomId;
  const RoomLevel& m_level;
  std::array<Chair, kSeats> m_chairs;
  std::optional<OnlineHand> m_hand;
  int m_dealer = 0;

  Millis m_now;
  Millis m_houseGetsReadyAt = kNever;
  Millis m_lastIsSentAwayAt = kNever;
  Millis m_handBeganAt = 0;
};

}  // namespace online
