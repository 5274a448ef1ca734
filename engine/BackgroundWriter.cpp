#include "engine/BackgroundWriter.h"

#include <algorithm>
#include <ranges>

#include "engine/Files.h"
#include "engine/Log.h"

BackgroundWriter::~BackgroundWriter() {
  if (!m_thread.joinable()) return;
  {
    const std::lock_guard lock(m_mutex);
    m_isClosing = true;
  }
  m_wake.notify_one();
  m_thread.join();
}

void BackgroundWriter::write(const std::string& path, std::string text) {
  if (!m_thread.joinable()) m_thread = std::thread(&BackgroundWriter::run, this);
  const std::lock_guard lock(m_mutex);
  m_due.emplace_back(path, std::move(text));
  m_wake.notify_one();
}

std::optional<std::string> BackgroundWriter::unwritten(const std::string& path) {
  const std::lock_guard lock(m_mutex);
  const auto newestFirst = m_due | std::views::reverse;
  const auto found = std::ranges::find(newestFirst, path, &std::pair<std::string, std::string>::first);
  return found == newestFirst.end() ? std::nullopt : std::optional(found->second);
}

void BackgroundWriter::run() {
  std::unique_lock lock(m_mutex);
  for (;;) {
    m_wake.wait(lock, [this] { return m_isClosing || !m_due.empty(); });
    if (m_due.empty()) return;
    const auto& [path, text] = m_due.front();
    lock.unlock();
    if (!writeFileAtomically(path, text)) FwLog("could not be saved: " + path);
    lock.lock();
    m_due.pop_front();
  }
}
