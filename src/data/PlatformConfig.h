#pragma once

// The editions of the client, called platforms, and what names them to servers and host.
namespace PlatformConfig {

// The host names one. The first two have a platform of their own; the main one serves the others too, and
// where such an edition differs, the code asks for it.
enum PlatformType {
  platformTrunk = 1,
  platformMobile,
  platformContest,
  platformDianxin,
  platformOPPO,
  platformAssistant91,
  platformSouGou,
  platformGuangDianTong,
};

inline constexpr const char* feedback_platform_Trunk = "【主平台TV用户】";
inline constexpr const char* feedback_platform_Mobile = "【基地TV用户】";

inline constexpr const char* API_TV = "0x10504010";
inline constexpr const char* API_MOBILE_TV = "0x10504013";

// No platform of this edition offers the last three.
enum LoginType { GuestLogin = 1, MobileLogin = 11, QQLogin = 101, SinaLogin, TalvoLogin };
enum PayType { VESKO_Pay = 1, MOBILE_PAY = 2 };

// Where a purchase started. 0 is no place: such a purchase goes nowhere.
enum PaySceneId {
  BankRuptBuyForPay = 1,
  HallBuyForPay,
  RechargeBuyForPay,
  MallCoinBuyForPay,
  VIPKickForPay,
  RoomActivityForPay,
};

}  // namespace PlatformConfig

// Reported with each purchase.
struct PayScene {
  int scene_id = 0;
  int levelType = 0;  // 1 at an ordinary table, 2 at a private one
  int level = 0;
  long long basechip = 0;
  int bankrupt = 0;  // 1 when bought for want of coins
};
