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

// The threads beside the frames, which decode pictures and sounds and paint texts. What they are given
// touches nothing of the game.
class Workshop : public Single<Workshop> {
 public:
  // Runs once, on the thread that comes first.
  struct Job {
    void run() {
      if (!isBegun.exchange(true)) work();
    }
    std::function<void()> work;
    std::atomic<bool> isBegun = false;
  };

  // Where nobody watches, nothing is made before it is needed, and then on the spot: the same each time.
  explicit Workshop(bool worksAhead) : m_worksAhead(worksAhead) {}
  ~Workshop();
  bool worksAhead() const { return m_worksAhead; }

  // A job that nobody keeps is dropped. One thread takes urgent jobs alone, so these never wait for others.
  void order(std::weak_ptr<Job> job, bool isUrgent);
  // Lets go of it on another thread: giving large memory back takes time too.
  void discard(std::shared_ptr<void> waste);

 private:
  void serve(bool takesAll);

  bool m_worksAhead;
  std::mutex m_mutex;
  std::condition_variable m_wake;
  std::deque<std::weak_ptr<Job>> m_urgent, m_foreseen;
  std::vector<std::shared_ptr<void>> m_waste;
  bool m_isClosing = false;
  std::vector<std::thread> m_threads;
};

// One piece of work and its result.
template <class Result>
class Errand {
 public:
  explicit Errand(std::function<Result()> work) {
    auto task = std::make_shared<std::packaged_task<Result()>>(std::move(work));
    m_result = task->get_future();
    m_job->work = [task] { (*task)(); };
  }

  void foresee() { Workshop::getInstance().order(m_job, false); }
  void hurry() {
    if (!std::exchange(m_isUrgent, true)) Workshop::getInstance().order(m_job, true);
  }
  bool isDone() const { return m_result.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }
  void waitUntil(std::chrono::steady_clock::time_point end) const { m_result.wait_until(end); }
  // Once. Waits for the work, or does it if nobody has begun.
  Result take() {
    m_job->run();
    return m_result.get();
  }

 private:
  std::shared_ptr<Workshop::Job> m_job = std::make_shared<Workshop::Job>();
  std::future<Result> m_result;
  bool m_isUrgent = false;
};
