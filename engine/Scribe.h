#pragma once

#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <utility>

// Writes files beside the frames, one after another in the order in which they are given. Each is whole at
// any moment, and its end waits for the last one.
class Scribe {
 public:
  Scribe() = default;
  ~Scribe();
  Scribe(const Scribe&) = delete;
  Scribe& operator=(const Scribe&) = delete;

  void write(const std::string& path, std::string text);
  // The newest text for this file that may not be on the disk yet.
  std::optional<std::string> unwritten(const std::string& path);

 private:
  void serve();

  std::mutex m_mutex;
  std::condition_variable m_wake;
  std::deque<std::pair<std::string, std::string>> m_due;  // the first one is being written
  bool m_isClosing = false;
  std::thread m_thread;  // from the first file on
};
