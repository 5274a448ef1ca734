#pragma once
#include <cstdint>
#include <string>

#include "wire/Packet.h"

namespace online {

// Seats are counted from 0 in playing order, as they are on the wire.
constexpr int kSeats = 4;

// What a hand needs from its table.
class TableSeats {
 public:
  virtual ~TableSeats() = default;

  virtual int midOf(int seat) const = 0;
  virtual bool isRobot(int seat) const = 0;
  virtual int64_t coinsOf(int seat) const = 0;
  virtual void addCoins(int seat, int64_t change) = 0;
  // Sends a packet to the player in this seat. Must not call the hand.
  virtual void sendPacket(int seat, const std::string& packet) = 0;

  template <GameMessage Message>
  void send(int seat, const Message& message) {
    if (!isRobot(seat)) sendPacket(seat, packetOf(message).value());
  }
  template <GameMessage Message>
  void sendToAll(const Message& message, int butSeat = -1) {
    for (int seat = 0; seat < kSeats; ++seat)
      if (seat != butSeat) send(seat, message);
  }
};

}  // namespace online
