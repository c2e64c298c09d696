#pragma once

#include <functional>
#include <memory>

namespace engine {

// Work that goes on beside the game, on another thread: reading, unpacking, decoding. It must touch nothing that the
// main thread uses meanwhile. Whoever asked for it looks each frame whether it is done.
class BackgroundWork {
 public:
  explicit BackgroundWork(std::function<void()> work);
  // Work that has not begun is never done; for other work it waits.
  ~BackgroundWork();
  BackgroundWork(const BackgroundWork&) = delete;
  BackgroundWork& operator=(const BackgroundWork&) = delete;

  bool IsDone() const;

 private:
  friend class BackgroundThreads;
  struct Job;

  std::shared_ptr<Job> job_;
};

} // namespace engine
