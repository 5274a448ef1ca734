#pragma once

// Levels, lowest first. Higher ones cover lower ones. Keys go to the focus list of the highest level.
namespace Levels {
inline constexpr int kScreen = 1;
inline constexpr int kPad = 9;       // the pad's focus list only; a popup's list is higher and takes the keys
inline constexpr int kWindow = 10;   // help, mall, settings, and all that fills the screen
inline constexpr int kCard = 50;     // opened from a kWindow
inline constexpr int kPopup = 60;    // the daily reward, the login chooser
inline constexpr int kCoins = 1000;  // they fall over the windows
inline constexpr int kResult = 1001;
inline constexpr int kQuestion = 10000;  // dialogs and tips
inline constexpr int kLoadingScreen = 10001;
inline constexpr int kUpdate = 10005;
inline constexpr int kOffer = 20000;  // help for a bankrupt player, the first-charge offer
inline constexpr int kWait = 20001;
inline constexpr int kAwardTip = 25000;  // above the window that gave the award
inline constexpr int kBanner = 30000;
inline constexpr int kEditor = 1 << 20;
inline constexpr int kHost = kEditor + 1;  // the payment page of the television's application
}  // namespace Levels
