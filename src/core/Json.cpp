#include "core/Json.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <nlohmann/json.hpp>

namespace {
constexpr int kDeepest = 200;

// Whether more than kDeepest brackets are open at once.
bool tooDeep(const std::string& text) {
  int depth = 0;
  bool inText = false;
  for (size_t i = 0; i < text.size(); ++i) {
    const char c = text[i];
    if (inText) {
      if (c == '\\') ++i;
      if (c == '"') inText = false;
    } else if (c == '"') {
      inText = true;
    } else if (c == '{' || c == '[') {
      if (++depth > kDeepest) return true;
    } else if (c == '}' || c == ']') {
      --depth;
    }
  }
  return false;
}

std::optional<double> numberIn(const std::string& text) {
  const size_t first = text.find_first_of("0123456789.");
  // strtod also accepts "nan" and "infinity", so no letter may come before the first digit or point.
  if (first == std::string::npos || text.find_first_not_of(" \t\r\n+-") != first) return std::nullopt;
  char* end = nullptr;
  const double value = std::strtod(text.c_str(), &end);
  while (*end == ' ' || *end == '\t' || *end == '\r' || *end == '\n') ++end;
  return end == text.c_str() + text.size() && std::isfinite(value) ? std::optional(value) : std::nullopt;
}
}  // namespace

JsonNode::JsonNode(nlohmann::json value)
    : m_root(std::make_shared<const nlohmann::json>(std::move(value))), m_node(m_root.get()) {}

JsonNode JsonNode::child(const nlohmann::json& member) const {
  JsonNode node;
  node.m_root = m_root, node.m_node = &member;
  return node;
}

bool JsonNode::isPresent() const {
  return m_node && !m_node->is_null();
}
bool JsonNode::isTable() const {
  return m_node && m_node->is_structured();
}
bool JsonNode::isArray() const {
  return m_node && m_node->is_array();
}
size_t JsonNode::size() const {
  return isTable() ? m_node->size() : 0;
}

void JsonNode::each(const std::function<void(const std::string&, const JsonNode&)>& call) const {
  if (!isTable()) return;
  for (const auto& [name, member] : m_node->items()) call(isArray() ? std::string() : name, child(member));
}

JsonNode JsonNode::operator[](std::string_view member) const {
  if (!m_node || !m_node->is_object()) return {};
  const auto found = m_node->find(member);
  return found == m_node->end() ? JsonNode() : child(*found);
}

JsonNode JsonNode::operator[](int element) const {
  const bool exists = isArray() && element >= 0 && size_t(element) < m_node->size();
  return exists ? child((*m_node)[element]) : JsonNode();
}

const nlohmann::json& JsonNode::value() const {
  static const nlohmann::json none;
  return m_node ? *m_node : none;
}

std::optional<double> JsonNode::number() const {
  if (!m_node) return std::nullopt;
  if (m_node->is_number()) return m_node->get<double>();
  return m_node->is_string() ? numberIn(m_node->get<std::string>()) : std::nullopt;
}

std::optional<long long> JsonNode::integer() const {
  constexpr long long kMost = 100'000'000'000'000'000;
  if (m_node && m_node->is_number_unsigned())
    return (long long)(std::min<unsigned long long>(m_node->get<unsigned long long>(), kMost));
  if (m_node && m_node->is_number_integer()) return std::clamp(m_node->get<long long>(), -kMost, kMost);
  const auto value = number();
  if (!value) return std::nullopt;
  return (long long)(std::clamp(*value, double(-kMost), double(kMost)));
}

std::optional<std::string> JsonNode::text() const {
  if (!m_node) return std::nullopt;
  if (m_node->is_string()) return m_node->get<std::string>();
  return m_node->is_number() ? std::optional(m_node->dump()) : std::nullopt;
}

std::optional<nlohmann::json> json::decode(const std::string& text, std::string* error) {
  const auto fail = [&](const char* reason) {
    if (error) *error = reason;
    return std::nullopt;
  };
  if (tooDeep(text)) return fail("nested too deep");
  nlohmann::json value = nlohmann::json::parse(text, nullptr, false);
  if (value.is_discarded()) return fail("no JSON");
  if (!value.is_structured()) return fail("No error message generated");
  return value;
}

JsonNode json::decode_node(const std::string& text) {
  auto value = decode(text);
  return value ? JsonNode(std::move(*value)) : JsonNode();
}

std::string json::encode(const nlohmann::json& value) {
  return value.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

double GetNumFromJsonTable(const JsonNode& node, const char* key, double otherwise) {
  return node[key].number().value_or(otherwise);
}

long long GetIntFromJsonTable(const JsonNode& node, const char* key, long long otherwise) {
  return node[key].integer().value_or(otherwise);
}

std::string GetStrFromJsonTable(const JsonNode& node, const char* key, const std::string& otherwise) {
  const auto text = node[key].text();
  return text && !text->empty() ? *text : otherwise;
}

bool GetBooleanFromJsonTable(const JsonNode& node, const char* key, bool otherwise) {
  const JsonNode member = node[key];
  if (!member.isPresent()) return otherwise;
  if (member.value().is_boolean()) return member.value().get<bool>();
  return member.number() != 0.0;
}
