#include "engine/WorkerPool.h"

#include <SDL_thread.h>

WorkerPool::~WorkerPool() {
  {
    const std::lock_guard lock(m_mutex);
    m_isClosing = true;
  }
  m_wake.notify_all();
  for (std::thread& thread : m_threads) thread.join();
}

void WorkerPool::enqueue(std::weak_ptr<Job> job, bool isUrgent) {
  if (m_threads.empty())
    for (const bool takesAll : {true, true, false}) m_threads.emplace_back(&WorkerPool::run, this, takesAll);
  const std::lock_guard lock(m_mutex);
  auto& queue = isUrgent ? m_urgent : m_ordinary;
  if (queue.empty()) m_wake.notify_all();
  queue.push_back(std::move(job));
}

void WorkerPool::discard(std::shared_ptr<void> waste) {
  if (m_threads.empty()) return;
  const std::lock_guard lock(m_mutex);
  if (m_waste.empty()) m_wake.notify_all();
  m_waste.push_back(std::move(waste));
}

void WorkerPool::run(bool takesAll) {
  for (;;) {
    std::unique_lock lock(m_mutex);
    m_wake.wait(lock, [&] {
      return m_isClosing || !m_urgent.empty() || (takesAll && !(m_ordinary.empty() && m_waste.empty()));
    });
    if (m_isClosing) return SDL_TLSCleanup();  // frees SDL's error text of this thread
    if (m_urgent.empty() && !m_waste.empty()) {
      const auto waste = std::exchange(m_waste, {});
      lock.unlock();
      continue;
    }
    auto& queue = m_urgent.empty() ? m_ordinary : m_urgent;
    const std::shared_ptr<Job> job = queue.front().lock();
    queue.pop_front();
    lock.unlock();
    if (job) job->run();
  }
}
