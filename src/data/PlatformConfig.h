#pragma once

// The editions of the client, called platforms, and their ids for the servers and the host application.
namespace PlatformConfig {

// Chosen by the host application. The first two have classes, TrunkPlatform and MobilePlatform. The others
// use TrunkPlatform, and the code checks the type where they differ.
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

// No platform offers QQLogin, SinaLogin or TalvoLogin.
enum LoginType { GuestLogin = 1, MobileLogin = 11, QQLogin = 101, SinaLogin, TalvoLogin };
enum PayType { VESKO_Pay = 1, MOBILE_PAY = 2 };

// Where a purchase started. An order without one of these is never paid.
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
  int levelType = 0;  // 1 for an ordinary table, 2 for a private one
  int level = 0;
  long long basechip = 0;
  int bankrupt = 0;  // 1 when bought in the bankruptcy dialog
};
