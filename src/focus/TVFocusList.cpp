#include "focus/TVFocusList.h"

#include <algorithm>

#include "focus/OwnWay.h"

TVComponent& TVFocusList::add(TVComponent record) {
  const bool known = std::any_of(m_records.begin(), m_records.end(),
                                 [&](const TVComponent& other) { return other.ownObj == record.ownObj; });
  if (record.ownObj && !known) record.ownObj->componentID = record.componentID;
  return m_records.emplace_back(std::move(record));
}

TVComponent* TVFocusList::getComponentByNameIndex(int componentID) {
  const auto found = std::find_if(m_records.begin(), m_records.end(), [&](const TVComponent& record) {
    return record.componentID == componentID;
  });
  return found == m_records.end() ? nullptr : &*found;
}

TVComponent* TVFocusList::recordOf(const DrawingBase* widget) {
  return widget && widget->componentID ? getComponentByNameIndex(*widget->componentID) : nullptr;
}

TVComponent& TVFocusList::takeIn(DrawingBase& widget) {
  int lastID = 0;
  for (TVComponent& record : m_records) {
    if (record.ownObj == &widget) return record;
    lastID = std::max(lastID, record.componentID);
  }
  TVComponent record = recordByLook(widget);
  record.componentID = lastID + 1;
  return add(std::move(record));
}

void TVFocusList::takeInAll() {
  if (!within) return;
  for (DrawingBase* widget : usableWidgets(*within)) takeIn(*widget);
}
