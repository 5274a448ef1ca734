#include "focus/TVFocusList.h"

#include <algorithm>

#include "engine/Texture.h"
#include "ui/SpatialNavigation.h"

namespace {
// Returns the file x_chosen.png for x.png, if it exists. Other Common/button* pictures use that of
// Common/button.png.
std::string pictureBeside(const std::string& file, const char* look) {
  std::string name = file.substr(0, file.rfind('.'));
  if (name.ends_with("_normal")) name.resize(name.rfind('_'));
  const std::string own = name + look;
  if (TextureStore::getInstance().exists(own)) return own;
  return file.starts_with("Common/button") ? std::string("Common/button") + look : "";
}
}  // namespace

TVComponent makeRecord(DrawingBase& widget) {
  TVComponent record{.ownObj = &widget};
  if (const std::string file = widget.pictureFile(); !file.empty()) {
    record.chosenFile = pictureBeside(file, "_chosen.png");
    record.pressedFile = pictureBeside(file, "_pressed.png");
  }
  if (record.chosenFile.empty()) record.componentStyle = TVConfig::MOVE_FRAME;
  record.isCloseButton = record.chosenFile == "Common/close_chosen.png";
  return record;
}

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

TVComponent& TVFocusList::getOrAdd(DrawingBase& widget) {
  int lastID = 0;
  for (TVComponent& record : m_records) {
    if (record.ownObj == &widget) return record;
    lastID = std::max(lastID, record.componentID);
  }
  TVComponent record = makeRecord(widget);
  record.componentID = lastID + 1;
  return add(std::move(record));
}

void TVFocusList::addUsableWidgets() {
  if (!root) return;
  for (DrawingBase* widget : usableWidgets(*root)) getOrAdd(*widget);
}
