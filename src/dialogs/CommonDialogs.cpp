#include "dialogs/CommonDialogs.h"

#include "core/GameScene.h"
#include "data/GameConstant.h"
#include "dialogs/PopuFrame.h"

void CommonDialogs::showNotice(const std::string& title, const std::string& text) {
  DrawingBase* screen = GameConstant::getInstance().curGameSceneRef.get();
  PopuFrame::showCustomAlertView(title, text, {.node = screen, .isBigContent = true});
}
