#pragma once

// What covers what on the screen itself, lowest first. The highest that shows has the remote too.
namespace Levels {
inline constexpr int kScreen = 1;
inline constexpr int kPad = 9;       // of its focus list: every popup takes the remote from it
inline constexpr int kWindow = 10;   // help, mall, settings, and all that fills the screen
inline constexpr int kCard = 50;     // opened from such a window
inline constexpr int kPopup = 60;    // the daily reward, the login chooser
inline constexpr int kCoins = 1000;  // they fall over the windows
inline constexpr int kResult = 1001;
inline constexpr int kQuestion = 10000;  // dialogs and tips
inline constexpr int kLoadingScreen = 10001;
inline constexpr int kUpdate = 10005;
inline constexpr int kOffer = 20000;  // the relief, the first charge
inline constexpr int kWait = 20001;
inline constexpr int kAwardTip = 25000;  // the window that gave the award may stay open
inline constexpr int kBanner = 30000;
inline constexpr int kEditor = 1 << 20;
inline constexpr int kHost = kEditor + 1;  // the television's own page
}  // namespace Levels
