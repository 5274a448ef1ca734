#include "engine/Script.h"

#include <array>
#include <sstream>
#include <utility>

std::optional<Key> keyNamed(const std::string& name) {
  static constexpr std::pair<const char*, Key> names[] = {
      {"up", Key::Up},       {"down", Key::Down},      {"left", Key::Left},
      {"right", Key::Right}, {"ok", Key::Ok},          {"back", Key::Back},
      {"menu", Key::Menu},   {"volup", Key::VolumeUp}, {"voldown", Key::VolumeDown}};
  for (const auto& [known, key] : names)
    if (name == known) return key;
  return std::nullopt;
}

namespace {
struct Grammar {
  const char* word;
  ScriptStep::Kind kind;
  int numbers;
  bool file;
};
constexpr Grammar kGrammar[] = {
    {"wait", ScriptStep::Kind::Wait, 1, false},   {"key", ScriptStep::Kind::Press, 0, false},
    {"touch", ScriptStep::Kind::Touch, 2, false}, {"drag", ScriptStep::Kind::Drag, 5, false},
    {"shot", ScriptStep::Kind::Shot, 0, true},    {"tree", ScriptStep::Kind::Tree, 0, true},
    {"quit", ScriptStep::Kind::Quit, 0, false}};

std::optional<ScriptStep> parseLine(std::istringstream& line, const std::string& word) {
  for (const Grammar& rule : kGrammar) {
    if (word != rule.word) continue;
    ScriptStep step{rule.kind, {}, {}, {}};
    for (int i = 0; i < rule.numbers; ++i)
      if (!(line >> step.numbers[i])) return std::nullopt;
    if (rule.kind == ScriptStep::Kind::Wait && step.numbers[0] < 0) return std::nullopt;
    if (rule.kind == ScriptStep::Kind::Press) {
      std::string name;
      line >> name;
      const auto key = keyNamed(name);
      if (!key) return std::nullopt;
      step.key = *key;
    }
    if (rule.file && !(line >> step.file)) return std::nullopt;
    std::string rest;
    return line >> rest ? std::nullopt : std::optional(step);
  }
  return std::nullopt;
}
}  // namespace

std::vector<ScriptStep> parseScript(const std::string& text) {
  std::vector<ScriptStep> steps;
  std::istringstream lines(text);
  std::string content;
  for (int number = 1; std::getline(lines, content); ++number) {
    std::istringstream line(content);
    std::string word;
    if (!(line >> word) || word[0] == '#') continue;
    const auto step = parseLine(line, word);
    if (!step) throw UsageError("script line " + std::to_string(number) + " is not understood: " + content);
    steps.push_back(*step);
  }
  return steps;
}
