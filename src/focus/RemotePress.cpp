#include "focus/RemotePress.h"

namespace {
constexpr int kTintSlot = (1 << 20) + 1;
}

void RemotePress::begin() {
  m_timer.reset();
  for (const Ref<Image>& image : std::exchange(m_shown, {})) {
    if (!image) continue;
    image->removeProp(kTintSlot);
    image->setCover(Image::kPressed, "");
  }
}

void RemotePress::show(Image* image, const std::string& pressedFile) {
  if (!image) return;
  m_shown.push_back(image);
  if (!pressedFile.empty()) {
    image->setCover(Image::kPressed, pressedFile);
  } else if (!image->hasProp(kTintSlot)) {
    image->addPropColor(kTintSlot, kAnimNormal, 1, 0, 128, 128, 128, 128, 128, 128);
  }
}

void RemotePress::then(std::function<void()> func) {
  m_timer = callAfter(kDuration, nullptr, [this, func = std::move(func)] {
    begin();
    func();
  });
}
