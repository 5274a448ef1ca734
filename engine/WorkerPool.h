#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <functional>
#include <future>
#include <memory>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include "engine/Object.h"

// The threads that read files, decode pictures and sounds and paint texts while frames run. Their jobs must
// not change the game's objects.
class WorkerPool : public Single<WorkerPool> {
 public:
  // Runs once, on the first thread that calls run().
  struct Job {
    void run() {
      if (!isBegun.exchange(true)) work();
    }
    std::function<void()> work;
    std::atomic<bool> isBegun = false;
  };

  // Without `isAsync`, nearly all work is done when its result is needed, so that each run is the same.
  explicit WorkerPool(bool isAsync) : m_isAsync(isAsync) {}
  ~WorkerPool();
  bool isAsync() const { return m_isAsync; }

  // A deleted job is skipped. One thread takes only urgent jobs, so these never wait for ordinary ones.
  void enqueue(std::weak_ptr<Job> job, bool isUrgent);
  // Frees `waste` on another thread, since freeing much memory takes time.
  void discard(std::shared_ptr<void> waste);

 private:
  void run(bool takesAll);

  bool m_isAsync;
  std::mutex m_mutex;
  std::condition_variable m_wake;
  std::deque<std::weak_ptr<Job>> m_urgent, m_ordinary;
  std::vector<std::shared_ptr<void>> m_waste;
  bool m_isClosing = false;
  std::vector<std::thread> m_threads;
};

// One piece of work and its result.
template <class Result>
class BackgroundTask {
 public:
  explicit BackgroundTask(std::function<Result()> work) {
    auto task = std::make_shared<std::packaged_task<Result()>>(std::move(work));
    m_result = task->get_future();
    m_job->work = [task] { (*task)(); };
  }

  void start() { WorkerPool::getInstance().enqueue(m_job, false); }
  void prioritize() {
    if (!std::exchange(m_isUrgent, true)) WorkerPool::getInstance().enqueue(m_job, true);
  }
  bool isDone() const { return m_result.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }
  void waitUntil(std::chrono::steady_clock::time_point end) const { m_result.wait_until(end); }
  // Returns the result; call it only once. Does the work here if no thread has begun it, otherwise waits.
  Result take() {
    m_job->run();
    return m_result.get();
  }

 private:
  std::shared_ptr<WorkerPool::Job> m_job = std::make_shared<WorkerPool::Job>();
  std::future<Result> m_result;
  bool m_isUrgent = false;
};
