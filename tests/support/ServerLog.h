#pragma once

#include <fstream>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

// Returns the requests in the servers' log in this folder, without a line that is still being written.
inline std::vector<nlohmann::json> requestsIn(const std::string& folder) {
  std::vector<nlohmann::json> requests;
  std::ifstream log(folder + "/log");
  for (std::string line; std::getline(log, line) && !log.eof();)
    if (auto entry = nlohmann::json::parse(line); entry["from"] == "client")
      requests.push_back(std::move(entry));
  return requests;
}

// Returns the commands of these requests, each followed by a space.
inline std::string commandsIn(const std::string& folder) {
  std::string commands;
  for (const auto& request : requestsIn(folder)) commands += request["command"].get<std::string>() + " ";
  return commands;
}
