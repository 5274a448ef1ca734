#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/Json.h"

// The servers that the game uses. "servers.json" in the folder of saved data can name them, as
// {"web": ["http://host/path/", ...], "game": "host:port", "order": "?..."}.
struct ServerSettings {
  std::vector<std::string> web;  // addresses of the web API, the usual one first; by default on this machine
  std::string gameIp;            // empty: the web API tells where the game server is
  int gamePort = 0;

  // For testers: the web addresses of the test servers (`test`) and of private servers (`customNet` or, if
  // that is empty, `personal`). `customLevel` is the level to enter, whichever room is chosen.
  std::vector<std::string> test, personal, customNet;
  std::optional<int> customLevel;

  // Appended to the web address to place an order, or to get a platform's list of products.
  std::string order = "?m=pay&p=order";
  std::string products = "?m=pay&p=vesko", mobileProducts = "?m=pay&p=mobile";
  std::string terms = "http://127.0.0.1/";  // the address of the terms of use

  static ServerSettings load();
};

// Returns the valid web addresses of a list that comes from a file or a server.
std::vector<std::string> webAddressesIn(const JsonNode& list);
