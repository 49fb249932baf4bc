// A first visit to each mode: the way there from the city, and what to do inside.
#include "engine/lists.h"
#include "gamebase/base_wnd.h"
#include "gamebase/guide.h"
#include "gamecore/contests/arena_handler.h"
#include "gamecore/contests/bgz_handler.h"
#include "gamecore/modes/force_elite_handler.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/modes/trial_handler.h"
#include "gamecore/player/game_data.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/doors/msg_bgz.h"
#include "gamelogic/guide/guides.h"

namespace {
constexpr const char *kIdleWnd = "qnIdleForceWnd", *kArenaWnd = "qnArenaWnd", *kTowerWnd = "qnPataWnd",
                     *kDoorsWnd = "qnBgzWnd", *kCluesWnd = "qnBgzXiansuoWnd", *kTrialWnd = "qnTrialWnd",
                     *kEliteWnd = "qnForceEliteWnd", *kDefeatWnd = "qnBalanceLoseWnd";

// The slash makes a path: `button` is looked for inside `tab2`, not in the whole window.
GuideStep worldTab() { return press(kMainWnd, "tab2/button"); }

// Calling a script runs none of it yet; it starts when the guide first updates it. The way there
// only has to open the mode's window, for which `firstVisit` then waits.
Script toIdle() {
  co_await worldTab();
  co_await talk(20021);
  co_await point(kMainWnd, "btnAwards");
  // `point` does not pass the press on to the button, so the script opens the mode itself.
  execLink("idle");
}
Script inIdle() {
  co_await tip(20022, 340);
  co_await press(kIdleWnd, "btnFight");
  co_await press(kTeamWnd, "btnFight");
  // The battle may last as long as it likes while its window is shown. Either result ends the
  // wait, so the next line has to tell them apart.
  co_await until("mxCombatWnd", [] { return g_Windows.isShown(kVictoryWnd) || g_Windows.isShown(kDefeatWnd); });
  if (g_Windows.isShown(kDefeatWnd)) {
    co_await press(kDefeatWnd, "btnReturn");
    // The script ends here as finished, not as lost, and the lesson about awards is left out.
    co_return;
  }
  co_await point(kVictoryWnd, "btnNext");
  // The button's own action never ran, so the script closes the window itself before the talk goes
  // on over the idle mode.
  g_Windows.hide(kVictoryWnd);
  co_await talk(20023);
  co_await point(kIdleWnd, "btnAwards");
  // The press on `btnAwards` was kept from the button, so the data is asked for here; the next
  // step waits for the award window to come.
  GS_Idle_Data_Req();
  co_await press("qnIdleAwardWnd", "btnGet");
  g_Windows.hide("qnIdleAwardWnd");  // it stays when too little has been gained yet
  co_await pause(2);                 // the coins fly into his purse
  co_await tip(20024);
  co_await press(kIdleWnd, "btnSweep");
  co_await press("qnIdleFastWnd", "btnUse");
}

Script toArena() {
  co_await tip(20031);
  co_await point(kMainWnd, "btnArena/button");
  execLink("arena");
}
Script inArena() {
  co_await tip(20032, 900);
  co_await press(kArenaWnd, "btnRankAward");
  co_await tip(20033, 200);
  co_await press("qnArenaRankAwardWnd", "btnClose");
  co_await tip(20034, 1000);
  // Naming the item matters: a bare `btnFight` would find the first visible one anywhere in the
  // window.
  co_await press(kArenaWnd, "item1/btnFight");
  co_await press(kTeamWnd, "btnFight");
}

Script toTower() {
  co_await tip(20041);
  co_await worldTab();
  // This press reaches the button itself, which is to open the tower, so no `execLink` follows as
  // it does for the arena.
  co_await press(kMainWnd, "btnPata");
}
Script inTower() {
  co_await tip(20042, 540);
  co_await tip(20043);
  co_await press(kTowerWnd, "btnFight");
  co_await press(kTeamWnd, "btnFight");
}

Script toDoors() {
  co_await worldTab();
  co_await talk(20051);
  co_await press(kMainWnd, "btnBgz");
}
Script inDoors() {
  co_await tip(20052, 1000);
  co_await press(kDoorsWnd, "btnTask");
  co_await tip(20053, 260);
  co_await point(kCluesWnd, "btnBribery");
  // Sent in place of the button's own action, since `point` only waits for the press.
  GS_Bgz_OpenClue_Req();
  co_await press(kCluesWnd, "btnClose");
  co_await talk(20054);
  // Read only after the talk, not when the clue is requested. The reference is last used before
  // the next step suspends the script, so it is not held while the data may change.
  const auto& clues = g_GameData->BgzInfo->MapClue;
  // Only doors 1 to 3 have a button to press. With no clue, or another number, the lesson ends
  // here; a first clue of 2 leads to `btnDoor2`.
  if (clues.empty() || clues[0] < 1 || clues[0] > 3) co_return;
  co_await press(kDoorsWnd, "btnDoor" + numText(clues[0]));
}

// Its levels count from 1. It counts as won until the server has told of it.
bool wasFirstTrialWon() {
  const auto& trials = g_GameData->TrialInfo->TrialList;
  const auto first = findIn(trials, int(ETrialType::RoundKill), &TrialState::TrialType);
  // A level of 1 means that the first trial is still to be won, 2 that it has been. With no entry
  // the answer is true, which keeps the guide from starting.
  return !first || first->Level > 1;
}
Script toTrials() {
  co_await talk(20111);
  co_await worldTab();
  co_await press(kMainWnd, "btnTrial");
}
Script inTrials() {
  co_await tip(20112, 340);
  co_await press(kTrialWnd, "btnTrial1");
  // `tip` itself waits for no window, so without this step it could speak before the details are
  // there.
  co_await shown("qnTrialDetailWnd");
  co_await tip(20113, 1000);
  co_await press("qnTrialDetailWnd", "btnFight");
}

Script toElite() {
  co_await talk(20241);
  co_await worldTab();
  co_await press(kMainWnd, "btnElite");
}
Script inElite() {
  co_await tip(20242);
  co_await press(kEliteWnd, "btnBigFight");
  co_await press(kTeamWnd, "btnFight");
}

// `execGuide` finds a row by its step, `execFirstEntry` by its `func`. `markerFunc` goes into the
// key stored on the device, so changing it makes the device forget a visit. For the trials the two
// differ: one kind of trial opens the guide, and the mode as a whole is marked.
constexpr ModeGuide kModeGuides[] = {
    {GUIDE_STEP_IDLE, EFuncType::Idle, EFuncType::Idle, kIdleWnd, [] { return g_GameData->IdleInfo->LevelId > 0; },
     toIdle, inIdle},
    {GUIDE_STEP_ARENA, EFuncType::Arena, EFuncType::Arena, kArenaWnd,
     [] { return g_GameData->ArenaInfo->FightCount > 0; }, toArena, inArena},
    {GUIDE_STEP_PATA, EFuncType::Pata, EFuncType::Pata, kTowerWnd, [] { return g_GameData->PataInfo->Level > 0; },
     toTower, inTower},
    {GUIDE_STEP_BGZ, EFuncType::Bgz, EFuncType::Bgz, kDoorsWnd,
     [] { return g_GameData->BgzInfo->MapStep > 0 || g_GameData->BgzInfo->TargetAward.Reach > 0; }, toDoors, inDoors},
    {GUIDE_STEP_TRIAL, EFuncType::TrialRoundKill, EFuncType::Trial, kTrialWnd, wasFirstTrialWon, toTrials, inTrials},
    {GUIDE_STEP_FORCEELITE, EFuncType::ForceElite, EFuncType::ForceElite, kEliteWnd,
     [] { return g_GameData->ForceEliteInfo->LevelId > 0; }, toElite, inElite}};
}  // namespace

// The table is static, so the span and pointers to its rows stay valid throughout the run.
std::span<const ModeGuide> modeGuides() { return kModeGuides; }
