#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/Json.h"
#include "data/GameConfig.h"

// One player as the client knows him. A plain record that can be copied, as single-player does.
struct Player {
  enum VipRight { VIP_TR = 1, VIP_TXK, VIP_CYY, VIP_BQB, VIP_MZZ };

  // Converts the server's seat number to the seat on the screen.
  static LocalSeat getLocalSeat(int netSeat);

  bool isMyself = false;
  int mid = 0;  // the user id; 0 before a login
  std::string sitemid;
  std::string mtkey;  // the login key: never logged, never saved
  std::string nickName;
  int sex = kSexMan;
  int level = 0;
  std::string levelName;
  Coins exp = 0;

  // Change the coins through setMoney and addMoney, which also update the coin labels.
  Coins money = 0;
  Coins talvocoin = 0;  // premium coins
  Coins chips = 0;      // points
  int wintimes = 0, losetimes = 0, drawtimes = 0;

  std::string small_image, large_image;  // web addresses
  int seatCircleType = 0;                // above 0: owns the dragon frame

  int vipLevel = 0;
  // VIP rights: 0 not granted, -1 granted for ever, other values for a limited time.
  int trgn = 0;                          // to remove a player from the table
  int kxtxk = 0;                         // the avatar frame
  int zdycyy = 0;                        // the player's phrases in the chat
  int ffdbjb = 0;                        // the VIP expressions
  int hhmjz = 0;                         // the tile faces
  bool huanSan = false, xueLiu = false;  // may open private rooms with swap three, with blood flow
  std::vector<Coins> dizhuList;          // may open private rooms of these stakes

  // At the table
  int seatId = 0;  // the server's seat number
  LocalSeat localSeatId = kSeatMine;
  bool isReady = false;

  // In the hand
  bool isIngame = false;
  bool isHu = false;
  bool isAi = false;  // auto-play plays for him
  std::optional<int> dingQueType;
  std::optional<Coins> gfxyMoney;  // coins from kongs in this hand; nullopt if some are unknown
  bool hasBankruptInGame = false;

  void setMoney(Coins money);
  void addMoney(Coins delta);
  // Sets the coins from a game server's 32-bit field. The field's maximum may stand for a higher sum, so it
  // does not lower the coins. A negative value means that the field was missing, and changes nothing.
  void setReportedMoney(Coins reported);

  void setReady(bool ready) { isReady = ready; }

  void forgetHand();
  void startGame();
  void gameOver();
  void exitGame();
  void resetPlayerData();

  // Reads the web login's "userinfo".
  void initPhpUserData(const JsonNode& user);
  // Reads a player at the table. `userinfo` was written by that player's client, so its coins count only if
  // `entryMoney`, from the game server, is missing (0 or less) or at its 32-bit maximum.
  void initSocketUserData(int userId, int netSeat, bool ready, const std::string& userinfo, Coins entryMoney);
  // Reads a reply's "vipInfo".
  void initVipInfo(const JsonNode& vipInfo);
  // Returns the profile that is sent with the table login.
  nlohmann::json getUserData() const;

  void downloadIconImg();

  bool checkVipStatu(VipRight right) const;
  bool boxVipDizhu(Coins stake) const;  // may open a private room of this stake
  bool boxVipHsz() const { return huanSan; }
  bool boxVipXueliu() const { return xueLiu; }
};

// The picture for a player without a photo.
inline const char* defaultAvatar(long long sex) {
  return sex == kSexMan ? "Common/default_man.png" : "Common/default_woman.png";
}
inline const char* defaultAvatar(const Player& player) {
  return defaultAvatar(player.sex);
}
