/*
 * Runs jobs on a few shared threads. Constructing a BackgroundWork queues its job, one of the
 * threads takes it from Waiting through Running to Done, and the destructor drops it or waits for
 * it. One mutex guards the queue and the state of the jobs. One condition variable wakes idle
 * threads as well as waiting destructors.
 */
#include "engine/tasks/BackgroundWork.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <stop_token>
#include <thread>
#include <vector>

#include "engine/base/Tracked.h"

namespace engine {

struct BackgroundWork::Job {
  enum class State { Waiting, Running, Done };
  std::function<void()> work;
  State state = State::Waiting;
};

// A few threads that take jobs in their order. They end with the program.
class BackgroundThreads {
 public:
  using Job = BackgroundWork::Job;
  using State = Job::State;

  static BackgroundThreads& Current() {
    static BackgroundThreads threads;
    return threads;
  }

  void Add(std::shared_ptr<Job> job) {
    std::lock_guard lock(mutex_);
    jobs_.push_back(std::move(job));
    // Wakes all, since destructors wait on the same variable: a single wake could reach one of
    // them and leave the job lying.
    changed_.notify_all();
  }

  bool IsDone(const Job& job) {
    std::lock_guard lock(mutex_);
    return job.state == State::Done;
  }

  void End(Job& job) {
    std::unique_lock lock(mutex_);
    if (job.state == State::Waiting) {
      job.state = State::Done;
      std::erase_if(jobs_, [&](const auto& other) { return other.get() == &job; });
    }
    changed_.wait(lock, [&] { return job.state == State::Done; });
  }

 private:
  // With 8 processors this makes 5 - 1 = 4 threads; with 1, or 0 for unknown, 2 - 1 = 1.
  BackgroundThreads() {
    // One processor is the game's own.
    const unsigned count = std::clamp(std::thread::hardware_concurrency(), 2u, 5u) - 1;
    for (unsigned i = 0; i < count; i++) threads_.emplace_back([this](std::stop_token stop) { Run(stop); });
  }

  void Run(const std::stop_token& stop) {
    std::unique_lock lock(mutex_);
    // After a stop request this gives whether jobs are left, so a thread empties the queue before
    // it ends.
    while (changed_.wait(lock, stop, [&] { return !jobs_.empty(); })) {
      const std::shared_ptr<Job> job = std::move(jobs_.front());
      jobs_.pop_front();
      job->state = State::Running;
      // Unlocked, so that a long job holds up neither the other threads nor IsDone on the main
      // thread.
      lock.unlock();
      try {
        job->work();
      } catch (...) {
        ReportFailure("background work");
      }
      lock.lock();
      job->state = State::Done;
      changed_.notify_all();
    }
  }

  std::mutex mutex_;
  std::condition_variable_any changed_;
  std::deque<std::shared_ptr<Job>> jobs_;
  std::vector<std::jthread> threads_; // end first
};

BackgroundWork::BackgroundWork(std::function<void()> work) : job_(std::make_shared<Job>()) {
  job_->work = std::move(work);
  BackgroundThreads::Current().Add(job_);
}

BackgroundWork::~BackgroundWork() {
  BackgroundThreads::Current().End(*job_);
}

bool BackgroundWork::IsDone() const {
  return BackgroundThreads::Current().IsDone(*job_);
}

} // namespace engine
