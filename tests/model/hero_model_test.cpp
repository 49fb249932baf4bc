// The player's heroes: their order, and what can be done for them with what the player owns.
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "player.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
class HeroTest : public PlayerTest {
 protected:
  // A player of that level with one hero, and whatever else is given.
  void own(int level, std::string_view hero, const std::string& more = "") {
    // The hero text is placed inside the list's brackets, so it may hold several heroes separated
    // by commas. The rest follows as bare members, and its comma is added here only when there is
    // something to add.
    enter(R"({"RoleBaseInfo": {"RoleId": 7, "Level": )" + numText(level) + R"(}, "ForceInfo": {"LevelId": 20009},
              "BattleLayout": {"Layout": [1001]}, "HeroList": [)" +
          std::string(hero) + "]" + (more.empty() ? "" : ", ") + more + "}");
    // The formation is filled from the entered layout by this call of its own; hero 1001 thereby
    // counts as being in battle, which several marks depend on.
    g_Self->kFormation->updateServerFormation(*g_GameData->BattleLayout);
  }
  // Looked up at each call because own replaces the player's data; a pointer kept from before
  // would not belong to the new state.
  static const HeroInfo* hero() { return &g_GameData->HeroList.front(); }
  const mxHeroHandler& heroes = *g_Self->kHeroHandler;
};

std::vector<int> ids(const std::vector<const HeroInfo*>& heroes) {
  std::vector<int> ids;
  for (const HeroInfo* hero : heroes) ids.push_back(hero->key());
  return ids;
}
}  // namespace

TEST_F(HeroTest, AreListedByWhatTheyDo) {
  // 1001 and 3014 are of the highest rarity, 1012 of the second, 2103 of the first.
  enter(R"({"BattleLayout": {"Layout": [1002, 0, 1012]}, "HeroList": [
    {"HeroBaseInfo": {"TemplateId": 1012, "FV": 10}}, {"HeroBaseInfo": {"TemplateId": 1002, "FV": 10}},
    {"HeroBaseInfo": {"TemplateId": 2103, "FV": 90}}, {"HeroBaseInfo": {"TemplateId": 1001, "FV": 5}},
    {"HeroBaseInfo": {"TemplateId": 3014, "FV": 1, "FashionId": 1}},
    {"HeroBaseInfo": {"TemplateId": 4104, "FV": 99}, "FashionAwake": {"MasterId": 3014}}]})");
  g_Self->kFormation->updateServerFormation(*g_GameData->BattleLayout);
  // The layout names 1002 first, but its order is not the order of the list.
  EXPECT_THAT(ids(heroes.getWorkHeros()), ElementsAre(1012, 1002));
  // Hero 4104 serves the master 3014 and is therefore a partner, neither at work nor unused,
  // whatever its FV of 99.
  EXPECT_THAT(ids(heroes.getPartnerHeros()), ElementsAre(4104));
  // Rarity outweighs FV: 2103 goes last with 90. Within the highest rarity 3014, which has a
  // FashionId, precedes 1001 although its FV is lower.
  EXPECT_THAT(ids(heroes.getNoUseHeros()), ElementsAre(3014, 1001, 2103));
}

TEST_F(HeroTest, GrowByQualityStarsAndRarity) {
  const HeroGrow plain = heroes.getHeroGrow({.TemplateId = 1001}, 3, 1),
                 top = heroes.getHeroGrow({.TemplateId = 1001}, 8, 1);
  EXPECT_GT(plain.str, 0);
  EXPECT_GT(top.str, plain.str);
  // Growth ends at 8, so 11 gives the same value and does not run past the table.
  EXPECT_EQ(heroes.getHeroGrow({.TemplateId = 1001}, 11, 1).str, top.str);
  // An unknown hero grows by zero instead of failing.
  EXPECT_EQ(heroes.getHeroGrow({.TemplateId = 77777}, 3, 1).vit, 0);
}

// Each row can do what it says; each of its lacks alone forbids it.
TEST_F(HeroTest, CanBeRaisedOnlyWithEverythingAtHand) {
  struct Case {
    const char* name;
    // A function and not a value, because it has to be asked again after each change of the
    // player.
    std::function<bool()> can;
    int level;
    std::string hero, goods;
    std::vector<std::pair<std::string, std::string>> lacks;  // in this text, that instead
  };
  const auto& h = heroes;
  // The numbers sit close to their limits, so that one replacement tips the result. In the first
  // row the hero may rise from 19 to the player's level 20, and is refused at 20, with 1 of the
  // money, or with money of another kind.
  const Case cases[] = {
      {"level",
       [&] { return h.getHeroCanUpgrade(hero()); },
       20,
       R"({"HeroBaseInfo": {"TemplateId": 1001, "Level": 19}})",
       R"("MoneyList": [{"Id": 33, "Count": 999999}])",
       {{"\"Level\": 19", "\"Level\": 20"}, {"999999", "1"}, {"33", "34"}}},
      {"quality",
       [&] { return h.getHeroCanPhaseUp(hero()); },
       20,
       R"({"HeroBaseInfo": {"TemplateId": 1001, "Level": 9, "QualityLevel": 1}})",
       R"("MoneyList": [{"Id": 1, "Count": 999999}], "ItemList": [{"Id": 5032001, "Count": 9}])",
       {{"\"Level\": 9", "\"Level\": 7"}, {"5032001", "5032002"}, {"999999", "1"}}},
      {"star",
       [&] { return h.getHeroCanStarUp(&hero()->HeroBaseInfo); },
       20,
       R"({"HeroBaseInfo": {"TemplateId": 1001, "Star": 3, "StarLevel": 7}})",
       R"("MoneyList": [{"Id": 11, "Count": 88888}], "HeroFragList": [{"Id": 1001, "Count": 999}])",
       {{"999}]", "1}]"}, {"\"Star\": 3", "\"Star\": 8"}, {"\"Id\": 11", "\"Id\": 12"}}},
      {"skills",
       [&] { return h.getHeroCanskillUp(hero()); },
       20,
       R"({"HeroBaseInfo": {"TemplateId": 1001, "Level": 9}, "SkillList": [{"SkillId": 10010, "Level": 3}]})",
       R"("MoneyList": [{"Id": 34, "Count": 99999}])",
       {{"\"Level\": 3", "\"Level\": 10"}, {"\"Level\": 3", "\"Level\": 0"}, {"99999", "0"}}},
      {"training",
       [&] { return h.getHeroCanXiLian(hero()); },
       30,
       R"({"HeroBaseInfo": {"TemplateId": 1001, "Level": 29}, "Xiulian": {"Level": 1, "AttrList": [[1, 1, 0]]}})",
       R"("ItemList": [{"Id": 4010401, "Count": 1}])",
       {{"4010401", "4020501"}, {"[1, 1, 0]", "[1, 1, 99999]"}}},
  };
  for (const Case& c : cases) {
    own(c.level, c.hero, c.goods);
    EXPECT_TRUE(c.can()) << c.name;
    // The hero's overall mark must light up from this one possibility alone.
    EXPECT_TRUE(h.getHeroNotify(hero())) << c.name;
    for (const auto& [what, instead] : c.lacks) {
      // Starts from fresh copies, so that the lacks do not add up and each is shown to forbid the
      // step by itself.
      std::string poorer = c.hero, goods = c.goods;
      // The hero's text is searched first and the goods after it, and only the first occurrence is
      // replaced, so the wording of a lack must be specific enough to hit the right place.
      std::string& text = poorer.find(what) != poorer.npos ? poorer : goods;
      // Stops the test when a lack no longer matches its row; replace would otherwise throw for a
      // position of npos.
      ASSERT_NE(text.find(what), text.npos) << what;
      text.replace(text.find(what), what.size(), instead);
      own(c.level, poorer, goods);
      EXPECT_FALSE(c.can()) << c.name << " with " << instead;
    }
    // With everything else in hand, level 1 alone must forbid the step.
    own(1, c.hero, c.goods);
    EXPECT_FALSE(c.can()) << c.name << " before it is open";
  }
}

TEST_F(HeroTest, ShowNoMarkForAQualityThatTheirRarityCannotReach) {
  const auto at = [&](int heroTid, int quality) {
    own(80,
        R"({"HeroBaseInfo": {"TemplateId": )" + numText(heroTid) + R"(, "Level": 80, "QualityLevel": )" +
            numText(quality) + "}}",
        R"("MoneyList": [{"Id": 1, "Count": 999999999}])");
    // Gives plenty of every item in the table, so that a refusal can come from the quality limit
    // and not from a missing material.
    for (const ItemRow& item : mxItemTable.records) g_GameData.edit().ItemList.push_back({item.id, 99'999, 0});
    return heroes.getHeroCanPhaseUp(hero());
  };
  EXPECT_TRUE(at(4103, 39));
  EXPECT_FALSE(at(4103, 40));  // rarity 1 ends there
  EXPECT_TRUE(at(1001, 40));
  EXPECT_TRUE(at(1001, 50));
  // The highest rarity has its end as well, at 60, where the rarity of 4103 already stops at 40.
  EXPECT_FALSE(at(1001, 60));
}

TEST_F(HeroTest, OfTheReserveDoNotCallThePlayer) {
  // The layout holds 1001, who is not owned here, so 1002 is a hero of the reserve who could gain
  // a star.
  own(20, R"({"HeroBaseInfo": {"TemplateId": 1002, "Star": 3}})",
      R"("MoneyList": [{"Id": 11, "Count": 999}], "HeroFragList": [{"Id": 1002, "Count": 999}])");
  EXPECT_TRUE(heroes.getNoUseHeroNotify());
  EXPECT_FALSE(heroes.hasRedPoint());
  // Putting him into the formation moves the same possibility from the reserve's mark to the one
  // that calls the player.
  g_Self->kFormation->slots[1] = 1002;
  EXPECT_FALSE(heroes.getNoUseHeroNotify());
  EXPECT_TRUE(heroes.getCanStarUp());
  EXPECT_TRUE(heroes.hasRedPoint());
}

TEST_F(HeroTest, AwakenWithStarsAndAFreePlace) {
  const HeroFashionRow& form = *mxHeroFashionTable.getRecord(1);
  const std::string hero = R"({"HeroBaseInfo": {"TemplateId": 2006, "Star": 5}, "FashionAwake": {"MasterId": 0}})",
                    props = R"("PropsList": [{"Id": 6000001, "Count": 1}])";
  own(45, hero, props);
  EXPECT_TRUE(heroes.getAwakeNotify(form));
  // The stars are still there but the prop is not, and one without the other is not enough.
  own(45, hero);
  EXPECT_FALSE(heroes.getAwakeNotify(form));
  // In turn: one star too few, a master served already, this form owned already, and a second hero
  // who has a FashionId of his own.
  for (const auto& [what, instead] : std::initializer_list<std::pair<std::string, std::string>>{
           {"\"Star\": 5", "\"Star\": 4"},
           {"\"MasterId\": 0", "\"MasterId\": 3014"},
           {"\"MasterId\": 0", "\"FashionList\": [1]"},
           {"}}", "}}, {\"HeroBaseInfo\": {\"TemplateId\": 3004, \"FashionId\": 2}}"}}) {
    std::string changed = hero;
    // The search runs from the end, so that the closing braces matched are those of the whole hero
    // and the second hero follows him in the list.
    own(45, changed.replace(changed.rfind(what), what.size(), instead), props);
    EXPECT_FALSE(heroes.getAwakeNotify(form)) << instead;
  }
}

TEST_F(HeroTest, AreBoundByFateAsFarAsBothHaveRisen) {
  const HeroFateRow& fate = mxFateHeroTable.records.front();
  const auto owned = [&](int star, int partnerStar, int fateStar) {
    // Leaves the hero's outer brace open, so that the caller can add the fates to the first hero
    // before closing him.
    const auto heroOf = [](int id, int stars) {
      return R"({"HeroBaseInfo": {"TemplateId": )" + numText(id) + R"(, "Star": )" + numText(stars) + "}";
    };
    own(20, heroOf(fate.hid, star) + R"(, "FateHeroList": [{"FateId": )" + numText(fate.id) + R"(, "Star": )" +
                numText(fateStar) + "}]}, " + heroOf(fate.tid, partnerStar) + "}");
    return heroes.getHeroCanFate(hero(), fate.id);
  };
  // The bond may rise from 2 to 3 when both heroes have 3 stars. The lower of the two counts: a
  // partner with 2 stars forbids it, and 5 stars on one side are no hindrance.
  EXPECT_TRUE(owned(3, 3, 2));
  EXPECT_FALSE(owned(3, 2, 2));
  EXPECT_TRUE(owned(5, 3, 2));
}

TEST_F(HeroTest, NeedForAComposedItemWhatIsMissingOfItsParts) {
  // One of these is made of four 5032001.
  const Award wanted{EResourceType::Item, 5033001, 3};
  // The hero plays no part here, so an empty object fills his place.
  own(20, "{}", R"("ItemList": [{"Id": 5033001, "Count": 1}, {"Id": 5032001, "Count": 8}])");
  std::vector<Award> needed;
  heroes.calItemCompose(wanted, needed);
  // One of the three is held; the two missing ones take 2 x 4 = 8 parts. The result lists the held
  // piece together with the parts.
  EXPECT_THAT(needed, ElementsAre(Award{EResourceType::Item, 5033001, 1}, Award{EResourceType::Item, 5032001, 8}));
  EXPECT_TRUE(heroes.canCompose(wanted));
  own(20, "{}", R"("ItemList": [{"Id": 5033001, "Count": 1}, {"Id": 5032001, "Count": 7}])");
  // Seven parts are too few for both missing pieces but enough for a single one, which is what
  // canComposeOne asks.
  EXPECT_FALSE(heroes.canCompose(wanted));
  EXPECT_TRUE(heroes.canComposeOne(wanted));
}

TEST_F(HeroTest, AreMadeOfFragmentsTheNearestFirst) {
  own(20, R"({"HeroBaseInfo": {"TemplateId": 1001}})",
      R"("HeroFragList": [{"Id": 1001, "Count": 500}, {"Id": 77777, "Count": 500}, {"Id": 3014, "Count": 40},
                          {"Id": 4103, "Count": 4}], "MoneyList": [{"Id": 11, "Count": 0}])");
  const mxHeroFragHandler& frags = *g_Self->kHeroFragHandler;
  const std::vector<ResourceStack> tab = frags.getSortedHeroFragsByType();
  EXPECT_EQ(tab.size(), mxHeroTable.getNeedShowList().size() - 1);  // neither the owned one nor the unknown one
  EXPECT_EQ(tab[0].Id, 4103);                                       // 4 of 5
  EXPECT_EQ(tab[1].Id, 3014);                                       // 40 of 80
  // Heroes without a single fragment are listed too, with a count of 0.
  EXPECT_EQ(tab[2].Count, 0);
  EXPECT_FALSE(frags.hasRedPoint());
  // Brings the stack of 4103 to 5, the full price, so it becomes the hero whom the notice names.
  // The second, empty list is for ids to be removed, as used on the purse below.
  g_Self->kHeroFragHandler->apply({{{.Id = 4103, .Count = 5}}, {}});
  EXPECT_TRUE(frags.hasRedPoint());
  EXPECT_EQ(frags.hastHeroFragComposeNotify(), 4103);
  g_Self->kMoneyHandler->apply({{}, {11}});  // even a price of nothing needs the purse
  EXPECT_FALSE(frags.hasRedPoint());
}

TEST_F(HeroTest, RiseInTheHallOfTheirCountry) {
  // ForceInfo was already written by own; this later one is meant to take its place, so that the
  // halls are open.
  const std::string souls =
      R"("HeroSoulInfo": {"HallList": [{"Country": 1, "HeroList": [{"TemplateId": 1001, "Level": 1}]}]},
          "ForceInfo": {"LevelId": 360009})";
  const std::string frags =
      R"(, "HeroFragList": [{"Id": 1001, "Count": 9999}], "MoneyList": [{"Id": 38, "Count": 99999}])";
  own(80, R"({"HeroBaseInfo": {"TemplateId": 1001, "Star": 8}}, {"HeroBaseInfo": {"TemplateId": 1002}})",
      souls + frags);
  const mxHeroSoulHandler& halls = *g_Self->kHeroSoulHandler;
  EXPECT_TRUE(halls.hasCountryRedPoint(1));
  EXPECT_TRUE(halls.hasCountryNewByCountry(1));  // the other hero is not activated
  EXPECT_FALSE(halls.hasCountryRedPoint(2));
  EXPECT_TRUE(halls.hasRedPoint());
  // Without the second hero there is nobody new to activate, and without fragments and money the
  // first cannot rise, so both marks go out.
  own(80, R"({"HeroBaseInfo": {"TemplateId": 1001, "Star": 8}})", souls);
  EXPECT_FALSE(halls.hasCountryRedPoint(1));
  EXPECT_FALSE(halls.hasCountryNewByCountry(1));
}

TEST_F(HeroTest, KeepTheirPagesApart) {
  mxIntroHandler& intro = *g_Self->kIntroHandler;
  intro.ask(1001);
  intro.updateSelfComment(parsed(R"({"CommentId": 1, "Comment": "mine"})"));
  // The player's own comment arrives twice, by itself and in the list, but must count once.
  intro.updateCommentList(parsed(R"([{"CommentId": 1, "Like": 1, "Comment": "mine"}])"));
  // A detail without a TemplateId is matched by its CommentId and merged: Like changes to 2 while
  // the text stays.
  intro.updateCommentDetail(parsed(R"({"CommentId": 1, "Like": 2})"));
  intro.updateCommentDetail(parsed(R"({"CommentId": 2, "TemplateId": 1001})"));
  intro.updateCommentDetail(parsed(R"({"CommentId": 3, "TemplateId": 1002})"));  // a vote in the chat
  // An empty answer must not wipe the comments already collected.
  intro.updateCommentList(Json());
  // Asking for the same hero again keeps his page: comment 1 and the added comment 2, but not
  // comment 3, which belongs to 1002. Asking for another hero clears it.
  intro.ask(1001);
  EXPECT_EQ(intro.CommentList->size(), 2u);
  EXPECT_EQ(intro.getCommentDetail(1)->Like, 2);
  EXPECT_EQ(intro.getCommentDetail(1)->Comment, "mine");
  intro.ask(1002);
  EXPECT_FALSE(intro.CommentList);
}
