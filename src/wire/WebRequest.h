#pragma once
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>

// The signed requests of the web API: one JSON object, sent as the form field "api".

// The text that is signed: all members, ordered by name, with only the letters and digits of their values. A
// member that is null is left out.
std::string Joins(const nlohmann::json& value, const std::string& key);

// MD5, as 32 hexadecimal digits in upper case.
std::string digest(std::string_view text);

// The digest of Joins(record, key). Requests are signed with the key in their member "mtkey".
std::string signature(const nlohmann::json& record, const std::string& key);
void sign(nlohmann::json& request);
bool isSigned(const nlohmann::json& request);

// Returns "api=" and the request. Characters with a meaning in a form are written as JSON escapes, so that no
// player's name can end or change the request.
std::string requestBody(const nlohmann::json& request);
// Returns the request in a body, percent-encoded or not; nullopt when it holds no JSON object.
std::optional<nlohmann::json> readRequestBody(std::string_view body);
