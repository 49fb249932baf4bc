// Work that the game doesn't wait for, such as the disk's:
//
//   std::future<bool> work = inBackground([file] { return bringToDisk(file); });
//   if (isReady(work)) use(work.get());
//
// Where the system has no thread to spare it is done at once: a frame is late, but nothing is left undone.
#pragma once
#include <chrono>
#include <future>
#include <system_error>

template <class Work>
std::future<std::invoke_result_t<Work>> inBackground(const Work& work) {
  try {
    return std::async(std::launch::async, work);
  } catch (const std::system_error&) {
    std::packaged_task<std::invoke_result_t<Work>()> task(work);
    task();
    return task.get_future();
  }
}

template <class Result>
bool isReady(const std::future<Result>& work) {
  return work.valid() && work.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}
