#include "platform/Notices.h"

#include "dialogs/PopuFrame.h"
#include "hub/Services.h"
#include "platform/PlatformFactory.h"

namespace {
struct Listener {
  void sysConMsg(const server::SysConMsg& message) { showMsg(message.sysMsg); }
  void msgNotify(const server::MsgNotify& notice) {
    const std::string title = notice.title.value_or("");
    PopuFrame::showNormalDialog(title.empty() ? "温馨提示" : title, notice.msg, {.isConfirm = true});
  }
  // The logout also closes the connection, so the player leaves a table too.
  void kickedOut(const server::HallKickOut&) { PlatformFactory::getInstance().curPlatform().kickOut(); }
};
}  // namespace

bool handleNotice(const ServerMsg& msg) {
  Listener listener;
  return route(msg, &listener, &Listener::sysConMsg, &Listener::msgNotify, &Listener::kickedOut);
}
