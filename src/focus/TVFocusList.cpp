#include "focus/TVFocusList.h"

#include <algorithm>

TVComponent& TVFocusList::add(TVComponent record) {
  const bool known = std::any_of(m_records.begin(), m_records.end(),
                                 [&](const TVComponent& other) { return other.ownObj == record.ownObj; });
  if (record.ownObj && !known) record.ownObj->componentID = record.componentID;
  return m_records.emplace_back(std::move(record));
}

TVComponent* TVFocusList::getComponentByNameIndex(int componentID) {
  const auto found = std::find_if(m_records.begin(), m_records.end(),
                                  [&](const TVComponent& record) { return record.componentID == componentID; });
  return found == m_records.end() ? nullptr : &*found;
}

TVComponent* TVFocusList::recordOf(const DrawingBase* widget) {
  return widget && widget->componentID ? getComponentByNameIndex(*widget->componentID) : nullptr;
}
