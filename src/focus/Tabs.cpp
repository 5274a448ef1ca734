#include "focus/Tabs.h"

Tabs::Tabs(TVFocusList& list, std::vector<Tab> tabs, std::function<void(size_t index)> changed)
    : m_tabs(std::move(tabs)), m_changed(std::move(changed)) {
  for (size_t i = 0; i < m_tabs.size(); ++i) {
    m_tabs[i].button->setOnAction(this, [this, i] { show(i); });
    TVComponent& record = list.takeIn(*m_tabs[i].button);
    record.componentStyle = TVConfig::MOVE_CLICK;
    record.page = m_tabs[i].page;
  }
}

void Tabs::show(size_t index) {
  if (std::exchange(m_shown, index) == index) return;
  for (size_t i = 0; i < m_tabs.size(); ++i) {
    m_tabs[i].page->setVisible(i == index);
    if (m_tabs[i].mark) m_tabs[i].mark->setVisible(i == index);
  }
  if (m_changed) m_changed(index);
}
