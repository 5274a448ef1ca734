#include "ui/Slider.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/App.h"
#include "ui/UIConfig.h"

namespace {
constexpr double kStep = 0.05;
constexpr double kDoublePress = 300;  // milliseconds
}  // namespace

Slider::Slider(double width, double height, const std::string& bgImage, const std::string& fgImage,
               const std::string& buttonImage, std::optional<NinePatch> grid9) {
  const UIConfig& config = UIConfig::current();
  const auto image = [&](const std::string& file, std::optional<NinePatch> grid) {
    return addChild(make<Image>(file, std::nullopt, kFilterLinear, grid));
  };
  m_bg = image(orDefault(bgImage, config.sliderBgImage), grid9);
  m_fg = image(orDefault(fgImage, config.sliderFgImage), grid9);
  m_button = image(orDefault(buttonImage, config.sliderButtonImage), {});
  const Point natural = m_bg->getSize();
  m_bg->setFillParent(true, true);
  m_fg->setFillParent(true, true);
  m_button->setAlign(kAlignLeft);
  m_button->setEventTouch(this, [this](const Touch& touch) {
    drag(touch);
    return false;
  });
  setSize(width >= 1 ? width : natural.x, height >= 1 ? height : natural.y);
}

void Slider::setImages(const std::string& bgImage, const std::string& fgImage,
                       const std::string& buttonImage) {
  const UIConfig& config = UIConfig::current();
  m_bg->setFile(orDefault(bgImage, config.sliderBgImage));
  m_fg->setFile(orDefault(fgImage, config.sliderFgImage));
  m_button->setFile(orDefault(buttonImage, config.sliderButtonImage));
}

void Slider::setProgress(double progress) {
  m_progress = std::clamp(progress, 0., 1.);
  const Point size = getSize();
  m_button->setPos(m_progress * size.x - m_button->getSize().x / 2, 0);
  m_fg->setClip(0, 0, size.x * m_progress, size.y);
}

void Slider::moveTo(double progress) {
  setProgress(progress);
  m_changeCallback.call(m_progress);
}

bool Slider::onArrow(Arrow arrow) {
  if (arrow.axis != kHorizontal) return false;
  const double now = FrameClock::getInstance().now();
  double& last = m_steps[arrow.onward];
  if (now - last < kDoublePress && !App::getInstance().keyIsHeld()) {
    moveTo(arrow.onward);
    last = kNever;
  } else {
    moveTo(m_progress + (arrow.onward ? kStep : -kStep));
    last = now;
  }
  return true;
}

void Slider::reviseSize() {
  Node::reviseSize();
  setProgress(m_progress);
}

void Slider::drag(const Touch& touch) {
  if (touch.action == kFingerDown) {
    m_button->setColor(128, 128, 128);
  } else {
    moveTo(m_progress + (touch.x - m_dragingX) / getSize().x);
    if (touch.action != kFingerMove) m_button->setColor(255, 255, 255);
  }
  m_dragingX = touch.x;
}

void Slider::describeMore(nlohmann::json& node) const {
  node["progress"] = m_progress;
}
