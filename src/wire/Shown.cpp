#include "wire/Shown.h"

void FieldLister::add(const std::string& name, ShownMessage value) {
  ShownMessage& holder = m_open.back();
  if (holder.is_array())
    holder.push_back(std::move(value));
  else
    holder[name] = std::move(value);
}

void FieldLister::open(const char* name, ShownMessage empty) {
  m_names.push_back(name);
  m_open.push_back(std::move(empty));
}

void FieldLister::close() {
  ShownMessage done = std::move(m_open.back());
  m_open.pop_back();
  add(m_names.back(), std::move(done));
  m_names.pop_back();
}

void FieldLister::onNumber(const char* name, Width, int64_t& value) {
  add(name, value);
}

void FieldLister::onText(const char* name, std::optional<std::string>& value) {
  add(name, value ? ShownMessage(*value) : ShownMessage());
}

void FieldLister::onSecret(const char* name, std::optional<std::string>& value) {
  add(name, value && !value->empty() ? "(hidden)" : "");
}
