#pragma once

#include <functional>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <string_view>

// One node of a decoded reply. Any member can be read: a missing one is an empty node, and so are all the
// members of an empty node.
class JsonNode {
 public:
  JsonNode() = default;
  explicit JsonNode(nlohmann::json value);

  JsonNode operator[](std::string_view member) const;
  JsonNode operator[](const char* member) const { return (*this)[std::string_view(member)]; }
  JsonNode operator[](int element) const;  // index from 0
  size_t size() const;

  bool isPresent() const;
  bool isTable() const;
  bool isArray() const;
  const nlohmann::json& value() const;

  // The value of a number, or of a text that holds one. Never infinite or NaN.
  std::optional<double> number() const;
  std::optional<long long> integer() const;  // clamped, so that sums do not overflow
  // A text, even an empty one, or a number as text.
  std::optional<std::string> text() const;

  // Calls `call` for each member in order. In an array the names are empty.
  void each(const std::function<void(const std::string& name, const JsonNode& member)>& call) const;

 private:
  JsonNode child(const nlohmann::json& member) const;

  std::shared_ptr<const nlohmann::json> m_root;
  const nlohmann::json* m_node = nullptr;
};

namespace json {
// Parses an object or array. Returns nullopt for anything else, with the reason in `error`. Safe for texts
// from outside: it throws nothing and refuses deep nesting.
std::optional<nlohmann::json> decode(const std::string& text, std::string* error = nullptr);
JsonNode decode_node(const std::string& text);
// Replaces invalid UTF-8, such as half a character at the end of a name that was cut.
std::string encode(const nlohmann::json& value);
}  // namespace json

// Returns a member of a reply, or `otherwise` if the member is missing or of the wrong kind.
double GetNumFromJsonTable(const JsonNode& node, const char* key, double otherwise = 0);
long long GetIntFromJsonTable(const JsonNode& node, const char* key, long long otherwise = 0);
// An empty text counts as missing.
std::string GetStrFromJsonTable(const JsonNode& node, const char* key, const std::string& otherwise = "");
// False for false, 0 and "0"; `otherwise` for a missing member; true for anything else.
bool GetBooleanFromJsonTable(const JsonNode& node, const char* key, bool otherwise = true);
