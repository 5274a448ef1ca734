#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "focus/TVFocusList.h"

// Pages of which one shows, each behind its button. A finger chooses one, and so does the highlight as soon
// as it is on a tab; from outside it comes only to the tab of the page that shows, and up from a page leads
// there.
class Tabs : public Node {
 public:
  struct Tab {
    Button* button;
    DrawingBase* page;
    DrawingBase* mark = nullptr;  // shows with the page
  };
  // `chosen` hears of a page when it shows, and again when OK or a finger chooses it while it does: what has
  // not come is then asked for anew. The list finds its own way.
  Tabs(TVFocusList& list, std::vector<Tab> tabs, std::function<void(size_t index)> chosen);

  void show(size_t index);
  size_t shown() const { return m_shown.value_or(0); }

 private:
  void choose(size_t index);

  std::vector<Tab> m_tabs;
  std::function<void(size_t)> m_chosen;
  std::optional<size_t> m_shown;
};
