#pragma once
#include <functional>
#include <memory>
#include <string>

#include "standin/Accounts.h"
#include "standin/RoomLevels.h"
#include "wire/ClientMessages.h"

// A table where one player sits with three of the house. What happens there is said in packets.
class Table {
 public:
  // Says a packet to a player at the table.
  using Say = std::function<void(int mid, const std::string& packet)>;

  virtual ~Table() = default;

  // The player has come, or come back, and is told what there is to see. `userInfo` is the player's profile.
  virtual void sitDown(const Account& player, const std::string& userInfo) = 0;
  virtual void standUp(int mid) = 0;
  // Everything that a seated player says and that the house does not answer itself.
  virtual void hear(int mid, int command, const ClientCmdParam& param) = 0;
  // True while the table keeps the seat of a player whose line is gone.
  virtual bool keepsSeat(int mid) const = 0;
};

std::unique_ptr<Table> openTable(int roomId, const RoomLevel& level, Table::Say say);
