/*
 * Registers, removes and calls listeners by event number. During a dispatch new listeners wait in
 * m_tmpListener and removed ones are only flagged; cleanUp() merges and erases them once the
 * dispatch ends.
 */
#include "core/EventDispatcher.h"

void EventDispatcher::add(int event, ListenerPtr listener) {
  if (m_dispatching) {
    m_tmpListener.emplace_back(event, std::move(listener));
  } else {
    m_listener[event].push_back(std::move(listener));
  }
}

void EventDispatcher::remove(int event, const Listener& same) {
  for (const ListenerPtr& listener : m_listener[event])
    if (listener->sameAs(same)) listener->removed = true;
  // A waiting listener is not in m_listener yet, so the loop above can't flag it.
  std::erase_if(m_tmpListener,
                [&](const auto& waiting) { return waiting.first == event && waiting.second->sameAs(same); });
  if (!m_dispatching) cleanUp();
}

bool EventDispatcher::callListeners(int event, const std::function<bool(Listener&)>& call) {
  const auto known = m_listener.find(event);
  if (known == m_listener.end()) return false;
  struct Guard {  // ends the dispatch even after an exception
    EventDispatcher& dispatcher;
    ~Guard() {
      dispatcher.m_dispatching = false;
      dispatcher.cleanUp();
    }
  } guard{*this};
  m_dispatching = true;
  // The copy keeps the loop valid and its listeners alive if a called function starts another
  // dispatch, whose cleanUp() may erase from the stored list.
  const std::vector<ListenerPtr> listeners = known->second;
  for (const ListenerPtr& listener : listeners)
    if (!listener->removed && listener->lives() && call(*listener)) return true;
  return false;
}

void EventDispatcher::cleanUp() {
  for (auto& [event, listener] : std::exchange(m_tmpListener, {}))
    m_listener[event].push_back(std::move(listener));
  for (auto& [event, listeners] : m_listener)
    std::erase_if(listeners,
                  [](const ListenerPtr& listener) { return listener->removed || !listener->lives(); });
}
