#include "ui/EditField.h"

#include <cmath>

EditField::EditField(const std::string& text, const ResText::Look& look, const UIConfig::Field& defaults)
    : m_defaults(defaults),
      m_value(text == " " ? "" : text),
      m_textColor{look.r, look.g, look.b},
      m_lines(look.lines),
      m_hintText(defaults.hintText),
      m_hintTextColor(defaults.hintTextColor),
      m_maxClickOffset(defaults.maxClickOffset) {}

void EditField::setHintText(const std::string& str, Channel r, Channel g, Channel b) {
  const Color& otherwise = m_defaults.hintTextColor;
  m_hintText = str.empty() ? " " : str;
  m_hintTextColor = {r.value_or(otherwise[0]), g.value_or(otherwise[1]), b.value_or(otherwise[2])};
  setValue(m_value);
}

void EditField::setValue(const std::string& text) {
  m_value = text == " " || text == m_hintText ? "" : text;
  if (m_value.empty())
    showText(m_hintText, m_hintTextColor);
  else
    showText(m_value, m_textColor);
}

void EditField::setValueColor(const Color& color) {
  m_textColor = color;
  setValue(m_value);
}

void EditField::onTap(const Touch& touch) {
  if (touch.action == kFingerDown) m_press = {touch.x, touch.y};
  if (touch.action != kFingerUp || !m_press) return;
  const Point press = *m_press;
  m_press.reset();
  const bool travelled =
      std::abs(touch.x - press.x) > m_maxClickOffset || std::abs(touch.y - press.y) > m_maxClickOffset;
  if (!travelled && touch.firstID == touch.currentID) openEditor();
}

std::optional<Rect> EditField::plateUnder(const DrawingBase& field) {
  constexpr double kHighestPlate = 120;
  const auto* plate = dynamic_cast<const Image*>(field.getParent());
  if (!plate || plate->getSize().y > kHighestPlate) return std::nullopt;
  const Point size = plate->getSize(), at = field.getUnalignPos();
  return Rect{-at.x, -at.y, size.x, size.y};
}

void EditField::openEditor() {
  if (!m_enable) return;
  closeEditor();
  const auto confirm = [this](const std::string& text) {
    closeEditor();
    setValue(text);
    m_textChangeCallback.call(currentText());
  };
  m_editor = make<TextEditor>(m_value, m_maxLength, confirm, [this] { closeEditor(); }, m_lines);
  if (m_isSecret) m_editor->setSecret();
}
