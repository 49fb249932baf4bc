/*
 * Plays the mirage mode from the choice of a team to the portal of the first layer, and through a
 * defeat to a revival. The fixture stands on the formation window, which confirmTeam() has to
 * close before goTo() can turn a cell into the wanted event and touch it; startFight() then leads
 * from the set-up into the battle. Tests write into the run that the practice player keeps, let
 * reload() carry it over, and compare what the client's handler holds afterwards.
 */
#include "gamecore/combat/battle.h"
#include "gamecore/combat_system.h"
#include "gamecore/modes/mirage_handler.h"
#include "gamelogic/combat/screens.h"
#include "in_modes.h"
#include "practice/modes/mirage_run.h"

namespace {
using Site = EMirageEventType;

struct Mirage : InModes {
  Mirage() : InModes(kLatestContent) { enterMode("btnMirage", "qnMirageFormationWnd"); }

  static mxMirageHandler& mirage() { return *g_Self->kMirageHandler; }
  // This is the live run, not a copy. What a test writes into it is seen by the client only after
  // reload().
  MirageRun& run() { return driver.player().state<MirageRun>(); }
  void reload() {
    // The empty patch alters nothing itself; it hands on what was written straight into the run.
    // The link then shows the mode anew.
    change("{}");
    execLink("mirage");
    wait(0.3);
  }
  // A full team is confirmed with btnOk. With a hero left out the question is another one, and its
  // button is btnYellow.
  void confirmTeam(const std::string& yes = "btnOk") {
    tap("btnConfirm");
    wait(0.3);
    tap(yes);
    play("until closed qnMirageFormationWnd\nwait 0.2");
  }

  // The first cell that he can enter becomes one of that kind, and he touches it.
  void goTo(int event) {
    // Some cell must be enterable, since the result is used without a look at the end. It is taken
    // by reference so that the new event lands in the map itself.
    MirageCell& cell =
        *std::ranges::find_if(run().map.MapInfo, [&](const auto& one) { return run().map.isEnterable(one); });
    cell.Event = event;
    if (cell.isPouch()) cell.Extra = drawPouch(event, 0);
    // Made before reload(), so that the reference into the map is not needed after it.
    const std::string name = "cell" + numText(cell.Index) + "/btnCell";
    reload();
    tap(name);
    wait(0.3);
  }
  void startFight() {
    until("qnMirageEmbattleWnd");
    wait(1.5);
    tap("btnFight");
    // The question comes only before some fights, so it is answered if it is there and not waited
    // for.
    if (isShown("qnMessageNewBoxWnd")) play("wait 0.3\ntap btnYellow");
    // There may be no battle yet, hence the look at the pointer before it is asked anything.
    driver.waitFor("a fight", [] { return g_CombatSystem->battle() && g_CombatSystem->battle()->inFight(); });
  }
};
}  // namespace

TEST_F(Mirage, TheChoiceOfHeroesLeavesTheBattleTeamAsItWas) {
  // Both are copies, taken before the touch, to be held against the formation and the battle
  // layout afterwards.
  const FormationSlots before = g_Self->kFormation->slots;
  const std::vector<int> battleTeam = driver.player().data.BattleLayout->Layout;
  tap("hero2014/btnTouch");
  wait(0.2);
  EXPECT_EQ(driver.player().data.BattleLayout->Layout, battleTeam);
  confirmTeam("btnYellow");
  EXPECT_EQ(mirage().MirageHeroList.size(), 4u);
  EXPECT_EQ(mirage().getHeroData(2014), nullptr);
  EXPECT_EQ(g_Self->kFormation->slots, before);
  EXPECT_TRUE(sees("cell2/btnCell") && sees("cell3/btnCell") && !sees("cell5/btnCell"));
}

TEST_F(Mirage, EveryKindOfEventUpToTheNextLayer) {
  confirmTeam();
  goTo(Site::Enemy1);
  startFight();
  fightUntil("qnMirageWinWnd");
  const mxHero& fighter = *g_CombatSystem->battle()->left.heros.front();
  const std::pair energyLeft{fighter.templateId(), fighter.getMpPercent()};
  tap("btnReturn");
  wait(0.3);
  // The energy he had at the end of the fight must be what he brings along to the next.
  EXPECT_EQ(mirage().getHeroData(energyLeft.first)->MagicPct, energyLeft.second);
  EXPECT_EQ(mirage().MirageMapInfo.RoleSite, 2);

  const long long diamonds = owned(EMoneyType::Diamond);
  goTo(Site::Buff2);
  // The refresh costs 20 diamonds, can be had once and drops the chosen buff, so a hero alone is
  // refused. He stays chosen, though: the next step touches only a buff and it goes to him.
  play("tap buff2/btnBuff\ntap btnRefresh\nwait 0.3\ntap btnYellow\nwait 0.3\ntap hero2002/btnTouch\ntap btnChange");
  EXPECT_EQ(toast(), text(11878));
  EXPECT_TRUE(!sees("btnRefresh") && owned(EMoneyType::Diamond) == diamonds - 20);
  play("tap buff3/btnBuff\ntap btnChange\nwait 1.3");
  EXPECT_EQ(mirage().getHeroData(2002)->Arms.AbilityList.size(), 1u);

  goTo(Site::Barrack);
  until("qnMirageBarrackWnd");
  play("wait 0.3\ntap btnTouch\ntap btnOk\nuntil closed qnMirageBarrackWnd");
  EXPECT_EQ(mirage().MirageHeroList.size(), 6u);

  // The spring gives 50 to the living: 10 becomes 60 and 30 becomes 80, while the fallen one stays
  // at 0. He has to wait for the altar.
  run().member(2014).hero.HPPct = 0;
  run().member(2002).hero.HPPct = 10;
  run().member(2002).hero.MagicPct = 30;
  goTo(Site::Spring);
  play("tap btnGo\nwait 1.3");
  EXPECT_EQ(std::pair(mirage().getHeroData(2014)->HPPct, mirage().getHeroData(2002)->HPPct), std::pair(0., 60.));
  EXPECT_EQ(mirage().getHeroData(2002)->MagicPct, 80);
  goTo(Site::Altar);
  play("tap btnGo\nwait 1.5\ntap btnOk");
  EXPECT_EQ(mirage().getHeroData(2014)->HPPct, 100);

  goTo(Site::Box2);
  wait(4);
  // The sum was noted before the refresh took 20, so being equal again means that the chest has
  // paid 20.
  EXPECT_EQ(owned(EMoneyType::Diamond), diamonds);
  // The layer is not finished yet, so this touch must ask for nothing. Past the portal the same
  // chest pays and the red point goes out.
  tap("btnChest1");
  EXPECT_FALSE(hasSent("GS_Mirage_LayerAward_Req"));
  goTo(Site::Portal);
  wait(3);
  EXPECT_EQ(read("lbLayer"), text(12961, text(11886), "2/3"));
  EXPECT_TRUE(mirage().hasRedPoint());
  tap("btnChest1");
  wait(0.3);
  EXPECT_TRUE(g_GameData->MirageBaseInfo->layerAwardGet(1) && !mirage().hasRedPoint());
}

TEST_F(Mirage, AFightIsSetUpAgainHereAndItsWoundsAreKnownAfterADetour) {
  confirmTeam();
  goTo(Site::Enemy1);
  startFight();
  showCombatPause();
  press("btnReplay");
  startFight();
  EXPECT_TRUE(hasSent("GS_Mirage_FightStart_Req") && !hasSent("GS_Idle_FightStart_Req"));
  fightUntil("qnMirageWinWnd");
  const mxHero& fighter = *g_CombatSystem->battle()->left.heros.front();
  // Kept as plain values, because another battle takes this one's place in the arena.
  const std::pair energyLeft{fighter.templateId(), fighter.getMpPercent()};

  follow("arena", "qnArenaWnd");
  press("item1/btnFight");
  until("qnEmbattleWnd");
  wait(1.5);
  tap("btnFight");
  driver.waitFor("a fight", [] { return g_CombatSystem->battle() && g_CombatSystem->battle()->inFight(); });
  // With all his heroes down the arena fight is lost at once; only the way back from it matters
  // here.
  for (mxHero* own : g_CombatSystem->battle()->getHeros(ForceType::Left)) own->setCurHp(0);
  until("qnBalanceLoseWnd");
  play("wait 1\nkey back\nwait 0.3\nkey back\nwait 0.3");
  EXPECT_EQ(top(), "qnMirageWnd");
  EXPECT_EQ(mirage().getHeroData(energyLeft.first)->MagicPct, energyLeft.second);
}

TEST_F(Mirage, ARecruitFightsAloneAndTheFallenStayOutUntilTheyAreRevived) {
  confirmTeam();
  goTo(Site::Barrack);
  play("until window qnMirageBarrackWnd\nwait 0.3\ntap btnTouch\ntap btnOk\nuntil closed qnMirageBarrackWnd");
  const int recruit = mirage().MirageHeroList.back().TemplateId;
  for (MirageRun::Member& member : run().members) {
    member.hero.Index = 0;
    // The comparison gives 1 or 0, so the recruit is left with one percent and the others have
    // fallen. Index 0 also takes everyone out of the line-up, which is why the fight is refused
    // until btnAuto fills it.
    member.hero.HPPct = member.hero.TemplateId == recruit;
    member.hero.MagicPct = 80;
  }
  goTo(Site::Boss);
  tap("hero2014/btnTouch");
  EXPECT_EQ(toast(), text(11887));
  tap("btnFight");
  EXPECT_EQ(toast(), text(10703));
  tap("btnAuto");
  startFight();
  mxHero& alone = *g_CombatSystem->battle()->left.heros.front();
  EXPECT_EQ(alone.detail.MagicPct, 80);
  alone.setCurHp(0);  // some would heal themselves until the time is up
  fightUntil("qnMirageLoseWnd");
  play("key back\nwait 0.3");
  EXPECT_EQ(mirage().getHeroData(recruit)->HPPct, 0);

  goTo(Site::Enemy1);
  EXPECT_EQ(toast(), text(13060));
  EXPECT_TRUE(sees("lbFallen"));

  const std::string revive = "tap btnRevive\nwait 0.3\ntap btnYellow\nwait 0.3";
  // Nothing to pay with, so the first try ends at the window that tells where to get it. After the
  // gift the same touches revive him.
  play("tap btnHeroes/button\nwait 0.3\n" + revive + "\nuntil window qnGetWayWnd\nkey back");
  change(R"({"give": [[3, 4080401, 1]]})");
  play(revive);
  EXPECT_EQ(mirage().getHeroData(recruit)->HPPct, 100);
  EXPECT_FALSE(sees("lbFallen"));
}
