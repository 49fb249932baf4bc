// The frames of the program: input in, the client's own work, actions and animations, drawing.
#pragma once
#include <functional>

struct AppHooks {
  std::function<void()> frame;  // the client's own work, before actions and drawing
  std::function<void()> backKey;
  std::function<void()> enterBackground, enterForeground;
  std::function<void()> lowMemory;  // the system wants back what can be spared
};

// The most that a frame makes up for, in seconds: a program that was stopped for a while goes on where it was.
inline constexpr double kLongestLeap = 0.1;

// Runs until the window is closed or `goOn` says no.
void runApp(const AppHooks& hooks, const std::function<bool()>& goOn);
void setFrameInterval(double seconds);
double getFrameInterval();
// Hands what the system has sent to the running scene. False once the window has been closed.
bool pumpInput(const AppHooks& hooks);
// One frame without waiting for its time. `seconds` is how far the engine's clock moves, at full speed.
void runFrame(const AppHooks& hooks, float seconds, bool drawn = true);
