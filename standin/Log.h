#pragma once
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <string>

// Writes all messages to a file, one JSON object a line. Login keys and other secrets are hidden.
class Log {
 public:
  // With an empty name nothing is written. Throws std::runtime_error when the file cannot be written.
  explicit Log(const std::filesystem::path& file);

  bool isOn() const { return m_stream.is_open(); }
  // `from` is "client" or "server".
  void write(const std::string& from, const std::string& command, nlohmann::ordered_json content);

 private:
  std::ofstream m_stream;
};
