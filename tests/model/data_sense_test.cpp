// The game's data as a whole: what its plain numbers name exists, and prices and unlocks make sense.
#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <set>

#include "engine/lists.h"
#include "game_tables.h"
#include "gamebase/version.h"
#include "gamecore/combat_scene.h"
#include "gamecore/contests/bgz_tables.h"
#include "gamecore/contests/grade_tables.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/equip/mowen_tables.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/goals/overlord_tables.h"
#include "gamecore/goals/season_tables.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/goods/money_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/modes/force_elite_tables.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/modes/idle_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/look_tables.h"
#include "gamecore/trade/bar_tables.h"
#include "gamecore/trade/shop_tables.h"
#include "practice/teams.h"

namespace {
class DataSense : public GameTables {};

// Every id that `field` of the rows holds, alone or in lists, has a row in `table`; 0 names nothing.
void expectRows(int id, const auto& table, const char* from) {
  // The check for 0 comes first, so columns that may be left blank need no rows of their own.
  EXPECT_TRUE(id == 0 || table.getRecord(id)) << from << " names " << id << ", which " << table.path << " lacks";
}
template <class Id>
void expectRows(const std::vector<Id>& ids, const auto& table, const char* from) {
  // Passes single ids to the overload above, so the report names the one that is lacking.
  for (const Id& id : ids) expectRows(id, table, from);
}
// The type of the field, a number or a list, chooses which expectRows is called.
void expectNamed(const auto& rows, auto field, const auto& table) {
  for (const auto& row : rows.records) expectRows(row.*field, table, rows.path);
}

bool isMoney(int id) { return g_DataConfig.hasResourceRecord(EResourceType::Money, id); }

// Given somewhere, or made of what is, or found in a box that is.
bool canBeHad(int type, int id) {
  // Ways are kept by id alone, so the type has to be compared as well: the same number may name a
  // money and an item.
  if (contains(mxGetWayItemTable.getWays(id), type, &WayEntry::itemType)) return true;
  const ItemRow* item = type == EResourceType::Item ? mxItemTable.getRecord(id) : nullptr;
  // An item with a recipe is decided by its parts: each of them must be obtainable, and boxes are
  // not tried. Parts may have recipes themselves, so the function calls itself; recipes and boxes
  // must not lead back to where they began, or it would not end.
  if (item && !item->itemCompose.empty())
    return std::ranges::all_of(item->itemCompose,
                               [](const auto& part) { return canBeHad(EResourceType::Item, part[0]); });
  // No box that holds the thing means false, as any_of over nothing is false.
  return std::ranges::any_of(mxRandBoxTable.getBoxRecords(type, id),
                             [](const BoxRow* box) { return canBeHad(EResourceType::Box, box->id); });
}

// ---- What the files give and what they ask for ----
using Goods = std::set<std::pair<int, int>>;  // by type and id

struct GoodsEntry {
  int type{}, id{}, count{};
  FIELDS(type, id, count)
};

// Walks a file's JSON without knowing its layout and tells goods by their shape and the names of
// fields. Whatever lies under a price goes to asked, other awards to given; isPrice hands this
// down to each deeper level.
void collectGoods(const Json& value, bool isPrice, Goods& given, Goods& asked) {
  if (const json::object* const record = value.if_object()) {
    // A record for a release that is not out yet is skipped together with everything inside it.
    // What is found thus depends on the version set in g_VersionMgr.
    if (const std::string release = textOf(at(value, "preShow")); !release.empty() && !g_VersionMgr.isReleased(release))
      return;
    // A record without these fields has count 0 and is passed over.
    if (const auto goods = fromJson<GoodsEntry>(value); goods.count > 0) given.emplace(goods.type, goods.id);
    for (const auto& [key, field] : *record) {
      const std::string_view name = key;
      if (name == "moneyType") asked.emplace(EResourceType::Money, fromJson<int>(field));
      if (name == "propsId" || name == "PropsId") asked.emplace(EResourceType::Props, fromJson<int>(field));
      // Each part of a recipe is a list that begins with an item's id, too short for the award
      // rule below, so it is read here.
      if (name == "itemCompose")
        for (const auto& part : fromJson<std::vector<std::vector<int>>>(field))
          asked.emplace(EResourceType::Item, part[0]);
      // Searching for "ost" finds the word with a small or a capital C. Once true, isPrice stays
      // true for all that lies below.
      collectGoods(field, isPrice || name.find("ost") != name.npos, given, asked);  // cost, costList, dailyCost
    }
  } else if (const json::array* const list = value.if_array()) {
    // An award is a list that begins with type, id and count: [1, 5, 100] under costList asks for
    // money 5. Other lists of three numbers fit this shape too, so callers must expect ids that
    // name nothing.
    if (const auto award = fromJson<Award>(value); list->size() >= 3 && award.type != 0)
      (isPrice ? asked : given).emplace(award.type, award.id);
    for (const Json& entry : *list) collectGoods(entry, isPrice, given, asked);
  }
}

// Runs the walk over all JSON files under config, relative to the working directory, and adds to
// both sets. A file is left out if its path holds one of the parts anywhere, folders included.
void collectGoods(Goods& given, Goods& asked, std::initializer_list<std::string_view> except = {}) {
  for (const auto& file : std::filesystem::recursive_directory_iterator("config")) {
    const std::string path = file.path().string();
    const auto isIn = [&path](std::string_view part) { return path.find(part) != path.npos; };
    if (file.path().extension() == ".json" && !isIn("language") && std::ranges::none_of(except, isIn))
      collectGoods(readJson(file.path()), false, given, asked);
  }
}

// Rules take some moneys by name, and some items and props by their kind.
bool isTakenByRule(int type, int id) {
  using enum EMoneyTypeMembers::EMoneyType;
  // These are spent or counted by code, so no price in the files needs to mention them.
  static const std::set<int> moneys{Tili,        BarSoldier,     HeroExp,         SkillExp,
                                    BarGeneral,  Friendly,       RoleExp,         EquipHole,
                                    Mochen,      GradeRaceScore, LimitTimeHero,   LimitVipHero,
                                    CatcherCoin, SeasonHeroJade, SeasonHeroScore, PrayLanternCoin};
  if (type == EResourceType::Money) return moneys.contains(id);
  // Only items of the kind Cost must be asked for by some file; the other kinds have their use in
  // what they are. The id must have a row, as the record is used unchecked.
  if (type == EResourceType::Item) return mxItemTable.getRecord(id)->type != EItemType::Cost;
  const int kind = mxPropsTable.getRecord(id)->type;
  // Relies on the order of the enum: each kind from Pickaxe on counts as used by rule, so a new
  // kind added at the end does too.
  return kind == EPropsType::JiZi || kind >= EPropsType::Pickaxe;
}
}  // namespace

TEST_F(DataSense, NumbersNameRowsOfOtherTables) {
  // One line for each column that holds ids of another table. A new column of that sort needs a
  // line here to be covered.
  expectNamed(mxEquipTable, &EquipRow::suitId, mxEquipSuitTable);
  expectNamed(mxMowenTable, &MowenRow::suitId, mxMowenSuitTable);
  expectNamed(mxMowenSuitTable, &MowenSuitRow::buff2, mxHeroBuffTable);
  expectNamed(mxMowenSuitTable, &MowenSuitRow::buff4, mxHeroBuffTable);
  expectNamed(mxTalismanAbilityTable, &TalismanAbilityRow::buffId, mxHeroBuffTable);
  expectNamed(mxHeadFrameTable, &HeadFrameRow::propsId, mxPropsTable);
  expectNamed(mxPlayerStyleTable, &PlayerStyleRow::propsId, mxPropsTable);
  expectNamed(mxHeroIntroTable, &HeroIntroRow::recommend_team, mxHeroTable);
  expectNamed(mxHeroSoulTable, &HeroSoulRow::id, mxHeroTable);
  expectNamed(mxBarHopeHeroTable, &BarHopeHeroRow::id, mxHeroTable);
  expectNamed(mxSeasonHeroPoolTable, &BarPoolRow::id, mxHeroTable);
  expectNamed(mxOverlordThemeTable, &OverlordThemeRow::hero, mxHeroTable);
  expectNamed(mxIdleChapterTable, &IdleChapterRow::idleEnemy, mxHeroTable);
  expectNamed(mxForceLevelTable, &ForceLevelRow::sceneId, kSceneTable);
  expectNamed(mxForceEliteLevelTable, &ForceEliteLevelRow::sceneId, kSceneTable);
  expectNamed(mxRandomSceneTable, &RandomSceneRow::scenelist, kSceneTable);
  expectNamed(mxForceEliteTable, &ForceEliteRow::mainId, mxForceTable);
  // The base table is one record rather than rows, so its list is passed directly.
  expectRows(kGradeBaseTable->upgrade.buffList, mxHeroBuffTable, kGradeBaseTable.path);

  for (const SeasonHeroRow& season : mxSeasonHeroListTable.records)
    expectRows(mxSeasonHeroListTable.getHeroIdList(season.id), mxHeroTable, mxSeasonHeroListTable.path);
  // Upgrading starts from level 1, so each upId needs at least that row.
  for (const MowenRow& mowen : mxMowenTable.records)
    EXPECT_TRUE(mxMowenLevelTable.getRecord(mowen.upId, 1)) << mowen.id;
  for (const BoxRow& box : mxBoxTable.records) EXPECT_FALSE(mxRandBoxTable.getRecord(box.box).empty()) << box.id;
  // The size is tested first, as part[0] and part[1] are read only when there are two numbers: an
  // item that exists and a count above 0.
  for (const ItemRow& item : mxItemTable.records)
    for (const std::vector<int>& part : item.itemCompose)
      EXPECT_TRUE(part.size() == 2 && mxItemTable.getRecord(part[0]) && part[1] > 0) << item.id;
  for (const IdleLevelRow& level : mxIdleLevelTable.records)
    EXPECT_FALSE(mxIdleRandomTable.getRecords(level.randomId).empty()) << level.id;
  for (const IdleRandomRow& drop : mxIdleRandomTable.records)
    EXPECT_TRUE(g_DataConfig.hasResourceRecord(drop.awardType, drop.templateId)) << drop.templateId;
}

TEST_F(DataSense, PricesNeverFallAndNeverEndFree) {
  // The first prices may be 0, which gives free tries: 0, 0, 50 passes. A fall such as 50, 20
  // fails, and so do an empty list and one that ends at 0.
  const auto climbs = [](const std::vector<int>& prices) {
    return !prices.empty() && std::ranges::is_sorted(prices) && prices.back() > 0;
  };
  EXPECT_TRUE(climbs(kBgzBaseTable->clue.cost));
  EXPECT_TRUE(climbs(kIdleBaseTable->fastGain.cost));
  for (const MoneyExchangeRow& row : mxMoneyExchangeTable.records)
    EXPECT_TRUE(climbs(row.cost) && isMoney(row.id) && row.count > 0) << row.id;
  // Each money that the code can name needs a row, even if no price uses it.
  for (const EnumMember& money : enumMembers<EMoneyType>()) EXPECT_TRUE(isMoney(money.value)) << money.name;
  // Counts on the shops having consecutive numbers from Shop1 to Shop4.
  for (int shop = EShopType::Shop1; shop <= EShopType::Shop4; ++shop)
    for (const ShopGoodsRow& goods : shopTable(shop)->records)
      EXPECT_TRUE(goods.price > 0 && isMoney(goods.moneyType)) << "shop " << shop << ": " << goods.id;
  // A sell price of 0 means that the item is not sold, so its money is not looked at.
  for (const ItemRow& item : mxItemTable.records)
    EXPECT_TRUE(item.sellPrice == 0 || isMoney(item.sellMoney)) << item.id;
}

TEST_F(DataSense, WhatGrowthCostsCanBeEarned) {
  // Gathers costs of growth from several tables and then asks of each whether it can be had.
  // Counts do not matter to canBeHad, so the entries added by hand carry 1.
  std::vector<Award> costs;
  const auto add = [&](const auto& table) {
    for (const auto& row : table.records) append(costs, row.costList);
  };
  add(mxHeroQualityTable);
  add(mxHeroSoulUpgradeTable);
  add(mxHeroFashionTable);
  add(mxFormationGradeCsvTable);
  add(mxFormationActSkillUpgradeTable);
  // These items are found by kind, so the test holds if their ids change; each kind must have an
  // item.
  for (const int kind : {EItemType::HeroXiulian, EItemType::HeroTupo})
    costs.push_back({EResourceType::Item, mxItemTable.getItemRecordByType(kind)->id, 1});
  for (const int money : {EMoneyType::HeroExp, EMoneyType::SkillExp, EMoneyType::HeroSoul, EMoneyType::FormationExp,
                          EMoneyType::EquipHole, EMoneyType::Mochen})
    costs.push_back({EResourceType::Money, money, 1});
  // Merging first means that a material wanted by many rows is looked up and reported once.
  for (const Award& cost : mergeAwards(costs))
    EXPECT_TRUE(canBeHad(cost.type, cost.id)) << cost.type << ", " << cost.id;
}

TEST_F(DataSense, EveryMaterialThatTheCampaignDropsPromotesSomebody) {
  std::set<int> asked;
  // Gathers what promotion asks for over all steps, so that each drop is one look-up below.
  for (const HeroQualityRow& step : mxHeroQualityTable.records)
    for (const Award& cost : step.costList) asked.insert(cost.id);
  for (const ForceLevelRow& stage : mxForceLevelTable.records)
    for (const Award& drop : stage.awardList)
      EXPECT_TRUE(drop.type != EResourceType::Item || asked.contains(drop.id)) << stage.id << " drops " << drop.id;
}

// After the lessons of the first chapter, which any team wins.
TEST_F(DataSense, NoStageOfTheCampaignIsACliff) {
  double before = 0;
  // Goes through the stages in the order of the table and compares the last wave of each with that
  // of the stage before. After a strength of 1000 the next may have up to 1600.
  for (const ForceLevelRow& stage : mxForceLevelTable.records) {
    const double value = makeWaves(stage).back().RoleBaseInfo->FV;
    EXPECT_TRUE(stage.fid == 1 || value <= 1.6 * before) << stage.id << ": " << value << " after " << before;
    // Kept up during the first chapter as well, so the second chapter's first stage is measured
    // against the last lesson.
    before = value;
  }
}

TEST_F(DataSense, WhoHasJoinedLeadsTheEnemyNoMore) {
  std::set<int> joined{2105};  // with whom every player begins
  for (const ForceLevelRow& stage : mxForceLevelTable.records) {
    // Enemies are looked at before the stage's own awards are added, so a hero may still be fought
    // in the very stage that gives him. From the next stage on he may not.
    for (const BattleTeam& wave : makeWaves(stage))
      for (const BattleHeroDetail& enemy : wave.HeroList)
        EXPECT_FALSE(joined.contains(enemy.TemplateId)) << enemy.TemplateId << " in " << stage.id;
    for (const Award& award : stage.awardList)
      if (award.type == EResourceType::Hero) joined.insert(award.id);
  }
}

TEST_F(DataSense, EveryFunctionOfThisVersionOpens) {
  // The highest level and the last stage that this version allows: a function that is still shut
  // there can never open in it.
  const int level = g_VersionMgr.getMaxRoleLevel(), stage = mxForceLevelTable.getLastId(mxForceTable.getVersionMax());
  // These have no screen in any version, and so are never announced.
  const std::set<int> unwritten{EFuncType::CrossWorldWar, EFuncType::WorldWarTrial, EFuncType::SmeltHeroChuangong,
                                EFuncType::SmeltEquipInherit, EFuncType::SmeltGemCast};
  for (const EnumMember& func : enumMembers<EFuncType>()) {
    // For these the test turns round: a row in the table would announce something that has no
    // screen.
    if (unwritten.contains(func.value)) {
      EXPECT_FALSE(mxFunctionUnlockTable.getRecord(func.value)) << func.name;
      continue;
    }
    // The filter works on a list of rows, so a list of one serves as a question: it is empty
    // afterwards if this version keeps the function closed. The comparison then works both ways,
    // as an open function must be reachable and a closed one must not open.
    std::vector<FunctionRow> row(1);
    row[0].id = func.value;
    leaveOutClosed(row);
    EXPECT_EQ(mxFunctionUnlockTable.isOpen(func.value, level, stage), !row.empty()) << func.name;
  }
  for (const FunctionRow& row : mxFunctionUnlockTable.records)  // its window has a gift to hand over
    EXPECT_TRUE(row.showTime == EFunShowTime::NoTip || !row.awardList.empty()) << row.id;
  for (const EnumMember& func : enumMembers<ElegionFuncType>())
    EXPECT_TRUE(mxLegionUnlockTable.getRecord(func.value)) << func.name;
}

TEST_F(DataSense, EveryMoneyAndMaterialHasASourceAndAUse) {
  // Sets a far later release for the walk, so that records still held back count as sources and
  // uses too. The version is global, so it must be set back before anything else reads it.
  g_VersionMgr = mxVersionMgr("v9.9");
  Goods given, asked;
  collectGoods(given, asked);
  g_VersionMgr = mxVersionMgr();
  // Purple diamonds are a riddle, the last stand keeps its food by itself, and VIP experience only counts. The others
  // belong to what the game lacks: the wheel, talents, the final showdown, outfits sold one by one.
  const Goods unused{{1, 3},       {1, 20},      {1, 31},      {1, 21},      {1, 24},     {2, 3000011},
                     {2, 3000012}, {2, 3000013}, {2, 3000014}, {2, 6000002}, {2, 6000003}};
  // Two questions for each row. A source is an award in some file or a way that canBeHad finds; a
  // use is a price or recipe in some file or a rule of the code.
  const auto check = [&](EResourceType type, const auto& table) {
    for (const auto& row : table.records) {
      if (unused.contains({type, row.id})) continue;
      EXPECT_TRUE(given.contains({type, row.id}) || canBeHad(type, row.id))
          << row.name.str() << " (" << row.id << ") has no source";
      EXPECT_TRUE(asked.contains({type, row.id}) || isTakenByRule(type, row.id))
          << row.name.str() << " (" << row.id << ") has no use";
    }
  };
  check(EResourceType::Money, mxMoneyTable);
  check(EResourceType::Item, mxItemTable);
  check(EResourceType::Props, mxPropsTable);
}

// In shops, chests, packs and recipes, and in the boxes that these give.
TEST_F(DataSense, WhatThisVersionGivesCanBeUsedInIt) {
  Goods given, asked;
  // Here the version stays as it is, so records for later releases do not count. The tables of box
  // contents are left out, because what a box holds is given only if the box is; the loop below
  // adds it.
  collectGoods(given, asked,
               {"RandBox", "randBox", "artifact", "talisman", "mirage", "equipStar", "gemCast", "friends"});
  // Begins with the groups that no box points to, as nothing else would ever bring them in.
  std::set<int> groups;  // of boxes, and of chests that have no box
  for (const RandBoxRow& row : mxRandBoxTable.records)
    if (mxBoxTable.getListByBox(row.pid).empty() && !contains(mxBoxTable.records, row.pid, &BoxRow::box))
      groups.insert(row.pid);
  // Boxes may hold boxes, so the passes repeat until one adds nothing. If a chest gives box A and
  // A holds box B, one pass adds B and the next adds what B holds. The sets only grow and the
  // tables are finite, so it ends.
  for (size_t known = 0; known != given.size() + groups.size();) {
    known = given.size() + groups.size();
    for (const BoxRow& box : mxBoxTable.records)
      if (given.contains({EResourceType::Box, box.id})) groups.insert(box.box);
    // Only given grows in this loop, so walking over groups stays valid.
    for (const int group : groups)
      for (const RandBoxRow& row : mxRandBoxTable.getRecord(group)) given.emplace(row.type, row.id);
  }
  const auto isUsed = [&](int type, int id) {
    // This has to come first, since the lines after it use the records unchecked.
    if (!g_DataConfig.hasResourceRecord(EResourceType(type), id)) return true;  // three numbers that are no award
    // Answered before the rule is asked, which would count this kind as used merely because it is
    // not Cost.
    if (type == EResourceType::Item && mxItemTable.getRecord(id)->type == EItemType::ArtifactStar) return false;
    if (type == EResourceType::Props && mxPropsTable.getRecord(id)->type == EPropsType::Artifact) return false;
    return asked.contains({type, id}) || isTakenByRule(type, id);
  };
  const Goods riddles{{1, 3}, {1, 20}};  // the last stand keeps its food by itself
  // Types above Item are passed over, as neither isUsed nor the rules have anything to say of
  // them.
  for (const auto& [type, id] : given)
    EXPECT_TRUE(type > EResourceType::Item || riddles.contains({type, id}) || isUsed(type, id))
        << "type " << type << ", " << id << " is given and has no use";
}

// In the bag a thing is its picture in a frame. Gems have the sign of their attribute besides.
TEST_F(DataSense, NoTwoThingsLookAlike) {
  // From a look to the name of the first thing that has it. One map serves all the tables, so an
  // item is also compared with moneys, props and boxes.
  std::map<std::string, std::string> seen;
  const auto expectNew = [&seen](const std::string& icon, int quality, const std::string& name, int attribute = 0) {
    // On a repeat, emplace keeps the old entry and returns it, so the message can name both
    // things. The attribute is 0 for all but gems, which may thus share a picture and a frame if
    // their attributes differ.
    const auto [known, isNew] = seen.emplace(fillText("%s %d %d", icon, quality, attribute), name);
    EXPECT_TRUE(isNew) << name << " looks like " << known->second;
  };
  // Moneys keep the picture for the bag in a column of their own, so they cannot go through
  // expectAllNew.
  for (const auto& row : mxMoneyTable.records) expectNew(row.itemIcon, row.quality, row.name.key);
  const auto expectAllNew = [&expectNew](const auto& table) {
    for (const auto& row : table.records) expectNew(row.icon, row.quality, row.name.key);
  };
  expectAllNew(mxItemTable);
  expectAllNew(mxPropsTable);
  expectAllNew(mxBoxTable);
  expectAllNew(mxMowenTable);
  expectAllNew(mxTalismanTable);
  // Each gem needs at least one attribute, as at(0) throws on an empty list and so fails the test.
  for (const GemRow& gem : mxGemTable.records) expectNew(gem.icon, gem.quality, gem.name.key, gem.attr.at(0).type);
  // Titles have no quality, so they are all compared at 0 and need pictures that differ from one
  // another.
  for (const PeerageRow& title : mxPeerageTable.records) expectNew(title.icon, 0, title.name.key);
}
