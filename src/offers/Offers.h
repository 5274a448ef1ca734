#pragma once

#include <functional>

#include "core/EventDispatcher.h"
#include "data/GameConfig.h"
#include "data/PlatformConfig.h"

class DrawingBase;

// The functions that a screen calls when the player has too few coins.
//
// The windows cover the table's pad and result, handle the back key and close with `screen`. Without a screen
// they stay until they are closed. Only one of each kind is open at a time, and none in single-player or
// before a login.
//
// `room` is the room that a purchase is for. Only its levelType, level (0: no room) and basechip are used. At
// a table, pass getRoomInformWhenInRoom().

// Opens the relief window: free coins for a player below the bankruptcy line, and a package to buy.
void globalShowBankruptcyDlg(DrawingBase* screen, const PayScene& room);

// Shows a tip that the room requires `money`, with a package to buy. Only a table passes `leaveTable`. It is
// called before the payment starts, and may close the screen or refuse to. If the player is below the
// bankruptcy line, closing the tip at a table opens the relief window.
void showRecharge(DrawingBase* screen, const PayScene& room, Coins money,
                  std::function<void()> leaveTable = {});

// The table's coin check after a hand. Returns true if the player has enough coins for curRoomLevel, if the
// required number is unknown, and in single-player. Otherwise calls showRecharge() and returns false.
bool judgeMoneyAndShowChargeWnd(DrawingBase* table, std::function<void()> leaveTable);

// Sent when the player closes the first-charge offer. A table then makes its coin check.
inline const auto firstChargeClosedEvent = EventDispatcher::getUserEvent<>();

// Closes all open offers at once, for example because a hand begins, which needs the remote.
void closeOffers();
