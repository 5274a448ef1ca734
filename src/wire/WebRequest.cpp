#include "wire/WebRequest.h"

#include <openssl/evp.h>

#include <cstdio>

using nlohmann::json;

namespace {

constexpr std::string_view kField = "api=";
constexpr int kMaxDepth = 32;

bool isLetterOrDigit(char c) {
  return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

std::string lettersAndDigits(const json& value) {
  std::string text;
  if (value.is_string()) {
    text = value.get_ref<const std::string&>();
  } else {
    char number[32];
    std::snprintf(number, sizeof number, "%.14g", value.get<double>());
    text = number;
  }
  std::erase_if(text, [](char c) { return !isLetterOrDigit(c); });
  return text;
}

int hexDigit(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  c |= 0x20;
  return c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
}

std::string percentDecoded(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] == '%' && i + 2 < text.size() && hexDigit(text[i + 1]) >= 0 && hexDigit(text[i + 2]) >= 0) {
      plain += static_cast<char>(hexDigit(text[i + 1]) << 4 | hexDigit(text[i + 2]));
      i += 2;
    } else {
      plain += text[i] == '+' ? ' ' : text[i];
    }
  }
  return plain;
}

}  // namespace

std::string Joins(const json& value, const std::string& key) {
  if (value.is_number() || value.is_string()) return "KT" + key + lettersAndDigits(value);
  std::string join = "K";
  int position = 0;
  if (value.is_array())
    for (const json& entry : value) join += std::to_string(++position) + "=" + Joins(entry, key);
  if (value.is_object())
    for (const auto& [name, member] : value.items())
      if (!member.is_null()) join += name + "=" + Joins(member, key);
  return join;
}

std::string digest(std::string_view text) {
  unsigned char bytes[EVP_MAX_MD_SIZE];
  unsigned int size = 0;
  EVP_Digest(text.data(), text.size(), bytes, &size, EVP_md5(), nullptr);
  std::string hex;
  for (unsigned int i = 0; i < size; ++i) {
    hex += "0123456789ABCDEF"[bytes[i] >> 4];
    hex += "0123456789ABCDEF"[bytes[i] & 15];
  }
  return hex;
}

std::string signature(const json& record, const std::string& key) {
  return digest(Joins(record, key));
}

void sign(json& request) {
  request.erase("sig");
  request["sig"] = signature(request, request.value("mtkey", ""));
}

bool isSigned(const json& request) {
  json signedAgain = request;
  auto key = request.find("mtkey");
  if (key != request.end() && !key->is_string()) return false;
  sign(signedAgain);
  return request.contains("sig") && request["sig"] == signedAgain["sig"];
}

std::string requestBody(const json& request) {
  std::string body(kField);
  bool inText = false;
  bool escaped = false;
  for (char c : request.dump(-1, ' ', false, json::error_handler_t::replace)) {
    if (c == '"' && !escaped) inText = !inText;
    escaped = c == '\\' && !escaped;
    if (c == '&')
      body += "\\u0026";
    else if (c == '%')
      body += "\\u0025";
    else if (c == '+')
      body += inText ? "\\u002b" : "";  // a number needs no plus: 1e+20 is 1e20
    else
      body += c;
  }
  return body;
}

std::optional<json> readRequestBody(std::string_view body) {
  if (!body.starts_with(kField)) return std::nullopt;
  body.remove_prefix(kField.size());
  std::string text = percentDecoded(body.substr(0, body.find('&')));
  bool tooDeep = false;
  json request = json::parse(
      text,
      [&](int depth, json::parse_event_t, json&) {
        tooDeep |= depth > kMaxDepth;
        return !tooDeep;
      },
      false);
  if (!request.is_object() || tooDeep) return std::nullopt;
  return request;
}
