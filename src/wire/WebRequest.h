#pragma once
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>

// The signed requests of the web API: one JSON object, sent as the form field "api".

// The text that a signature is made of: every member in the order of its name, with only the letters and
// digits of its value. An empty member of JSON (null) counts as absent.
std::string Joins(const nlohmann::json& value, const std::string& key);

// MD5, as 32 hexadecimal digits in upper case.
std::string digest(std::string_view text);

// The digest of a record's join. Requests are signed with their own "mtkey".
std::string signature(const nlohmann::json& record, const std::string& key);
void sign(nlohmann::json& request);
bool isSigned(const nlohmann::json& request);

// "api=" and the request. Characters that mean something to a form are written as JSON escapes, so that no
// player's name can end or change the request.
std::string requestBody(const nlohmann::json& request);
// The request in a body, also when it came percent-encoded. Nothing when there is no JSON object in it.
std::optional<nlohmann::json> readRequestBody(std::string_view body);
