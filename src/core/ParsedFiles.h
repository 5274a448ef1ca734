#pragma once

#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <string>
#include <utility>

#include "engine/App.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/WorkerPool.h"

// The game's JSON files of one kind. Each is read once: when it is first needed, or earlier on another
// thread.
template <class Content>
class ParsedFiles {
 public:
  using Parse = Content (*)(const nlohmann::json&);

  // A file's name is its path without the prefix and ".json".
  ParsedFiles(std::string kind, std::string prefix, Parse parse)
      : m_kind(std::move(kind)), m_prefix(std::move(prefix)), m_parse(parse) {}

  // Throws a GameError if the file is missing or broken.
  const Content& get(const std::string& name) {
    if (const auto known = m_read.find(name); known != m_read.end()) return known->second;
    auto begun = m_parsing.extract(name);
    return m_read[name] = begun ? begun.mapped().take() : read(pathOf(name), name);
  }

  // Reads all files of a folder on other threads.
  void preload(const std::string& folder = "") {
    std::error_code none;
    for (const auto& file : std::filesystem::directory_iterator(root() + folder, none)) {
      const std::string name = folder + file.path().stem().string();
      if (m_read.contains(name) || m_parsing.contains(name)) continue;
      const auto work = [this, name, path = pathOf(name)] { return read(path, name); };
      m_parsing.emplace(name, work).first->second.start();
    }
  }

 private:
  std::string root() const { return App::getInstance().options().share + "/" + m_prefix; }
  std::string pathOf(const std::string& name) const { return root() + name + ".json"; }

  Content read(const std::string& path, const std::string& name) const {
    const auto text = readFile(path);
    if (!text) throw GameError("no such " + m_kind + ": " + name);
    try {
      return m_parse(nlohmann::json::parse(*text));
    } catch (const nlohmann::json::exception& error) {
      throw GameError("the " + m_kind + " " + name + " is broken: " + error.what());
    }
  }

  const std::string m_kind, m_prefix;
  const Parse m_parse;
  std::map<std::string, Content> m_read;
  std::map<std::string, BackgroundTask<Content>> m_parsing;
};
