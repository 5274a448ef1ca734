#pragma once

#include <deque>
#include <string>

#include "focus/TVComponent.h"

// The widgets that the remote can reach on one screen or popup, which owns this list. FocusStack and
// TVTransiver only hold Refs, which are empty as soon as the list is closed.
class TVFocusList : public Object {
 public:
  TVFocusList(std::string name, int level) : listname(std::move(name)), m_level(level) {}

  std::string listname;            // unique among the lists that are registered
  int m_level;                     // the list of the highest level gets the keys
  Ref<DrawingBase> defaultObject;  // holds the highlight when the list becomes active
  // Called for the back key. If it returns false or is empty, the list or screen below gets the key.
  Handler<bool()> back;
  // If set, the list includes every usable widget under this drawing, even those added later, and an arrow
  // without a link leads to the nearest widget in its direction.
  Ref<DrawingBase> root;

  // Adds a record, and gives its componentID to the widget unless the list already has a record of the
  // widget. The returned reference is valid as long as the list.
  TVComponent& add(TVComponent record);

  // Returns the first record with this componentID, or nullptr.
  TVComponent* getComponentByNameIndex(int componentID);
  // Returns the first record with the widget's componentID, or nullptr.
  TVComponent* recordOf(const DrawingBase* widget);

  // Returns the widget's record, and adds one if there is none.
  TVComponent& getOrAdd(DrawingBase& widget);
  // Adds the missing records of all usable widgets under `root`.
  void addUsableWidgets();
  // Highlights the widget as soon as it can be used, unless an arrow or OK is pressed before that.
  void beginAt(DrawingBase& widget) { pendingHighlight = defaultObject = getOrAdd(widget).ownObj; }
  Ref<DrawingBase> pendingHighlight;

  std::deque<TVComponent>& records() { return m_records; }

  double activeSince = 0;  // when it got the keys, unless the back key has led the player back to it

 private:
  std::deque<TVComponent> m_records;
};
