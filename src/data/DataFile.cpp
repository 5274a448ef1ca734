#include "data/DataFile.h"

#include "engine/App.h"
#include "engine/Files.h"
#include "engine/Log.h"

JsonNode dataFile(const std::string& name) {
  const auto text = readFile(App::getInstance().options().share + "/" + name + ".json");
  const JsonNode table = json::decode_node(text.value_or(""));
  if (!table.isPresent()) throw GameError("no such table: " + name);
  return table;
}
