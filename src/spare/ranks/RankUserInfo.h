#pragma once

#include <string>

#include "core/Json.h"
#include "data/Player.h"
#include "dialogs/CustomNode.h"

// A player's card: who he is, what he has and how he plays, and a button that asks him to be a friend.
// FriendDataManager must exist.
class RankUserInfo : public CustomNode {
 public:
  // `profile` is an entry of "users" of the web API.
  RankUserInfo(const JsonNode& profile, const std::string& iconUrl);

 private:
  void updateUserInfo(const Player& player, const std::string& iconUrl);
  void offerFriendship(int mid);

  DrawingBase* m_bg;
};
