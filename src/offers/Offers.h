#pragma once

#include <functional>

#include "core/EventDispatcher.h"
#include "data/GameConfig.h"
#include "data/PlatformConfig.h"

class DrawingBase;

// What a screen calls when the player's coins do not suffice.
//
// The windows lie above the table's pad and result, take the back key themselves and end with `screen`;
// without a screen they last until they are closed. There is one of each at a time, and none in single-player
// or before a login.
//
// `room` is what a purchase is for: only its levelType, level (0: no room) and basechip count. At a table it
// is getRoomInformWhenInRoom().

// The relief for a player below the bankruptcy line, and a package beside it.
void globalShowBankruptcyDlg(DrawingBase* screen, const PayScene& room);

// Tells that the room asks for `money`, and offers a package.
// Only a table gives `leaveTable`. It is called once before the payment starts, and may end the screen or
// refuse. At a table, closing the tip below the bankruptcy line opens the relief.
void showRecharge(DrawingBase* screen, const PayScene& room, Coins money,
                  std::function<void()> leaveTable = {});

// The table's coin check after a hand. True when the own coins reach what curRoomLevel asks for, when that is
// not known, and in single-player; otherwise the tip opens.
bool judgeMoneyAndShowChargeWnd(DrawingBase* table, std::function<void()> leaveTable);

// The player has closed the first-charge offer. A table answers with its coin check.
inline const auto firstChargeClosedEvent = EventDispatcher::getUserEvent<>();

// A hand begins, and the remote is needed for it: whatever offer is open goes at once.
void closeOffers();
