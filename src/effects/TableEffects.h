#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/DrawingBase.h"
#include "data/GameConfig.h"
#include "effects/RoomCoor.h"

// What the table shows when something happens at a seat.
//
// Each effect is a child of the given layer and closes itself when it is over, or with the layer: the caller
// need not keep it. The layer's top left corner must be the screen's. A `RoomCoor` must exist.
// `EventSheets` should too, so that the pictures are loaded.

// Plays one of the kinds TYPE_PENG to TYPE_ZIMO, with its sound and the voice of the player at that seat. It
// lasts from 2250 ms (TYPE_PENG) to 3900 ms (TYPE_CHADAJIAO and TYPE_CHAHUAZHU, which are silent), and
// replaces an earlier one at that seat.
void playGameAnim(DrawingBase& layer, SpriteConfig::Type kind, LocalSeat seat, int sex);

// Rolls two dice, with their sound. After 1250 ms they close and `onEnd` is called, unless the layer was
// closed before. An earlier roll in this layer is closed without calling its `onEnd`.
void playShaiziAnim(DrawingBase& layer, std::function<void()> onEnd = {});

// Shows "+600" or "-200" over the seat's avatar for 2800 ms. An earlier figure at that seat is replaced as
// soon as it has been shown long enough to be read. Nobody's coins are changed by this. `onEnd` is called
// when the figure is closed, also if the layer closes it.
void showChangMoneyAnim(DrawingBase& layer, LocalSeat seat, Coins amount, Handler<void()> onEnd = {});

// Shows a big hand's banner on a darkened screen and lets it fly to the winner: 1550 ms. Does nothing for
// other hands. The hand type is given by its number or by the text of the win record.
void playDaFanXin(DrawingBase& layer, int paiType, LocalSeat seat);
void playDaFanXin(DrawingBase& layer, const std::string& paiTypeStr, LocalSeat seat);

// Ends the dice, events and banners of this layer at once. Their sounds go on, and so do coin figures,
// faces and lightning.
void endEffects(const DrawingBase& layer);
// Ends only the event at one seat.
void endEffectAt(const DrawingBase& layer, LocalSeat seat);

// Lightning strikes over the seat's avatar: 2050 ms.
void playBankruptAnim(DrawingBase& layer, LocalSeat seat);

// Shows a chat face by its code, beside the seat's avatar, in place of the seat's previous one. Unknown codes
// show nothing, and so do all codes until the faces have been downloaded. `avatarAt` is the avatar's top left
// corner; by default, its place during a hand.
void showFace(DrawingBase& layer, LocalSeat seat, int faceType, std::optional<Point> avatarAt = {});
