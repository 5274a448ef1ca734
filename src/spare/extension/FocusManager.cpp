#include "extension/FocusManager.h"

DrawingBase* FocusManager::getDirectionItem(const DrawingBase* item, Way direction) const {
  const auto link = item ? m_itemMap.find({item->getID(), direction}) : m_itemMap.end();
  return link == m_itemMap.end() ? nullptr : link->second.get();
}

void FocusManager::setDirectionItem(const DrawingBase* item, Way direction, DrawingBase* other) {
  if (item) m_itemMap[{item->getID(), direction}] = other;
}

void FocusManager::setCurItem(DrawingBase* item) {
  if (item) m_currentItem = item;
}

void FocusManager::linkAcross(const DrawingBase* item, Way back, Way onward) {
  DrawingBase *before = getDirectionItem(item, back), *behind = getDirectionItem(item, onward);
  setDirectionItem(before, onward, behind);
  setDirectionItem(behind, back, before);
}

void FocusManager::addForwardItem(DrawingBase* item, DrawingBase* forwardItem) {
  if (!m_currentItem) setCurItem(item);
  if (!item || !forwardItem || forwardItem == item) return;
  removeForwardItem(forwardItem);
  setDirectionItem(forwardItem, Forward, getDirectionItem(item, Forward));
  setDirectionItem(getDirectionItem(item, Forward), Backward, forwardItem);
  setDirectionItem(item, Forward, forwardItem);
  setDirectionItem(forwardItem, Backward, item);
}

void FocusManager::removeForwardItem(DrawingBase* item) {
  linkAcross(item, Backward, Forward);
  DrawingBase* before = getDirectionItem(item, Backward);
  if (m_currentItem == item) setCurItem(before ? before : getDirectionItem(item, Forward));
  for (const Way way : {Forward, Backward}) setDirectionItem(item, way, nullptr);
}

void FocusManager::addDPadItem(DrawingBase* item, DrawingBase* left, DrawingBase* right, DrawingBase* up,
                               DrawingBase* down) {
  setDirectionItem(item, Left, left);
  setDirectionItem(item, Right, right);
  setDirectionItem(item, Up, up);
  setDirectionItem(item, Down, down);
}

void FocusManager::removeDPadItem(DrawingBase* item, bool autoLink) {
  if (autoLink) {
    linkAcross(item, Left, Right);
    linkAcross(item, Up, Down);
  }
  addDPadItem(item, nullptr, nullptr, nullptr, nullptr);
}

void FocusManager::onEvent(Way way) {
  const Ref<DrawingBase> item = m_currentItem, next = getDirectionItem(item.get(), way);
  if (way == Enter) {
    for (const FingerAction action : {kFingerDown, kFingerUp})
      if (item) item->handleTouch({action, 0, 0, item->getID(), item->getID()});
  } else if (next) {
    item->onEventFocus(kFocusOut);
    setCurItem(next.get());
    if (next) next->onEventFocus(kFocusIn);
  }
}
