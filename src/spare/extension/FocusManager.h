#pragma once

#include <map>
#include <utility>

#include "core/DrawingBase.h"
#include "core/EventDispatcher.h"

// A graph of drawings through which events move a focus: by four directions, and along a chain. It owns none
// of them, and a link to one that has closed leads nowhere.
class FocusManager : public Object {
 public:
  enum Way { Left = 1, Right, Up, Down, Forward, Backward, Enter };
  // Moves the focus of every manager that is started; Enter taps the drawing that has it.
  inline static const auto Event = EventDispatcher::getUserEvent<Way>();

  void start() { EventDispatcher::getInstance().registerEvent(Event, this, &FocusManager::onEvent); }
  void stop() { EventDispatcher::getInstance().unregister(Event, this, &FocusManager::onEvent); }

  void setCurItem(DrawingBase* item);  // tells nobody; none keeps the current one

  // Puts forwardItem into the chain right behind item. The first item ever added gets the focus.
  void addForwardItem(DrawingBase* item, DrawingBase* forwardItem = nullptr);
  // The chain closes behind it, and the focus goes from it to a neighbour.
  void removeForwardItem(DrawingBase* item);
  // The neighbours are not linked back.
  void addDPadItem(DrawingBase* item, DrawingBase* left, DrawingBase* right, DrawingBase* up,
                   DrawingBase* down);
  // With autoLink its neighbours are linked to each other across it.
  void removeDPadItem(DrawingBase* item, bool autoLink);

  DrawingBase* getDirectionItem(const DrawingBase* item, Way direction) const;
  void setDirectionItem(const DrawingBase* item, Way direction, DrawingBase* other);

 private:
  void onEvent(Way way);
  void linkAcross(const DrawingBase* item, Way back, Way onward);

  std::map<std::pair<int, Way>, Ref<DrawingBase>> m_itemMap;  // by the drawing's id
  Ref<DrawingBase> m_currentItem;
};
