#include "widgets/Switch.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "ui/UIConfig.h"

Switch::Switch(double width, double height, const std::string& onFile, const std::string& offFile,
               const std::string& buttonFile)
    : m_onImage(addChild(make<Image>(orDefault(onFile, UIConfig::current().switchOnImage)))),
      m_offImage(addChild(make<Image>(orDefault(offFile, UIConfig::current().switchOffImage)))),
      m_buttonImage(addChild(make<Image>(orDefault(buttonFile, UIConfig::current().switchButtonImage)))) {
  const Point strip = m_onImage->getSize(), knob = m_buttonImage->getSize();
  const double scale = std::max(width > 0 ? width / strip.x : 1, height > 0 ? height / strip.y : 1);
  Node::setSize(strip.x * scale, strip.y * scale);
  m_onImage->setSize(m_width, m_height);
  m_offImage->setSize(m_width, m_height);
  m_buttonImage->setSize(knob.x * scale, knob.y * scale);
  m_buttonImage->setAlign(kAlignLeft);
  m_buttonImage->setEventTouch(this, [this](const Touch& touch) {
    drag(touch);
    return false;
  });
  setChecked(true);
}

void Switch::setChecked(bool checked) {
  m_state = checked;
  m_onImage->setVisible(checked);
  m_offImage->setVisible(!checked);
  putKnobAt(checked ? travel() : 0);
}

void Switch::flip() {
  setChecked(!m_state);
  m_eventCallback.call(m_state);
}

// The "on" and the "off" picture meet under the knob.
void Switch::putKnobAt(double x) {
  m_onImage->setPos(x - travel(), 0);
  m_offImage->setPos(x, 0);
  m_buttonImage->setPos(x, 0);
}

void Switch::drag(const Touch& touch) {
  if (touch.action == kFingerDown) {
    m_dragingX = touch.x;
    m_buttonImage->setColor(128, 128, 128);
    m_onImage->setVisible(true);
    m_offImage->setVisible(true);
    return;
  }
  const double from = m_state ? travel() : 0;
  const double to = std::max(0., std::min(from + touch.x - m_dragingX, travel()));
  if (touch.action == kFingerMove) return putKnobAt(to);
  m_buttonImage->setColor(255, 255, 255);
  if (std::abs(to - from) > travel() / 2)
    flip();
  else
    setChecked(m_state);
}

void Switch::describeMore(nlohmann::json& node) const {
  node["checked"] = m_state;
}
