#include "dialogs/FullScreenWindow.h"

#include "core/SceneLoader.h"
#include "core/System.h"
#include "ui/Levels.h"
#include "ui/Looks.h"

FullScreenWindow::FullScreenWindow(const std::string& title) {
  endWhenHidden();
  hideOnLogout();
  setLevel(Levels::kWindow);
  swallowTouches(*cover);
  DrawingBase* frame = addLayout("subViewLayout");
  auto* returnBtn = frame->need<Button>("retBtn");
  returnBtn->setOnAction(this, [this] { hide(); });
  focusRecord(*returnBtn).isCloseButton = true;
  if (title.empty()) return;
  frame
      ->addChild(
          Looks::text(title, Looks::kTitleSize, Looks::kLightGold, {0, 0, 0, kBarHeight}, kAlignCenter))
      ->setAlign(kAlignTop);
}

DrawingBase* FullScreenWindow::addLayout(const std::string& name) {
  return addChild(SceneLoader::load(layoutNamed(name)));
}

double FullScreenWindow::pageShift() {
  return (System::getScreenScaleHeight() - System::getLayoutHeight()) / 2;
}

DrawingBase* FullScreenWindow::addPageLayout(const std::string& name) {
  DrawingBase* part = addLayout(name)->need("sub_part");
  part->setPos({}, part->getPos().y + pageShift());
  return part;
}
