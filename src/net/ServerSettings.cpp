#include "net/ServerSettings.h"

#include "core/System.h"
#include "engine/Files.h"
#include "engine/HttpClient.h"
#include "wire/StandinPorts.h"

std::vector<std::string> webAddressesIn(const JsonNode& list) {
  std::vector<std::string> addresses;
  list.each([&](const std::string&, const JsonNode& entry) {
    const std::string address = entry.text().value_or("");
    if (isWebAddress(address)) addresses.push_back(address);
  });
  return addresses;
}

ServerSettings ServerSettings::load() {
  const JsonNode file =
      json::decode_node(readFile(System::getStorageUserPath() + "/servers.json").value_or(""));
  ServerSettings settings{.web = webAddressesIn(file["web"])};
  if (settings.web.empty())
    settings.web = {"http://127.0.0.1:" + std::to_string(kStandinWebPort) + "/mahjong_weibo/application/"};
  settings.order = GetStrFromJsonTable(file, "order", settings.order);
  settings.products = GetStrFromJsonTable(file, "products", settings.products);
  settings.mobileProducts = GetStrFromJsonTable(file, "mobileProducts", settings.mobileProducts);
  settings.terms = GetStrFromJsonTable(file, "terms", settings.terms);
  const std::string game = GetStrFromJsonTable(file, "game");
  if (const size_t colon = game.find(':'); colon != std::string::npos) {
    settings.gameIp = game.substr(0, colon);
    settings.gamePort = std::atoi(game.c_str() + colon + 1);
  }
  return settings;
}
