// The veteran in the modes of the World tab.
#pragma once
#include "gamebase/text.h"
#include "gamecore/combat_system.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "in_game.h"
#include "practice/player.h"

class InModes : public InGame {
 protected:
  explicit InModes(const mxVersionMgr& content = mxVersionMgr()) : InGame(content) { enter(kVeteran); }

  // From the World tab.
  void enterMode(const std::string& entry, const std::string& window) {
    tap("tab2/button");
    tap(entry);
    until(window);
    wait(0.3);
  }

  // The battle that is about to begin fights itself, at once.
  void fightUntil(const std::string& window) {
    until("mxCombatWnd");
    g_CombatSystem->setAutoCombat(true);
    driver.waitFor(window, [&] {
      if (const Battle* const battle = g_CombatSystem->battle(); battle && !battle->isFinished())
        g_CombatSystem->update(20);
      return isShown(window);
    });
    wait(0.3);
  }
  void setUpAndFight(const std::string& result = "qnBalanceWinWnd") {
    until("qnEmbattleWnd");
    wait(1.5);
    tap("btnFight");
    fightUntil(result);
  }
};
