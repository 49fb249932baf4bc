// The game, for tests that fight many battles and care only for how they end.
#pragma once
#include "gamecore/combat_system.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "in_game.h"
#include "practice/player.h"

class InContest : public InGame {
 protected:
  InContest() { enter(kVeteran); }

  // The battle that is about to start is won or lost.
  void decide(bool won) {
    driver.waitFor("a battle", [] { return g_CombatSystem->battle() && g_CombatSystem->battle()->inFight(); });
    for (mxHero* loser : g_CombatSystem->battle()->getHeros(won ? ForceType::Right : ForceType::Left))
      loser->setCurHp(0);
  }
  // And that window follows it.
  void decide(bool won, const std::string& window) {
    decide(won);
    until(window);
    wait(0.3);
  }

  // The window of the team has just been asked for.
  void setUpAndFight(bool won, const std::string& window) {
    until("qnEmbattleWnd");
    wait(1.6);
    tap("btnFight");
    decide(won, window);
  }

  void back() { play("key back\nwait 0.2"); }
  // Awards in passing go by themselves.
  void backTo(const std::string& window) {
    while (top() != window) top() == "qnAwardWnd" ? wait(0.2) : back();
  }
  GameData& onServer() { return driver.player().data; }
};
