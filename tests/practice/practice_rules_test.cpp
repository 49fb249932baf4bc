// What the practice server lets a player do with his heroes and goods. The client's own checks say the same beforehand,
// and its model holds the same afterwards.
#include "engine/random.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/goods/money_tables.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/trade/vip_tables.h"
#include "practice/hero_value.h"
#include "rules.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
// Sends named requests to the practice server through ask, where 0 means granted and any other
// value is the refusal's code, and then checks what became of the player. Two sides are read:
// player.data is the server's record, while g_Self and g_GameData are the client's model, used
// where a mark or a check of the client must agree. The last reply stays in answer_ until the next
// ask. Some tests write into player.data directly to reach a state quickly; where the client's
// model has to know of it, learn(player.commit()) or enterAnew() follows.
class RulesTest : public NewPlayerRules {
 protected:
  // Hero 2105 is there from the start, as the tests use him without giving him; 2103 is added as a
  // second hero to exchange and line up with. enterAnew comes last so that the client enters with
  // all of this in place.
  RulesTest() {
    player.data.RoleBaseInfo.edit().Level = 40;
    player.data.ForceInfo.edit().LevelId = 360001;  // where everything is open
    player.give({{EResourceType::Hero, 2103, 1}});
    enterAnew();
  }
};
}  // namespace

// Hero 2105 starts at level 1, so ten levels make 11, paid from what a new player owns.
TEST_F(RulesTest, HeroesRiseAsFarAsAllowedAndPaid) {
  const double before = player.data.RoleBaseInfo->FV;
  EXPECT_EQ(ask("GS_Hero_LevelUpgrade_Req", R"({"TemplateId": 2105, "Count": 10})"), 0);
  EXPECT_EQ(hero(2105).HeroBaseInfo.Level, 11);
  EXPECT_GT(player.data.RoleBaseInfo->FV, before);
  // With plenty of HeroExp it is the level that stops him, not the price. From 11 only 29 levels
  // are left up to the player's own 40, so a Count of 99 is cut short and still granted. The
  // refusal comes when not one level can be gained.
  give(EResourceType::Money, EMoneyType::HeroExp, 9'999'999);
  EXPECT_EQ(ask("GS_Hero_LevelUpgrade_Req", R"({"TemplateId": 2105, "Count": 99})"), 0);
  EXPECT_EQ(hero(2105).HeroBaseInfo.Level, 40);
  EXPECT_EQ(ask("GS_Hero_LevelUpgrade_Req", R"({"TemplateId": 2105})"), ERefusal::LevelTooLow);
  EXPECT_EQ(ask("GS_Hero_LevelUpgrade_Req", R"({"TemplateId": 1001})"), ERefusal::NoSuchHero);
  EXPECT_EQ(ask("GS_Hero_LevelUpgrade_Req", R"({"TemplateId": 2103, "Count": -5})"), ERefusal::IllegalRequest);
}

// Whatever lights a mark at the client, the server grants, and with the mark gone it refuses.
TEST_F(RulesTest, GrantWhatTheClientMarks) {
  give(EResourceType::Money, EMoneyType::HeroExp, 500'000);
  // From 1, 39 levels bring him to 40, the player's level. A failure here ends the test, since the
  // marks below would then be judged on a different hero.
  ASSERT_EQ(ask("GS_Hero_LevelUpgrade_Req", R"({"TemplateId": 2105, "Count": 39})"), 0);
  for (const int item : {5032001, 5032002, 5032003, 5033001, 5033002}) give(EResourceType::Item, item, 7);
  give(EResourceType::Item, 4010401, 50);
  give(EResourceType::HeroFrag, 2105, 60);
  give(EResourceType::Money, EMoneyType::HeroSoul, 100);
  give(EResourceType::Money, EMoneyType::SkillExp, 300);
  // Pairs the number by which the client asks for a mark with the request that the mark stands
  // for.
  struct Case {
    int kind;
    const char* request;
  };
  for (const Case& c : {Case{1, "GS_Hero_QualityUpgrade_Req"},
                        {2, "GS_Hero_StarUpgrade_Req"},
                        {4, "GS_Hero_SkillFastUpgrade_Req"},
                        {5, "GS_Hero_XiulianUpgrade_Req"}}) {
    // The hero is looked up again on every call, so the mark is judged on him as the last answer
    // left him.
    const auto marked = [&] {
      return g_Self->kHeroHandler->getHeroGrowNotify(g_Self->kHeroHandler->find(2105), c.kind);
    };
    // Without this, a mark that never lights would skip the loop below and leave the granting
    // untested.
    EXPECT_TRUE(marked()) << c.request;
    int granted = 0;
    // The bound of 500 ends the test even if a mark never goes out. A refusal while the mark is
    // lit stops at once and tells how many were granted before.
    while (marked() && granted < 500) {
      ASSERT_EQ(ask(c.request, R"({"TemplateId": 2105})"), 0) << c.request << " after " << granted;
      ++granted;
    }
    EXPECT_NE(ask(c.request, R"({"TemplateId": 2105})"), 0) << c.request;
  }
}

// Five fragments make hero 4103 with one star. Asking again is illegal because he is owned by now,
// while 1001, neither owned nor paid for, fails for lack of materials.
TEST_F(RulesTest, HeroesAreMadeOfFragments) {
  give(EResourceType::HeroFrag, 4103, 5);
  EXPECT_TRUE(g_Self->kHeroFragHandler->hasRedPoint());
  EXPECT_EQ(ask("GS_Hero_Compose_Req", R"({"TemplateId": 4103})"), 0);
  EXPECT_EQ(hero(4103).HeroBaseInfo.Star, 1);
  EXPECT_EQ(ask("GS_Hero_Compose_Req", R"({"TemplateId": 4103})"), ERefusal::IllegalRequest);
  EXPECT_EQ(ask("GS_Hero_Compose_Req", R"({"TemplateId": 1001})"), ERefusal::NoMaterials);
  EXPECT_EQ(ask("GS_Hero_Compose_Req", R"({"TemplateId": 401})"), ERefusal::IllegalRequest);  // no hero at all
}

TEST_F(RulesTest, HeroesAwakenWithPartnersAndRiseInTheirHall) {
  // The requests below write fashion 1 as plain text, so the test counts on the first row being
  // that one; hero and price are taken from the row.
  const HeroFashionRow& form = mxHeroFashionTable.records.front();
  const int partners[] = {1001, 2101, 1002};  // one of each type
  give(EResourceType::Hero, form.heroTid, 1);
  for (const int partner : partners) give(EResourceType::Hero, partner, 1);
  // Left without its closing brace, so that a request can add fields or just close it. The name
  // hides the fixture's hero(), which is why this->hero is written below.
  const std::string hero = R"({"TemplateId": )" + numText(form.heroTid);
  const std::string awake = R"({"FashionId": 1, "FollowList": [1001, 2101, 1002]})";
  EXPECT_EQ(ask("GS_Hero_FashionAwake_Req", R"({"FashionId": 4, "FollowList": [1001, 2101, 1002]})"),
            ERefusal::IllegalRequest);                                      // of a later release
  EXPECT_EQ(ask("GS_Hero_FashionAwake_Req", awake), ERefusal::NotReached);  // too few stars
  // Stars are set by hand instead of being earned, then handed on so that the client's
  // getAwakeNotify sees them as well. With five stars the refusal moves from NotReached to
  // NoMaterials, which shows that stars are judged before the price.
  std::ranges::find(player.data.HeroList, form.heroTid, &HeroInfo::key)->HeroBaseInfo.Star = 5;
  learn(player.commit());
  EXPECT_EQ(ask("GS_Hero_FashionAwake_Req", awake), ERefusal::NoMaterials);
  give(form.costList[0].type, form.costList[0].id, form.costList[0].count);
  EXPECT_TRUE(g_Self->kHeroHandler->getAwakeNotify(form));
  // His value is taken before the partners join, for comparison after the awakening.
  const double alone = this->hero(form.heroTid).HeroBaseInfo.FV;
  EXPECT_EQ(ask("GS_Hero_FashionAwake_Req", awake), 0);
  EXPECT_FALSE(g_Self->kHeroHandler->getAwakeNotify(form));
  EXPECT_GT(this->hero(form.heroTid).HeroBaseInfo.FV, alone);
  EXPECT_TRUE(g_Self->kHeroHandler->isPartner(1001));
  // 2101 is already among the three who follow, and asking for him once more is not allowed.
  EXPECT_EQ(ask("GS_Hero_FashionReplace_Req", hero + R"(, "Index": 1, "Follow": 2101})"), ERefusal::NotAllowed);
  EXPECT_EQ(ask("GS_Hero_FashionReset_Req", hero + "}"), ERefusal::NoDiamonds);
  give(EResourceType::Money, EMoneyType::Diamond, 500);
  // The reset is paid in diamonds and sets the partners free again, as 1001 shows.
  EXPECT_EQ(ask("GS_Hero_FashionReset_Req", hero + "}"), 0);
  EXPECT_FALSE(g_Self->kHeroHandler->isPartner(1001));

  EXPECT_EQ(ask("GS_HeroSoul_Activate_Req", R"({"TemplateId": 1001})"), 0);
  EXPECT_EQ(ask("GS_HeroSoul_LevelUpgrade_Req", R"({"TemplateId": 1001})"), ERefusal::TooPoor);
  give(EResourceType::Money, EMoneyType::HeroHall, 100);
  // Hero 1001 is the one raised in the hall, but 2101 is measured: the gain has to reach heroes
  // who were not named in the request.
  const double lone = this->hero(2101).HeroBaseInfo.FV;
  EXPECT_EQ(ask("GS_HeroSoul_LevelUpgrade_Req", R"({"TemplateId": 1001})"), 0);
  EXPECT_GT(this->hero(2101).HeroBaseInfo.FV, lone);  // for everybody's good
}

TEST_F(RulesTest, EquipmentChangesHands) {
  give(EResourceType::Equip, 1020101, 1);
  give(EResourceType::Equip, 1030101, 1);
  // Of the two weapons he takes 1030101, so 1020101 stays behind as the only piece in the bag. The
  // next steps rely on that when they read the front of EquipList.
  EXPECT_EQ(ask("GS_Hero_EquipTakeon_Req", R"({"TemplateId": 2105})"), 0);
  // Gives 0 for an empty hand, and fetches the hero anew each time because the requests in between
  // change what he wears.
  const auto weapon = [&](int id) {
    const EquipInfo* worn = mxHeroHandler::wornEquip(hero(id), EEquipType::Weapon);
    return worn ? worn->TemplateId : 0;
  };
  EXPECT_EQ(weapon(2105), 1030101);
  // A copy, not a reference: the piece leaves EquipList as soon as it is worn.
  const std::string first = player.data.EquipList.front().EquipId;
  // SlotType 1 is a place on a hero and 2 a piece in the bag. The text ends in two braces, closing
  // both the slot and the whole request, so it must come last.
  const std::string toOther = R"("DstSlot": {"SlotType": 1, "HeroTid": 2103}})";
  EXPECT_EQ(ask("GS_Hero_EquipWear_Req", R"({"SrcSlot": {"SlotType": 2, "EquipId": ")" + first + "\"}, " + toOther), 0);
  EXPECT_EQ(weapon(2103), 1020101);
  // From one hero to the other: they exchange.
  const std::string second = mxHeroHandler::wornEquip(hero(2105), EEquipType::Weapon)->EquipId;
  EXPECT_EQ(ask("GS_Hero_EquipWear_Req",
                R"({"SrcSlot": {"SlotType": 1, "HeroTid": 2105, "EquipId": ")" + second + "\"}, " + toOther),
            0);
  EXPECT_EQ(weapon(2103), 1030101);
  EXPECT_EQ(weapon(2105), 1020101);
  // An exchange between two heroes passes nothing through the bag; both pieces are still worn.
  EXPECT_THAT(player.data.EquipList, IsEmpty());
  // Raises the worn weapon, so that its level can be looked for once it is back in the bag.
  EXPECT_EQ(ask("GS_Hero_EquipUpgrade_Req", R"({"TemplateId": 2105})"), 0);
  EXPECT_EQ(ask("GS_Hero_EquipTakeoff_Req", R"({"TemplateId": 2105})"), 0);
  // He wears nothing now, so even the request granted a moment ago finds nothing to change.
  for (const char* request : {"GS_Hero_EquipTakeoff_Req", "GS_Hero_EquipGemSet_Req", "GS_Hero_EquipGemRemove_Req",
                              "GS_Hero_MowenTakeoff_Req"})
    EXPECT_EQ(ask(request, R"({"TemplateId": 2105})"), ERefusal::NothingToChange) << request;
  // The level belongs to the piece and comes off with it.
  EXPECT_GT(player.data.EquipList.front().Level, 1);
  EXPECT_EQ(ask("GS_Hero_EquipWear_Req", R"({"SrcSlot": {"SlotType": 2, "EquipId": "none"}, )" + toOther),
            ERefusal::IllegalRequest);
}

TEST_F(RulesTest, GemsGoIntoHolesAndBecomeBetterGems) {
  give(EResourceType::Equip, 1040101, 1);
  give(EResourceType::Money, EMoneyType::EquipHole, 100);
  // Left open like the hero's text above: "}" closes it, or Index and gems are added first.
  const std::string slot =
      R"({"SrcSlot": {"SlotType": 2, "EquipId": ")" + player.data.EquipList.front().EquipId + "\"}";
  EXPECT_EQ(ask("GS_Equip_HoleOpen_Req", slot + "}"), ERefusal::LevelTooLow);
  // Level 40 is written straight into the server's record, since the upgrade itself is not the
  // matter here. The same request that was refused for its level is then granted.
  player.data.EquipList.front().Level = 40;
  EXPECT_EQ(ask("GS_Equip_HoleOpen_Req", slot + "}"), 0);
  // The shape is set by hand so that gem 3012101 fits, whatever shape the hole was opened with.
  player.data.EquipList.front().GemList.front().Shape = 1;
  // Ten gems: one goes into the hole, which leaves nine. Four more join it there to make 3022101,
  // five gems for one, and the last five are what the calculation lists below.
  give(EResourceType::Gem, 3012101, 10);
  EXPECT_EQ(ask("GS_Equip_GemSet_Req", slot + R"(, "Index": 1, "GemTid": 3012101})"), 0);
  EXPECT_TRUE(g_Self->kEquipHandler->getGemCanUp(&g_GameData->EquipList.front()));
  EXPECT_EQ(ask("GS_Equip_GemCompose_Req", slot + R"(, "Index": 1, "GemList": [3012101, 3012101, 3012101, 3012101]})"),
            0);
  EXPECT_EQ(player.data.EquipList.front().GemList.front().GemTid, 3022101);
  EXPECT_EQ(ask("GS_Bag_GemComposeCalc_Req", R"({"Level": 2, "Shape": 1})"), 0);
  EXPECT_EQ(toText(answer_["AwardList"]), R"([{"Type":6,"Id":3012101,"Count":5}])");
  // Five are in the bag, so four are not too many to pay but the wrong number for a gem. After the
  // five are used, the same request is right in form and fails for materials.
  EXPECT_EQ(ask("GS_Bag_GemCompose_Req", R"({"GemList": [[3012101, 4]]})"), ERefusal::IllegalRequest);
  EXPECT_EQ(ask("GS_Bag_GemCompose_Req", R"({"GemList": [[3012101, 5]]})"), 0);
  EXPECT_EQ(ask("GS_Bag_GemCompose_Req", R"({"GemList": [[3012101, 5]]})"), ERefusal::NoMaterials);
  // Just one, as the other 3022101 sits in the hole and does not count as being in the bag.
  EXPECT_EQ(player.count({EResourceType::Gem, 3022101, 0}), 1);
  // One that serves others may be chosen, too.
  give(EResourceType::Gem, 3012102, 1);
  EXPECT_EQ(ask("GS_Equip_GemSet_Req", slot + R"(, "Index": 1, "GemTid": 3012102})"), 0);
}

TEST_F(RulesTest, AGemLeavesItsHoleOnlyWhenTheShapeChanges) {
  // New shapes are drawn at random. The fixed seed makes the draw repeat, and it has to leave at
  // least one shape as it was for the last check to hold.
  commonRandom().seed(7);
  give(EResourceType::Equip, 1040101, 1);
  give(EResourceType::Money, EMoneyType::EquipHole, 100);
  EquipInfo& weapon = player.data.EquipList.front();
  const std::string request = R"({"SrcSlot": {"SlotType": 2, "EquipId": ")" + weapon.EquipId + "\"}}";
  weapon.Level = 40;
  // One hole for each shape from 1 to 5, filled with the first gem of that shape in the table. All
  // five gems differ, so each can be counted in the bag on its own.
  for (int shape = 1; shape <= 5; ++shape)
    weapon.GemList.push_back({shape, shape, std::ranges::find(mxGemTable.records, shape, &GemRow::gemShape)->id});
  // A copy, since the refresh changes the list itself.
  const std::vector<GemHole> before = weapon.GemList;
  enterAnew();
  EXPECT_EQ(ask("GS_Equip_HoleRefresh_Req", request), 0);
  int kept = 0;
  for (size_t i = 0; i < before.size(); ++i) {
    const GemHole& hole = player.data.EquipList.front().GemList[i];
    const bool fits = hole.Shape == before[i].Shape;
    EXPECT_EQ(hole.GemTid, fits ? before[i].GemTid : 0);
    // The bool counts as 0 or 1: a gem whose hole changed shape is in the bag exactly once, and
    // one that stayed is not there at all.
    EXPECT_EQ(player.count({EResourceType::Gem, before[i].GemTid}), !fits);
    kept += fits;
  }
  // If no shape had stayed, the half of the rule about gems that remain would have gone unchecked.
  EXPECT_GT(kept, 0);
}

TEST_F(RulesTest, TeamsHoldOwnHeroesOnTheirCells) {
  const auto set = [&](const char* layout) {
    return ask("GS_Formation_SetLayout_Req", R"({"Layout": )" + std::string(layout) + "}");
  };
  // Twelve cells are sent and nine are kept; the three beyond are empty here.
  EXPECT_EQ(set("[2103, 0, 2105, 0, 0, 0, 0, 0, 0, 0, 0, 0]"), 0);
  EXPECT_THAT(player.data.BattleLayout->Layout, ElementsAre(2103, 0, 2105, 0, 0, 0, 0, 0, 0));
  // The same two heroes were granted on the first and third cells, so it is the second cell that
  // is refused. In the next request the cells are right, but one hero stands on both.
  EXPECT_EQ(set("[2103, 2105]"), ERefusal::NotAllowed);
  EXPECT_EQ(set("[2103, 0, 2103]"), ERefusal::NotAllowed);
  EXPECT_EQ(set("[1001]"), ERefusal::NoSuchHero);
  EXPECT_EQ(set("[]"), ERefusal::NoTeam);

  const char* saved = R"({"Index": 1, "Name": "first", "Layout": [2105, 0, 0, 0, 0], "FormationId": 1})";
  EXPECT_EQ(ask("GS_Layout_Set_Req", saved), 0);
  EXPECT_EQ(
      ask("GS_Layout_Set_Req", R"({"Index": 2, "Name": "second", "Layout": [2103, 0, 0, 0, 0], "FormationId": 1})"), 0);
  EXPECT_EQ(ask("GS_Layout_Set_Req", R"({"Index": 9, "Layout": [2103, 0, 0, 0, 0], "FormationId": 1})"),
            ERefusal::IllegalRequest);
  // Puts the second team in front. After the removal of number 1 the front team is again number 1,
  // so the numbers close up and an Index from before must not be reused.
  EXPECT_EQ(ask("GS_Layout_SortTop_Req", R"({"Index": 2})"), 0);
  EXPECT_EQ(player.data.LayoutInfo.front().Name, "second");
  EXPECT_EQ(ask("GS_Layout_Remove_Req", R"({"Index": 1})"), 0);
  EXPECT_EQ(player.data.LayoutInfo.front().Index, 1);
}

TEST_F(RulesTest, FormationsRise) {
  give(EResourceType::Money, EMoneyType::FormationExp, 99'999'999);
  // As with heroes, a Count beyond the limit is cut and granted. The limit is the lvl of the
  // present grade, and the next level is refused until the grade rises.
  EXPECT_EQ(ask("GS_Formation_LevelUpgrade_Req", R"({"FormationId": 1, "Count": 99})"), 0);
  const int step = mxFormationGradeCsvTable.getRecordByGrade(1, 1)->lvl;
  EXPECT_EQ(player.data.FormationInfo->FormationList.front().Level, step);
  EXPECT_EQ(ask("GS_Formation_LevelUpgrade_Req", R"({"FormationId": 1})"), ERefusal::LevelTooLow);
  const std::vector<Award>& costs = mxFormationGradeCsvTable.getRecordByGrade(1, 2)->costList;
  // Gives just the price of grade 2, so being unable to pay it again proves that it was taken.
  for (const Award& cost : costs) give(cost.type, cost.id, cost.count);
  EXPECT_EQ(ask("GS_Formation_GradeUpgrade_Req", R"({"FormationId": 1})"), 0);
  EXPECT_FALSE(player.canPay(costs));
  EXPECT_EQ(ask("GS_Formation_LevelUpgrade_Req", R"({"FormationId": 1})"), 0);
  EXPECT_EQ(ask("GS_Formation_LevelUpgrade_Req", R"({"FormationId": 3})"), ERefusal::Locked);
}

TEST_F(RulesTest, TheBagSellsOpensAndComposes) {
  const auto kind = [](int type) {
    const auto& boxes = mxBoxTable.records;
    return std::ranges::find(boxes, type, &BoxRow::type)->id;
  };
  // Hands over 100 boxes before each request, so a refusal is about the choice and not about
  // having no box.
  const auto opened = [&](int type, const std::string& more) {
    give(EResourceType::Box, kind(type), 100);
    return ask(type == EBoxType::SelectBox ? "GS_Bag_SelectBoxOpen_Req" : "GS_Bag_RandBoxOpen_Req",
               R"({"TemplateId": )" + numText(kind(type)) + more + "}");
  };
  EXPECT_EQ(opened(EBoxType::RandBox, R"(, "Count": 10)"), 0);
  EXPECT_EQ(opened(EBoxType::AwardBox, R"(, "Count": 2)"), 0);
  EXPECT_EQ(opened(EBoxType::SelectBox, R"(, "OpenList": [[1, 2]])"), 0);
  // Each pair is a choice and how many of it. There is no choice 99, and a box of this type is not
  // opened without a choice.
  EXPECT_EQ(opened(EBoxType::SelectBox, R"(, "OpenList": [[99, 1]])"), ERefusal::IllegalRequest);
  EXPECT_EQ(opened(EBoxType::SelectBox, ""), ERefusal::IllegalRequest);
  EXPECT_EQ(ask("GS_Bag_ItemCompose_Req", R"({"TemplateId": 5033001, "Count": 1})"), ERefusal::NoMaterials);
  give(EResourceType::Item, 5032001, 8);
  EXPECT_EQ(ask("GS_Bag_ItemCompose_Req", R"({"TemplateId": 5033001, "Count": 2})"), 0);
  EXPECT_EQ(ask("GS_Bag_ItemSale_Req", R"({"SaleList": [[1, 2, 100]]})"), ERefusal::NotAllowed);
  // The award of a function is given once, and asking again takes nothing further.
  EXPECT_EQ(ask("GS_Func_UnlockAward_Req", R"({"FuncType": 54})"), 0);
  EXPECT_EQ(ask("GS_Func_UnlockAward_Req", R"({"FuncType": 54})"), ERefusal::AlreadyTaken);
}

TEST_F(RulesTest, OnlyWholeThingsAreSold) {
  give(EResourceType::Item, 5032001, 3);
  const long long gold = player.count({EResourceType::Money, EMoneyType::Gold});
  // A count of 1.9 is refused, not rounded down to 1.
  EXPECT_EQ(ask("GS_Bag_ItemSale_Req", R"({"SaleList": [[3, 5032001, 1.9]]})"), ERefusal::IllegalRequest);
  // Each entry alone could be met by the three owned, but together they ask for four. Entries for
  // the same thing must be added up before they are compared. The sale of all three afterwards
  // shows that neither refusal took anything.
  EXPECT_EQ(ask("GS_Bag_ItemSale_Req", R"({"SaleList": [[3, 5032001, 2], [3, 5032001, 2]]})"), ERefusal::NoMaterials);
  EXPECT_EQ(ask("GS_Bag_ItemSale_Req", R"({"SaleList": [[3, 5032001, 3]]})"), 0);
  EXPECT_EQ(player.count({EResourceType::Money, EMoneyType::Gold}),
            gold + 3 * mxItemTable.getRecord(5032001)->sellPrice);
}

TEST_F(RulesTest, MoneyIsExchangedAsOftenAsTheClientSays) {
  give(EResourceType::Money, EMoneyType::Diamond, 99'999);
  for (const int money : {EMoneyType::Tili, EMoneyType::LimitVipHero}) {
    const std::string once = R"({"MoneyType": )" + numText(money) + "}";
    // The limit is read once, before the first exchange, and exactly that many must be granted;
    // the next one has no attempts left.
    for (int left = mxVipTable.getExchangeMax(money).max; left > 0; --left)
      ASSERT_EQ(ask("GS_Exchange_Money_Req", once), 0) << money;
    EXPECT_EQ(ask("GS_Exchange_Money_Req", once), ERefusal::NoAttempts) << money;
  }
  EXPECT_EQ(ask("GS_Exchange_Money_Req", R"({"MoneyType": 1, "Count": 2})"), ERefusal::IllegalRequest);  // one by one
  const int touch = mxMoneyExchangeTable.getRecord(EMoneyType::Gold)->count;
  // The full number of exchanges is still granted after the refused one above, so a refusal uses
  // up no attempt.
  for (int left = mxVipTable.getExchangeMax(EMoneyType::Gold).max; left > 0; --left) {
    const long long had = player.count(coins(EMoneyType::Gold, 1));
    ASSERT_EQ(ask("GS_Exchange_Money_Req", R"({"MoneyType": 1})"), 0);
    // The yield is multiplied by the Strike in the answer, which may differ from one exchange to
    // the next; a Strike of 2 adds twice the count in the table. Hence the gold is read anew each
    // time.
    EXPECT_EQ(player.count(coins(EMoneyType::Gold, 1)), had + touch * fromJson<int>(answer_["Strike"]));
  }
}

TEST_F(RulesTest, WhatIsSmeltedBecomesSouls) {
  const auto awarded = [&] { return toText(answer_["AwardList"]); };
  give(EResourceType::HeroFrag, 1001, 3);
  // Two and two of the same fragment make four, one more than he has. The three are then all
  // accepted at ten souls each, 30 in total.
  EXPECT_EQ(ask("GS_Smelt_HeroFrag_Req", R"({"FragList": [[1001, 2], [1001, 2]]})"), ERefusal::NoMaterials);
  EXPECT_EQ(ask("GS_Smelt_HeroFrag_Req", R"({"FragList": [[1001, 3]]})"), 0);
  EXPECT_EQ(awarded(), R"([{"Type":1,"Id":11,"Count":30}])");
  give(EResourceType::EquipFrag, 1040101, 4);
  EXPECT_EQ(ask("GS_Smelt_EquipFragMelt_Req", R"({"FragList": [[1040101, 4]]})"), 0);
  EXPECT_EQ(awarded(), R"([{"Type":1,"Id":12,"Count":20}])");

  give(EResourceType::Equip, 1040101, 1);
  EquipInfo& sword = player.data.EquipList.front();
  sword.Level = 3;
  sword.GemList = {{1, 1, 3012101}};
  // The id is copied because the piece is gone after the confirmation.
  const std::string id = '"' + sword.EquipId + '"';
  // The preview must promise exactly what the confirmation pays, the gem in its hole included. It
  // takes nothing, or the confirmation would not find the piece; a second confirmation finds it
  // gone.
  for (const char* request : {"GS_Smelt_EquipMeltCalc_Req", "GS_Smelt_EquipMeltConfirm_Req"}) {
    EXPECT_EQ(ask(request, R"({"EquipList": [)" + id + "]}"), 0);
    EXPECT_EQ(awarded(),
              R"([{"Type":1,"Id":12,"Count":100},{"Type":1,"Id":1,"Count":20},{"Type":6,"Id":3012101,"Count":1}])");
  }
  EXPECT_EQ(ask("GS_Smelt_EquipMeltConfirm_Req", R"({"EquipList": [)" + id + "]}"), ERefusal::IllegalRequest);
}
