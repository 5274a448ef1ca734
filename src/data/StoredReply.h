#pragma once

#include <string>

#include "core/Json.h"
#include "data/MahjongCacheData.h"

// A reply of the web API that is kept for each player, so that a server with nothing new need not say it
// again. One that is damaged counts as none.
class StoredReply {
 public:
  // Of the player who is logged in now.
  explicit StoredReply(const std::string& key, std::string dict = kSystemConfigDict);

  // The empty node when there is none.
  const JsonNode& get() const { return m_reply; }
  // What goes with the next request: the reply's "time", or that of its "data"; 0 without one.
  long long time() const;
  void store(const JsonNode& reply);

 private:
  std::string m_dict, m_key;
  JsonNode m_reply;
};
