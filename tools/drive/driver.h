// Plays the client without a window, as a script says. Time passes only while it waits, as fast as the machine can.
#pragma once
#include <functional>
#include <stdexcept>
#include <string>

#include "engine/clock.h"
#include "engine/geometry.h"
#include "gamemain/client.h"
#include "script.h"

class BadLine;
class Player;
class World;
class Node;

// An expectation that did not hold. The text says what was there instead.
struct Failure : std::runtime_error {
  using runtime_error::runtime_error;
};

class Driver {
 public:
  explicit Driver(Client& client);
  void run(const Command& command);
  BadLine& line() { return *line_; }  // to the game server

  // Into the game without the login windows, before the first frame: as a guest of the practice server, with a new
  // role, or with the account that an earlier start has left. It ends with nothing but the main window on the screen.
  // What a player's file says: player_file.h.
  void enter(const std::string& playerFile = {});
  Player& player();  // as the practice server keeps him
  World& world();
  // On the server's calendar. The client learns of it as it would at midnight, by a heartbeat.
  void passDays(double days);

  double frameLength = 1.0 / 45;  // in seconds: a slow device has fewer and longer ones
  void frame(bool drawn = false);
  // Told of every frame, and of what an answer did, which in play has a frame of its own.
  std::function<void()> onFrame;
  void wait(double seconds);
  void waitFor(const std::string& what, const std::function<bool()>& test);
  void awaitTouches();  // until whoever stands in front takes them
  void tap(const std::string& path);
  // Does what the tutorial shows until that window is there; without one, until it ends.
  void follow(const std::string& window = {});
  bool followOnce();  // false when there was nothing to do
  void shot(const std::string& path);
  // So many moves at random, and home. Rough: while days pass and answers are refused, late or lost.
  void roam(int moves, unsigned seed, bool isRough);

 private:
  void train(const std::string& variant);
  Vec2 aimAt(const Node& node);
  void awaitAnswer();
  bool obey();
  void goIn(bool again);
  void logIn();
  void makeRole();
  void drag(const std::string& path, float right, float up);
  void type(const std::string& path, const std::string& text);
  class Roamer;
  void key(const std::string& name);
  void until(const Command& command);
  void expect(const Command& command);

  Client& client_;
  ManualClock clock_;
  std::string playerFile_;
  BadLine* line_ = nullptr;
  int answerWaits_ = 0, taps_ = 0;
};
