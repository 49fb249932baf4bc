/*
 * Brings up the windows of idle battles, trials, the tower, the world boss and the mirage. Tests
 * put the state they need into the player's data, then visit() opens the windows; where one window
 * is wanted in two states, the data changes between two visits. Windows that follow a fight go
 * through afterBattle() first. The mirage test enters the mode by requests and then edits the run
 * itself.
 */
#include "battle_end.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/mirage_handler.h"
#include "gamecore/modes/trial_boss_tables.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/bosses/msg_world.h"
#include "gamelogic/bosses/screens.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/idle/screens.h"
#include "gamelogic/mirage/msg_mirage.h"
#include "gamelogic/mirage/screens.h"
#include "gamelogic/trials/screens.h"
#include "practice/modes/mirage_run.h"
#include "tour.h"

namespace {
// One haul serves sweeps, idle awards and battle ends alike, so it mixes money, items, a box,
// equipment and fragments.
const std::vector<Award> kHaul{{EResourceType::Money, EMoneyType::Gold, 86'000},
                               {EResourceType::Money, EMoneyType::Diamond, 25},
                               {EResourceType::Item, 4010401, 12},
                               {EResourceType::Box, 1001001, 2},
                               {EResourceType::Equip, 1050101, 1},
                               {EResourceType::Money, EMoneyType::SkillExp, 250},
                               {EResourceType::HeroFrag, 2014, 5}};

// The battle stays on the screen, under the window that is to be seen.
void afterBattle(int combatType) {
  // The battle has to end first, since the next line hides the result window and looks it up
  // unchecked. The result is Win3 for all callers, also before the window of a lost mirage.
  endBattle(combatType, EBattleResult::Win3, kHaul);
  g_Windows.findExistWin("qnBalanceWinWnd")->visible = false;
}

struct LatestTour : Tour {
  LatestTour() : Tour(kVeteran, kLatestContent) {}
};
}  // namespace

TEST_F(LatestTour, WorldAndIdleBattle) {
  // Five hours back, 5 * 3600 = 18000 seconds, so that the idle gains count from a while ago.
  const std::string since = numText(calendarTime() - 5 * 3600);
  change(R"({"data": {"IdleInfo": {"LevelId": 19002, "GainInfo": {"GainTm": )" + since + "}}}}");
  visit({
      {"qnMainWnd world", [this] { tap("tab2/button"); }, {.seconds = 5.2}},
      {"qnIdleForceWnd", [] { showIdleForceWnd(); }, {.seconds = 5.5}},
      {"qnIdleAwardWnd", GS_Idle_Data_Req},
      {"qnIdleFastWnd", showIdleFastWnd},
      {"qnIdleFastAwardWnd", [] { showIdleFastAwardWnd(kHaul); }},
      {"qnFirstAwardWnd", showFirstAwardWnd},
      {"qnIdlePreviewWnd", showIdlePreviewWnd},
      {"qnIdleFriendWnd", [] { showIdleFriend(g_Self->kIdleHandler->getIdleLevelPlayers(19002)); }},
  });
}

TEST_F(Tour, TrialsAndTower) {
  change(R"({"data": {"ForceEliteInfo": {"LevelId": 3002}, "PataInfo": {"Level": 43}}})");
  const TrialBossAwardRow& layer = *mxTrialBossAwardTable.getRecord(1, 1);
  visit({
      {"qnForceEliteWnd", showForceEliteWnd},
      {"qnForceEliteWnd passed", [this] { showForceEliteWnd(), tap("stage12/btnStage"); }},
      {"qnForceEliteWnd locked", [this] { showForceEliteWnd(), tap("stage14/btnStage"); }},
      {"qnForceEliteSweepWnd",
       [] {
         showEliteSweepWnd(1001, {kHaul, kHaul});
       },
       {.seconds = 2}},
      {"qnTrialWnd", [] { showTrialWnd(); }},
      {"qnTrialDetailWnd", [] { execLink("trial_2"); }},
      {"qnTrialBossWnd", showTrialBossWnd},
      {"qnTrialBossDetailWnd", [] { showTrialBossDetailWnd(3); }},
      {"qnTrialBossLevelWnd", [] { showTrialBossLevelWnd(1, 18); }},
      {"qnIdlePreviewWnd boss", [&] { showTrialBossPreviewWnd(layer.awardshow, layer.awardRandid); }},
      {"qnPataWnd", [] { execLink("pata"); }},
  });
  // Level 43 served the visit above. The foot of the tower needs level 0, so the data changes once
  // that visit is done.
  change(R"({"data": {"PataInfo": {"Level": 0}}})");
  // The floors go on above the edge: he climbs to them.
  visit({{"qnPataWnd foot", [] { execLink("pata"); }, {.passing = {"btnPlayers lies beyond the edge"}}}});
}

TEST_F(Tour, WorldBoss) {
  const BossDetail& chests = g_Self->kWorldHandler->worldBossDetail;
  visit({
      {"qnWorldBossWnd", [] { execLink("worldboss"); }},
      {"qnWorldBossRankWnd", [] { GS_WorldBoss_RankList_Req(0); }},
      {"qnWorldBossRankWnd bands", [] { showWorldBossRankWnd({}); }},
      {"qnWorldBossSweepWnd", [&] { showWorldBossSweepWnd(chests, 1'860'000, kHaul); }, {.seconds = 1}},
      {"qnWorldBossRebornWnd", [] { afterBattle(COMBAT_TYPE_WORLDBOSS), showWorldBossRebornWnd({}, 186'000); }},
      {"qnWorldBossBalanceWnd", [] { afterBattle(COMBAT_TYPE_WORLDBOSS), showWorldBossBalance(); }, {.seconds = 2}},
  });
}

TEST_F(LatestTour, Mirage) {
  visit({{"qnMirageFormationWnd", GS_Mirage_Data_Req}});
  GS_Mirage_Data_Req();  // he has come, also when that window isn't among the wanted
  GS_Mirage_ChooseHero_Req(g_Self->kFormation->slots);
  wait(0.2);
  // A reference, so the edits below reach the run that the practice side keeps: hero 2002 is at 40
  // percent HP, 2009 has none left and index 0, and 2014 holds ability 104.
  MirageRun& run = driver.player().state<MirageRun>();
  run.member(2002).hero.HPPct = 40;
  run.member(2009).hero.HPPct = run.member(2009).hero.Index = 0;
  run.member(2014).hero.Arms.AbilityList = {104};
  run.map.RoleSite = 5;
  // There must be a pouch on the map, as the iterator is read without a check.
  const int pouch = std::ranges::find_if(run.map.MapInfo, &MirageCell::isPouch)->Index;
  // Brings no data of its own; the edits above are already in the run.
  change("{}");
  execLink("mirage");
  wait(0.2);
  // A copy, so the barrack window doesn't depend on what other windows do to the list.
  const std::vector<MirageHero> heroes = g_Self->kMirageHandler->MirageHeroList;
  visit({
      {"qnMirageWnd", showMirageWnd},
      {"qnMirageHeroWnd", showMirageHeroWnd},
      {"qnMirageAltarWnd", [] { showMirageConfirmWnd(EMirageEventType::Spring, kIgnored); }},
      {"qnMirageAltarWnd result", [] { showMirageAltarWnd(2014); }},
      {"qnMirageBarrackWnd", [&] { showMirageBarrackWnd(4, heroes); }},
      {"qnMirageBuffWnd",
       [&] { showMirageBuffWnd(pouch, kIgnored), play("wait 0.3\ntap buff2/btnBuff\ntap hero2014/btnTouch"); }},
      {"qnMirageEmbattleWnd", [] { GS_Mirage_FightPreview_Req(7); }},
      {"qnMirageWinWnd", [] { afterBattle(COMBAT_TYPE_MIRAGE), showMirageWinWnd(); }},
      {"qnMirageLoseWnd", [] { afterBattle(COMBAT_TYPE_MIRAGE), showMirageLoseWnd(); }},
  });
  // Comes last, since the windows above want heroes with HP left. The request afterwards fetches
  // the run again, now with all members at 0.
  for (MirageRun::Member& member : driver.player().state<MirageRun>().members) member.hero.HPPct = 0;
  GS_Mirage_Data_Req();
  visit({{"qnMirageWnd fallen", showMirageWnd}});
}
