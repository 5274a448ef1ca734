#include "core/GameString.h"

#include <map>

#include "core/Json.h"
#include "core/System.h"
#include "engine/App.h"
#include "engine/Files.h"
#include "engine/Log.h"

namespace {
std::map<std::string, std::string>& texts() {
  static std::map<std::string, std::string> table;
  return table;
}
}  // namespace

void GameString::load(const std::string& name, const std::string& language) {
  const std::string stem = App::getInstance().options().share + "/" + name;
  auto file = readFile(stem + "_" + (language.empty() ? System::getLanguage() : language) + ".json");
  if (!file) file = readFile(stem + ".json");
  if (!file) throw GameError("load string file failed, not default string file exist");
  json::decode_node(*file).each(
      [](const std::string& key, const JsonNode& text) { texts()[key] = text.text().value_or(""); });
}

std::optional<std::string> GameString::get(const std::string& key) {
  const auto found = texts().find(key);
  return found == texts().end() ? std::nullopt : std::optional(found->second);
}
