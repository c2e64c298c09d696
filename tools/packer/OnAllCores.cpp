/*
 * Shares out numbers through one atomic counter; the calling thread works too, and leaving joins
 * the helpers.
 */
#include "OnAllCores.h"

#include <atomic>
#include <thread>
#include <vector>

void OnAllCores(size_t count, const std::function<void(size_t)>& work) {
  std::atomic<size_t> next = 0;
  const auto take = [&] {
    for (size_t i = next++; i < count; i = next++) work(i);
  };
  std::vector<std::jthread> helpers;
  // An unknown number of cores is 0, which leaves all work to the caller.
  for (size_t i = 1; i < std::min<size_t>(std::thread::hardware_concurrency(), count); i++) helpers.emplace_back(take);
  take();
}
