#pragma once

#include <map>
#include <utility>

#include "core/DrawingBase.h"
#include "core/EventDispatcher.h"

// A graph of drawings through which events move a focus: in four directions, and along a chain. It does not
// own the drawings, and a link to a closed one leads nowhere.
class FocusManager : public Object {
 public:
  enum Way { Left = 1, Right, Up, Down, Forward, Backward, Enter };
  // Moves the focus of every manager that is started; Enter taps the focused drawing.
  inline static const auto Event = EventDispatcher::getUserEvent<Way>();

  void start() { EventDispatcher::getInstance().registerEvent(Event, this, &FocusManager::onEvent); }
  void stop() { EventDispatcher::getInstance().unregister(Event, this, &FocusManager::onEvent); }

  void setCurItem(DrawingBase* item);  // sends no focus event; nullptr changes nothing

  // Puts forwardItem into the chain right behind item. If nothing has the focus, item gets it.
  void addForwardItem(DrawingBase* item, DrawingBase* forwardItem = nullptr);
  // Takes the item out of the chain. If it has the focus, a neighbour gets it.
  void removeForwardItem(DrawingBase* item);
  // Links the item to its neighbours, but not the neighbours to the item.
  void addDPadItem(DrawingBase* item, DrawingBase* left, DrawingBase* right, DrawingBase* up,
                   DrawingBase* down);
  // Removes the links from the item. With autoLink, its neighbours are linked to each other instead of to it.
  void removeDPadItem(DrawingBase* item, bool autoLink);

  DrawingBase* getDirectionItem(const DrawingBase* item, Way direction) const;
  void setDirectionItem(const DrawingBase* item, Way direction, DrawingBase* other);

 private:
  void onEvent(Way way);
  void linkAcross(const DrawingBase* item, Way back, Way onward);

  std::map<std::pair<int, Way>, Ref<DrawingBase>> m_itemMap;  // by the drawing's id
  Ref<DrawingBase> m_currentItem;
};
