#include "table/TuoGuanAni.h"

#include "core/Sound.h"
#include "core/System.h"
#include "dialogs/CustomNode.h"

namespace {
constexpr int kSlot = 1;
constexpr double kSlide = 350;  // milliseconds
constexpr double kBelowRightSeat = 206;
}  // namespace

TuoGuanAni::TuoGuanAni(Point shownAt, std::function<void()> onTouch)
    : Image("Room/tuoguan_cancel.png"), m_slideDistance(System::getScreenScaleWidth() - shownAt.x) {
  setPos(shownAt.x, shownAt.y + kBelowRightSeat);
  setVisible(false);
  swallowTouches(*this);
  setEventDrag(this, [this, onTouch = std::move(onTouch)](const Touch& touch) {
    if (touch.action == kFingerUp && m_isShow) onTouch();
  });
}

void TuoGuanAni::move(bool toShown) {
  if (std::exchange(m_isShow, toShown) == toShown) return;
  if (toShown) GameEffect::getInstance().play("AUDIO_TG");
  // If the panda is still sliding the other way, shows or hides it at once.
  if (removeProp(kSlot)) return setVisible(toShown);
  setVisible(true);
  addPropTranslate(kSlot, kAnimNormal, kSlide, 0, toShown ? m_slideDistance : 0,
                   toShown ? 0 : m_slideDistance, {}, {})[0]
      ->setEvent(this, [this](int) {
        removeProp(kSlot);
        setVisible(m_isShow);
      });
}
