#include "data/MahjongCacheData.h"

DictStore& MahjongCacheData::open(const std::string& dict) {
  DictStore& store = DictStore::getInstance();
  if (m_loadFileList.insert(dict).second) store.load(dict);
  return store;
}

long long MahjongCacheData::getDictKey_IntValue(const std::string& dict, const std::string& key,
                                                long long otherwise) {
  return open(dict).getInt(dict, key, otherwise);
}

double MahjongCacheData::getDictKey_DoubleValue(const std::string& dict, const std::string& key,
                                                double otherwise) {
  return open(dict).getDouble(dict, key, otherwise);
}

std::optional<std::string> MahjongCacheData::getDictKey_StringValue(const std::string& dict,
                                                                    const std::string& key) {
  DictStore& store = open(dict);
  return store.has(dict, key) ? std::optional(store.getString(dict, key)) : std::nullopt;
}

void MahjongCacheData::setDictKey_IntValue(const std::string& dict, const std::string& key, long long value,
                                           bool needSave) {
  open(dict).setInt(dict, key, value);
  if (needSave) open(dict).save(dict);
}

void MahjongCacheData::setDictKey_DoubleValue(const std::string& dict, const std::string& key, double value,
                                              bool needSave) {
  open(dict).setDouble(dict, key, value);
  if (needSave) open(dict).save(dict);
}

void MahjongCacheData::setDictKey_StringValue(const std::string& dict, const std::string& key,
                                              const std::string& value, bool needSave) {
  open(dict).setString(dict, key, value);
  if (needSave) open(dict).save(dict);
}
