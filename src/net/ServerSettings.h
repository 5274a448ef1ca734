#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/Json.h"

// Which servers the game plays with: "servers.json" beside what is saved may name them, as
// {"web": ["http://host/path/", ...], "game": "host:port", "order": "?..."}.
struct ServerSettings {
  std::vector<std::string> web;  // the usual one first; without the setting the one on this machine
  std::string gameIp;            // empty: the web API tells where the game server is
  int gamePort = 0;

  // For testers: the test servers, those of a tester's own, and the room level to ask for whichever room is
  // chosen.
  std::vector<std::string> test, personal, customNet;
  std::optional<int> customLevel;

  // What follows the web address for an order, and for the products of each platform.
  std::string order = "?m=pay&p=order";
  std::string products = "?m=pay&p=vesko", mobileProducts = "?m=pay&p=mobile";
  std::string terms = "http://127.0.0.1/";  // the terms' pages

  static ServerSettings load();
};

// The web addresses in a list that comes from outside.
std::vector<std::string> webAddressesIn(const JsonNode& list);
