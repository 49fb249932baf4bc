/*
 * Plays through how heroes, equipment, artifacts and talismans grow, and how players share
 * comments and ratings of a hero. The player is a veteran from a saved file, under the tables of
 * version v3.0. A test gives materials or alters his data, sends requests and compares the
 * refusals and what he owns before and after. Where a test edits player.data by hand, it calls
 * enterAnew before the next request. The answer of the latest request lies in answer_, so it has
 * to be read before another is sent.
 */
#include "drive/player_file.h"
#include "engine/files.h"
#include "gamebase/version.h"
#include "gamecore/combat/buff_kit.h"
#include "gamecore/equip/artifact_tables.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/hero/intro_handler.h"
#include "practice/owned.h"
#include "practice/teams.h"
#include "rules.h"

namespace {
// The choice of content reaches beyond the fixture, so the destructor puts the default back for
// the tests that follow.
struct GrowthRules : NewPlayerRules {
  GrowthRules() {
    // The content is chosen before the veteran is loaded and enters, so that both happen under the
    // tables of v3.0.
    useContent(mxVersionMgr("v3.0"));
    makeVeteran(player);
    enterAnew();
  }
  ~GrowthRules() override { useContent(mxVersionMgr()); }

  void makeVeteran(Player& who) {
    world.transact([&] { layOver(world.edit(who.id()), readJson("tests/players/veteran.json")); });
  }
  // Reads through g_Self and not from player.data, unlike the checks that look into the lists
  // directly.
  long long owned(int type, int id) { return g_Self->kDataChange->getResourceByType(EResourceType(type), id); }
  // Sends a new request at every call and thereby replaces answer_.
  std::vector<IntroComment> commentsFor(Player& reader) {
    askAs(reader, "GS_Intro_HeroComment_Req", R"({"TemplateId": 2014})");
    return fromJson<std::vector<IntroComment>>(answer_.at("CommentList"));
  }
};
}  // namespace

TEST_F(GrowthRules, ANewQualityWakesTheSkillsThatWaitForIt) {
  for (const int spirit : {5032001, 5032002, 5032003, 5032004}) give(EResourceType::Item, spirit, 20);
  HeroInfo& raised = *findIn(player.data.HeroList, 4104, &HeroInfo::key);
  // A skill at level 0 is still asleep. It is set so by hand, and the new quality must bring it to
  // 1. The reference is not used after enterAnew.
  raised.SkillList.front().Level = 0;
  enterAnew();
  ASSERT_EQ(ask("GS_Hero_LevelUpgrade_Req", R"({"TemplateId": 4104, "Count": 10})"), 0);
  ASSERT_EQ(ask("GS_Hero_QualityUpgrade_Req", R"({"TemplateId": 4104})"), 0);
  EXPECT_EQ(hero(4104).SkillList.front().Level, 1);
}

TEST_F(GrowthRules, AResetGivesBackExactlyWhatTheRiseHasCost) {
  for (const int spirit : {5032001, 5032002, 5032003, 5032004}) give(EResourceType::Item, spirit, 20);
  // Taken after the gift: otherwise the spirits just given would look like a surplus when the
  // lists are compared.
  const Json before = player.saved();
  // A copy, since a reference would follow the hero and be compared with itself after the reset.
  const HeroBaseInfo young = hero(4104).HeroBaseInfo;
  // A hero on whom nothing was spent has nothing to give back, so his reset is refused.
  EXPECT_EQ(ask("GS_Smelt_HeroResetConfirm_Req", R"({"TemplateId": 4104})"), ERefusal::IllegalRequest);
  ASSERT_EQ(ask("GS_Hero_LevelUpgrade_Req", R"({"TemplateId": 4104, "Count": 10})"), 0);
  ASSERT_EQ(ask("GS_Hero_QualityUpgrade_Req", R"({"TemplateId": 4104})"), 0);
  ASSERT_EQ(ask("GS_Hero_SkillUpgrade_Req", R"({"TemplateId": 4104, "Index": 1, "Count": 3})"), 0);
  ASSERT_EQ(ask("GS_Smelt_HeroResetConfirm_Req", R"({"TemplateId": 4104})"), 0);
  // Compared as text records, which covers the saved fields of the base info at once and not just
  // the level.
  EXPECT_EQ(toJson(hero(4104).HeroBaseInfo), toJson(young));
  for (const char* list : {"MoneyList", "ItemList"}) EXPECT_EQ(at(player.saved(), list), at(before, list));
}

TEST_F(GrowthRules, StarsFailOnlySoOftenAndTheirMaterialsComeBackFromTheFurnace) {
  constexpr int weapon = 1060101, blueprint = 4012401;
  give(EResourceType::Equip, weapon, 1);
  give(EResourceType::Item, blueprint, 1000);
  give(EResourceType::Money, EMoneyType::EquipSoul, 100'000);
  // The weapon just given is the last in the list. Its id is copied, and below the piece is looked
  // up by it each time, because requests may change the list and leave this reference behind.
  EquipInfo& piece = player.data.EquipList.back();
  const std::string id = piece.EquipId;
  piece.Quality = EQuality::Red;
  piece.Level = 40;
  enterAnew();
  const std::string slot = toText(json::object{{"SrcSlot", {{"SlotType", EEquipSlotType::Bag}, {"EquipId", id}}}});
  for (int star = 1; star <= 5; ++star) {
    // The division rounds up: a rate of 30 gives (100 + 29) / 30 = 4, a rate of 100 gives 1.
    const int rate = mxEquipStarUpgradeTable.getRecord(star)->rate, enough = (100 + rate - 1) / rate;
    int tries = 0;
    // A try that fails to bring the star still answers 0, so the star itself ends the loop. With
    // enough at 4, at most five requests are sent; if the star is still missing then, the check
    // below fails.
    for (; findByKey(player.data.EquipList, id)->Star < star && tries <= enough; ++tries)
      ASSERT_EQ(ask("GS_Equip_StarUpgrade_Req", slot), 0);
    EXPECT_EQ(findByKey(player.data.EquipList, id)->Star, star) << tries;
  }
  const long long left = owned(EResourceType::Item, blueprint);
  ASSERT_EQ(ask("GS_Smelt_EquipMeltConfirm_Req", toText(json::object{{"EquipList", {id}}})), 0);
  // Five stars return five blueprints, however many tries they took.
  EXPECT_EQ(owned(EResourceType::Item, blueprint), left + 5);
}

TEST_F(GrowthRules, ArtifactsAndTheirBondGoIntoBattle) {
  // Builds the team anew from the current data at every call, so that the sizes before and after
  // can be compared.
  const auto buffs = [this] { return makePlayerTeam(player.data).HeroList.at(0).BuffList; };
  const size_t usual = buffs().size();
  // Without the item the request must fail and leave no half-made entry behind.
  EXPECT_NE(ask("GS_Bag_ArtifactActive_Req", R"({"TemplateId": 1})"), 0);
  EXPECT_TRUE(player.data.ArtifactInfo->ArtifactList.empty());
  // The bond is asked for before each of the three artifacts, so it is refused with none, one and
  // two of them active.
  for (int id = 1; id <= 3; ++id) {
    EXPECT_EQ(ask("GS_Artifact_FateActive_Req", R"({"FateId": 1})"), ERefusal::NotReached);
    give(EResourceType::Props, 5000000 + id, 2);
    // An artifact may be named by its own number or by that of its item: 2 goes as 5000002, 1 and
    // 3 go as they are.
    EXPECT_EQ(ask("GS_Bag_ArtifactActive_Req", fillText(R"({"TemplateId": %d})", id == 2 ? 5000002 : id)), 0);
  }
  EXPECT_EQ(ask("GS_Bag_ArtifactActive_Req", R"({"TemplateId": 1})"), ERefusal::AlreadyTaken);
  EXPECT_EQ(ask("GS_Artifact_FateActive_Req", R"({"FateId": 1})"), 0);
  EXPECT_EQ(ask("GS_Artifact_FateUpgrade_Req", R"({"FateId": 1})"), ERefusal::NotReached);
  // Three artifacts and their one bond add a buff each.
  EXPECT_EQ(buffs().size(), usual + 4);

  // Its level allows one star: what is left of the items stays.
  give(EResourceType::Item, 4150401, 10);
  EXPECT_EQ(ask("GS_Artifact_StarUpgrade_Req", R"({"Id": 1, "Count": 10})"), 0);
  EXPECT_EQ(player.data.ArtifactInfo->ArtifactList.at(0).Star, 1);
  EXPECT_GE(owned(EResourceType::Item, 4150401), 3);
}

TEST_F(GrowthRules, EveryArtifactAndBondHasAnEffectThatBattlesKnow) {
  // findBuffDef returns null for a buff that has no definition; such a row would do nothing in a
  // fight.
  for (const ArtifactRow& row : mxArtifactTable.records) EXPECT_NE(findBuffDef(row.buffId), nullptr) << row.id;
  for (const ArtifactFateRow& row : mxArtifactFateTable.records) EXPECT_NE(findBuffDef(row.buffId), nullptr) << row.id;
}

TEST_F(GrowthRules, ATalismanFitsItsTroopsAndNeverFeedsOnItself) {
  HeroArms& arms = heroOf(player, 2014).HeroBaseInfo.Arms;
  // The remainder leads around the five types: type 2 gives 202 and 302, type 5 gives 502 and 102.
  // The foreign one is thus of another type than the hero's.
  const int own = arms.Type * 100 + 2, foreign = (arms.Type % 5 + 1) * 100 + 2;
  give(EResourceType::Talisman, own, 1);
  give(EResourceType::Talisman, foreign, 1);
  // The bag held no talismans before, as the size of 2 below confirms, so the order of the gifts
  // is the order in the list.
  const std::string fitting = player.data.TalismanList.at(0).UUID, other = player.data.TalismanList.at(1).UUID;
  const auto wear = [this](const std::string& uuid) {
    return ask("GS_Hero_TalismanWear_Req",
               fillText(R"({"SrcSlot": {"SlotType": %d, "UUID": "%s"}, "DstSlot": {"SlotType": %d, "HeroTid": 2014}})",
                        int(EEquipSlotType::Bag), uuid, int(EEquipSlotType::Hero)));
  };
  // The list goes into the record as it is, so callers bring the quotes and commas themselves.
  const auto feed = [&](const std::string& list) {
    return ask("GS_Talisman_LevelUpgrade_Req",
               fillText(R"({"SrcSlot": {"SlotType": %d, "UUID": "%s"}, "SelectList": [%s]})", int(EEquipSlotType::Bag),
                        fitting, list));
  };
  EXPECT_EQ(feed('"' + fitting + '"'), ERefusal::NotAllowed);
  EXPECT_EQ(feed('"' + other + "\", \"" + other + '"'), ERefusal::IllegalRequest);
  // Neither refused meal may have used up a talisman.
  EXPECT_EQ(player.data.TalismanList.size(), 2u);

  const double power = hero(2014).HeroBaseInfo.FV;
  EXPECT_EQ(wear(other), ERefusal::NotAllowed);
  EXPECT_EQ(wear(fitting), 0);
  EXPECT_GT(hero(2014).HeroBaseInfo.FV, power);
  // The one he wears has left the bag, and the foreign one remains.
  EXPECT_EQ(player.data.TalismanList.size(), 1u);
}

TEST_F(GrowthRules, ACastIsTakenOnceAndASwapLosesNothing) {
  EXPECT_EQ(ask("GS_Hero_ArmsCast_Req", R"({"TemplateId": 2014})"), 0);
  // The cast waits for the hero it was made for. Asking for another hero is refused and does not
  // spend it, as the next line shows; once confirmed, there is nothing left to confirm.
  EXPECT_EQ(ask("GS_Hero_ArmsCastConfirm_Req", R"({"TemplateId": 2002})"), ERefusal::IllegalRequest);
  EXPECT_EQ(ask("GS_Hero_ArmsCastConfirm_Req", R"({"TemplateId": 2014})"), 0);
  EXPECT_EQ(ask("GS_Hero_ArmsCastConfirm_Req", R"({"TemplateId": 2014})"), ERefusal::IllegalRequest);

  // Counts over both heroes and the bag, so a piece that only changes its place leaves the sum
  // alone.
  const auto pieces = [this] {
    return hero(2014).EquipList.size() + hero(2009).EquipList.size() + player.data.EquipList.size();
  };
  const size_t before = pieces(), inBag = player.data.EquipList.size();
  EXPECT_EQ(ask("GS_Hero_EquipSwap_Req", R"({"SrcHero": 2014, "DstHero": 2009})"), 0);
  EXPECT_EQ(pieces(), before);
  EXPECT_GT(player.data.EquipList.size(), inBag);  // a warrior's weapon is none for a strategist
}

TEST_F(GrowthRules, CommentsAndVotesAreSharedBetweenPlayers) {
  Player& reader = addPlayer("Mengde");
  const char* const comment = R"({"TemplateId": 2014, "Comment": "Never falls"})";
  EXPECT_GE(commentsFor(reader).size(), 2u);
  EXPECT_NE(askAs(reader, "GS_Intro_HeroCommentSet_Req", comment), 0);
  EXPECT_EQ(ask("GS_Intro_HeroCommentSet_Req", comment), 0);
  EXPECT_TRUE(std::ranges::any_of(
      notices, [](const World::Notice& line) { return toText(line.record).find("Never falls") != std::string::npos; }));
  EXPECT_EQ(ask("GS_Intro_HeroCommentSet_Req", comment), ERefusal::NoAttempts);

  // Returns a copy, because the list it searches ends with the call. The player must have written
  // his comment before, or there is nothing to find.
  const auto his = [&](Player& who) {
    const auto all = commentsFor(who);
    return *std::ranges::find(all, "Xuande", &IntroComment::PlayerName);
  };
  // The reader votes, but the numbers are read as the author sees them, which shows that both look
  // at one comment.
  const auto vote = [&](ELikeState state) {
    askAs(reader, "GS_Intro_HeroCommentLike_Req",
          fillText(R"({"CommentId": %d, "State": %d})", his(reader).CommentId, int(state)));
    return std::pair(his(player).Like, his(player).Dislike);
  };
  EXPECT_EQ(vote(ELikeState::Like), std::pair(1, 0));
  // The same vote again adds nothing, and the opposite one moves the vote from one count to the
  // other.
  EXPECT_EQ(vote(ELikeState::Like), std::pair(1, 0));
  EXPECT_EQ(vote(ELikeState::Dislike), std::pair(0, 1));
  EXPECT_EQ(his(reader).SelfState, ELikeState::Dislike);
  EXPECT_EQ(his(player).SelfState, ELikeState::Empty);
  // A little more than a full day, so that the attempt is free again.
  passDays(1.1);
  EXPECT_EQ(ask("GS_Intro_HeroCommentSet_Req", comment), 0);
}

TEST_F(GrowthRules, ANewRatingReplacesTheFormer) {
  const auto raters = [this](Player& who) {
    askAs(who, "GS_Intro_HeroStar_Req", R"({"TemplateId": 2014})");
    return fromJson<IntroHeroStar>(answer_.at("IntroHeroStar")).HeroIntroStar.StarNum;
  };
  Player& reader = addPlayer("Mengde");
  const int before = raters(reader);
  // A rating beyond the range is refused without using up the day's attempt, as the next request
  // shows.
  EXPECT_EQ(ask("GS_Intro_HeroStarSet_Req", R"({"TemplateId": 2014, "Star": 6})"), ERefusal::IllegalRequest);
  EXPECT_EQ(ask("GS_Intro_HeroStarSet_Req", R"({"TemplateId": 2014, "Star": 1})"), 0);
  EXPECT_EQ(ask("GS_Intro_HeroStarSet_Req", R"({"TemplateId": 2014, "Star": 5})"), ERefusal::NoAttempts);
  passDays(1.1);
  EXPECT_EQ(ask("GS_Intro_HeroStarSet_Req", R"({"TemplateId": 2014, "Star": 5})"), 0);
  // Two ratings were accepted on two days, yet the number of raters has grown by one.
  EXPECT_EQ(raters(reader), before + 1);
}
