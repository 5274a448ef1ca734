#include "game/Openers.h"

#include "core/GameScene.h"
#include "data/GameConstant.h"
#include "data/RoomLevels.h"
#include "dialogs/UpdateWindow.h"
#include "engine/Input.h"
#include "offers/BankraptcyTip.h"
#include "platform/PlatformView.h"
#include "ranks/RankWindow.h"

namespace {
// For a window that needs nothing of its opener.
template <class Window>
void openPlain(GameScene& screen) {
  CustomNode::open(make<Window>(), &screen);
}

// ---- Friends

// ---- Sign-in and tasks

// ---- The exchange

// ---- Private rooms and forms

// ---- Beside the table

// ---- The tutorial

// ---- Older windows

void openOldUpdate(GameScene& screen) {
  CustomNode::open(make<UpdateWindow>(40), &screen);
}

void openLogins(GameScene& screen) {
  using namespace PlatformConfig;
  const LoginType own = constants().platformType == platformMobile ? MobileLogin : GuestLogin;
  CustomNode::open(make<PlatformView>(PlatformView::LoginTable{own}), &screen);
}

void openSmallTip(GameScene& screen) {
  const PayScene room = getRoomInformWhenInRoom();
  BankraptcyTip* tip = CustomNode::open(make<BankraptcyTip>(room.level), &screen);
  tip->setOnClickBuyBtn(tip, [tip, room] { tip->buy(room); });
  tip->setOnClickCancel(tip, [tip] { tip->close(); });
}

constexpr Opener kOpeners[] = {
    {"rank", Opener::kLobby, openPlain<RankWindow>},

    // Friends

    // Sign-in and tasks

    // The exchange

    // Private rooms and forms

    // Beside the table

    // The tutorial

    // Older windows
    {"oldupdate", Opener::kLobby, openOldUpdate},
    {"logins", Opener::kLobby, openLogins},
    {"smalltip", Opener::kTable, openSmallTip},
};
}  // namespace

std::span<const Opener> openers() {
  return kOpeners;
}

const Opener& openerNamed(std::string_view name) {
  std::string names;
  for (const Opener& opener : kOpeners) {
    if (opener.name == name) return opener;
    names += " " + std::string(opener.name);
  }
  throw UsageError("--open knows no " + std::string(name) + ", but:" + names);
}
