#include "standin/Faults.h"

#include <climits>
#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>
#include <stdexcept>

using nlohmann::json;

namespace {

Fault::Kind kindNamed(const std::string& name) {
  static const std::pair<const char*, Fault::Kind> kinds[] = {
      {"silence", Fault::Silence}, {"delay", Fault::Delay},   {"cut", Fault::Cut},
      {"length", Fault::Length},   {"refuse", Fault::Refuse}, {"drop", Fault::Drop}};
  for (const auto& [known, kind] : kinds)
    if (name == known) return kind;
  throw std::runtime_error("no such fault: " + name);
}

}  // namespace

Faults::Faults(std::filesystem::path file) : m_file(std::move(file)) {
  if (!m_file.empty()) load();
}

void Faults::load() {
  std::ifstream stream(m_file);
  if (!stream) throw std::runtime_error("cannot read " + m_file.string());
  m_readAt = std::filesystem::last_write_time(m_file);
  std::vector<Rule> rules;
  try {
    for (const json& entry : json::parse(stream))
      rules.push_back({entry.at("command"),
                       {kindNamed(entry.at("fault")), entry.value("seconds", 0.0)},
                       entry.value("times", INT_MAX),
                       entry.value("chance", 1.0)});
  } catch (const json::exception& error) {
    throw std::runtime_error(m_file.string() + ": " + error.what());
  }
  m_rules = std::move(rules);
}

void Faults::reloadWhenChanged() {
  std::error_code error;
  auto written = std::filesystem::last_write_time(m_file, error);
  if (error || written == m_readAt) return;
  m_readAt = written;
  try {
    load();
  } catch (const std::runtime_error& problem) {
    std::cerr << "The faults stay as they were: " << problem.what() << std::endl;
  }
}

Fault Faults::next(const std::string& command, const std::string& alias) {
  if (m_file.empty()) return {};
  reloadWhenChanged();
  for (Rule& rule : m_rules) {
    if ((rule.command != command && rule.command != alias) || rule.times == 0) continue;
    if (std::uniform_real_distribution<>()(m_random) >= rule.chance) continue;
    --rule.times;
    return rule.fault;
  }
  return {};
}
