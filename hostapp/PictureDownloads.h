#pragma once

#include <functional>
#include <map>
#include <string>

// Fetches pictures into the folder of downloaded ones. Their addresses stand in other players' profiles, so
// anything may come: only the web is asked, for so long and so much, and only what is a picture of a sane
// size is kept, under a name that the address does not choose.
class PictureDownloads {
 public:
  // Gets the name without its extension once the file is there. What cannot be had is not told.
  explicit PictureDownloads(std::function<void(const std::string& name)> ready) : m_ready(std::move(ready)) {}
  ~PictureDownloads();

  static bool exists(const std::string& fileName);
  void fetch(const std::string& name, const std::string& url);

 private:
  std::function<void(const std::string&)> m_ready;
  std::map<std::string, int> m_running;  // by name
};
