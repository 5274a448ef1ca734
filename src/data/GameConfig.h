#pragma once

#include <array>
#include <cstdint>

using Coins = std::int64_t;

// A seat as the own player sees it, in playing order.
enum LocalSeat { kSeatMine = 0, kSeatRight = 1, kSeatTop = 2, kSeatLeft = 3 };
inline constexpr std::array kLocalSeats{kSeatMine, kSeatRight, kSeatTop, kSeatLeft};

enum Sex { kSexMan = 0, kSexWomen = 1 };  // others have not told

inline constexpr int kMahjongMaxNum = 14;  // tiles in a hand
inline constexpr int kMahjongPlayerNum = 4;

// The voices of the effects.
enum VoiceLanguage { kSichuanese = 1, kMandarin = 2 };

// Widths to which texts are cut; a Chinese character counts two.
inline constexpr int kChatMaxCharNum = 40;
inline constexpr int kMaxNameLength = 16;  // of a friend in a list

inline constexpr int kMaxFriendNum = 50;

inline constexpr int kPrivateRoomLevel = 50;  // no lobby lists it

// What a private room may be: its rules as bits, its base stakes with the coins they ask for, and its turn
// times.
enum MahjongType { MahjongTypeDingQue = 0x01, MahjongTypeXueLiu = 0x02, MahjongTypeHuanShanZhang = 0x04 };
struct PrivateStake {
  Coins di, require;
};
inline constexpr PrivateStake kPrivateStakes[] = {{500, 50000},    {1000, 100000},   {2000, 200000},
                                                  {5000, 500000},  {10000, 1000000}, {20000, 2000000},
                                                  {50000, 5000000}};
inline constexpr int outCardTimeLists[] = {5, 8, 12};  // seconds; the second is offered first

// The game kind of Sichuan rules, as the game server counts them, and the rules that this client plays.
inline constexpr int kSC_Mahjong_Type = 1;
inline constexpr int kPlayType = MahjongTypeDingQue | MahjongTypeXueLiu | MahjongTypeHuanShanZhang | 0x08;

// -- What is saved, by dictionary (see MahjongCacheData)

inline constexpr const char* kMap = "settings";
inline constexpr const char* kVoice = "voice";  // the effects' volume, 0 to 1
inline constexpr const char* kMusic = "music";
inline constexpr const char* kSelectOperation =
    "selectOperation";                                // the pad at the table: 1 circular, 2 simple
inline constexpr const char* kLanguage = "language";  // a VoiceLanguage
inline constexpr const char* kLastLoginType = "lastLoginType";
inline constexpr const char* kMid = "mid";                      // who logged in last
inline constexpr const char* kIsAdultVerify = "isAdultVerify";  // the last answer of the real-name form
inline constexpr const char* kPrivateRoomDi = "privateRoomDi";  // the stake of the last private room

inline constexpr const char* kHallConfigDict = "hallConfig";
namespace kHallConfigDictKey_Value {
inline constexpr const char* HallConfig =
    "HallConfig";  // the last reply that carried room levels, as it came
inline constexpr const char* HallConfigTime = "HallConfigTime";
}  // namespace kHallConfigDictKey_Value

inline constexpr const char* kSystemConfigDict = "systemConfig";
namespace kSystemConfigDictKey_Value {
inline constexpr const char* loginConfigTime = "loginConfigTime";
inline constexpr const char* HostConfig = "HostConfig";
inline constexpr const char* FastDomain = "FastDomain";
inline constexpr const char* LocalSocketType = "LocalSocketType";  // the kind of servers; 1 the usual ones
inline constexpr const char* signInfoData = "signInfoData";
// Each followed by a player's id.
inline constexpr const char* RankMoney = "RankMoney";
inline constexpr const char* RankTop = "RankTop";
inline constexpr const char* RankWin = "RankWin";
}  // namespace kSystemConfigDictKey_Value
