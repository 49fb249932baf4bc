// Raising heroes in their windows, against the practice server.
#include "gamecore/combat_system.h"
#include "gamecore/equip/mowen_tables.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/skill_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/hero/quality_step.h"
#include "gamelogic/hero/screens.h"
#include "in_game.h"
#include "practice/owned.h"

namespace {
constexpr int kLeader = 2014, kSecond = 2002, kReserve = 4009;  // of the veteran's heroes

// There are two copies of a hero here: kept() is the server's record, to be changed freely, and
// hero() is what the client knows. An edit reaches the client with the next change(), which own()
// and open() call themselves. Where a test needs a client that is behind, it edits kept() and
// leaves change() out.
class HeroWindows : public InGame {
 protected:
  HeroWindows() { enter(kVeteran); }

  static const HeroInfo& hero(int heroTid) { return *ownHero(heroTid); }
  // The server's record: `change` hands it to the client.
  HeroInfo& kept(int heroTid) { return heroOf(driver.player(), heroTid); }
  // Sets the amount owned to exactly `count`, whatever it was: with 50 owned and 3 wanted, 50 are
  // paid away and 3 given. Zero leaves nothing. Its change() also delivers edits made through
  // kept() just before.
  void own(EResourceType type, int id, double count) {
    Player& player = driver.player();
    if (const auto had = double(player.count({type, id})); had > 0) player.pay({{type, id, had}});
    if (count > 0) player.give({{type, id, count}});
    change("{}");
  }
  void ownMoney(int type, double count) { own(EResourceType::Money, type, count); }

  // Hands pending edits to the client before the window is built, then plays `taps`, a script with
  // one step a line.
  void open(int heroTid, const std::string& taps = {}) {
    change("{}");
    showHeroDetailWnd(hero(heroTid));
    play(taps);
  }
  // What the touch has asked of the server; null for nothing.
  Json press(const std::string& control, std::string_view request) {
    // The log is emptied first, so an equal request from an earlier touch can't be taken for this
    // one's.
    log.lines.clear();
    tap(control);
    wait(0.1);
    return sent(request);
  }
  void backToHero() { closeAllBut("qnHeroDetailWnd"); }
};
}  // namespace

TEST_F(HeroWindows, TheListIsFilteredUntilItsTabIsChosenAgain) {
  tap("tab4/button");
  EXPECT_LT(middleOf("hero2014").x, middleOf("hero2002").x);
  EXPECT_TRUE(sees("nodeCanCompose"));
  play("tap btnFilter\nwait 0.3\ntap other1\ntap btnSure\nwait 0.1");
  EXPECT_TRUE(sees("hero2014"));  // he has fragments for his next step
  EXPECT_FALSE(sees("hero2002"));
  EXPECT_TRUE(sees("frag2004"));
  EXPECT_FALSE(sees("frag1003"));

  // With the filter still set, losing his fragments takes him off the list at once, without
  // another touch.
  own(EResourceType::HeroFrag, kLeader, 0);
  EXPECT_FALSE(sees("hero2014"));
  tap("heroTab3");
  EXPECT_FALSE(sees("nodeCanCompose"));
  EXPECT_FALSE(sees("btnFilter"));
  // Choosing the tab again drops the filter: hero2002, hidden by it above, can be touched once
  // more.
  tap("tab4/button");
  tap("hero2002");
  until("qnHeroDetailWnd");
  EXPECT_EQ(read("caption/lbName"), g_Self->kHeroHandler->getHeroName(hero(kSecond).HeroBaseInfo).name);
}

TEST_F(HeroWindows, LevelsNeedExperienceForOneAndEndAtThePlayersOwn) {
  open(kReserve);
  EXPECT_TRUE(sees("listStrip/hero4009"));
  // The price of one level from 20. One less than that must not send anything, even by the button
  // for ten.
  const int next = mxHeroLevelUpgradeTable.getExp(20, 1);
  ownMoney(EMoneyType::HeroExp, next - 1);
  EXPECT_TRUE(press("btnten", "GS_Hero_LevelUpgrade_Req").is_null());
  backToHero();

  // With the price of exactly one level, btnOne is lit and btnten is not. btnten may still be
  // used: it asks for 10, and the hero rises as far as the experience goes, to 21.
  ownMoney(EMoneyType::HeroExp, next);
  EXPECT_TRUE(sees("btnOne/point"));
  EXPECT_FALSE(sees("btnten/point"));
  EXPECT_EQ(press("btnten", "GS_Hero_LevelUpgrade_Req").at("Count"), 10);
  EXPECT_EQ(read("lbHeroLevel"), text(10014, 21));
  const Node& changes = g_Windows.top()->at("nodeChanges");
  EXPECT_EQ(changes.children().size(), 3u);

  // The strip is dragged first to bring the leader within reach. Turning to another hero must
  // clear the changes still shown for the last one.
  play("drag listStrip 3000 0\nwait 2\ntap listStrip/hero2014");
  EXPECT_TRUE(changes.children().empty());
  // The leader already stands at the player's own level, so the touch ends in a toast and no
  // request.
  EXPECT_TRUE(press("btnOne", "GS_Hero_LevelUpgrade_Req").is_null());
  EXPECT_EQ(toast(), text(10315));

  // The hero being shown is gone from the server's list. The window has nothing left to show and
  // must close.
  std::erase_if(driver.player().data.HeroList, [](const HeroInfo& owned) { return owned.key() == kLeader; });
  change("{}");
  EXPECT_FALSE(isShown("qnHeroDetailWnd"));
}

TEST_F(HeroWindows, EquipmentIsTakenFromAnotherHeroOnlyAfterAsking) {
  open(kLeader, "tap tabEquip\ntap btnHeroDown\nwait 0.1");
  EXPECT_TRUE(hero(kLeader).EquipList.empty());
  EXPECT_TRUE(sees("equipSlot2/plus"));
  EXPECT_TRUE(sees("equipSlot2/point"));
  // He has just taken everything off, so there is nothing to upgrade and nothing to ask for.
  EXPECT_TRUE(press("btnFast", "GS_Hero_EquipUpgrade_Req").is_null());

  // The id is copied before the armour moves, for afterwards it is no longer among what the second
  // hero wears.
  const std::string armour = mxHeroHandler::wornEquip(hero(kSecond), EEquipType::Armor)->EquipId;
  play("tap equipSlot2/btnEmpty\nwait 0.3");
  // Touching a piece that another hero wears only raises the question. The request waits for
  // btnOk.
  EXPECT_TRUE(press("worn2002/btnItem", "GS_Hero_EquipWear_Req").is_null());
  play("wait 0.3\ntap btnOk\nwait 0.1");
  EXPECT_FALSE(isShown("qnHeroEquipSelectWnd"));
  EXPECT_EQ(mxHeroHandler::wornEquip(hero(kLeader), EEquipType::Armor)->EquipId, armour);

  // Fills the slots that are still empty, up to six pieces in all with the armour already taken.
  play("tap btnTakeOn\nwait 0.1");
  EXPECT_EQ(hero(kLeader).EquipList.size(), 6u);
  EXPECT_TRUE(sees("equipSlot2/upgrade") || sees("equipSlot2/point"));
  play("tap btnFast\nwait 0.1");
  EXPECT_GT(hero(kLeader).EquipList[0].Equip.Level, 1);

  open(4001);  // of the same type, in the reserve: nobody is urged to dress him
  EXPECT_TRUE(sees("equipSlot2/plus"));
  EXPECT_FALSE(sees("equipSlot2/point"));
}

TEST_F(HeroWindows, AHeldSkillButtonCountsAsFarAsPointsAndCapAllow) {
  // Three levels are left below the cap, so a long hold can run into either limit, the cap or the
  // points.
  const int cap = mxHeroLevelUpgradeTable.getRecord(20)->skillLvl, level = cap - 3;
  const auto pointsFor = [&](int levels) {
    return mxHeroSkillUpgradeTable.getHeroSkillNeedPoint(level, level + levels);
  };
  const struct {
    double seconds;
    int points, levels, toast;
  } holds[] = {
      {0.1, 1000, 1, 0}, {0.9, 1000, 2, 0}, {2, 1000, 3, 10301}, {2, pointsFor(2), 2, 10300}, {1, 0, 0, 10300}};
  open(kReserve, "tap tabGrow\ntap growTab4");
  for (const auto& [seconds, points, levels, why] : holds) {
    // Set before ownMoney(), whose change() brings level and points to the client together. Each
    // round so starts three levels below the cap.
    kept(kReserve).SkillList[0].Level = level;
    ownMoney(EMoneyType::SkillExp, points);
    hold("skill1/btnAddUp", seconds);
    EXPECT_EQ(hero(kReserve).SkillList[0].Level, level + levels) << seconds << " s, " << points;
    // A 0 in the table means that no toast is expected, and none is checked.
    EXPECT_TRUE(why == 0 || toast() == text(why)) << toast();
    EXPECT_EQ(sees("skill1/spriteMax"), level + levels == cap);
  }
}

TEST_F(HeroWindows, AButtonHeldWhileItsWindowClosesBuysNothing) {
  kept(kReserve).SkillList[0].Level = 1;
  ownMoney(EMoneyType::SkillExp, 1'000'000);
  open(kReserve, "tap tabGrow\ntap growTab4");
  // The place is taken while the button exists; once the window is closed there is no control to
  // find for the release.
  const Vec2 button = middleOf("skill1/btnAddUp");
  stage().touchDown(button);
  // The finger stays down for 0.8 seconds before the window closes and 1.5 after. Neither the
  // closing nor the late release may send the levels counted so far.
  play("wait 0.8\nkey back\nwait 1.5");
  stage().touchUp(button);
  wait(0.1);
  EXPECT_FALSE(hasSent("GS_Hero_SkillUpgrade_Req"));
}

TEST_F(HeroWindows, TheComposeShortcutBringsTheFragmentsIntoView) {
  play("tap tab4/button\ntap nodeCanCompose/btnTouch\nwait 0.5");
  EXPECT_GT(middleOf("frag2004").y, 300);
}

TEST_F(HeroWindows, ARefusedSkillIsNotCelebrated) {
  // The server's level drops to 1 just long enough for open() to show it to the client. Then it
  // goes back to the cap without a change(), so the client still offers an upgrade, sends it, and
  // the server refuses.
  const int cap = std::exchange(kept(kLeader).SkillList[0].Level, 1);
  open(kLeader, "tap tabGrow\ntap growTab4");
  kept(kLeader).SkillList[0].Level = cap;  // all of his are at their cap, and the client doesn't know
  EXPECT_FALSE(press("btnFast", "GS_Hero_SkillFastUpgrade_Req").is_null());
  change("{}");
  EXPECT_FALSE(g_Windows.findExistWin("qnHeroDetailWnd")->at("effectUpgrade").visible);
}

TEST_F(HeroWindows, OnlyANewColourIsCelebrated) {
  // From 5 he takes two steps, and the costs of both are given beforehand. Step 6 brings a new
  // colour and its show; step 7 doesn't.
  kept(kLeader).HeroBaseInfo.QualityLevel = 5;
  for (const int level : {6, 7})
    driver.player().give(mxHeroQualityTable.getRecord(mxHeroTable.getRecord(kLeader)->qualityId, level).costList);
  open(kLeader, "tap tabGrow\ntap btnQualityUp\nuntil window qnShowHeroJinjieWnd\nwait 1\nkey back");
  // The key came one second into the show, too early to close it. After another 1.2 seconds it
  // does.
  EXPECT_TRUE(isShown("qnShowHeroJinjieWnd"));
  play("wait 1.2\nkey back\ntap btnQualityUp\nwait 1");
  EXPECT_EQ(hero(kLeader).HeroBaseInfo.QualityLevel, 7);
  EXPECT_FALSE(isShown("qnShowHeroJinjieWnd"));

  kept(kLeader).HeroBaseInfo.QualityLevel = qualityMaxOf(kLeader);
  change("{}");
  EXPECT_EQ(read("lbLimit"), text(10299));
  EXPECT_FALSE(sees("btnQualityUp"));
}

TEST_F(HeroWindows, AStarIsCelebratedHoweverItWasReached) {
  HeroBaseInfo& base = kept(kLeader).HeroBaseInfo;
  // A single step from here makes no star yet, so no show is due. btnStar then brings the fourth
  // star and btnFast the fifth, each with its show.
  base.Star = 3;
  base.StarLevel = 6;
  own(EResourceType::HeroFrag, kLeader, 2000);
  open(kLeader, "tap tabGrow\ntap growTab2\ntap btnStep\nwait 0.5");
  EXPECT_FALSE(isShown("qnShowHeroStarWnd"));
  for (const std::string button : {"btnStar", "btnFast"}) {
    tap(button);
    // The show can't be confirmed at once, hence the wait before the touch. It must be gone before
    // the next button is tried.
    play("until window qnShowHeroStarWnd\nwait 2.1\ntap btnConfirm");
  }
  EXPECT_EQ(hero(kLeader).HeroBaseInfo.Star, 5);

  tap("btnFast");  // news in the middle of the show must not leave the screen locked
  wait(0.3);
  own(EResourceType::HeroFrag, kLeader, 0);
  EXPECT_TRUE(press("btnStep", "GS_Hero_StarUpgrade_Req").is_null());
}

TEST_F(HeroWindows, AStarIsNotAskedForBeforeItsLevel) {
  const int opensAt = mxFunctionUnlockTable.getRecord(EFuncType::HeroStar)->unlockVal;
  own(EResourceType::HeroFrag, kLeader, 2000);
  // One level short of the unlock, with plenty of fragments, so that only the level can be what
  // stops the request.
  driver.player().data.RoleBaseInfo.edit().Level = opensAt - 1;
  open(kLeader, "tap tabGrow\ntap growTab2");
  EXPECT_TRUE(press("btnStep", "GS_Hero_StarUpgrade_Req").is_null());
  EXPECT_TRUE(isShown("qnLockTipWnd"));
}

TEST_F(HeroWindows, TrainingIsPaidWithItemsOrAfterAskingWithDiamonds) {
  const int pill = mxItemTable.getItemRecordByType(EItemType::HeroXiulian)->id;
  const struct {
    int level, items, diamonds;
    const char* button;
    bool asks;
    // With items at hand they set the count and no diamonds are added: 3 items and 50 diamonds
    // give 3. Without items each diamond counts for one, so 5 give 5 by btnFull and 1 by btnOnce.
    // The third row asks first although items pay. In the last there is nothing to pay with, so
    // nothing is asked or sent.
    int count;
  } cases[] = {{1, 3, 50, "btnOnce", false, 1}, {4, 3, 50, "btnFull", false, 3}, {6, 3, 50, "btnFull", true, 3},
               {6, 0, 5, "btnFull", true, 5},   {6, 0, 5, "btnOnce", true, 1},   {6, 0, 0, "btnFull", false, 0}};
  open(kLeader, "tap tabGrow\ntap growTab5");
  for (const auto& [level, items, diamonds, button, asks, count] : cases) {
    SCOPED_TRACE(fillText("level %d, %d items, %d diamonds, %s", level, items, diamonds, button));
    kept(kLeader).Xiulian.Level = level;
    own(EResourceType::Item, pill, items);
    ownMoney(EMoneyType::Diamond, diamonds);
    Json request = press(button, "GS_Hero_XiulianUpgrade_Req");
    // No request may go out before the question is answered, or when he can't pay at all.
    EXPECT_EQ(request.is_null(), asks || count == 0);
    if (asks) request = press("btnOk", "GS_Hero_XiulianUpgrade_Req");
    // Nothing was sent, so there is no Count to look up in the request.
    if (count == 0) continue;
    EXPECT_EQ(request.at("Count"), count);
    EXPECT_EQ(request.at("UseDiamond"), int(items == 0 ? ETrueORFalse::True : ETrueORFalse::False));
  }

  backToHero();
  // Training starts from nothing, with items enough to fill the level. btnFull fills it, and only
  // then does btnTupo lead on to level 2.
  kept(kLeader).Xiulian.Level = 1;
  for (Attr& trained : kept(kLeader).Xiulian.AttrList) trained.value = 0;
  own(EResourceType::Item, pill, 1000);
  play("tap btnFull\nwait 0.1\ntap btnTupo\nwait 0.1");
  EXPECT_EQ(read("lbTrainLevel"), text(10014, 2));
}

TEST_F(HeroWindows, AFateNeedsItsPartnerAndThenMoreStars) {
  // The fate's tid is the partner it needs. Without him the touch sends nothing, and giving that
  // hero is what makes the next one count.
  const HeroFateRow& fate = *mxFateHeroTable.getHeroFateRecord(kLeader).at(0);
  open(kLeader, "tap tabGrow\ntap growTab3\ntap btnFate\nuntil window qnHeroFateupWnd\nwait 0.3");
  EXPECT_TRUE(press("btnFate", "GS_Hero_FateActive_Req").is_null());

  driver.player().give({{EResourceType::Hero, fate.tid, 1}});
  change("{}");
  play("tap btnFate\nuntil window qnShowHeroFateWnd\ntap btnConfirm");  // the first touch only hurries it
  EXPECT_THAT(read("lbBonus"), testing::EndsWith("+10%"));
  tap("btnConfirm");
  // The partner is there now, but the next stage also wants stars: no request, and a toast that
  // names 4.
  EXPECT_TRUE(press("btnFate", "GS_Hero_FateActive_Req").is_null());
  EXPECT_EQ(toast(), text(10321, 4));
}

TEST_F(HeroWindows, SmallFlatBonusesOfInscriptionsAreNoPercentages) {
  MowenInfo worn{.MowenId = "m1", .TemplateId = 4011, .Level = 1};
  // The two flat Speed values add up to 12 + 8 = 20 and are shown as they are, while 0.125 of the
  // percent kind reads 12.5%. So the kind of bonus decides the form, not the size of the number.
  // An attribute without any bonus shows a plain 0.
  worn.MainAttr = {EAttrType::Speed, EAttrAdditionType::Fixed, 12};
  worn.SubAttrList = {{{EAttrType::Speed, EAttrAdditionType::Fixed, 8}},
                      {{EAttrType::HP, EAttrAdditionType::Percent, 0.125}}};
  kept(kLeader).MowenList = {{EMowenType::Type1, worn}};
  change("{}");
  showHeroMowenAttrWnd(hero(kLeader));
  EXPECT_EQ(read("attr15/lbValue"), "20");
  EXPECT_EQ(read("attr4/lbValue"), "12.5%");
  EXPECT_EQ(read("attr1/lbValue"), "0");
}

TEST_F(HeroWindows, WithOneLevelLeftOneButtonIsLitAndThenNone) {
  // One level of room and far more experience than needed, so it is the room that leaves btnten
  // dark and makes it refuse.
  kept(kReserve).HeroBaseInfo.Level = g_Self->getLevel() - 1;
  ownMoney(EMoneyType::HeroExp, 1e7);
  open(kReserve);
  EXPECT_TRUE(sees("btnOne/point"));
  EXPECT_FALSE(sees("btnten/point"));
  EXPECT_TRUE(press("btnten", "GS_Hero_LevelUpgrade_Req").is_null());
  EXPECT_EQ(toast(), text(10315));
  EXPECT_FALSE(sees("lbLimit"));
  EXPECT_EQ(press("btnOne", "GS_Hero_LevelUpgrade_Req").at("Count"), 1);
  // At the player's own level the limit takes the place of the price.
  EXPECT_EQ(read("lbLimit"), text(10315));
  EXPECT_FALSE(sees("priceOne"));
}

TEST_F(HeroWindows, TheChartOfTroopsHoldsABattle) {
  // The battle has to be running before the chart opens, or there would be nothing to pause.
  play("battle tests/battles/waves.json\nuntil control layerUIConsole");
  showArmsRelationWnd();
  EXPECT_TRUE(g_CombatSystem->isPaused());
  play("wait 0.3\ntap btnClose");
  EXPECT_FALSE(g_CombatSystem->isPaused());
}

TEST_F(InGame, ABeginnerSeesOnlyTheTabsThatAreOpenToHim) {
  // Built on InGame itself, since HeroWindows would enter as the veteran, to whom far more is
  // open.
  enter();
  change(R"({"passed": 10004, "give": [[1, 33, 500]], "data": {"RoleBaseInfo": {"Level": 5}}})");
  g_MainScene->hideAllWnd();
  showHeroDetailWnd(*g_Self->kHeroHandler->getWorkHeros().at(0));
  // He can pay for more levels than he may have: the button for ten stops at 5, the player's
  // level.
  play("tap btnten\nwait 0.1");
  EXPECT_EQ(read("lbHeroLevel"), text(10014, 5));
  tap("tabGrow");
  EXPECT_TRUE(sees("growTab2"));
  for (const char* locked : {"tabMowen", "growTab5", "growTab6"}) EXPECT_FALSE(sees(locked)) << locked;
}

TEST_F(HeroWindows, AHeroIsSharedAfterAsking) {
  open(kSecond);
  // The first touch only brings up the question, so the request is looked for again after btnOk.
  EXPECT_TRUE(press("btnShare", "CS_Chat_HeroShare_Req").is_null());
  EXPECT_EQ(press("btnOk", "CS_Chat_HeroShare_Req").at("TemplateId"), kSecond);
}
