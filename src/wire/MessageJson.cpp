#include "wire/MessageJson.h"

void JsonWriter::add(const std::string& name, MessageJson value) {
  MessageJson& holder = m_open.back();
  if (holder.is_array())
    holder.push_back(std::move(value));
  else
    holder[name] = std::move(value);
}

void JsonWriter::open(const char* name, MessageJson empty) {
  m_names.push_back(name);
  m_open.push_back(std::move(empty));
}

void JsonWriter::close() {
  MessageJson done = std::move(m_open.back());
  m_open.pop_back();
  add(m_names.back(), std::move(done));
  m_names.pop_back();
}

void JsonWriter::onNumber(const char* name, Width, int64_t& value) {
  add(name, value);
}

void JsonWriter::onText(const char* name, std::optional<std::string>& value) {
  add(name, value ? MessageJson(*value) : MessageJson());
}

void JsonWriter::onSecret(const char* name, std::optional<std::string>& value) {
  add(name, value && !value->empty() ? "(hidden)" : "");
}
