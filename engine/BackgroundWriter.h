#pragma once

#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <utility>

// Writes files on another thread, in the order of the calls. At any moment, a file has either its old text or
// its new one. The destructor waits until all are written.
class BackgroundWriter {
 public:
  BackgroundWriter() = default;
  ~BackgroundWriter();
  BackgroundWriter(const BackgroundWriter&) = delete;
  BackgroundWriter& operator=(const BackgroundWriter&) = delete;

  void write(const std::string& path, std::string text);
  // The newest text for this file that may not be on the disk yet.
  std::optional<std::string> unwritten(const std::string& path);

 private:
  void run();

  std::mutex m_mutex;
  std::condition_variable m_wake;
  std::deque<std::pair<std::string, std::string>> m_due;  // the first one is being written
  bool m_isClosing = false;
  std::thread m_thread;  // started by the first write()
};
