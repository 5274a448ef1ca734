#include "focus/RemotePress.h"

namespace {
constexpr int kTintSlot = (1 << 20) + 1;
}

void RemotePress::begin() {
  m_timer.reset();
  for (const Ref<DrawingBase>& drawing : std::exchange(m_shown, {})) {
    if (!drawing) continue;
    drawing->removeProp(kTintSlot);
    drawing->setStatePicture(DrawingBase::kPressed, "");
  }
}

void RemotePress::show(DrawingBase* drawing, const std::string& pressedFile) {
  if (!drawing) return;
  m_shown.push_back(drawing);
  if (!pressedFile.empty()) {
    drawing->setStatePicture(DrawingBase::kPressed, pressedFile);
  } else if (!drawing->hasProp(kTintSlot)) {
    drawing->addPropColor(kTintSlot, kAnimNormal, 1, 0, 128, 128, 128, 128, 128, 128);
  }
}

void RemotePress::then(std::function<void()> func) {
  m_timer = callAfter(kDuration, nullptr, [this, func = std::move(func)] {
    begin();
    func();
  });
}
