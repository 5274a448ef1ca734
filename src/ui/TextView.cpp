#include "ui/TextView.h"

#include "ui/Text.h"
#include "ui/UIConfig.h"

TextView::TextView(const std::string& str, double width, double height, std::optional<Align> align,
                   const std::string& fontName, OptDouble fontSize, OptDouble r, OptDouble g, OptDouble b)
    : ScrollableNode(kVertical, UIConfig::current().textViewScrollBarWidth),
      m_str(orBlank(str)),
      m_res(std::make_shared<ResText>(m_str, width, height,
                                      ResText::lookOf(align, fontName, fontSize, r, g, b, kTextMultiLines))) {
  m_drawing = addPart(make<DrawingImage>(m_res));
  setSize(width > 0 ? width : m_res->getWidth(), height > 0 ? height : m_res->getHeight());
  setEventTouch(this, [this](const Touch& touch) {
    onEventTouch(touch);
    return false;
  });
}

void TextView::setText(const std::string& str, std::optional<double> width, std::optional<double> height) {
  const Point size = getSize();
  const double w = width.value_or(size.x), h = height.value_or(size.y);
  m_str = orBlank(str);
  m_res->setText(m_str, w, h);
  m_drawing->setSize(m_res->getWidth(), m_res->getHeight());
  setSize(w, h > 0 ? h : m_res->getHeight());
  update();
}

void TextView::showOffset(double offset) {
  m_drawing->setPos(0, offset);
}
