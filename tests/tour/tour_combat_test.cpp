// The battle window, and the windows over it.
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/combat/screens.h"
#include "staged_battle.h"
#include "tour.h"

TEST_F(Tour, Combat) {
  // The five stand on the odd slots 1 to 9. The same team serves as the player's side in each
  // fight and as an enemy wave in some.
  const BattleTeam five =
      waveOf({fighter(1, 1e6, 900, 0, 2014), fighter(3, 1e6, 900, 0, 2006), fighter(5, 1e6, 900, 0, 1020),
              fighter(7, 1e6, 900, 0, 1005), fighter(9, 1e6, 900, 0, 2001)},
             100);
  // Puts the five on the player's side whatever the caller staged, then returns once the console
  // layer is up and 0.3 seconds have passed. The battle comes back by reference, so a caller can
  // alter its heroes; the staging itself is a copy that ends with this call.
  const auto fight = [&](StagedBattle staged) -> Battle& {
    staged.own = {five};
    Battle& battle = staged.start();
    play("until control layerUIConsole");
    wait(0.3);
    return battle;
  };
  g_Self->kWorldHandler->worldBossDetail.HurtList = {{100}, {200}, {300}, {400}, {150'000}};
  visit({
      {"mxCombatWnd",
       [&] {
         // The boss is the first wave and the five are the second. Mana is set only after fight
         // returns, on a battle that is already running.
         fight({.enemy = {waveOf({boss()}), five}}).left.heros[1]->curMp = 100;
       }},
      {"mxCombatWnd arena", [&] { fight({.type = COMBAT_TYPE_ARENA}); }},
      {"mxCombatWnd machines",
       [&] {
         fight({.enemy = {waveOf({fighter(1, 1e6, 900, 0, 17), fighter(3, 1e6, 900, 0, 20), fighter(5, 1e6, 900, 0, 7),
                                  fighter(7, 1e6, 900, 0, 15), fighter(9, 1e6, 900, 0, 16)},
                                 100)}});
       }},
      {"mxCombatWnd chests",
       [&] { fight({.type = COMBAT_TYPE_WORLDBOSS, .enemy = {waveOf({boss()})}}); },
       {.seconds = 3}},
      {"mxCombatWnd start", [&] { StagedBattle{}.start(), play("until control layerReadyStart"); }, {.seconds = 0.8}},
      {"mxCombatWnd boss",
       [&] { fight({.type = COMBAT_TYPE_FORCE, .enemy = {waveOf({boss()})}, .stage = 10006}); },
       {.seconds = 0.8}},
      {"mxCombatWnd danger",
       [&] {
         // The hero in slot 1 drops to zero health and the others to 200,000, a fifth of the 1e6
         // their fighters were built with.
         for (mxHero* hero : fight({}).left.heros) hero->curHp = hero->slot() == 1 ? 0 : 2e5;
       },
       {.seconds = 1.2}},
      {"qnCombatPauseWnd", [&] { fight({}), tap("btnPause"); }},
      {"qnCombatFocusWnd", [&] { fight({.enemy = {five}}), tap("btnFocus"); }},
      {"qnShowNewBossWnd", [] { showNewBossWnd(4011); }, {.seconds = 1.5}},
  });
}
