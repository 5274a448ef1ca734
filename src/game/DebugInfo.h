#pragma once

#include <string>

#include "core/Anim.h"
#include "core/System.h"
#include "engine/Log.h"
#include "ui/Levels.h"
#include "ui/UICreator.h"

// For testers: shows the frame rate, the number of animated values and the texture memory above the game.
class DebugInfo : public Node {
 public:
  DebugInfo() {
    constexpr double kRefresh = 250;  // milliseconds; a new text in each frame would lower the frame rate
    setLevel(Levels::kOffer);
    addChild(UICreator::createImgContainsWH("banner_bg.png", 0, 0, 400, 42));
    Text* text = addChild(UICreator::createText("", 10, 10, 0, 0, kAlignLeft, 20, 255, 255, 255));
    m_debugAnim = callEvery(kRefresh, this, [text](int) { text->setText(figures()); });
  }

 private:
  static std::string figures() {
    constexpr size_t kMega = 1024 * 1024;
    return "fps:" + std::to_string(System::getFrameRate()) +
           "  anim: " + std::to_string(System::getAnimNum()) +
           "  memory : " + std::to_string((System::getTextureMemory() + kMega - 1) / kMega) + "M";
  }

  TimerAnim m_debugAnim;
};

// Returns nullptr without --debug.
inline Own<DebugInfo> showDebugInfo() {
  if (!DEBUGMODE) return nullptr;
  auto overlay = make<DebugInfo>();
  overlay->addToRoot();
  return overlay;
}
