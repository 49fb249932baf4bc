// A guide reads as its script, from top to bottom. It includes no window: controls are found by their names.
//
//   Script tower() {
//     co_await tip(20041);
//     co_await press("qnMainWnd", "tab2/button");
//     co_await press("qnMainWnd", "btnPata");
//   }
//
// The screen is never locked: the finger shows only while its control can be touched, and meanwhile the player is
// free. A script whose window or control does not come ends there.
#pragma once
#include <coroutine>
#include <functional>
#include <string>
#include <utility>

#include "engine/geometry.h"

enum class StepState { Waiting, Done, Lost };

class Script {
 public:
  // Where the outermost script stands: what it waits for, and who goes on then.
  struct Place {
    std::function<StepState(float dt)> poll;
    std::coroutine_handle<> next;
  };
  struct promise_type {
    Place own, *place = &own;
    std::coroutine_handle<> caller = std::noop_coroutine();

    struct BackToCaller : std::suspend_always {
      auto await_suspend(std::coroutine_handle<promise_type> ended) noexcept { return ended.promise().caller; }
    };
    Script get_return_object() { return Script(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() { return {}; }
    BackToCaller final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { throw; }
  };
  using Handle = std::coroutine_handle<promise_type>;

  Script() = default;
  Script(Script&& other) noexcept : handle_(std::exchange(other.handle_, {})) {}
  Script& operator=(Script&& other) noexcept;
  ~Script();

  explicit operator bool() const { return bool(handle_); }
  bool update(float dt);  // false once it has ended, or lost its way
  // Of the two, when `update` has said so.
  bool isLost() const { return !handle_.done(); }

  // A script may play another in its course.
  bool await_ready() const { return false; }
  Handle await_suspend(Handle caller);
  void await_resume() const {}

 private:
  explicit Script(Handle handle) : handle_(handle) { handle.promise().own.next = handle; }
  Handle handle_;
};

class GuideStep {
 public:
  explicit GuideStep(std::function<StepState(float dt)> poll) : poll_(std::move(poll)) {}
  bool await_ready() const { return false; }
  void await_suspend(Script::Handle script) { *script.promise().place = {std::move(poll_), script}; }
  void await_resume() const {}

 private:
  std::function<StepState(float dt)> poll_;
};

// ---- The steps ----
GuideStep tip(int talkId, float height = 740);
GuideStep tipOn(const char* window, const char* control, int talkId, float height);
GuideStep talk(int talkId);
GuideStep press(const char* window, std::string control);  // the control answers as to any tap
GuideStep point(const char* window, std::string control);  // the script does what the press means
GuideStep pause(float seconds);                            // for something to look at
GuideStep home();  // on the city, when nothing covers it any more; who has gone elsewhere is left alone
GuideStep shown(const char* window);
GuideStep until(const char* window, std::function<bool()> holds);  // while that window is shown

class Node;
Node* findShown(const char* window, std::string_view control);
void tapOn(const char* window, std::string_view control);
