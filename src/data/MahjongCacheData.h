#pragma once

#include <optional>
#include <set>
#include <string>

#include "engine/DictStore.h"

// What is saved, by dictionary and key (their names stand in GameConfig). A dictionary is read from the disk
// once, before it is first used.
class MahjongCacheData : public Single<MahjongCacheData> {
 public:
  long long getDictKey_IntValue(const std::string& dict, const std::string& key, long long otherwise = 0);
  double getDictKey_DoubleValue(const std::string& dict, const std::string& key, double otherwise = 0);
  std::optional<std::string> getDictKey_StringValue(const std::string& dict, const std::string& key);
  std::string getDictKey_StringValue(const std::string& dict, const std::string& key,
                                     const std::string& otherwise) {
    return getDictKey_StringValue(dict, key).value_or(otherwise);
  }
  bool getDictKey_BooleanValue(const std::string& dict, const std::string& key, bool otherwise = false) {
    return getDictKey_IntValue(dict, key, otherwise) == 1;
  }

  // Without needSave the value lives until the dictionary is next saved, or the game ends.
  void setDictKey_IntValue(const std::string& dict, const std::string& key, long long value, bool needSave);
  void setDictKey_DoubleValue(const std::string& dict, const std::string& key, double value, bool needSave);
  void setDictKey_StringValue(const std::string& dict, const std::string& key, const std::string& value,
                              bool needSave);
  void setDictKey_BooleanValue(const std::string& dict, const std::string& key, bool value, bool needSave) {
    setDictKey_IntValue(dict, key, value, needSave);
  }

 private:
  // The store, with this dictionary in it.
  DictStore& open(const std::string& dict);

  std::set<std::string> m_loadFileList;
};
