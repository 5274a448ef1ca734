#pragma once
#include <fstream>
#include <sstream>
#include <string>
#include <vector>

// The corpus has one input a line, "NAME HEX".
struct Input {
  std::string name, bytes;
};

inline std::vector<Input> readCorpus(const char* path) {
  std::vector<Input> corpus;
  std::ifstream file(path);
  for (std::string line; std::getline(file, line);) {
    Input input;
    std::string hex;
    std::istringstream(line) >> input.name >> hex;
    for (size_t i = 0; i + 1 < hex.size(); i += 2)
      input.bytes += static_cast<char>(std::stoi(hex.substr(i, 2), nullptr, 16));
    corpus.push_back(input);
  }
  return corpus;
}
