/*
 * Sorts fights by combat type and says for each kind how the server is asked to begin it and which
 * window the player returns to. The rows of modes hold those differences, and modeOf() finds the
 * row whose range takes in a given type. PlannedFight::start(), isHomeShown() and goHome() go
 * through that lookup, and for a type without a row they do nothing or answer false. The scene and
 * the opponents on view are worked out from the fight's own parameters instead, without the table.
 */
#include "gamelogic/team/battle_modes.h"

#include <algorithm>

#include "gamebase/base_wnd.h"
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
#include "gamelogic/arena/screens.h"
#include "gamelogic/bosses/msg_world.h"
#include "gamelogic/bosses/screens.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/doors/msg_bgz.h"
#include "gamelogic/doors/screens.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/friends/screens.h"
#include "gamelogic/guild_activities/screens.h"
#include "gamelogic/idle/screens.h"
#include "gamelogic/mirage/msg_mirage.h"
#include "gamelogic/mirage/screens.h"
#include "gamelogic/team/guided_teams.h"
#include "gamelogic/trials/msg_pata.h"
#include "gamelogic/trials/msg_trial.h"
#include "gamelogic/trials/screens.h"

namespace {
// Stands in when a level has no record, and is the base for modes that have no level table here.
constexpr int kPlainScene = 1;

// The tutorial's stages are fought with the team that they teach. Whoever has tried his own way is given it.
void startStage(int levelId) {
  // A reference to the player's real formation, so what is assigned below changes the battle team
  // itself.
  mxFormationHandler& formation = *g_Self->kFormation;
  if (const GuidedTeam* const lesson = g_Guide->isGuiding() ? guidedTeamOf(levelId) : nullptr) {
    // Enough heroes stand, but not in the lesson's opening order: the finished team is put in
    // place and the fight goes on. Slots that the lesson leaves at 0 are emptied by this as well.
    if (formation.getWorkingHeroCount() >= lesson->size() && !lesson->isAtStart(formation.slots)) {
      formation.slots = lesson->slots();
      formation.save();
    } else if (!lesson->isDone(formation.slots)) {
      // Reached when heroes are still lacking or only the move is missing. The return keeps the
      // request from going out until the player has made it.
      return g_Bubble.bubbleInfo(getStringTable(12109));
    }
  }
  GS_Force_FightStart_Req(levelId);
}

// One row serves all types from first to last, both included. The functions are plain pointers, so
// the lambdas in the rows can capture nothing and must get all they need from their parameters or
// from globals.
struct BattleMode {
  int first, last;  // combat types
  void (*start)(long long param1, int param2);
  std::string_view home;
  void (*openHome)(int stage);
  std::string_view detail{};  // of one opponent there: it may no longer hold
};
using Id = long long;
// clang-format off
constexpr BattleMode modes[] = {
    {COMBAT_TYPE_FORCE, COMBAT_TYPE_FORCE, [](Id level, int) { startStage(int(level)); },
     "qnForceLevelWnd", [](int stage) { showForceLevelWnd(stage / 10'000); }},
    {COMBAT_TYPE_FORCEELITE, COMBAT_TYPE_FORCEELITE, [](Id level, int) { GS_ForceElite_FightStart_Req(int(level), {g_Self->getPlayerId()}); },
     "qnForceEliteWnd", [](int) { showForceEliteWnd(); }},
    {COMBAT_TYPE_IDLE, COMBAT_TYPE_IDLE, [](Id /*level*/, int) { GS_Idle_FightStart_Req(); },
     "qnIdleForceWnd", [](int) { showIdleForceWnd(); }},
    {COMBAT_TYPE_ARENA, COMBAT_TYPE_ARENA, [](Id player, int rank) { GS_Arena_FightStart_Req(player, rank); },
     "qnArenaWnd", [](int) { showArenaWnd(); }},
    {COMBAT_TYPE_FRIEND, COMBAT_TYPE_FRIEND, [](Id player, int) { GS_Friends_FightStart_Req(player); },
     "qnFriendWnd", [](int) { showFriendWnd(); }},
    {COMBAT_TYPE_BGZ, COMBAT_TYPE_BGZ, [](Id road, int) { GS_Bgz_FightStart_Req(int(road)); },
     "qnBgzWnd", [](int) { showBgzWnd(); }},
    {COMBAT_TYPE_PATA, COMBAT_TYPE_PATA, [](Id /*floor*/, int) { GS_Pata_FightStart_Req(); },
     "qnPataWnd", [](int) { showPataWnd(); }},
    {COMBAT_TYPE_TRIAL1, COMBAT_TYPE_TRIAL4, [](Id type, int) { GS_Trial_FightStart_Req(int(type)); },
     "qnTrialWnd", [](int) { showTrialWnd(); }, "qnTrialDetailWnd"},
    {COMBAT_TYPE_TRIALBOSS1, COMBAT_TYPE_TRIALBOSS3, [](Id boss, int level) { GS_TrialBoss_FightStart_Req(int(boss), level); },
     "qnTrialBossWnd", [](int) { showTrialBossWnd(); }, "qnTrialBossDetailWnd"},
    {COMBAT_TYPE_WORLDBOSS, COMBAT_TYPE_WORLDBOSS, [](Id, int /*kind*/) { GS_WorldBoss_FightStart_Req(g_Self->kWorldHandler->worldBossDetail.Bid); },
     "qnWorldBossWnd", [](int) { showWorldBossWnd(); }},
    {COMBAT_TYPE_MIRAGE, COMBAT_TYPE_MIRAGE, [](Id cell, int) { GS_Mirage_FightStart_Req(int(cell)); },
     "qnMirageWnd", [](int) { showMirageWnd(); }},
    // The choice of buffs comes first, and has a fight button of its own.
    {COMBAT_TYPE_LEGIONBOSS, COMBAT_TYPE_LEGIONBOSS, [](Id /*boss*/, int) { showLegionBossBuff(); },
     "qnLegionBossWnd", [](int) { showLegionBossWnd(); }},
};
// clang-format on

const BattleMode* modeOf(int combatType) {
  // The first match wins, so the ranges of two rows must not overlap.
  const auto* const mode = std::ranges::find_if(
      modes, [=](const BattleMode& one) { return combatType >= one.first && combatType <= one.last; });
  return mode == std::end(modes) ? nullptr : mode;
}

// Takes a record of either level table, as both have a sceneId.
int sceneOf(const auto* level) { return level ? level->sceneId : kPlainScene; }
}  // namespace

int PlannedFight::chooseScene() const {
  constexpr int worldBossScenes[] = {48, 51, 49};
  // The world boss has fixed scenes and skips the random table. The clamp keeps the index within
  // the three: param2 0 counts as 1 and gives 48, 2 gives 51, and 7 counts as 3 and gives 49.
  if (battleMode == COMBAT_TYPE_WORLDBOSS) return worldBossScenes[std::clamp(param2, 1, 3) - 1];
  int base = kPlainScene;
  if (battleMode == COMBAT_TYPE_FORCE) base = sceneOf(mxForceLevelTable.getRecord(int(param1)));
  if (battleMode == COMBAT_TYPE_FORCEELITE) base = sceneOf(mxForceEliteLevelTable.getRecord(int(param1)));
  // The level's scene is only the base here; the table has the last word, by mode.
  return mxRandomSceneTable.getRandomScene(battleMode, base);
}

// A trial boss keeps his helpers out of sight.
Lineup PlannedFight::shownOpponents() const {
  Lineup lineup = lineupOf(opponents);
  // For these modes param1 is the boss, whose template id is looked up once, in the capture.
  // Whoever has another id is taken from this copy only; the opponents of the fight stay as they
  // are.
  if (isCombatTypeTrialBoss(battleMode))
    std::erase_if(lineup, [boss = mxTrialBossTable.getBossTemplateId(int(param1))](const PlacedHero& hero) {
      return hero.heroTid != boss;
    });
  return lineup;
}

void PlannedFight::start() const {
  if (const BattleMode* const mode = modeOf(battleMode)) mode->start(param1, param2);
}

bool isHomeShown(int combatType) {
  const BattleMode* const mode = modeOf(combatType);
  return mode && g_Windows.isShown(mode->home);
}

// A stage carries its chapter in front of the last four digits, so 10'003 / 10'000 opens the map
// of chapter 1. Other rows ignore the stage.
void goHome(int combatType, int stage) {
  const BattleMode* const mode = modeOf(combatType);
  if (!mode) return;
  g_Windows.hide(mode->detail);
  mode->openHome(stage);
}
