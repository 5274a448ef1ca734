#pragma once

#include <string>

#include "core/DrawingImage.h"

// A Text is never empty: it shows a blank instead.
inline std::string orBlank(const std::string& str) {
  return str.empty() ? " " : str;
}

// One line of text. A width or height of 0 means the text's size. Text that is too wide widens the drawing.
class Text : public DrawingImage {
 public:
  explicit Text(const std::string& str, double width = 0, double height = 0, std::optional<Align> align = {},
                const std::string& fontName = "", OptDouble fontSize = {}, OptDouble r = {}, OptDouble g = {},
                OptDouble b = {});

  // Without a new size, the text is laid out in the same box as before.
  virtual void setText(const std::string& str, std::optional<double> width = {},
                       std::optional<double> height = {});
  virtual void setTextColor(double r, double g, double b) { m_res->setColor(r, g, b); }
  void setFont(const std::string& fontName) { m_res->setFont(fontName); }  // from the next setText() on
  // The current text, or a blank if it is empty.
  virtual std::string getText() const { return m_str; }
  const ResText& res() const { return *m_res; }

 protected:
  Text(const std::string& str, double width, double height, const ResText::Look& look);

 private:
  Text(const std::string& str, std::shared_ptr<ResText> res) : DrawingImage(res), m_str(str), m_res(res) {}
  std::string m_str;
  std::shared_ptr<ResText> m_res;
};
