#include "engine/DictStore.h"

#include <nlohmann/json.hpp>

#include "engine/Files.h"
#include "engine/Log.h"

DictStore::DictStore(const std::string& folder)
    : m_folder(folder), m_dicts(std::make_unique<nlohmann::json>(nlohmann::json::object())) {}

DictStore::~DictStore() = default;

const nlohmann::json* DictStore::find(const std::string& dict, const std::string& key) const {
  const auto values = m_dicts->find(dict);
  if (values == m_dicts->end()) return nullptr;
  const auto value = values->find(key);
  return value == values->end() ? nullptr : &*value;
}

void DictStore::setInt(const std::string& dict, const std::string& key, long long value) {
  (*m_dicts)[dict][key] = value;
}
void DictStore::setDouble(const std::string& dict, const std::string& key, double value) {
  (*m_dicts)[dict][key] = value;
}
void DictStore::setString(const std::string& dict, const std::string& key, const std::string& value) {
  (*m_dicts)[dict][key] = value;
}
void DictStore::erase(const std::string& dict) {
  m_dicts->erase(dict);
}

long long DictStore::getInt(const std::string& dict, const std::string& key, long long otherwise) const {
  const nlohmann::json* value = find(dict, key);
  return value && value->is_number_integer() ? value->get<long long>() : otherwise;
}

double DictStore::getDouble(const std::string& dict, const std::string& key, double otherwise) const {
  const nlohmann::json* value = find(dict, key);
  return value && value->is_number() ? value->get<double>() : otherwise;
}

std::string DictStore::getString(const std::string& dict, const std::string& key) const {
  const nlohmann::json* value = find(dict, key);
  return value && value->is_string() ? value->get<std::string>() : "";
}

bool DictStore::has(const std::string& dict, const std::string& key) const {
  return find(dict, key) != nullptr;
}

// A dictionary's name may contain a player's id or a host key. In the file's name, all characters but
// letters, digits, '_' and '-' are written as hexadecimal numbers.
std::string DictStore::fileOf(const std::string& dict) const {
  std::string name;
  for (const unsigned char c : dict) {
    if (std::isalnum(c) || c == '_' || c == '-') {
      name += char(c);
    } else {
      char hex[4];
      std::snprintf(hex, sizeof hex, "%%%02x", c);
      name += hex;
    }
  }
  return m_folder + "/" + name + ".json";
}

bool DictStore::load(const std::string& dict) {
  auto text = m_writer.unwritten(fileOf(dict));
  if (!text) text = readFile(fileOf(dict));
  if (!text) return false;
  auto values = nlohmann::json::parse(*text, nullptr, false);
  if (!values.is_object()) {
    FwLog("a saved file is damaged and starts anew: " + dict);
    return false;
  }
  (*m_dicts)[dict] = std::move(values);
  return true;
}

void DictStore::save(const std::string& dict) {
  const nlohmann::json saved = m_dicts->value(dict, nlohmann::json::object());
  m_writer.write(fileOf(dict), saved.dump(1, ' ', false, nlohmann::json::error_handler_t::replace));
}
