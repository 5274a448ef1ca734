#include "engine/Workshop.h"

Workshop::~Workshop() {
  {
    const std::lock_guard lock(m_mutex);
    m_isClosing = true;
  }
  m_wake.notify_all();
  for (std::thread& thread : m_threads) thread.join();
}

void Workshop::order(std::weak_ptr<Job> job, bool isUrgent) {
  if (m_threads.empty())
    for (const bool takesAll : {true, true, false}) m_threads.emplace_back(&Workshop::serve, this, takesAll);
  {
    const std::lock_guard lock(m_mutex);
    (isUrgent ? m_urgent : m_foreseen).push_back(std::move(job));
  }
  m_wake.notify_all();
}

void Workshop::serve(bool takesAll) {
  for (;;) {
    std::unique_lock lock(m_mutex);
    m_wake.wait(lock, [&] { return m_isClosing || !m_urgent.empty() || (takesAll && !m_foreseen.empty()); });
    if (m_isClosing) return;
    auto& queue = m_urgent.empty() ? m_foreseen : m_urgent;
    const std::shared_ptr<Job> job = queue.front().lock();
    queue.pop_front();
    lock.unlock();
    if (job) job->run();
  }
}
