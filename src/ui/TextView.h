#pragma once

#include "ui/ScrollableNode.h"

// A text of several lines, wrapped to its width. It scrolls if it is taller than the view.
class TextView : public ScrollableNode {
 public:
  // A width or height of 0 means the text's size.
  explicit TextView(const std::string& str, double width = 0, double height = 0,
                    std::optional<Align> align = {}, const std::string& fontName = "",
                    OptDouble fontSize = {}, OptDouble r = {}, OptDouble g = {}, OptDouble b = {});

  // Without a width or height the view keeps its current one.
  virtual void setText(const std::string& str, std::optional<double> width = {},
                       std::optional<double> height = {});
  virtual std::string getText() const { return m_str; }
  virtual void setTextColor(double r, double g, double b) { m_res->setColor(r, g, b); }
  const ResText& res() const { return *m_res; }

 protected:
  virtual void onEventTouch(const Touch& touch) { m_scroller.onEventTouch(touch); }
  double getViewLength() const override { return along(m_drawing->getSize()); }
  void showOffset(double offset) override;

 private:
  std::string m_str;
  std::shared_ptr<ResText> m_res;
  DrawingImage* m_drawing;
};
