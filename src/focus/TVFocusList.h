#pragma once

#include <deque>
#include <string>

#include "focus/TVComponent.h"

// What the remote can reach on one screen or popup. The screen owns its list; everybody else refers to it,
// and it is gone for them as soon as it closes.
class TVFocusList : public Object {
 public:
  TVFocusList(std::string name, int level) : listname(std::move(name)), m_level(level) {}

  std::string listname;            // unique among the lists that are registered
  int m_level;                     // the list of the highest level has the remote
  Ref<DrawingBase> defaultObject;  // holds the highlight when the list becomes active
  // What the back key does here. Without it, or when it answers false, the key goes on to what lies below.
  Handler<bool()> back;
  // With this the remote finds its own way: the list takes in whatever can be used under this drawing, also
  // what comes later, and an arrow without a link leads to what lies that way.
  Ref<DrawingBase> within;

  // Numbers the record's widget as the record, unless an earlier record of the list is the widget's own.
  // The record stays where it is for the life of the list.
  TVComponent& add(TVComponent record);

  // The first record with this number; none when there is none.
  TVComponent* getComponentByNameIndex(int componentID);
  // The record that stands for a widget.
  TVComponent* recordOf(const DrawingBase* widget);

  // Of a list that finds its own way: the widget's record, made if there is none, and the records of all that
  // has come.
  TVComponent& takeIn(DrawingBase& widget);
  void takeInAll();
  // The widget takes the highlight as soon as it can be reached, unless a key is pressed here before that.
  void beginAt(DrawingBase& widget) { awaited = defaultObject = takeIn(widget).ownObj; }
  Ref<DrawingBase> awaited;

  std::deque<TVComponent>& records() { return m_records; }

 private:
  std::deque<TVComponent> m_records;
};
