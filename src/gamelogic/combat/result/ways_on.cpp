/*
 * Keeps a table of what can follow a battle in each mode, and waysOn finds the entry whose range
 * holds the combat type. The result windows then call its functions: hasNext to label the button,
 * next or leave after a victory, retry after a defeat. The functions take no arguments and read
 * the stage from g_CombatSystem and the progress from g_GameData, so they must run while both
 * still describe this battle. Several act only if the window of their mode exists.
 */
#include "gamelogic/combat/result/ways_on.h"

#include "engine/settings.h"
#include "gamebase/base_wnd.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/combat_system.h"
#include "gamecore/modes/force_elite_handler.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/idle_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/player_key.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/idle/screens.h"
#include "gamelogic/trials/msg_pata.h"
#include "gamelogic/trials/msg_trial.h"
#include "gamelogic/trials/screens.h"

namespace {
bool always() { return true; }
// The first level of a chapter ends in 001: 2001 opens one, 2002 doesn't.
bool opensChapter(int levelId) { return levelId % 1000 == 1; }
// A battle may have been started from elsewhere than the window of its mode.
bool exists(std::string_view window) { return g_Windows.findExistWin(window) != nullptr; }

// ---- The campaign

// The map announces a chapter once, and must be seen for that.
bool isUnannounced(ForceLevel next) {
  // An empty setting means the map hasn't announced this chapter to this player yet.
  return opensChapter(next.level) && getConfigValue(playerKey("_force_chaptershow_", next.chapter)).empty();
}
void hideStages() { g_Windows.hide("qnForceLevelWnd"); }
// Replaying an earlier stage offers no way on.
bool isFurthestStage() { return g_CombatSystem->combatData.stage() == g_GameData->ForceInfo->LevelId; }

// Within a chapter the next fight starts directly, provided the stage window is there. At the
// start of a chapter the window is hidden to show the map instead, but only if the chapter is
// unlocked and still unannounced; otherwise the player stays where he is.
void nextStage() {
  const ForceLevel next = g_Self->kForceHandler->getCurForceLevelId();
  if (!opensChapter(next.level)) {
    if (exists("qnForceLevelWnd")) fightNextForceLevel();
  } else if (isUnannounced(next) && g_Self->kForceHandler->isForceUnLock(next.chapter)) {
    hideStages();
    g_Self->kNewTagHandler->checkNewTag();
  }
}
void leaveStage() {
  if (isUnannounced(g_Self->kForceHandler->getCurForceLevelId())) hideStages();
}
void retryStage() { GS_Force_FightPreview_Req(g_CombatSystem->combatData.stage()); }

// ---- Elite stages

bool isFurthestElite() { return g_CombatSystem->combatData.stage() == g_GameData->ForceEliteInfo->LevelId; }
void nextElite() {
  // A repeated win that opened no new level leads nowhere.
  if (exists("qnForceEliteWnd") && g_Self->kForceEliteHandler->resultNewLevel) fightNextEliteLevel();
}
void retryElite() { GS_ForceElite_FightPreview_Req(g_CombatSystem->combatData.stage(), g_Self->getPlayerId()); }

// ---- The idle road, the tower and the trials

void nextIdleBoss() {
  // The road stops before a new chapter, so that its first boss isn't fought straight away.
  if (exists("qnIdleForceWnd") && !opensChapter(mxIdleLevelTable.getNextId(g_GameData->IdleInfo->LevelId)))
    fightIdleBoss();
}
void retryIdleBoss() {
  if (exists("qnIdleForceWnd")) fightIdleBoss();
}

void previewTrial() { GS_Trial_FightPreview_Req(g_CombatSystem->combatData.trial()); }

// In the order of the fields of WaysOn; what a row leaves out keeps its default. The tower thus
// does nothing on leaving, and neither it nor the trials offer a second try.
constexpr WaysOn kWays[] = {
    {COMBAT_TYPE_FORCE, COMBAT_TYPE_FORCE, isFurthestStage, nextStage, leaveStage, retryStage},
    {COMBAT_TYPE_FORCEELITE, COMBAT_TYPE_FORCEELITE, isFurthestElite, nextElite, [] {}, retryElite},
    {COMBAT_TYPE_IDLE, COMBAT_TYPE_IDLE, always, nextIdleBoss, [] {}, retryIdleBoss},
    {COMBAT_TYPE_PATA, COMBAT_TYPE_PATA, always, climbOn},
    {COMBAT_TYPE_TRIAL1, COMBAT_TYPE_TRIAL4, always, previewTrial, previewTrial},
};
}  // namespace

const WaysOn& waysOn(int combatType) {
  // Static, because a reference to it is returned.
  static constexpr WaysOn none;
  for (const WaysOn& ways : kWays)
    if (combatType >= ways.first && combatType <= ways.last) return ways;
  return none;
}

void announceVictoryOver() { g_GameEventMgr.sendEvent(Event_BalanceOver_Win); }
