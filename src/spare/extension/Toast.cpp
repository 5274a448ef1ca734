#include "extension/Toast.h"

#include "ui/Image.h"
#include "ui/Text.h"
#include "ui/TextView.h"

namespace {
constexpr Point kSpace{20, 10};  // on each side of the text
constexpr NinePatch kBorders{25, 25, 0, 0};
}  // namespace

template <class Widget>
void Toast::showOnPlate(const std::string& str, const TextLook& look) {
  const auto [r, g, b] = look.color.value_or(m_color);
  Own<Image> plate = make<Image>(m_bgImage, kRGBA8888, kFilterLinear, kBorders);
  Widget* text = plate->addChild(make<Widget>(str, look.width, look.height, look.align,
                                              look.fontName.value_or(m_fontName),
                                              look.fontSize.value_or(m_fontSize), r, g, b));
  text->setAlign(kAlignCenter);
  const Point least = plate->getSize(), size = text->getSize();
  plate->setSize(std::max(least.x, size.x + 2 * kSpace.x), std::max(least.y, size.y + 2 * kSpace.y));
  show(std::move(plate));
}

void Toast::showText(const std::string& str, const TextLook& look) {
  showOnPlate<Text>(str, look);
}

void Toast::showTextView(const std::string& str, const TextLook& look) {
  showOnPlate<TextView>(str, look);
}

void Toast::showView(const std::string& viewType, const std::any& given) {
  const auto found = m_typeMap.find(viewType);
  show(found != m_typeMap.end() && found->second ? found->second(given) : nullptr);
}

void Toast::hidden() {
  m_timer.reset();
  m_view.reset();
}

void Toast::show(Own<DrawingBase> view) {
  hidden();
  if (!view) return;
  m_view = std::move(view);
  m_view->setLevel(kLevel);
  m_view->addToRoot();
  m_view->setAlign(kAlignCenter);
  m_timer = callAfter(m_displayTime, m_view.get(), [this] { hidden(); });
}
