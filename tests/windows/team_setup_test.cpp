// Setting up the team before a fight, by touch, against the practice server.
#include "gamebase/text.h"
#include "gamecore/combat_system.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/trial_boss_tables.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/team/battle_modes.h"
#include "gamelogic/team/screens.h"
#include "guiding.h"
#include "in_game.h"
#include "practice/owned.h"

namespace {
using Team = std::vector<int>;  // on the slots 1, 3, 5, 7 and 9

// Opens the team window, sets teams and carries heroes between the places by dragging. Two copies
// of the team matter here: g_Self->kFormation, which changes at once, and BattleLayout, which
// holds what the server has confirmed. Tests choose between them according to whether they ask
// about the touch or about its result.
class TeamSetup : public InGame {
 protected:
  // The window comes only after the preview has been answered, hence the wait for it.
  void open(int stage = 240005) {
    GS_Force_FightPreview_Req(stage);
    until("qnEmbattleWnd");
  }
  // The list may be shorter than five; the places it doesn't reach stay empty, so {0, 0, 2014}
  // puts one hero on slot 5.
  void setTeam(const Team& heroes) {
    g_Self->kFormation->sendLayout(FormationSlots::ofPositions(heroes));
    wait(0.1);
  }
  // As the server has confirmed it.
  Team team() {
    // Gives a layout request just sent the time to be answered; without it the team from before
    // the last touch could be read.
    wait(0.1);
    const std::vector<int>& slots = g_GameData->BattleLayout->Layout;
    // Slot n is at index n - 1, so the slots 1, 3, 5, 7 and 9 are at 0, 2, 4, 6 and 8.
    return {slots.at(0), slots.at(2), slots.at(4), slots.at(6), slots.at(8)};
  }
  // The team window must be open, as the result of the search is used unchecked.
  static Node& place(int slot) { return g_Windows.findExistWin("qnEmbattleWnd")->at("own/slot" + numText(slot)); }
  void carry(int from, Vec2 by) { play("drag own/slot" + numText(from) + " " + numText(by.x) + " " + numText(by.y)); }
  void carry(int from, int to) {
    // Places still in motion would give a wrong distance, so the scene is brought to rest before
    // the two positions are subtracted.
    stage().scene().settle();
    carry(from, place(to).position - place(from).position);
  }
  static bool isSeen(int slot) { return place(slot).at("feet").children().at(1)->visible; }
};
}  // namespace

TEST_F(TeamSetup, HeroesArePickedCarriedAndTakenOut) {
  enter(kVeteran);
  open();
  // The veteran starts with all five places filled, so one more hero is refused.
  tap("hero3014");
  EXPECT_EQ(toast(), text(10704));
  // There are two ways to take a hero out, and both are used here: a tap on his place, and a tap
  // on his entry in the list, as with 2009 on slot 7.
  tap("own/slot3");
  tap("hero2009");
  EXPECT_EQ(team(), (Team{1002, 0, 2014, 0, 4010}));
  // With the slots 3 and 7 free, a newcomer takes the first of them.
  tap("hero3014");
  EXPECT_EQ(team(), (Team{1002, 3014, 2014, 0, 4010}));

  // Onto a taken place the two heroes change over; onto an empty one, as with 3 to 7 next, the
  // hero moves and leaves his own place empty.
  carry(1, 9);
  EXPECT_EQ(team(), (Team{4010, 3014, 2014, 0, 1002}));
  carry(3, 7);
  EXPECT_EQ(team(), (Team{4010, 0, 2014, 3014, 1002}));
  // None of these three drops ends on another place, so the hero goes back: the team stays as it
  // was and he is visible on slot 1 again.
  for (const Vec2 nowhere : {Vec2{0, -140}, Vec2{200, 0}, Vec2{0, 30}}) {
    carry(1, nowhere);
    EXPECT_EQ(team(), (Team{4010, 0, 2014, 3014, 1002}));
    EXPECT_TRUE(isSeen(1));
  }

  // Held, a hero tells about himself and stays where he is.
  hold("hero1001", 0.6);
  EXPECT_EQ(team(), (Team{4010, 0, 2014, 3014, 1002}));
  g_MainScene->hideAllWnd();

  setTeam({0, 0, 2014});
  open();
  // The last hero can't be taken out, neither by his place nor by his entry in the list.
  for (const char* last : {"own/slot5", "hero2014"}) {
    tap(last);
    EXPECT_EQ(toast(), text(10198));
    EXPECT_EQ(team(), (Team{0, 0, 2014, 0, 0}));
  }
  tap("btnAuto");
  EXPECT_THAT(team(), testing::Each(testing::Ne(0)));
}

TEST_F(TeamSetup, ARefusedTeamGivesWayToTheOneThatWillFight) {
  enter(kVeteran);
  open();
  const FormationSlots before = g_Self->kFormation->slots;
  // Written into the client's copy only, so the layout that the next carry sends contains a hero
  // the player doesn't own. The refusal must bring back the team from before this line, not merely
  // undo the carry.
  g_Self->kFormation->slots[5] = 1003;  // not his
  carry(1, 9);
  wait(0.1);
  EXPECT_EQ(g_Self->kFormation->slots, before);
  EXPECT_TRUE(isSeen(1));
}

TEST_F(TeamSetup, ACarriedHeroStandsAtOnceWhereHeIsPut) {
  enter(kVeteran);
  open();
  for (const Fate fate : {Fate::Refused, Fate::BreaksFirst, Fate::Arrives}) {
    // Taken anew in each round, because a carry that went through leaves the heroes of slots 1 and
    // 9 exchanged for the next one.
    const FormationSlots before = g_Self->kFormation->slots;
    // With the answer delayed, what the slots show right after the carry is the client's own
    // doing.
    line().delay = 1;
    // Only the first layout request of the round meets the chosen fate: exchange hands it out and
    // leaves Arrives for any later one, so a second attempt gets through. The lambda is mutable
    // because it changes its own copy.
    line().fateOf = [next = fate](std::string_view request) mutable {
      return request == "GS_Formation_SetLayout_Req" ? std::exchange(next, Fate::Arrives) : Fate::Arrives;
    };
    carry(1, 9);
    EXPECT_TRUE(isSeen(1) && isSeen(9));
    EXPECT_EQ(g_Self->kFormation->slots[9], before[1]);
    // Long enough for the delayed answer and, where the first attempt broke, for another one.
    wait(8);
    // Only a refusal restores the old team. A broken first attempt still ends with the heroes
    // exchanged.
    EXPECT_EQ(g_Self->kFormation->slots == before, fate == Fate::Refused);
  }
}

TEST_F(TeamSetup, ASavedTeamTakesTheFieldAtATap) {
  enter(kVeteran);
  open();
  tap("btnTeam");
  EXPECT_TRUE(sees("lbNoTeams"));
  g_MainScene->hideAllWnd();
  open();
  EXPECT_TRUE(sees("hero3014")) << "the next fight begins on the empty page";
  // Ties 3008 to 2014. The team called Old fields both of them, and that is why it is refused with
  // the name of 3008.
  heroOf(driver.player(), 3008).FashionAwake.MasterId = 2014;
  change(
      R"({"data": {"LayoutInfo": [{"Index": 1, "Name": "Two", "FormationId": 1, "Layout": [3014, 0, 0, 1001, 0]},
                                  {"Index": 2, "Name": "Old", "FormationId": 1, "Layout": [2014, 3008, 0, 0, 0]}]}})");
  open();
  tap("btnTeam");
  tap("=Old");
  EXPECT_EQ(toast(), text(12961, mxHeroTable.getRecord(3008)->name.str(), text(11778)));
  tap("=Two");
  EXPECT_EQ(team(), (Team{3014, 0, 0, 1001, 0}));
}

TEST_F(TeamSetup, AFightWithEmptyPlacesIsAskedAboutAndClosesTheWindow) {
  enter(kVeteran);
  // Four heroes leave slot 9 empty, so the first tap on btnFight only asks; btnYellow in the
  // question sends the request.
  setTeam({1002, 2002, 2014, 2009});
  open();
  tap("btnFight");
  EXPECT_FALSE(hasSent("GS_Force_FightStart_Req"));
  tap("btnYellow");
  EXPECT_EQ(toText(sent("GS_Force_FightStart_Req")), R"({"LevelId":240005})");
  play("until closed qnEmbattleWnd");
}

TEST_F(TeamSetup, EachModeAsksForItsOwnFightOnceInAWhile) {
  enter(kVeteran);
  fakeState();
  const std::string me = numText(g_Self->getPlayerId());
  // Each row holds a fight, the beginning of its request's name and the exact text of the record,
  // order of fields included. Parameters that a mode doesn't use must not show up: the 7 of
  // COMBAT_TYPE_IDLE leaves an empty record. The arena's player id, 5,000,000,001, is beyond 32
  // bits and has to arrive whole.
  const struct {
    PlannedFight fight;
    std::string request, record;
  } modes[] = {
      {{COMBAT_TYPE_IDLE, 7}, "GS_Idle", "{}"},
      {{COMBAT_TYPE_ARENA, 5'000'000'001, 12}, "GS_Arena", R"({"PlayerId":5000000001,"Rank":12})"},
      {{COMBAT_TYPE_PATA, 7}, "GS_Pata", "{}"},
      {{COMBAT_TYPE_BGZ, 2}, "GS_Bgz", R"({"Road":2})"},
      {{COMBAT_TYPE_TRIAL4, 4}, "GS_Trial", R"({"TrialType":4})"},
      {{COMBAT_TYPE_TRIALBOSS2, 2, 9}, "GS_TrialBoss", R"({"BossId":2,"Level":9})"},
      {{COMBAT_TYPE_WORLDBOSS, 0, 2}, "GS_WorldBoss", R"({"Bid":"today's","Check":1})"},
      {{COMBAT_TYPE_FRIEND, 77}, "GS_Friends", R"({"PlayerId":77})"},
      {{COMBAT_TYPE_FORCEELITE, 99}, "GS_ForceElite", R"({"LevelId":99,"FightList":[)" + me + "]}"},
  };
  // The world boss's Bid comes from this handler and not from the parameters of the fight, so it
  // has to be there before the loop.
  g_Self->kWorldHandler->worldBossDetail.Bid = "today's";
  for (const auto& [fight, mode, record] : modes) {
    const std::string request = mode + "_FightStart_Req";
    showEmbattleNormal(fight.battleMode, fight.param1, fight.param2);
    tap("btnFight");
    if (fight.battleMode == COMBAT_TYPE_WORLDBOSS) { EXPECT_EQ(g_CombatSystem->plan.sceneId, 51); }
    EXPECT_EQ(toText(sent(request)), record) << request;
    wait(1);
    log.lines.clear();
    // The same fight again, a second after its request: it is still too early, so the tap sends
    // nothing. The log was cleared so that the first request isn't found instead.
    showEmbattleReplay();
    tap("btnFight");
    EXPECT_FALSE(hasSent(request));
    wait(1);
  }
}

TEST_F(TeamSetup, TheOpponentShowsHisBossAndWhoIsCountered) {
  enter(kVeteran);
  setTeam({0, 0, 2014});
  const int boss = mxTrialBossTable.getBossTemplateId(1);
  const int arms = lineupOf(g_Self->kFormation->slots).at(0).armsType;
  // The own hero counters the arms one below his in the enumeration; Archer has none below and
  // wraps round to Magic.
  const int prey = arms == EArmsType::Archer ? int(EArmsType::Magic) : arms - 1;
  const HeroArms preyArms{prey, 1, {}};
  // Three enemies have the arms that the own hero counters, so only their places decide which of
  // them is marked. The boss on slot 6 has none.
  g_GameData.edit().EnemyTeam.set({{},
                                   {{.TemplateId = 1001, .Index = 1, .Arms = preyArms},
                                    {.TemplateId = 1002, .Index = 8, .Arms = preyArms},
                                    {.TemplateId = 1002, .Index = 12, .Arms = preyArms},
                                    {.TemplateId = boss, .Index = 6, .Arms = {}, .State = EBattleHeroState::Boss}}});
  showEmbattleNormal(COMBAT_TYPE_PATA, 1);
  EXPECT_EQ(read("enemySide/lbName"), mxHeroTable.getRecord(boss)->name.str());
  EXPECT_TRUE(sees("enemy/slot8/countered"));
  EXPECT_FALSE(sees("enemy/slot1/countered"));
  EXPECT_FALSE(sees("own/slot5/countered"));
  // From slot 5 the hero counters the enemy on slot 8, and from slot 1 the one on slot 1, so the
  // mark has to move along with him.
  carry(5, 1);
  wait(0.1);
  EXPECT_FALSE(sees("enemy/slot8/countered"));
  EXPECT_TRUE(sees("enemy/slot1/countered"));

  showEmbattleNormal(COMBAT_TYPE_TRIALBOSS1, 1, 1);
  EXPECT_TRUE(sees("enemy/slot6/nodeName"));
  EXPECT_FALSE(sees("enemy/slot1/nodeName"));
}

TEST_F(TeamSetup, ALessonAllowsOnlyItsOwnMove) {
  enter();
  change(R"({"heroes": [{"id": 2103, "level": 1}], "passed": 10002})");
  setTeam({2103, 0, 2105});
  open(10'003);
  EXPECT_FALSE(sees("btnClose") || sees("btnAuto") || sees("legend"));
  // Stays in force to the end of the test, so the second fight below is a guided one too.
  const Guiding guide(10'003);
  tap("own/slot1");
  // This would exchange the same two heroes as the lesson's own move, 1 to 5, but in the other
  // direction, and is ignored.
  carry(5, 1);
  carry(1, 9);
  tap("btnFight");
  EXPECT_EQ(toast(), text(12109));
  EXPECT_FALSE(hasSent("GS_Force_FightStart_Req"));
  EXPECT_EQ(team(), (Team{2103, 0, 2105, 0, 0}));
  carry(1, 5);
  EXPECT_EQ(team(), (Team{2105, 0, 2103, 0, 0}));

  // Any other team of two is put right as the fight begins.
  setTeam({2105, 2103});
  wait(1.5);
  tap("btnFight");
  EXPECT_TRUE(hasSent("GS_Force_FightStart_Req"));
  // 2103 stood on slot 3 and has been moved to slot 5, where the lesson wants him.
  EXPECT_EQ(team(), (Team{2105, 0, 2103, 0, 0}));
}
