#pragma once

#include <fstream>
#include <nlohmann/json.hpp>
#include <string>

// What the servers were told, a command each, from their log in this folder.
inline std::string commandsIn(const std::string& folder) {
  std::string commands;
  std::ifstream log(folder + "/log");
  for (std::string line; std::getline(log, line);) {
    const auto entry = nlohmann::json::parse(line);
    if (entry["from"] == "client") commands += entry["command"].get<std::string>() + " ";
  }
  return commands;
}
