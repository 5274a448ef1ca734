#pragma once

#include <string>

#include "core/Json.h"
#include "data/MahjongCacheData.h"

// A reply of the web API, saved for each player, so that the server need not send it again while nothing has
// changed. A damaged reply counts as missing.
class StoredReply {
 public:
  // Reads the reply saved for the player who is logged in.
  explicit StoredReply(const std::string& key, std::string dict = kSystemConfigDict);

  // The empty node if no reply is saved.
  const JsonNode& get() const { return m_reply; }
  // The time to send with the next request: the reply's "time", or else "time" in its "data", or else 0.
  long long time() const;
  void store(const JsonNode& reply);

 private:
  std::string m_dict, m_key;
  JsonNode m_reply;
};
