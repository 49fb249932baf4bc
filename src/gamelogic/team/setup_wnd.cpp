/*
 * Shows the opponents of a planned fight, lets the board of the derived window set up the player's
 * team against them, and starts the fight. prepare has to come first: it stores the fight from
 * which redraw, start and leaveSetup read. After that, Event_Update_Formation runs redraw again
 * while the window is shown, and Event_CommFight_Ack hides it. leaveSetup works from outside, on
 * the setup windows that are shown at that moment.
 */
#include "gamelogic/team/setup_wnd.h"

#include <algorithm>

#include "engine/label.h"
#include "engine/lists.h"
#include "engine/sprite.h"
#include "gamebase/count_text.h"
#include "gamecore/combat_scene.h"
#include "gamecore/combat_system.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/team/screens.h"

namespace {
constexpr int kFullTeam = 5;
constexpr double kBetweenStarts = 1.5;  // seconds
// Beginners see less: the stages from which on the formation shows, and the ways round a lesson.
constexpr int kFormationFrom = 10'004, kFreedomFrom = 20'001;

// A team without a player goes by the name and the face of its boss, or else of its first man.
RoleBaseInfo leaderOf(const EnemyTeam& team) {
  RoleBaseInfo leader = team.RoleBaseInfo;
  if (team.HeroList.empty()) return leader;
  const auto boss = findIn(team.HeroList, int(EBattleHeroState::Boss), &EnemyHero::State);
  if (const HeroRow* const hero = mxHeroTable.getRecord((boss ? *boss : team.HeroList.front()).TemplateId)) {
    // Name and face are filled in separately: a team with a name but HeadId 0 keeps its name and
    // borrows just the face.
    if (leader.RoleName.empty()) leader.RoleName = hero->name.str();
    if (leader.HeadId == 0) leader.HeadId = hero->id;
  }
  return leader;
}

void showSide(Node& side, const RoleBaseInfo& leader) {
  side.at<Label>("lbName").setText(leader.RoleName);
  side.at<Label>("lbLevel").setText(text(10014, leader.Level));
  side.at<Label>("lbFight").setText(foramatCurrency(leader.FV));
  showPlayerHead(side.at("head"), leader);
}
}  // namespace

TeamSetupWnd::TeamSetupWnd(std::string winName, const WndTraits& traits) : mxBaseWnd(std::move(winName), traits) {
  button("btnAweakTip/button", [] { showArmsRelationWnd(); });
  button("legend/button", [] { showTechChangeWnd(); });
  button("btnAuto", [this] { onAuto(); });
  button("btnFight", [this] { onFight(); });
  whileShown({Event_Update_Formation}, [this] { redraw(); });
  registerEvent(Event_CommFight_Ack, [this] { hide(); });
}

void TeamSetupWnd::prepare(PlannedFight fight) {
  fight_ = std::move(fight);
  // Kept, so that the scenery shown now and the plan made in start name the same scene.
  sceneId_ = fight_.chooseScene();
  at<Scenery>("scenery").show(sceneryOf(sceneId_));
  showSide(at("enemySide"), leaderOf(fight_.opponents));
  // The bench needs its seats before redraw, which only refreshes them.
  board().fillBench();
  redraw();

  const int nextStage = g_Self->kForceHandler->getCurForceLevelId().level;
  at("legend").visible = nextStage >= kFormationFrom;
  // At 10'004 the legend shows, while btnClose and btnAuto stay hidden until 20'001.
  at("btnClose").visible = at("btnAuto").visible = nextStage >= kFreedomFrom;
}

void TeamSetupWnd::redraw() {
  showSide(at("ownSide"), *g_GameData->RoleBaseInfo);
  at<Sprite>("legend/icon")
      .swapPicture(mxFormationCsvTable.getFormationBigSkillIcon(g_GameData->BattleLayout->FormationId));
  // Each side is given the other as well, to mark the heroes who are countered.
  board().redraw(lineupOf(fight_.opponents));
  opponents_.refresh(fight_.shownOpponents(), team());
  onRedrawn();
}

void TeamSetupWnd::onFight() {
  // Asks only if the team could be fuller: 3 placed out of 8 heroes brings up the question, 3 out
  // of 3 starts at once. An empty team goes straight to start, which refuses it.
  if (team().empty() || std::ssize(team()) >= kFullTeam || heroCount() < kFullTeam) return start();
  showMessageNewBoxWnd(getStringTable(11669), {}, [this] { start(); });
}

void TeamSetupWnd::start() {
  // A second tap within 1.5 seconds does nothing, so the same fight isn't started twice. The empty
  // team is checked first, and a refusal leaves the time of the last start as it was.
  if (!attempt({need(!team().empty(), 10703)}) || std::abs(getGlobalTime() - lastFightClickTime_) < kBetweenStarts)
    return;
  lastFightClickTime_ = getGlobalTime();
  // Set before the fight starts, so that whatever start sets off finds the mode, the scene and the
  // way back.
  g_CombatSystem->plan = {fight_.battleMode, sceneId_, again()};
  fight_.start();
}

void TeamSetupWnd::onHide() {
  board().free();
  opponents_.free();
}

void leaveSetup(int combatType) {
  // In the race the choice of an opponent is all the setup. A search goes on: it asks again by itself.
  if (combatType == 0 && g_Windows.isShown("qnGradeMatchWnd")) g_Windows.findExistWin("qnGradeMatchWnd")->onOutside();
  // A list of its own, because hide changes which windows are shown while the loop runs.
  const auto all = g_Windows.shown();
  for (const auto& wnd : all) {
    const auto* const setup = dynamic_cast<TeamSetupWnd*>(wnd.get());
    if (!setup || (combatType != 0 && setup->fight_.battleMode != combatType)) continue;
    wnd->hide();
    if (isHomeShown(setup->fight_.battleMode)) goHome(setup->fight_.battleMode, int(setup->fight_.param1));
  }
}
