#include "ui/Text.h"

Text::Text(const std::string& str, double width, double height, std::optional<Align> align,
           const std::string& fontName, OptDouble fontSize, OptDouble r, OptDouble g, OptDouble b)
    : Text(str, width, height, ResText::lookOf(align, fontName, fontSize, r, g, b, kTextSingleLine)) {}

Text::Text(const std::string& str, double width, double height, const ResText::Look& look)
    : Text(orBlank(str), std::make_shared<ResText>(orBlank(str), width, height, look)) {}

void Text::setText(const std::string& str, std::optional<double> width, std::optional<double> height) {
  m_str = orBlank(str);
  m_res->setText(m_str, width, height);
  if (m_res->getWidth() != m_width || m_res->getHeight() != m_height)
    setSize(m_res->getWidth(), m_res->getHeight());
}
