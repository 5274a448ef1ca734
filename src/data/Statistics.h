#pragma once

// The events that umengStatics can report.

inline constexpr const char* kUmengGuestLogin = "guest_login";
inline constexpr const char* kUmengMobileLogin = "mobile_login";
inline constexpr const char* kUmengHallConsoleBtn = "hall_console";

inline constexpr const char* kUmengVeskoPay = "pay_vesko";
inline constexpr const char* kUmengYidongJidiPay = "pay_yidong_jidi";

inline constexpr const char* kUmengBankruptAwardCoinBtn = "bankrupt_award_coin";
inline constexpr const char* kUmengBankruptCloseBtn = "bankrupt_close";
inline constexpr const char* kUmengBankruptPayBtn = "bankrupt_pay";
inline constexpr const char* kUmengFastBuyCloseBtn = "fast_buy_close";
inline constexpr const char* kUmengRoomFastBuyCloseBtn = "room_fast_buy_close";
inline constexpr const char* kUmengRoomFastBuyChangeBtn = "room_fast_buy_change";
inline constexpr const char* kUmengRoomNotSatisfiedRoomStandardPayBtn = "room_standard_pay";

inline constexpr const char* kUmengPropsAddCountBtn = "props_add_count";
inline constexpr const char* kUmengPropsMinusBuyCountBtn = "props_minus_count";
inline constexpr const char* kUmengPropsCertain = "props_certain";
inline constexpr const char* kUmengPropsCloseBtn = "props_close";

inline constexpr const char* kUmengRoomCoinDispatchBuyBtn = "room_coin_dispatch_buy";
inline constexpr const char* kUmengRoomCoinDispatchCloseBtn = "room_coin_dispatch_close";
inline constexpr const char* kUmengAwardPayBtn = "award_pay";

inline constexpr const char* kUmengMyFriend = "my_friend";
inline constexpr const char* kUmengFriendNotice = "friend_notice";
inline constexpr const char* kUmengDeleteFriend = "delete_friend";
inline constexpr const char* kUmengTrackFriend = "track_friend";
inline constexpr const char* kUmengAgreeAddFriend = "agree_add_friend";
inline constexpr const char* kUmengIgnoreAddFriend = "ignore_add_friend";
inline constexpr const char* kUmengInviteFriend = "invite_friend";
