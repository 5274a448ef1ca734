#pragma once

#include <functional>
#include <map>
#include <string>

// Downloads pictures into the image folder. Their addresses come from other players' profiles, so they are
// not trusted: only web addresses are allowed, time and size are limited, and only a PNG or JPEG of a sane
// size is kept. The file's name is the MD5 of the address.
class PictureDownloads {
 public:
  // `ready` is called with the name of each stored file, without extension. It is not called after a failure.
  explicit PictureDownloads(std::function<void(const std::string& name)> ready) : m_ready(std::move(ready)) {}
  ~PictureDownloads();

  static bool exists(const std::string& fileName);
  void fetch(const std::string& name, const std::string& url);

 private:
  std::function<void(const std::string&)> m_ready;
  std::map<std::string, int> m_running;  // by name
};
