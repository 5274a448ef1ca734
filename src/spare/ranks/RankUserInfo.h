#pragma once

#include <string>

#include "core/Json.h"
#include "data/Player.h"
#include "dialogs/CustomNode.h"

// Shows a player's profile, and a button that sends him a friend request. FriendDataManager must exist.
class RankUserInfo : public CustomNode {
 public:
  // `profile` is an entry of "users" in the web API's reply.
  RankUserInfo(const JsonNode& profile, const std::string& iconUrl);

 private:
  void updateUserInfo(const Player& player, const std::string& iconUrl);
  void offerFriendship(int mid);

  DrawingBase* m_bg;
};
