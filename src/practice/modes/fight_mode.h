// The modes that are fought against the game go the same road: a preview, a start, a report. A mode says who meets the
// player and what a battle settles; its rules are made from that.
//
//   constexpr FightMode kTower{EFuncType::Pata, guardsOfNextFloor, needTowerAttempt, settleFloor};
//   {"GS_Pata_FightStart_Req", toStart(kTower)}
#pragma once
#include "gamebase/award.h"
#include "gamecore/player/unlock_steps.h"
#include "practice/attempts.h"
#include "practice/fights.h"
#include "practice/luck.h"
#include "practice/owned.h"
#include "practice/rules.h"

struct Challenge {
  json::object terms;  // what is fought for: answers carry them, and the report repeats them
  std::vector<BattleTeam> waves;
  FightOptions options{};
};

struct FightMode {
  EFuncType func;
  Challenge (*challenge)(Player& player, const Json& request);  // refuses what is not his to fight
  void (*payStart)(Player& player, const Json& request);        // refuses when he can't now, though he may look
  void (*settle)(Player& player, const Json& report, bool won);
};

Work toPreview(const FightMode& mode);  // its answer carries the part "EnemyTeam"
Work toStart(const FightMode& mode);
Work toSettle(const FightMode& mode);
// The answer also tells what `more` finds when the work, if any, is done.
Work telling(json::object (*more)(World& world, Player& player), Work work = {});

// Five of the heroes, the same for the same number, each on a place that suits him. `share` is their power against what
// is usual at the level.
BattleTeam makeGuards(int number, int level, double share, bool withBoss = false);

// The player level at which a floor of the tower or a level of a trial opens.
int opensAt(const UnlockSteps& steps, int floorOrLevel);

// ---- Drops ----

// Pays for the runs that the request asks for and gives what each brings; the answer lists them.
json::object sweepRuns(Player& player, const Json& request, int vigor, const std::function<std::vector<Award>()>& run,
                       int most = 10);
