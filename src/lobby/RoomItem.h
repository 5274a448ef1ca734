#pragma once

#include "data/RoomLevels.h"
#include "ui/Button.h"

// The tile of a room level: its name and rules, what it takes to play there, and how many do.
class RoomItem : public Node {
 public:
  static constexpr double kWidth = 480, kHeight = 165;

  RoomItem();

  // The place among the levels, from 1, gives the tile its name.
  void setData(const RoomLevelConfig& config, int place);
  void setOnlineNum(int count);
  // A room that does not fit so many coins is dark.
  void setMoney(Coins money);
  void setCallback(const Object* owner, std::function<void(RoomItem&)> func);

  const RoomLevelConfig& config() const { return m_config; }
  int getLevel() const { return m_config.level; }
  Button* board() const { return m_bg; }  // what the remote lights and presses

 private:
  void showRules();

  RoomLevelConfig m_config;
  Button* m_bg;
  Image* m_name;
  Text *m_online, *m_di, *m_require;
  std::vector<DrawingBase*> m_tags;
};
