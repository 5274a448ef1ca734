#pragma once

#include <functional>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <string_view>

// One node of a decoded reply. Every member can be asked for: a missing one, and every member of that, is the
// empty node.
class JsonNode {
 public:
  JsonNode() = default;
  explicit JsonNode(nlohmann::json value);

  JsonNode operator[](std::string_view member) const;
  JsonNode operator[](const char* member) const { return (*this)[std::string_view(member)]; }
  JsonNode operator[](int element) const;  // from 0
  size_t size() const;

  bool present() const;
  bool isTable() const;
  bool isArray() const;
  const nlohmann::json& value() const;

  // A number, or a text that holds one. Never infinite, never "not a number".
  std::optional<double> number() const;
  std::optional<long long> integer() const;  // bounded, so that sums of several fit too
  // A text, or a number as it is written. An empty text is a text.
  std::optional<std::string> text() const;

  // Calls with name (empty in an array) and node of each member in order.
  void each(const std::function<void(const std::string& name, const JsonNode& member)>& call) const;

 private:
  JsonNode child(const nlohmann::json& member) const;

  std::shared_ptr<const nlohmann::json> m_root;
  const nlohmann::json* m_node = nullptr;
};

namespace json {
// The object or array in a text; none for anything else, with the reason in `error`. Safe for texts from
// outside: nothing is thrown and no depth is trusted.
std::optional<nlohmann::json> decode(const std::string& text, std::string* error = nullptr);
JsonNode decode_node(const std::string& text);
// Broken characters, as a name cut by bytes has them, are replaced.
std::string encode(const nlohmann::json& value);
}  // namespace json

// Members of a reply with a default. "default" counts for a missing member and for a value of another kind.
double GetNumFromJsonTable(const JsonNode& node, const char* key, double otherwise = 0);
long long GetIntFromJsonTable(const JsonNode& node, const char* key, long long otherwise = 0);
// An empty text counts as missing.
std::string GetStrFromJsonTable(const JsonNode& node, const char* key, const std::string& otherwise = "");
// False for false and for 0, as a number or a text; a missing member without default is true.
bool GetBooleanFromJsonTable(const JsonNode& node, const char* key, bool otherwise = true);
