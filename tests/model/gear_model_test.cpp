// Equipment, gems, inscriptions, talismans and artifacts of the player.
#include "engine/lists.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/talisman_tables.h"
#include "player.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
// A weapon for strength and vitality of the given quality; the last one serves intelligence.
constexpr int greenSword = 1020101, blueSword = 1030101, purpleSword = 1040101, purpleFan = 1040104;

class GearTest : public PlayerTest {
 protected:
  // The goods are spliced in as bare JSON members after a comma, so they must not be empty and
  // must not start with a comma of their own.
  static void own(std::string_view goods) {
    enter(R"({"RoleBaseInfo": {"RoleId": 7, "Level": 60}, "ForceInfo": {"LevelId": 20009}, )" + std::string(goods) +
          "}");
  }
  // These references are bound when the fixture is built, before own runs, so entering a player
  // has to fill the existing handlers and not replace them.
  const mxEquipHandler& equips = *g_Self->kEquipHandler;
  const mxGemHandler& gems = *g_Self->kGemHandler;
};

// An entry without a piece stands for fragments, and then frag is read instead, so one of the two
// pointers must be set.
std::vector<std::string> ids(const std::vector<EquipEntry>& entries) {
  std::vector<std::string> ids;
  for (const EquipEntry& entry : entries) ids.push_back(entry.equip ? entry.equip->EquipId : numText(entry.frag->Id));
  return ids;
}
}  // namespace

TEST_F(GearTest, IsListedWornPiecesFirst) {
  own(R"("HeroList": [
      {"HeroBaseInfo": {"TemplateId": 1012, "FV": 1}, "EquipList": [{"EquipType": 1, "Equip": {"EquipId": "a", "TemplateId": 1020101}}]},
      {"HeroBaseInfo": {"TemplateId": 1001, "FV": 9}, "EquipList": [{"EquipType": 2, "Equip": {"EquipId": "b", "TemplateId": 1020201}},
                                                                  {"EquipType": 1, "Equip": {"EquipId": "c", "TemplateId": 1020101}}]}],
    "EquipList": [{"EquipId": "d", "TemplateId": 1020101, "FV": 1}, {"EquipId": "e", "TemplateId": 1040101},
                  {"EquipId": "f", "TemplateId": 1020101, "FV": 2}, {"EquipId": "g", "TemplateId": 5}])");
  // The pieces of hero 1001 (FV 9) come before the one of hero 1012 (FV 1), although the data
  // names 1012 first. In the bag the purple e leads, f (FV 2) precedes d (FV 1), and g, whose
  // template is unknown, goes last.
  EXPECT_THAT(ids(equips.getBagEquipList(1)), ElementsAre("b", "c", "a", "e", "f", "d", "g"));
  // The argument is a tab of the list and not an EquipType: tab 2 keeps the weapons, so b, worn in
  // slot 2, drops out together with the unknown g.
  EXPECT_THAT(ids(equips.getBagEquipList(2)), ElementsAre("c", "a", "e", "f", "d"));
  EXPECT_EQ(equips.getEquipById("b").heroTid, 1001);
  EXPECT_EQ(equips.getEquipById("d").heroTid, 0);
  EXPECT_EQ(equips.getEquipById("z").equip, nullptr);
}

// Two blue fragments are the whole stock, so fragments count as held and the offer reaches one
// quality further, to purple.
TEST_F(GearTest, IsOfferedUpToOneQualityAboveTheBestHeld) {
  own(R"("EquipFragList": [{"Id": 1030101, "Count": 2}])");
  const auto offered = equips.getNeedShowEquipList(EEquipType::Weapon, EHeroType::STR);
  // An ASSERT, since the indexing below would run past the end of a shorter list.
  ASSERT_GE(offered.size(), 3u);
  EXPECT_EQ(offered[0]->id, blueSword);  // begun already
  EXPECT_EQ(offered[1]->id, greenSword);
  EXPECT_EQ(offered.back()->quality, EQuality::Purple);
}

TEST_F(GearTest, TalismansStopAtTheirQualityAndAtThePlayersLevel) {
  own(R"("TalismanList": [{"TemplateId": 102, "Level": 1}])");
  // The list is read anew at each call, so the second call sees the lowered player level. A
  // billion points are more than the talisman can use, which leaves the caps to decide.
  const auto top = [] {
    return g_Self->kTalismanHandler->calUpgradeExp(g_GameData->TalismanList[0], 1'000'000'000).level;
  };
  // The player is level 60, so the stop at 30 comes from the talisman itself; at player level 15
  // the lower of the two caps wins.
  EXPECT_EQ(top(), 30);
  g_GameData.edit().RoleBaseInfo.edit().Level = 15;
  EXPECT_EQ(top(), 15);
}

// Dresses hero 1001 in one weapon, puts another in the bag, and asks whether the one in the bag is
// worth changing to.
TEST_F(GearTest, IsBetterWithItsQualityOrForItsHero) {
  const auto better = [&](int worn, int wornQuality, int inBag, int bagQuality) {
    own(R"("HeroList": [{"HeroBaseInfo": {"TemplateId": 1001}, "EquipList": [{"EquipType": 1, "Equip": {"TemplateId": )" +
        numText(worn) + R"(, "Quality": )" + numText(wornQuality) +
        R"(}}]}], "EquipList": [{"EquipId": "x", "TemplateId": )" + numText(inBag) + R"(, "Quality": )" +
        numText(bagQuality) + "}]");
    return g_Self->kHeroHandler->hasBestEquipCanChange(&g_GameData->HeroList.front(), EEquipType::Weapon);
  };
  EXPECT_TRUE(better(greenSword, 2, blueSword, 3));
  EXPECT_FALSE(better(blueSword, 3, greenSword, 2));
  EXPECT_FALSE(better(blueSword, 3, purpleFan, 4));  // nothing for a man of strength
  const auto& records = mxEquipTable.records;
  // The weapon tied to hero 1001 is looked up and not written down, so the test follows the table
  // when its rows change.
  const auto ofFate = std::ranges::find_if(
      records, [](const EquipRow& row) { return row.type == EEquipType::Weapon && contains(row.fateHero, 1001); });
  ASSERT_NE(ofFate, records.end());
  // Both weapons have quality 4, so the tie to the hero is all that can decide. Should the weapon
  // found be purpleSword itself, the next id is worn instead, to keep the two different.
  EXPECT_TRUE(better(ofFate->id == purpleSword ? purpleSword + 1 : purpleSword, 4, ofFate->id, 4));
  // A weapon is not better than its equal, otherwise the mark would never go out after a change.
  EXPECT_FALSE(better(ofFate->id, 4, ofFate->id, 4));
}

TEST_F(GearTest, RisesToThePlayersLevel) {
  const auto can = [&](int level, int gold) {
    own(R"("MoneyList": [{"Id": 1, "Count": )" + numText(gold) + "}]");
    // The sword is not in the bag: the check takes the piece from its argument, and the money and
    // the player's level from the entered state.
    const EquipInfo sword{.EquipId = "x", .TemplateId = greenSword, .Level = level};
    return equips.getEquipCanUpgrade(&sword);
  };
  // From 59 one step is left below the player's level 60. At 60 no amount of gold helps, and at 59
  // a single coin is too little.
  EXPECT_TRUE(can(59, 9'999'999));
  EXPECT_FALSE(can(59, 1));
  EXPECT_FALSE(can(60, 9'999'999));
  EXPECT_FALSE(equips.getEquipCanUpgrade(nullptr));
}

TEST_F(GearTest, TakesGems) {
  // Of shape 1 that add to physical attack: 3012101, of the next level 3022101, then 3033101.
  const auto can = [&](const char* holes, int gem, int gemCount, int holeMoney) {
    // Money 36 pays for opening a hole, and the gems form a single stack, so a row can lack one
    // without the other.
    own(R"("MoneyList": [{"Id": 36, "Count": )" + numText(holeMoney) + R"(}], "GemList": [{"Id": )" + numText(gem) +
        R"(, "Count": )" + numText(gemCount) + "}]");
    EquipInfo sword{.EquipId = "x", .TemplateId = purpleSword, .Quality = 4, .Level = 45};
    sword.GemList = fromJson<std::vector<GemHole>>(parsed(holes));
    return std::pair(equips.getEquipCanEnchant(&sword), equips.getGemCanUp(&sword));
  };
  using Can = std::pair<bool, bool>;  // a better gem or hole; the gem itself
  const char *empty = R"([{"Shape": 1}, {"Shape": 2}])", *filled = R"([{"Shape": 1, "GemTid": 3012101}, {"Shape": 2}])";
  EXPECT_EQ(can(empty, 3012101, 1, 0), Can(true, false));
  // Gem 77 fits neither empty hole, so free holes alone raise no mark.
  EXPECT_EQ(can(empty, 77, 1, 0), Can(false, false));
  EXPECT_EQ(can(empty, 77, 1, 10), Can(true, false));  // the third hole opens at level 45
  // The gem in the hole counts towards the five that make the next level: 1 + 3 is one short,
  // while 1 + 4 in the row below is enough.
  EXPECT_EQ(can(filled, 3012101, 3, 0), Can(false, false));
  EXPECT_EQ(can(filled, 3012101, 4, 0), Can(false, true));
  EXPECT_EQ(can(filled, 3022101, 1, 0), Can(true, false));  // one of the next level
}

TEST_F(GearTest, GemsAreMadeOfFiveEach) {
  const auto can = [&](int twos, int threes, int level, int count) {
    own(R"("GemList": [{"Id": 3022101, "Count": )" + numText(twos) + R"(}, {"Id": 3033101, "Count": )" +
        numText(threes) + "}]");
    return gems.previewRed(level, 1, count);
  };
  // Two of the four level 3 gems are held; the other two take 2 x 5 = 10 gems of level 2, so with
  // 9 the next line fails.
  EXPECT_TRUE(can(10, 2, 3, 4));
  EXPECT_FALSE(can(9, 2, 3, 4));
  // Level 1 has no lower gem to be made from, so only gems already held could serve.
  EXPECT_FALSE(can(0, 0, 1, 1));
  EXPECT_FALSE(can(999999, 999999, 5, 1));  // the highest level of this version
}

TEST_F(GearTest, GemsServeTheHeroesWhoAttackThatWay) {
  own(R"("GemList": [{"Id": 3012101, "Count": 1}, {"Id": 3022101, "Count": 1}])");
  const EquipInfo sword{.EquipId = "x", .TemplateId = purpleSword}, fan{.EquipId = "y", .TemplateId = purpleFan};
  ASSERT_EQ(gems.getGemsAtType(1, &sword).size(), 2u);
  // The gem of the higher level comes first, against the order of the data.
  EXPECT_EQ(gems.getGemsAtType(1, &sword)[0]->Id, 3022101);
  // The fan serves intelligence, and these gems add to physical attack, so none is offered.
  // Without a piece, as in the next line, this filter falls away and both are listed.
  EXPECT_THAT(gems.getGemsAtType(1, &fan), IsEmpty());
  EXPECT_EQ(gems.getGemsAtType(1, nullptr).size(), 2u);
  EXPECT_THAT(gems.getGemsAtType(2, &sword), IsEmpty());
}

// The result is the number of neighbouring pairs with equal shapes, where the fifth hole is also a
// neighbour of the first.
TEST_F(GearTest, CountsNeighboursOfOneShapeInTheRing) {
  const auto same = [](std::initializer_list<int> shapes) {
    std::vector<GemHole> holes;
    for (const int shape : shapes) holes.push_back({0, shape, 0});
    return mxEquipHandler::isAddition(holes);
  };
  EXPECT_EQ(same({1, 1, 1, 1, 1}), 5);
  // Four holes do not close the ring, which leaves the three pairs 1-2, 2-3 and 3-4.
  EXPECT_EQ(same({1, 1, 1, 1}), 3);
  // The pairs are 1-1, 2-2 and, around the end, the last 1 with the first.
  EXPECT_EQ(same({1, 1, 2, 2, 1}), 3);
  EXPECT_EQ(same({}), 0);
}

// A mark needs enough fragments (20 for the purple sword, 19 are too few), a piece that is not
// owned yet, and a good enough quality: 500 green fragments do not call. An unknown template stays
// quiet too.
TEST_F(GearTest, FragmentsOfAGoodPieceThatIsMissingWait) {
  const auto waits = [&](int equipTid, int frags, const char* bag) {
    own(R"("EquipFragList": [{"Id": )" + numText(equipTid) + R"(, "Count": )" + numText(frags) +
        R"(}], "EquipList": [)" + bag + "]");
    return g_Self->kEquipFragHandler->hasRedPoint();
  };
  EXPECT_TRUE(waits(purpleSword, 20, ""));
  EXPECT_FALSE(waits(purpleSword, 19, ""));
  EXPECT_FALSE(waits(purpleSword, 20, R"({"EquipId": "x", "TemplateId": 1040101})"));
  EXPECT_FALSE(waits(greenSword, 500, ""));
  EXPECT_FALSE(waits(77, 500, ""));
}

TEST_F(GearTest, InscriptionsAreListedByQualitySuitAndLevel) {
  // The first digit of a template is its quality, the second and third its suit, the last its slot.
  own(R"("HeroList": [{"HeroBaseInfo": {"TemplateId": 1001}, "MowenList": [{"MowenType": 1, "Mowen": {"MowenId": "w", "TemplateId": 4011}}]}],
    "MowenList": [{"MowenId": "a", "TemplateId": 4011, "Level": 2}, {"MowenId": "b", "TemplateId": 4011, "Level": 5},
                  {"MowenId": "c", "TemplateId": 4012, "Level": 9}, {"MowenId": "d", "TemplateId": 7, "Level": 9}],
    "MoneyList": [{"Id": 37, "Count": 999999}])");
  const mxMowenHandler& mowens = *g_Self->kMowenHandler;
  const auto list = [&](const MowenFilter& filter, int except = 0) {
    std::string ids;
    for (const MowenInfo* mowen : mowens.getBagMowenList(filter, except)) ids += mowen->MowenId;
    return ids;
  };
  // The first set of the filter picks the slot, so 4012, which ends in 2, is left out despite its
  // level 9. The worn w leads, then b (level 5) before a (level 2).
  EXPECT_EQ(list({{1}, {}, 0}), "wba");
  // The second argument leaves out what that hero wears, so w disappears.
  EXPECT_EQ(list({{1}, {}, 0}, 1001), "ba");
  // The 7 is matched against a part of the template's row, not its id, so inscription d with
  // template 7 does not turn up.
  EXPECT_EQ(list({{}, {7}, 0}), "");
  EXPECT_EQ(mowens.getMowenById("w").heroTid, 1001);
  // The index is the suit: 4011 has 01 as its second and third digits, and one such piece is worn.
  EXPECT_EQ(mxMowenHandler::caclHeroMowenSuit(g_GameData->HeroList.front())[1], 1);
  EXPECT_TRUE(mowens.getMowenCanUpgrade(mowens.find("a")));
  // The money entered above would pay for more, so at level 99 it is the level that forbids the
  // upgrade.
  const MowenInfo top{.MowenId = "t", .TemplateId = 4011, .Level = 99};
  EXPECT_FALSE(mowens.getMowenCanUpgrade(&top));
}

TEST_F(GearTest, ArtifactsGrowByLevelAndStar) {
  own(R"("ArtifactInfo": {"ArtifactList": [{"Id": 1, "Level": 3, "Star": 2}]})");
  const qnArtifactHandler& artifacts = *g_Self->kArtifactHandler;
  const auto attrs = artifacts.getArtifactAttr(1);
  // The result is empty for an unknown artifact, as 999 shows below, so it has to be tested before
  // it is dereferenced.
  ASSERT_TRUE(attrs);
  EXPECT_NEAR(attrs->now[0], 168, 1e-9);
  EXPECT_NEAR(attrs->next[0], 180, 1e-9);
  EXPECT_FALSE(artifacts.getArtifactAttr(999));
  EXPECT_FALSE(artifacts.hasRedPoint());  // not in this version
}

TEST_F(GearTest, PreviewedValuesCarryNoNoiseThatRoundingUpWouldShow) {
  EquipInfo armor;
  armor.TemplateId = 1020201;  // 100 HP; two stars add a tenth
  // In binary floating point 100 * 1.1 comes out slightly above 110, and ceil would turn that into
  // 111. The value must therefore arrive already freed of the noise.
  EXPECT_EQ(std::ceil(equips.calEquipMainList(armor, 1, 2).at(0).value), 110);
}
