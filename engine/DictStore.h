#pragma once

#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>

#include "engine/BackgroundWriter.h"
#include "engine/Object.h"

// Named dictionaries of integers, floating-point numbers and strings, for saved data and for calls to the
// host application. They are kept in memory; only load() and save() use the disk.
class DictStore : public Single<DictStore> {
 public:
  // The folder of saved dictionaries; made when the first one is saved.
  explicit DictStore(const std::string& folder);
  ~DictStore();

  long long getInt(const std::string& dict, const std::string& key, long long otherwise = 0) const;
  double getDouble(const std::string& dict, const std::string& key, double otherwise = 0) const;
  std::string getString(const std::string& dict, const std::string& key) const;  // empty if missing
  bool has(const std::string& dict, const std::string& key) const;

  void setInt(const std::string& dict, const std::string& key, long long value);
  void setDouble(const std::string& dict, const std::string& key, double value);
  void setString(const std::string& dict, const std::string& key, const std::string& value);
  void erase(const std::string& dict);

  // Reads the saved dictionary. Returns false if it is missing, or damaged, which is logged.
  bool load(const std::string& dict);
  // Writes the dictionary on another thread, in the order of the calls. A kill or a power cut at any moment
  // leaves the old file or the new one.
  void save(const std::string& dict);

 private:
  const nlohmann::json* find(const std::string& dict, const std::string& key) const;
  std::string fileOf(const std::string& dict) const;

  std::string m_folder;
  std::unique_ptr<nlohmann::json> m_dicts;  // an object of objects
  BackgroundWriter m_writer;
};
