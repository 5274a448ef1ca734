#pragma once
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>

// The signed requests of the web API: one JSON object, sent as the form field "api".

// Returns the text that is signed: for each member, ordered by name, its name, the key, and the letters and
// digits of its value. Members that are null are left out.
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
// Reads the request from a body, which may be percent-encoded. nullopt if it holds no JSON object.
std::optional<nlohmann::json> readRequestBody(std::string_view body);
