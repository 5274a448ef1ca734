#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "focus/TVFocusList.h"

// Shows one of several pages, each with a button as its tab. A tab shows its page when it gets the highlight,
// and a tap highlights it. Up from the top of a page leads to its tab. The arrows reach the other tabs only
// from a tab.
class Tabs : public Node {
 public:
  struct Tab {
    Button* button;
    DrawingBase* page;
    DrawingBase* mark = nullptr;  // visible together with the page
  };
  // `chosen` is called when a page is shown, and for each press on the visible page's tab, so that it can
  // request missing rows. `list` must have `root` set.
  Tabs(TVFocusList& list, std::vector<Tab> tabs, std::function<void(size_t index)> chosen);

  void show(size_t index);
  size_t shown() const { return m_shown.value_or(0); }

 private:
  void choose(size_t index);

  std::vector<Tab> m_tabs;
  std::function<void(size_t)> m_chosen;
  std::optional<size_t> m_shown;
};
