#include "gamelogic/team/battle_modes.h"

#include <algorithm>

#include "gamebase/bubble.h"
#include "gamebase/guide.h"
#include "gamecore/combat_scene.h"
#include "gamecore/modes/force_elite_tables.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/modes/trial_boss_tables.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/arena/msg_arena.h"
#include "gamelogic/bosses/msg_world.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/doors/msg_bgz.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/guild_activities/screens.h"
#include "gamelogic/mirage/msg_mirage.h"
#include "gamelogic/team/guided_teams.h"
#include "gamelogic/trials/msg_pata.h"
#include "gamelogic/trials/msg_trial.h"

namespace {
constexpr int kPlainScene = 1;

// The tutorial's stages are fought with the team that they teach. Whoever has tried his own way is given it.
void startStage(int levelId) {
  mxFormationHandler& formation = *g_Self->kFormation;
  if (const GuidedTeam* const lesson = g_Guide->isGuiding() ? guidedTeamOf(levelId) : nullptr) {
    if (formation.getWorkingHeroCount() >= lesson->size() && !lesson->isAtStart(formation.slots)) {
      formation.slots = lesson->slots();
      formation.save();
    } else if (!lesson->isDone(formation.slots)) {
      return g_Bubble.bubbleInfo(getStringTable(12109));
    }
  }
  GS_Force_FightStart_Req(levelId);
}

struct BattleMode {
  int first, last;  // combat types
  void (*start)(long long param1, int param2);
};
using Id = long long;
// clang-format off
constexpr BattleMode modes[] = {
    {COMBAT_TYPE_FORCE,      COMBAT_TYPE_FORCE,      [](Id level, int) { startStage(int(level)); }},
    {COMBAT_TYPE_FORCEELITE, COMBAT_TYPE_FORCEELITE, [](Id level, int) { GS_ForceElite_FightStart_Req(int(level), {g_Self->getPlayerId()}); }},
    {COMBAT_TYPE_IDLE,       COMBAT_TYPE_IDLE,       [](Id /*level*/, int) { GS_Idle_FightStart_Req(); }},
    {COMBAT_TYPE_ARENA,      COMBAT_TYPE_ARENA,      [](Id player, int rank) { GS_Arena_FightStart_Req(player, rank); }},
    {COMBAT_TYPE_FRIEND,     COMBAT_TYPE_FRIEND,     [](Id player, int) { GS_Friends_FightStart_Req(player); }},
    {COMBAT_TYPE_BGZ,        COMBAT_TYPE_BGZ,        [](Id road, int) { GS_Bgz_FightStart_Req(int(road)); }},
    {COMBAT_TYPE_PATA,       COMBAT_TYPE_PATA,       [](Id /*floor*/, int) { GS_Pata_FightStart_Req(); }},
    {COMBAT_TYPE_TRIAL1,     COMBAT_TYPE_TRIAL4,     [](Id type, int) { GS_Trial_FightStart_Req(int(type)); }},
    {COMBAT_TYPE_TRIALBOSS1, COMBAT_TYPE_TRIALBOSS3, [](Id boss, int level) { GS_TrialBoss_FightStart_Req(int(boss), level); }},
    {COMBAT_TYPE_WORLDBOSS,  COMBAT_TYPE_WORLDBOSS,  [](Id, int /*kind*/) { GS_WorldBoss_FightStart_Req(g_Self->kWorldHandler->worldBossDetail.Bid); }},
    {COMBAT_TYPE_MIRAGE,     COMBAT_TYPE_MIRAGE,     [](Id cell, int) { GS_Mirage_FightStart_Req(int(cell)); }},
    // The choice of buffs comes first, and has a fight button of its own.
    {COMBAT_TYPE_LEGIONBOSS, COMBAT_TYPE_LEGIONBOSS, [](Id /*boss*/, int) { showLegionBossBuff(); }},
};
// clang-format on

int sceneOf(const auto* level) { return level ? level->sceneId : kPlainScene; }
}  // namespace

int PlannedFight::chooseScene() const {
  constexpr int worldBossScenes[] = {48, 51, 49};
  if (battleMode == COMBAT_TYPE_WORLDBOSS) return worldBossScenes[std::clamp(param2, 1, 3) - 1];
  int base = kPlainScene;
  if (battleMode == COMBAT_TYPE_FORCE) base = sceneOf(mxForceLevelTable.getRecord(int(param1)));
  if (battleMode == COMBAT_TYPE_FORCEELITE) base = sceneOf(mxForceEliteLevelTable.getRecord(int(param1)));
  return mxRandomSceneTable.getRandomScene(battleMode, base);
}

// A trial boss keeps his helpers out of sight.
Lineup PlannedFight::shownOpponents() const {
  Lineup lineup = lineupOf(opponents);
  if (isCombatTypeTrialBoss(battleMode))
    std::erase_if(lineup, [boss = mxTrialBossTable.getBossTemplateId(int(param1))](const PlacedHero& hero) {
      return hero.heroTid != boss;
    });
  return lineup;
}

void PlannedFight::start() const {
  for (const BattleMode& mode : modes)
    if (battleMode >= mode.first && battleMode <= mode.last) mode.start(param1, param2);
}
