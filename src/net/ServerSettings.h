#pragma once

#include <string>
#include <vector>

#include "core/Json.h"

// Which servers the game plays with: "servers.json" beside what is saved may name them, as
// {"web": ["http://host/path/", ...], "game": "host:port"}.
struct ServerSettings {
  std::vector<std::string> web;  // the usual one first; without the setting the one on this machine
  std::string gameIp;            // empty: the web API tells where the game server is
  int gamePort = 0;

  static ServerSettings load();
};

// The web addresses in a list that comes from outside.
std::vector<std::string> webAddressesIn(const JsonNode& list);
