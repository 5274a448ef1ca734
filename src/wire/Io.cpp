#include "wire/Io.h"

Io& Io::text(const char* name, std::optional<std::string>& value) {
  onText(name, value);
  return *this;
}

Io& Io::text(const char* name, std::string& value) {
  std::optional<std::string> held = std::move(value);
  onText(name, held);
  value = std::move(held).value_or("");
  return *this;
}

Io& Io::secret(const char* name, std::string& value) {
  std::optional<std::string> held = std::move(value);
  onSecret(name, held);
  value = std::move(held).value_or("");
  return *this;
}
