#include "hub/FocusStack.h"

#include <algorithm>

#include "focus/TVTransiver.h"

FocusStack::FocusStack() {
  TVTransiver::getInstance().setEventListLost(this, [this] { giveRemoteToTop(); });
}

void FocusStack::forgetClosed() {
  std::erase_if(m_tvLists, [](const auto& list) { return !list; });
}

void FocusStack::giveRemoteToTop() {
  forgetClosed();
  TVTransiver::getInstance().setCurrentDefaultLists(top());
}

void FocusStack::setCurrentLists(const Own<TVFocusList>& list) {
  forgetClosed();
  const auto isNamesake = [&](const auto& other) { return other->listname == list->listname; };
  if (std::any_of(m_tvLists.begin(), m_tvLists.end(), isNamesake)) return;

  const auto isHigher = [&](const auto& other) { return other->m_level > list->m_level; };
  const auto place = std::find_if(m_tvLists.begin(), m_tvLists.end(), isHigher);
  const bool takesRemote = place == m_tvLists.end();
  if (takesRemote && top())
    if (DrawingBase* lit = TVTransiver::getInstance().current()) top()->defaultObject = lit;
  m_tvLists.insert(place, list);
  if (takesRemote) giveRemoteToTop();
}

void FocusStack::removeCurrentLists(const std::string& listname) {
  const TVFocusList* before = top();
  std::erase_if(m_tvLists, [&](const auto& list) { return !list || list->listname == listname; });
  if (top() != before || !before) giveRemoteToTop();
}

void FocusStack::removeAllTVLists() {
  m_tvLists.clear();
  giveRemoteToTop();
}
