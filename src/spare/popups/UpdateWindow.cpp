#include "popups/UpdateWindow.h"

#include <algorithm>

#include "core/System.h"
#include "ui/Levels.h"
#include "ui/Looks.h"
#include "ui/UICreator.h"

namespace {
constexpr double kWidth = 640, kHeight = 400;
constexpr double kBarWidth = 337, kBarHeight = 30, kBarX = (kWidth - kBarWidth) / 2, kBarY = 170;
}  // namespace

UpdateWindow::UpdateWindow(int percent) {
  using namespace UICreator;
  setLevel(Levels::kQuestion);
  swallowTouches(*cover);
  Image* bg = addChild(createImgContainsWH("Common/dialogBg.png", 0, 0, kWidth, kHeight));
  bg->setAlign(kAlignCenter);
  const auto line = [&](const std::string& text, double y, double fontSize) {
    return bg->addChild(Looks::text(text, fontSize, Looks::kCream, {0, y, kWidth, 48}, kAlignCenter));
  };
  line("更新提示", 16, 40);
  line("新版本下载中", 106, 32);
  bg->addChild(createImgContainsWH("updateWindow/updateprogress.png", kBarX, kBarY, kBarWidth, kBarHeight));
  m_bar = bg->addChild(
      createImgContainsWH("updateWindow/updateTotalProgress.png", kBarX, kBarY, kBarWidth, kBarHeight));
  m_progressText = line("当前已下载" + std::to_string(percent) + "%", 208, 26);
  setProgress(percent);

  Button* button = bg->addChild(createTextBtn("updateWindow/updatebtn.png", 0, 40, "更新中", Looks::kNameSize,
                                              Looks::kCream.r, Looks::kCream.g, Looks::kCream.b)
                                    .button);
  button->setAlign(kAlignBottom);
  // Closes the window on a desktop, where nothing is downloaded and so nothing else closes it.
  button->setOnAction(this, [this] {
    if (System::getPlatform() == kPlatformWin32) deleteSelf();
  });
}

void UpdateWindow::setProgress(int percent) {
  m_bar->setClip(kBarX, kBarY, kBarWidth * std::clamp(percent, 0, 100) / 100, kBarHeight);
}
