#pragma once

#include <functional>
#include <string>

#include "hub/Neighbours.h"

// Opens the page of an activity unasked: by chance, and a few times a day at most, as the web API wishes for
// this player. No screen of this edition asks for it.
class ActivityPush : public Object, public Single<ActivityPush> {
 public:
  // The first time it only asks for the settings.
  void askToshowActivityPopu();

  std::function<std::string()> today = localDate;
  std::function<int()> draw = drawPercent;  // 1 to 100

 private:
  static std::string localDate();
  static int drawPercent();
  void ActivityPushCallBack(const WebReply& reply);
  int pushTimesToday() const;

  int m_askedFor = 0;          // whose settings
  bool m_hasSettings = false;  // not before they have come, nor after a failure
  std::string m_pushUrl;       // empty: no push
};
