// Between a fight's preview and its start: the opponent's team, and the player's to be set up against it.
#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamecore/combat_scene.h"
#include "gamecore/combat_system.h"
#include "gamecore/feature/force_handler.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/team/battle_modes.h"
#include "gamelogic/team/saved_teams.h"
#include "gamelogic/team/team_board.h"

namespace {
constexpr int kFullTeam = 5;
constexpr double kBetweenStarts = 1.5;  // seconds
// Beginners see less: the stages from which on the formation shows, and the ways round a lesson.
constexpr int kFormationFrom = 10'004, kFreedomFrom = 20'001;

// A team without a player goes by the name and the face of its boss, or else of its first man.
RoleBaseInfo leaderOf(const EnemyTeam& team) {
  RoleBaseInfo leader = team.RoleBaseInfo;
  if (team.HeroList.empty()) return leader;
  const auto boss = std::ranges::find(team.HeroList, int(EBattleHeroState::Boss), &EnemyHero::State);
  const bool hasBoss = boss != team.HeroList.end();
  if (const HeroRow* const hero = mxHeroTable.getRecord((hasBoss ? *boss : team.HeroList.front()).TemplateId)) {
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

bool refuseEmptyTeam() {
  const bool isEmpty = g_Self->kFormation->isEmpty();
  if (isEmpty) g_Bubble.bubbleInfo(getStringTable(10703));
  return isEmpty;
}
}  // namespace

class qnEmbattleWnd : public Wnd<qnEmbattleWnd> {
 public:
  static constexpr WndTraits traits{.layout = "embattle", .full = true};

  qnEmbattleWnd() {
    button("btnAweakTip/button", [] { g_MainScene->showArmsRelationWnd(); });
    button("legend/button", [] { g_MainScene->showTechChangeWnd(); });
    button("btnAuto", [] { g_Self->kFormation->onAutoFormation(); });
    button("btnFight", [this] { onFight(); });
    registerEvent(Event_Update_Formation, [this] { onFormationChanged(); });
    registerEvent(Event_CommFight_Ack, [this] { hide(); });
  }

  void refreshNormal(const PlannedFight& fight) {
    fight_ = fight;
    g_CombatSystem->combatSceneId = fight.chooseScene();
    g_CombatSystem->fromEmbattle = true;
    at<Scenery>("scenery").show(sceneryOf(g_CombatSystem->combatSceneId));
    showSide(at("enemySide"), leaderOf(*g_GameData->EnemyTeam));
    board_.fillBench();
    onFormationChanged();

    const int nextStage = g_Self->kForceHandler->getCurForceLevelId().level;
    at("legend").visible = nextStage >= kFormationFrom;
    at("btnClose").visible = at("btnAuto").visible = nextStage >= kFreedomFrom;
  }

  void onFormationChanged() {
    if (!isShow()) return;
    showSide(at("ownSide"), *g_GameData->RoleBaseInfo);
    at<Sprite>("legend/icon")
        .swapPicture(mxFormationCsvTable.getFormationBigSkillIcon(g_GameData->BattleLayout->FormationId));
    board_.redraw(lineupOf(*g_GameData->EnemyTeam));
    opponents_.refresh(fight_.shownOpponents(), lineupOf(g_Self->kFormation->slots));
    savedTeams_.refresh();
  }

 private:
  void onFight() {
    if (refuseEmptyTeam()) return;
    if (g_Self->kFormation->getWorkingHeroCount() >= kFullTeam || g_Self->kHeroHandler->getHeroCount() < kFullTeam)
      return start();
    g_MainScene->showMessageNewBoxWnd(getStringTable(11669), {}, [this] { start(); });
  }

  void start() {
    if (refuseEmptyTeam() || std::abs(getGlobalTime() - lastFightClickTime_) < kBetweenStarts) return;
    lastFightClickTime_ = getGlobalTime();
    fight_.start();
  }

  void onHide() override {
    board_.free();
    opponents_.free();
  }

  PlannedFight fight_;
  TeamBoard board_{*this};
  TeamGrid opponents_{at("enemy"), ForceType::Right};
  SavedTeams savedTeams_{*this};
  double lastFightClickTime_ = getGlobalTime() - 100;
};

void mxMainScene::showEmbattleNormal(int battleMode, long long param1, int param2) {
  showWnd<qnEmbattleWnd>().refreshNormal({battleMode, param1, param2});
}
void mxMainScene::showEmbattleReplay() { showWnd<qnEmbattleWnd>().onFormationChanged(); }
