#pragma once
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <string>

// What was said, one JSON object a line. What logs a player in is never written.
class Log {
 public:
  // An empty name writes nothing. Throws std::runtime_error when the file cannot be written.
  explicit Log(const std::filesystem::path& file);

  bool isOn() const { return m_stream.is_open(); }
  // `from` is "client" or "server"; `told` is what the message says.
  void write(const std::string& from, const std::string& command, nlohmann::ordered_json told);

 private:
  std::ofstream m_stream;
};
