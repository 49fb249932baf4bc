// Inscriptions, awakening, souls, the encyclopaedia, artifacts and talismans, by touch.
#include "gamecore/equip/artifact_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/intro_handler.h"
#include "gamelogic/artifacts/screens.h"
#include "gamelogic/encyclopaedia/screens.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/inscriptions/screens.h"
#include "growth_goods.h"

using testing::HasSubstr;

TEST_F(Growth, AnInscriptionIsWornRaisedAndReplaced) {
  change(R"({"give": [[10, 4091, 1]]})");
  // Asks the handler each time, since a replaced or removed inscription would leave an old pointer
  // behind. It gives null while the place is empty.
  const auto worn = [] { return g_Self->kHeroHandler->getHeroMowenByPos(kZhaoYun, 1); };
  // Adds up the levels of the side attributes. It needs a worn inscription, so it is called only
  // after the check for null below.
  const auto levelsOfOthers = [&worn] {
    int levels = 0;
    for (const MowenSubAttr& attr : worn()->SubAttrList) levels += attr.Level;
    return levels;
  };
  // The yardstick for the end of the test: once everything is taken off, the power has to be
  // exactly this again.
  const double bare = powerOf(kZhaoYun);
  showHeroDetailWnd(ownedHero(kZhaoYun));
  touch({"tabMowen", "mowen1/btnEmpty", "thing4011/btnItem", "btnWear"});
  ASSERT_NE(worn(), nullptr);
  const double dressed = powerOf(kZhaoYun);
  EXPECT_GT(dressed, bare);

  // Edited directly on the server's side; the empty change after it sends the new state to the
  // client. Level 3 is chosen so that one rise reaches 4, where a side attribute grows by one as
  // well.
  heroOf(driver.player(), kZhaoYun).MowenList.at(0).Mowen.Level = 3;
  change("{}");
  const int others = levelsOfOthers();
  touch({"mowen1/btnItem", "btnLevel"});
  EXPECT_EQ(worn()->Level, 4);
  EXPECT_EQ(levelsOfOthers(), others + 1) << "every fourth level";
  EXPECT_GT(powerOf(kZhaoYun), dressed);
  back();

  touch({"thing4091/btnItem", "btnView", "btnChange"});
  EXPECT_EQ(worn()->TemplateId, 4091);
  touch({"btnFastDown"});
  EXPECT_EQ(powerOf(kZhaoYun), bare);
}

TEST_F(Growth, TheWarningKeepsTheInscriptionsThatItAskedAbout) {
  change(R"({"give": [[10, 4091, 1], [10, 4051, 1]]})");
  // Raised to 10 so that decomposing it calls up a warning.
  std::ranges::find(driver.player().data.MowenList, 4091, &MowenInfo::TemplateId)->Level = 10;
  change("{}");
  showMowenDecomposeWnd();
  // A long press opens the details with the lock, while a short touch would pick the inscription.
  // Once locked it can no longer be picked, which the toast says.
  hold("thing4051/btnItem", 1.2);
  touch({"btnLock"});
  back();
  touch({"thing4051/btnItem"});
  EXPECT_EQ(toast(), text(11813));

  touch({"thing4091/btnItem", "btnDecompose"});
  // News arrives while the warning is open and refreshes what lies beneath. The selection has to
  // survive it, so the request still carries the one inscription.
  change(R"({"give": [[1, 1, 5]]})");
  touch({"btnOk"});
  EXPECT_EQ(at(sent("GS_Bag_MowenDecompose_Req"), "MowenList").as_array().size(), 1u);
  EXPECT_EQ(std::ranges::count(g_GameData->MowenList, 4091, &MowenInfo::TemplateId), 0);
  EXPECT_GT(owned(EResourceType::Money, EMoneyType::Mochen), 20'000);
}

TEST_F(Growth, TheTipOfAnInscriptionGoesWithIt) {
  // The tip is given the address of an entry in the list. When the entry goes, the tip has to
  // close, or it would go on showing something that no longer exists.
  showMowenTipsWnd(&g_GameData->MowenList.at(0), 0, true);
  wait(0.3);
  driver.player().data.MowenList.clear();
  change("{}");
  EXPECT_FALSE(isShown("qnTipMowenWnd"));
}

TEST_F(Growth, AHeroAwakensChangesAPartnerAndIsReset) {
  constexpr int ganNing = 3004;
  const auto awake = [] { return ownedHero(ganNing).FashionAwake.FollowList; };
  heroOf(driver.player(), ganNing).HeroBaseInfo.Star = 5;
  change("{}");
  const double power = powerOf(ganNing);
  touch({"btnList", "btnAwake", "form2/btnTouch", "btnDetail"});
  // The tip changes once all three places are filled; before that it asks for partners.
  EXPECT_EQ(read("lbTip"), text(11767));
  touch({"partner1/btnEmpty", "hero4001/btnTouch", "partner2/btnEmpty", "hero3008/btnTouch", "partner3/btnEmpty",
         "hero1016/btnTouch"});
  EXPECT_EQ(read("lbTip"), text(11766));
  change(R"({"give": [[2, 6000001, 1]]})");
  touch({"btnChange", "btnYellow"});
  until("qnShowHeroAwakeWnd");
  // The partners' heads are there after 0.6 seconds and gone after 1.8, so both waits depend on
  // the length of the scene.
  wait(0.6);
  EXPECT_TRUE(sees("head1"));
  wait(1.2);
  EXPECT_FALSE(sees("head1"));  // the partners have become one with him
  play("until control btnConfirm");
  touch({"btnConfirm"});
  // The order counts: partners are stored by place, not by number.
  EXPECT_EQ(awake(), std::vector({4001, 3008, 1016}));
  EXPECT_EQ(ownedHero(ganNing).HeroBaseInfo.AvatarId, 30041);
  EXPECT_GT(powerOf(ganNing), power);

  showHeroDetailWnd(ownedHero(ganNing));
  touch({"tabGrow", "growTab6", "btnReplace", "hero1001/btnTouch"});
  // Only the first place changes, from 4001 to 1001; the other two keep theirs.
  EXPECT_EQ(awake(), std::vector({1001, 3008, 1016}));
  back();

  touch({"btnChange", "btnOk"});
  EXPECT_EQ(ownedHero(ganNing).HeroBaseInfo.FashionId, 0);
  // The reset has to release the partner too. With a MasterId left over, 1001 would still count as
  // bound to the hero.
  EXPECT_EQ(ownedHero(1001).FashionAwake.MasterId, 0);
}

TEST_F(Growth, ASoulStrengthensEverybodyAlsoAfterTheBackKey) {
  // Measured on 1001 although the soul of 2014 is raised, because the gain is for everybody.
  const double power = powerOf(1001);
  touch({"btnList", "btnHeroSoul", "country2", "hero2014/btnTouch"});
  EXPECT_EQ(read("lbCount"), "1/12");
  back();
  touch({"hero2014/btnTouch", "btnUpgrade"});
  EXPECT_EQ(read("lbFrom"), text(10381, 2));
  // Emptied so that the check below finds only what the back key has caused. Leaving that way has
  // to fetch the heroes anew, or the old power would stay on show.
  log.lines.clear();
  back();
  EXPECT_TRUE(hasSent("GS_Hero_Data_Req"));
  EXPECT_GT(powerOf(1001), power);
}

TEST_F(Growth, ACommentOutlastsAVoteAndIsSentOnceADay) {
  // Refers to the handler's member and not to the list behind it, so it also follows a list that
  // an answer has put in its place.
  const auto& comments = g_Self->kIntroHandler->CommentList;
  showHeroIntroduceWnd(kZhaoYun);
  touch({"tabComment"});
  // A copy, because the vote changes the entry and the count from before is needed.
  const IntroComment first = comments->at(0);
  const auto praise = [](int characters) {
    std::string line;
    while (characters-- > 0) line += "勇";
    return line;
  };
  // The limit is 150 characters, not bytes: each of these takes three bytes in UTF-8, so 450 bytes
  // have to remain of 160 characters.
  play("type edComment " + praise(160));
  touch({"btnZan"});
  EXPECT_EQ(read("btnZan"), numText(first.Like + 1));
  // The answer to the vote refreshes the list, and the half-written comment must not be lost with
  // it.
  EXPECT_EQ(read("edComment"), praise(150));
  touch({"btnSend"});
  EXPECT_EQ(comments->back().Comment, praise(150));
  EXPECT_THAT(read("edComment"), testing::Not(HasSubstr("勇")));

  // Without this the first comment's request would still be found, and the check that the second
  // is held back would fail.
  log.lines.clear();
  play("type edComment Again");
  touch({"btnSend"});
  EXPECT_FALSE(hasSent("GS_Intro_HeroCommentSet_Req"));
  EXPECT_THAT(toast(), HasSubstr("23:59"));

  // As from the chat: a vote on a comment about somebody else.
  const size_t listed = comments->size();
  // The number is made of the hero and a count: 1001 times a million, plus 1. A vote on it must
  // not add that comment to the list open here.
  g_SendRequest("GS_Intro_HeroCommentLike_Req", json::object{{"CommentId", 1001'000'001}, {"State", 1}});
  wait(0.2);
  EXPECT_EQ(comments->size(), listed);
}

TEST_F(Growth, OnlyAnOwnHeroIsRated) {
  showHeroIntroduceWnd(2003);
  touch({"btnEdit"});
  EXPECT_EQ(toast(), text(11207));
  showHeroIntroduceWnd(kZhaoYun);
  wait(0.3);
  // Read before the rating, so that his own vote shows as exactly one more.
  const int raters = g_Self->kIntroHandler->IntroHeroStar->HeroIntroStar.StarNum;
  touch({"btnEdit", "star4", "btnConfirm"});
  EXPECT_EQ(at(sent("GS_Intro_HeroStarSet_Req"), "Star"), 4);
  EXPECT_EQ(read("lbRaters"), text(11161, raters + 1));

  // Who says nothing more than "OK" means well.
  showHeroIntroduceWnd(1002);
  wait(0.3);
  touch({"btnEdit", "btnConfirm"});
  // No star was touched, so the 5 is what the window sends by default.
  EXPECT_EQ(at(sent("GS_Intro_HeroStarSet_Req"), "Star"), 5);
}

TEST_F(Growth, OnlyAnUnlockedPictureGoesBehindTheLogin) {
  showHeroArtWnd(2105);
  wait(0.3);
  EXPECT_FALSE(sees("btnLogin"));
  showHeroArtWnd(kZhaoYun);
  touch({"btnLogin"});
  EXPECT_EQ(toast(), text(11908));
  EXPECT_GT(toInt(getConfigValue("loginstyleid")), 0);
}

TEST_F(Growth, ThreeArtifactsMakeABond) {
  change(R"({"give": [[2, 5000001, 1], [2, 5000002, 1], [2, 5000003, 1], [3, 4160401, 1], [3, 4150401, 3]]})");
  const double power = powerOf(kZhaoYun);
  touch({"btnList", "btnArtifact"});
  EXPECT_TRUE(sees("fate1/artifact1/point"));
  EXPECT_FALSE(sees("fate2/artifact1/point"));  // items for stars are no use to one that sleeps
  touch({"fate1/btnGo", "tabStar"});
  EXPECT_EQ(toast(), text(12931));
  // The first touch of btnLevel wakes an artifact, and the second on artifact3 raises it to level
  // 2. The stars then use up all three of the items given.
  touch(
      {"btnLevel", "artifact2/btnItem", "btnLevel", "artifact3/btnItem", "btnLevel", "btnLevel", "tabStar", "btnTen"});
  EXPECT_EQ(g_GameData->ArtifactInfo->ArtifactList.at(2).Level, 2);
  EXPECT_EQ(owned(EResourceType::Item, 4150401), 0);
  back();
  touch({"fate1/btnRaise", "btnRaise"});
  EXPECT_EQ(g_GameData->ArtifactInfo->FateList.size(), 1u);
  // The bond raises the power of a hero, not just the figures of the artifacts.
  EXPECT_GT(powerOf(kZhaoYun), power);

  change(R"({"data": {"ArtifactInfo": {"ArtifactList": [{"Id": 1, "Level": 80, "Star": 8}]}}})");
  showArtifactUpWnd(1, 1);
  touch({"tabStar"});
  EXPECT_EQ(read("starNext/lbRate"), "+80%");
}

TEST_F(Growth, ATalismanFeedsOnOthersThatAreNotKept) {
  change(R"({"give": [[11, 205, 1], [11, 102, 1], [11, 304, 1]]})");
  // Returns a copy found by its template. That is enough here, because one of each kind is given.
  const auto talisman = [](int id) {
    return *std::ranges::find(g_GameData->TalismanList, id, &TalismanInfo::TemplateId);
  };
  showBagTalismanInfoWnd(talisman(102).UUID);
  touch({"btnLock"});
  showBagTalismanInfoWnd(talisman(205).UUID);
  touch({"btnOpen", "thing102/btnItem"});
  // A locked talisman is refused as food, while the unlocked 304 is accepted.
  EXPECT_EQ(toast(), text(11447));
  touch({"thing304/btnItem"});
  // The level promised by the preview is kept, and has to be the one reached after feeding.
  const std::string promised = read("lbTo");
  touch({"btnXilian"});
  EXPECT_EQ(text(10014, talisman(205).Level), promised);
  EXPECT_GT(talisman(205).Level, 1);
  // Three were given and one was eaten.
  EXPECT_EQ(g_GameData->TalismanList.size(), 2u);
}

TEST_F(Growth, ATalismanIsWornByWhoseTroopsCanUseIt) {
  change(R"({"give": [[11, 301, 1], [11, 102, 1]]})");
  const double bare = powerOf(kZhaoYun);
  showHeroDetailWnd(ownedHero(kZhaoYun));
  touch({"tabEquip", "talismanSlot/btnEmpty", "thing102/btnItem"});
  // 102 doesn't suit his troops and is refused with a reason; the window stays open, so 301 can be
  // picked right after.
  EXPECT_THAT(toast(), HasSubstr(text(11168)));
  touch({"thing301/btnItem"});
  EXPECT_GT(powerOf(kZhaoYun), bare);
  // Looking at a replacement and going back must leave the worn one in place, so that taking it
  // off brings back the bare power.
  touch({"talismanSlot/btnItem", "btnChange"});
  back();
  touch({"talismanSlot/btnItem", "btnTakeOff"});
  EXPECT_EQ(powerOf(kZhaoYun), bare);
}
