#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/Json.h"
#include "data/GameConfig.h"

// One player as the client knows it. A plain record: it can be copied, and single-player puts back a copy.
struct Player {
  enum VipRight { VIP_TR = 1, VIP_TXK, VIP_CYY, VIP_BQB, VIP_MZZ };

  // Where a server seat stands on the screen, counted from the own player's.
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

  // Set the coins through setMoney and addMoney, and every label follows.
  Coins money = 0;
  Coins talvocoin = 0;  // premium coins
  Coins chips = 0;      // points
  int wintimes = 0, losetimes = 0, drawtimes = 0;

  std::string small_image, large_image;  // addresses
  int seatCircleType = 0;                // above 0: owns the dragon frame

  // VIP rights: 0 is none, -1 without end, others a term.
  int vipLevel = 0;
  int trgn = 0;                          // to remove a player from the table
  int kxtxk = 0;                         // the avatar frame
  int zdycyy = 0;                        // own phrases
  int ffdbjb = 0;                        // the VIP expressions
  int hhmjz = 0;                         // the tile faces
  bool huanSan = false, xueLiu = false;  // private rooms with swap three, with blood flow
  std::vector<Coins> dizhuList;          // private rooms of these stakes

  // At the table
  int seatId = 0;  // the server's
  LocalSeat localSeatId = kSeatMine;
  bool isReady = false;

  // In the hand
  bool isIngame = false;
  bool isHu = false;
  bool isAi = false;  // plays by itself
  std::optional<int> dingQueType;
  std::optional<Coins> gfxyMoney;  // wind and rain, if all of the hand's was told
  bool hasBankruptInGame = false;

  void setMoney(Coins money);
  void addMoney(Coins delta);
  // Coins as a game server tells them, in 32 bits: a full field does not lower what is known, and one that
  // the packet did not hold changes nothing.
  void setToldMoney(Coins told);

  void setReady(bool ready) { isReady = ready; }

  void forgetHand();
  void startGame();
  void gameOver();
  void exitGame();
  void resetPlayerData();

  // The web login's "userinfo".
  void initPhpUserData(const JsonNode& user);
  // A seated player as the game server relays it. The profile was written by that player's client, so
  // its coins count only where the entry tells none (0 or less) or its field is full.
  void initSocketUserData(int userId, int netSeat, bool ready, const std::string& userinfo, Coins entryMoney);
  // The reply's "vipInfo".
  void initVipInfo(const JsonNode& vipInfo);
  // The profile that goes with the table login.
  nlohmann::json getUserData() const;

  void downloadIconImg();

  bool checkVipStatu(VipRight right) const;
  bool boxVipDizhu(Coins stake) const;  // may open a private room of this stake
  bool boxVipHsz() const { return huanSan; }
  bool boxVipXueliu() const { return xueLiu; }
};

// Shown where he has no photo.
inline const char* usualFaceOf(long long sex) {
  return sex == kSexMan ? "Common/default_man.png" : "Common/default_woman.png";
}
inline const char* usualFaceOf(const Player& player) {
  return usualFaceOf(player.sex);
}
