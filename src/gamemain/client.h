// The whole client, as the game's window, the driver and the benchmarks run it.
#pragma once
#include <memory>

#include "engine/app.h"
#include "gamebase/game_state_machine.h"

class PracticeServer;

class Client {
 public:
  // After openCanvas. Everything is made in the order in which one thing stands on another. Throws, with
  // words for the player, when a data file can't be used.
  Client();
  ~Client();

  // Before the first frame: the training ground by itself, in the place of the game.
  void startTraining();

  const AppHooks& hooks() const { return hooks_; }
  PracticeServer* practice() const { return practice_.get(); }

 private:
  void goAway();
  void findServices();
  void openPractice();

  mxGameStateMachine machine_;
  std::unique_ptr<PracticeServer> practice_;  // without the operators' servers the client brings its own
  AppHooks hooks_;
};
