#pragma once

#include <atomic>
#include <chrono>
#include <future>
#include <thread>
#include <type_traits>
#include <utility>

#include "engine/core/Engine.h"

namespace skip {

// Those of Beside that have not ended yet.
inline std::atomic<int> threadsBeside = 0;

// Work beside the game, on a thread for which nobody waits: a drive that sleeps or is gone holds up
// neither a picture nor the end of the game. Its answer may come after that, or never, so the work
// touches nothing but what it was given.
//
//   auto gone = Beside([path] { return !std::filesystem::exists(path); });
//   co_await Until{[&gone] { return HasCome(gone); }};
//   if (gone.get()) …
template <class Work>
std::future<std::invoke_result_t<Work&>> Beside(Work work) {
  std::packaged_task<std::invoke_result_t<Work&>()> task(std::move(work));
  auto answer = task.get_future();
  // In virtual time a thread would answer in another frame at each run.
  if (engine().Setup().virtualTime) {
    task();
    return answer;
  }
  ++threadsBeside;
  std::thread([task = std::move(task)]() mutable {
    std::exchange(task, {})();
    --threadsBeside;
  }).detach();
  return answer;
}

template <class Answer>
bool HasCome(const std::future<Answer>& answer) {
  return answer.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

}  // namespace skip
