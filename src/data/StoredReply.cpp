#include "data/StoredReply.h"

#include "data/MahjongCacheData.h"
#include "data/OwnAccount.h"

StoredReply::StoredReply(const std::string& key, std::string dict)
    : m_dict(std::move(dict)),
      m_key(key + std::to_string(ownAccount().mid)),
      m_reply(json::decode_node(MahjongCacheData::getInstance().getDictKey_StringValue(m_dict, m_key, ""))) {}

long long StoredReply::time() const {
  return GetIntFromJsonTable(m_reply, "time", GetIntFromJsonTable(m_reply["data"], "time"));
}

void StoredReply::store(const JsonNode& reply) {
  m_reply = reply;
  MahjongCacheData::getInstance().setDictKey_StringValue(m_dict, m_key, json::encode(reply.value()), true);
}
