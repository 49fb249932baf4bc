// Plays the client without a window, as a script says. Time passes only while it waits, as fast as the machine can.
#pragma once
#include <stdexcept>
#include <string>

#include "engine/clock.h"
#include "gamemain/client.h"
#include "script.h"

// An expectation that did not hold. The text says what was there instead.
struct Failure : std::runtime_error {
  using runtime_error::runtime_error;
};

class Driver {
 public:
  explicit Driver(Client& client) : client_(client) {}
  void run(const Command& command);

 private:
  void frame(bool drawn = false);
  void wait(double seconds);
  template <class Test>
  void waitFor(const std::string& what, const Test& test);
  void tap(const std::string& path);
  void drag(const std::string& path, float right, float up);
  void type(const std::string& path, const std::string& text);
  void key(const std::string& name);
  void until(const Command& command);
  void expect(const Command& command);
  void shot(const std::string& path);

  Client& client_;
  ManualClock clock_;
};
