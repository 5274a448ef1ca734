#pragma once

#include <fstream>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

// What the servers were told, from their log in this folder. A line that is still being written is left out.
inline std::vector<nlohmann::json> requestsIn(const std::string& folder) {
  std::vector<nlohmann::json> requests;
  std::ifstream log(folder + "/log");
  for (std::string line; std::getline(log, line) && !log.eof();)
    if (auto entry = nlohmann::json::parse(line); entry["from"] == "client")
      requests.push_back(std::move(entry));
  return requests;
}

// The same, a command each.
inline std::string commandsIn(const std::string& folder) {
  std::string commands;
  for (const auto& request : requestsIn(folder)) commands += request["command"].get<std::string>() + " ";
  return commands;
}
