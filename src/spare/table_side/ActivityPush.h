#pragma once

#include <functional>
#include <string>

#include "hub/Services.h"

// Now and then opens an activity's page, a few times a day at most. The web API sets chance and limit for
// each player. No screen of this edition uses this class.
class ActivityPush : public Object, public Single<ActivityPush> {
 public:
  // The first call only requests the settings.
  void askToshowActivityPopu();

  std::function<std::string()> today = localDate;
  std::function<int()> draw = drawPercent;  // returns a random number from 1 to 100

 private:
  static std::string localDate();
  static int drawPercent();
  void ActivityPushCallBack(const WebReply& reply);
  int pushTimesToday() const;

  int m_askedFor = 0;          // the id of the player whose settings these are
  bool m_hasSettings = false;  // false until they have arrived, and after a failure
  std::string m_pushUrl;       // empty: no push
};
