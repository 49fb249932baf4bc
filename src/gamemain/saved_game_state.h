// Stands in the logo's place while the practice server's saved game can't be opened: it tells the player why, and
// offers what can still be had.
#pragma once
#include <functional>

#include "gamebase/game_state_machine.h"
#include "practice/store.h"

class SavedGameState : public GameState {
 public:
  SavedGameState(StoreFault fault, std::function<void()> open) : fault_(std::move(fault)), open_(std::move(open)) {}
  void onEnter() override;
  void onExit() override;

 private:
  void ask();
  void openAfter(void (*mend)(const std::string& file));

  StoreFault fault_;
  std::function<void()> open_;  // once more
};
