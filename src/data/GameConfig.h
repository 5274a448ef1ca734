#pragma once

#include <array>
#include <cstdint>

using Coins = std::int64_t;

// A seat as the player sees it, in playing order.
enum LocalSeat { kSeatMine = 0, kSeatRight = 1, kSeatTop = 2, kSeatLeft = 3 };
inline constexpr std::array kLocalSeats{kSeatMine, kSeatRight, kSeatTop, kSeatLeft};

enum Sex { kSexMan = 0, kSexWomen = 1 };  // other values: unknown

inline constexpr int kMahjongMaxNum = 14;  // a player's tiles after drawing
inline constexpr int kMahjongPlayerNum = 4;

// The language of the spoken effects.
enum VoiceLanguage { kSichuanese = 1, kMandarin = 2 };

// Widths to which texts are cut; a Chinese character counts two.
inline constexpr int kChatMaxCharNum = 40;
inline constexpr int kMaxNameLength = 16;  // of a friend in a list

inline constexpr int kMaxFriendNum = 50;

inline constexpr int kPrivateRoomLevel = 50;  // not listed in the lobby

// The choices for a private room: its rules as bits, base stakes with the coins that they require, and turn
// times.
enum MahjongType { MahjongTypeDingQue = 0x01, MahjongTypeXueLiu = 0x02, MahjongTypeHuanShanZhang = 0x04 };
struct PrivateStake {
  Coins di, require;
};
inline constexpr PrivateStake kPrivateStakes[] = {{500, 50000},    {1000, 100000},   {2000, 200000},
                                                  {5000, 500000},  {10000, 1000000}, {20000, 2000000},
                                                  {50000, 5000000}};
inline constexpr int outCardTimeLists[] = {5, 8, 12};  // seconds; 8 is preselected

// The game server's number for Sichuan rules, and the rules that this client supports, as bits.
inline constexpr int kSC_Mahjong_Type = 1;
inline constexpr int kPlayType = MahjongTypeDingQue | MahjongTypeXueLiu | MahjongTypeHuanShanZhang | 0x08;
