#pragma once

#include <string>

#include "engine/DictStore.h"

// A handle to a named dictionary. Handles with the same name share it.
class Dict {
 public:
  explicit Dict(std::string name) : m_name(std::move(name)) {}

  bool load() { return store().load(m_name); }
  void save() const { store().save(m_name); }
  void erase() { store().erase(m_name); }

  void setBoolean(const std::string& key, bool value) { setInt(key, value ? kTrue : kFalse); }
  bool getBoolean(const std::string& key, bool otherwise = false) const {
    return getInt(key, otherwise ? kTrue : kFalse) == kTrue;
  }
  void setInt(const std::string& key, long long value) { store().setInt(m_name, key, value); }
  long long getInt(const std::string& key, long long otherwise = 0) const {
    return store().getInt(m_name, key, otherwise);
  }
  void setDouble(const std::string& key, double value) { store().setDouble(m_name, key, value); }
  double getDouble(const std::string& key, double otherwise = 0) const {
    return store().getDouble(m_name, key, otherwise);
  }
  void setString(const std::string& key, const std::string& value) { store().setString(m_name, key, value); }
  std::string getString(const std::string& key) const { return store().getString(m_name, key); }

 private:
  // How booleans are written in files and for the host application.
  static constexpr int kFalse = 0, kTrue = 1;
  static DictStore& store() { return DictStore::getInstance(); }

  std::string m_name;
};
