#include "widgets/GroupNode.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/Log.h"
#include "ui/UIConfig.h"

namespace {
std::vector<PictureSource> pairOf(const std::vector<PictureSource>& files,
                                  const std::array<std::string, 2>& otherwise) {
  return files.size() >= 2 ? files : std::vector<PictureSource>{otherwise[0], otherwise[1]};
}

std::optional<bool> stateOf(const GroupItem* item) {
  return item ? std::optional(item->isChecked()) : std::nullopt;
}
}  // namespace

// ---- GroupItem

GroupItem::GroupItem(const std::vector<PictureSource>& files, std::optional<ImageFormat> fmt,
                     ImageFilter filter, std::optional<NinePatch> grid9)
    : Images(files, fmt, filter, grid9) {
  takeTouchesOf(*this);
}

void GroupItem::takeTouchesOf(DrawingBase& drawing) {
  drawing.setEventTouch(this, [this](const Touch& touch) {
    if (touch.action == kFingerUp) click();
    return false;
  });
}

void GroupItem::attach(Own<DrawingBase> child) {
  takeTouchesOf(*child);
  Images::attach(std::move(child));
}

GroupNode* GroupItem::group() const {
  return dynamic_cast<GroupNode*>(getParent());
}

void GroupItem::click() {
  if (!m_enable) return;
  if (group())
    group()->onItemClick(*this);
  else
    onClickAlone();
  m_clicked.call();
}

// The highlight's frame encloses the item and its labels.
std::optional<Rect> GroupItem::highlightArea() const {
  Point from, to = getSize();
  for (const DrawingBase* label : getChildren()) {
    if (!label->getPickable()) continue;  // this child is the highlight's frame
    const Point at = label->getUnalignPos(), size = label->getSize();
    from = {std::min(from.x, at.x), std::min(from.y, at.y)};
    to = {std::max(to.x, at.x + size.x), std::max(to.y, at.y + size.y)};
  }
  return Rect{from.x, from.y, to.x - from.x, to.y - from.y};
}

void GroupItem::describeMore(nlohmann::json& node) const {
  Images::describeMore(node);
  node["checked"] = isChecked();
  node["enabled"] = m_enable;
}

// ---- GroupNode

void GroupNode::attach(Own<DrawingBase> child) {
  if (!dynamic_cast<GroupItem*>(child.get()))
    return FwLog("The child adding to GroupNode is not a GroupItem");
  Node::attach(std::move(child));
}

std::vector<GroupItem*> GroupNode::items() const {
  std::vector<GroupItem*> all;
  for (DrawingBase* child : getChildren()) all.push_back(static_cast<GroupItem*>(child));
  return all;
}

GroupItem* GroupNode::getItem(int index) const {
  const std::vector<GroupItem*> all = items();
  return index >= 1 && index <= int(all.size()) ? all[index - 1] : nullptr;
}

std::optional<int> GroupNode::getItemIndex(const GroupItem* item) const {
  const std::vector<GroupItem*> all = items();
  const auto found = std::ranges::find(all, item);
  return found == all.end() ? std::nullopt : std::optional(int(found - all.begin()) + 1);
}

void GroupNode::clear() {
  for (GroupItem* item : items()) item->setChecked(false);
}

void GroupNode::setEnable(bool enable) {
  for (GroupItem* item : items()) item->setEnable(enable);
}

// ---- Check boxes

CheckBox::CheckBox(const std::vector<PictureSource>& files, std::optional<ImageFormat> fmt,
                   ImageFilter filter, std::optional<NinePatch> grid9)
    : GroupItem(pairOf(files, UIConfig::current().checkBoxImages), fmt, filter, grid9) {}

void CheckBox::onClickAlone() {
  setChecked(!isChecked());
  m_changeCallback.call(isChecked());
}

void CheckBoxGroup::setChecked(int index, bool checked) {
  if (GroupItem* box = getItem(index)) box->setChecked(checked);
}

std::optional<bool> CheckBoxGroup::isChecked(int index) const {
  return stateOf(getItem(index));
}

std::vector<int> CheckBoxGroup::getResult() const {
  std::vector<int> checked;
  for (const GroupItem* box : items())
    if (box->isChecked()) checked.push_back(*getItemIndex(box));
  return checked;
}

std::vector<bool> CheckBoxGroup::getResultPairs() const {
  std::vector<bool> states;
  for (const GroupItem* box : items()) states.push_back(box->isChecked());
  return states;
}

void CheckBoxGroup::onItemClick(GroupItem& item) {
  item.setChecked(!item.isChecked());
  m_eventCallback.call(*getItemIndex(&item), item.isChecked());
}

// ---- Radio buttons

RadioButton::RadioButton(const std::vector<PictureSource>& files, std::optional<ImageFormat> fmt,
                         ImageFilter filter, std::optional<NinePatch> grid9)
    : GroupItem(pairOf(files, UIConfig::current().radioButtonImages), fmt, filter, grid9) {}

void RadioButton::setChecked(bool checked) {
  if (checked && dynamic_cast<RadioButtonGroup*>(group())) group()->clear();
  GroupItem::setChecked(checked);
}

void RadioButtonGroup::attach(Own<DrawingBase> child) {
  if (stateOf(dynamic_cast<GroupItem*>(child.get())) == true) clear();
  GroupNode::attach(std::move(child));
}

bool RadioButtonGroup::setSelected(int index) {
  GroupItem* button = getItem(index);
  if (!button || button->isChecked()) return false;
  clear();
  button->setChecked(true);
  return true;
}

std::optional<bool> RadioButtonGroup::isSelected(int index) const {
  return stateOf(getItem(index));
}

std::optional<int> RadioButtonGroup::getResult() const {
  for (const GroupItem* button : items())
    if (button->isChecked()) return getItemIndex(button);
  return std::nullopt;
}

void RadioButtonGroup::onItemClick(GroupItem& item) {
  const std::optional<int> previous = getResult();
  const int index = *getItemIndex(&item);
  if (setSelected(index)) m_eventCallback.call(index, previous);
}
