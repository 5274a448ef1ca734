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
  // `changed` hears of another page, never of the same one again. The list finds its own way.
  Tabs(TVFocusList& list, std::vector<Tab> tabs, std::function<void(size_t index)> changed);

  void show(size_t index);
  size_t shown() const { return m_shown.value_or(0); }

 private:
  std::vector<Tab> m_tabs;
  std::function<void(size_t)> m_changed;
  std::optional<size_t> m_shown;
};
