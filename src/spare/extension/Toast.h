#pragma once

#include <any>

#include "core/DrawingBase.h"
#include "ui/Levels.h"

// One short message in the middle of the screen, over all dialogs. A new message replaces it.
class Toast : public Single<Toast> {
 public:
  static constexpr int kLevel = Levels::kBanner;

  // If font or colour is left out, the default is used.
  struct TextLook {
    double width = 0, height = 0;
    Align align = kAlignLeft;
    std::optional<std::string> fontName;
    std::optional<double> fontSize;
    std::optional<std::array<double, 3>> color;
  };
  using ViewFunc = std::function<Own<DrawingBase>(const std::any& given)>;

  void setDefaultDisplayTime(double ms) { m_displayTime = ms; }
  void setDefaultFontNameAndSize(const std::string& name, double size) {
    m_fontName = name, m_fontSize = size;
  }
  void setDefaultColor(double r, double g, double b) { m_color = {r, g, b}; }
  void setDefaultImage(const std::string& bgImg) { m_bgImage = bgImg; }

  void showText(const std::string& str, const TextLook& look);  // one line
  void showTextView(const std::string& str, const TextLook& look);

  void registerView(const std::string& viewType, ViewFunc viewFunc) {
    m_typeMap[viewType] = std::move(viewFunc);
  }
  // An unknown type only hides the current message.
  void showView(const std::string& viewType, const std::any& given = {});

  void hidden();

 private:
  template <class Widget>
  void showOnPlate(const std::string& str, const TextLook& look);
  void show(Own<DrawingBase> view);

  double m_displayTime = 1500;
  std::string m_bgImage = "ui/toast_bg.png", m_fontName;
  double m_fontSize = 26;
  std::array<double, 3> m_color{255, 246, 224};
  std::map<std::string, ViewFunc> m_typeMap;
  Own<DrawingBase> m_view;
  TimerAnim m_timer;
};
