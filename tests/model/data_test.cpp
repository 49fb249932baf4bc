// The game's data as a whole: what one file names, another must hold. Add to it whatever a new table refers to.
#include <gtest/gtest.h>

#include <set>

#include "engine/atlas.h"
#include "engine/files.h"
#include "engine/pictures.h"
#include "engine/strings.h"
#include "game_tables.h"
#include "gamebase/figures.h"
#include "gamebase/sound_files.h"
#include "gamecore/contests/bloody_tables.h"
#include "gamecore/equip/artifact_tables.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/mowen_tables.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/events/holiday_task_tables.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/goals/season_tables.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/goods/money_tables.h"
#include "gamecore/guild/legion_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/hero/skill_tables.h"
#include "gamecore/modes/force_elite_tables.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/modes/idle_tables.h"
#include "gamecore/modes/trial_boss_tables.h"
#include "gamecore/modes/world_boss_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/trade/bar_tables.h"
#include "gamecore/trade/shop_tables.h"
#include "gamecore/trade/vip_tables.h"
#include "own_files.h"

namespace {
// Adds nothing to GameTables; the type of its own groups the tests below under one suite name.
class Data : public GameTables {};

// A field that the struct lacks, or reads as something else, would be lost without a word.
void expectRead(const DataFile& file, const Json& row) {
  // The row goes through the table's struct and comes back as JSON. Each key of the source is then
  // looked up in the result; keys that the result has in addition are not looked at.
  const Json again = file.reread(row);
  for (const auto& [name, value] : row.as_object()) {
    // if_contains gives null for a missing key, so the assertion must come before *read is used. A
    // failed assertion leaves this function alone: the caller goes on with the next row.
    const Json* read = again.as_object().if_contains(name);
    ASSERT_TRUE(read) << file.path << ": " << std::string_view(name);
    // Plain values must come back with the same text. For an array or an object the presence of
    // the key is enough here.
    ASSERT_TRUE(value.is_structured() || toText(*read) == toText(value)) << file.path << ": " << std::string_view(name);
  }
}

// Nobody may be given a hero who is still to come.
bool exists(int type, int id) {
  // A fragment carries the id of its hero, so both types ask the hero table whether that hero is
  // released. Other types are looked up by type and id together.
  const bool isHero = type == EResourceType::Hero || type == EResourceType::HeroFrag;
  return isHero ? mxHeroTable.isHeroReleased(id) : g_DataConfig.hasResourceRecord(type, id);
}

// Awards, prices and drops write themselves as {Type, Id, Count}, wherever they stand in a row.
void expectResources(const Json& value, const char* file) {
  // An array is walked item by item and then leaves at the next test, since it is no object.
  // Numbers and strings leave there too, which ends the recursion.
  if (value.is_array())
    for (const Json& item : value.get_array()) expectResources(item, file);
  if (!value.is_object()) return;
  const json::object& record = value.get_object();
  // The three names together mark an award, and the search goes no deeper into it. An object that
  // lacks one of them is an ordinary record whose members are searched in turn.
  if (record.contains("Type") && record.contains("Id") && record.contains("Count")) {
    const int type = toInt(toText(record.at("Type"))), id = toInt(toText(record.at("Id")));
    // An award that may be absent reads as zeros.
    EXPECT_TRUE((type == 0 && id == 0) || exists(type, id)) << file << ": nothing is " << type << ", " << id;
  } else {
    for (const auto& [name, member] : record) expectResources(member, file);
  }
}

// A file with an array at its top gives its items; with anything else there, the whole document
// counts as a single row. An empty array gives no rows. The rows are copies, so they outlive the
// document read here.
std::vector<Json> rowsOf(const DataFile& file) {
  const Json data = readJson(std::string(file.path) + ".json");
  return data.is_array() ? std::vector<Json>(data.get_array().begin(), data.get_array().end()) : std::vector{data};
}
}  // namespace

TEST_F(Data, FilesHoldWhatTheirTablesRead) {
  for (const DataFile* file : dataFiles()) {
    const std::vector<Json> rows = rowsOf(*file);
    // Each file in the list must have at least one row. An empty one ends the whole test, unlike a
    // lost field, which ends just its own row.
    ASSERT_FALSE(rows.empty()) << file->path;
    for (const Json& row : rows) expectRead(*file, row);
  }
}

// Stands outside the Data fixture because it writes its own files and then calls init itself, once
// for files that must be accepted and once for a file that must be refused.
TEST(TablesOfOnesOwn, MayBeKeyedAndMayBeEmptyWhereNobodyNeedsThem) {
  testWithOwnFiles([](const OwnFiles& files) {
    const auto write = [&files](const std::string& path, std::string_view content) {
      files.write(path + ".json", content);
    };
    // Takes the content that the file has at this moment; the file must be there, since the result
    // is dereferenced unchecked.
    const auto ours = [](const DataFile& file) { return *readFile(std::string(file.path) + ".json"); };
    const Json functions = parseJson(ours(mxFunctionUnlockTable)).value();
    json::array open;
    // Copies the unlock rows except the one for Bloody. With that function gone nobody needs its
    // settle table, which is why the empty list written below has to pass.
    for (const Json& row : listOf(functions))
      if (int(numberOf(at(row, "id"))) != EFuncType::Bloody) open.push_back(row);
    write(mxFunctionUnlockTable.path, toText(open));
    write(mxBloodySettleTable.path, "[]");
    // Written unchanged, so that the first init finds rows here. The same path is emptied later to
    // provoke the refusal.
    write(mxIdleLevelTable.path, ours(mxIdleLevelTable));
    // An object keyed by id instead of an array: the row under "7" must be found all the same.
    write(mxHeroAvatarTable.path, R"({"7": {"avatarId": 7, "bone": "animation/hero/caocao/caocao"}})");
    // Asked before init is called, so the answer may not depend on it. Picture 7 leads to row 7,
    // and the caocao in its bone gives heroes/caocao/face.
    EXPECT_EQ(pictureRule("image/qn_icon/hero/7.png"), "heroes/caocao/face");
    // Must not throw although the settle table is empty; an exception here would fail the test.
    g_DataConfig.init();
    write(mxIdleLevelTable.path, "[]");
    std::string said;
    // If init throws nothing, said stays empty and the comparison below fails, so a missing
    // refusal is noticed as well as a wrong message.
    try {
      g_DataConfig.init();
    } catch (const std::runtime_error& fault) { said = fault.what(); }
    EXPECT_EQ(said, "The file " + std::string(mxIdleLevelTable.path) + ".json is empty.");
  });
}

TEST_F(Data, AwardsAndPricesNameWhatThereIs) {
  // The reread row is searched, not the raw one: a file may write an award as a bare list such as
  // [1,2,5], which expectResources would pass over, while the reread form has the three names.
  for (const DataFile* file : dataFiles())
    for (const Json& row : rowsOf(*file)) expectResources(file->reread(row), file->path);
  // These rows keep type and id in fields of their own, not in an award record, so the search
  // above does not recognise them and they are checked directly.
  const auto check = [](const auto& rows) {
    for (const auto& row : rows) EXPECT_TRUE(exists(row.type, row.id)) << row.type << ", " << row.id;
  };
  check(mxRandBoxTable.records);
  for (const BarPools* pool : {&mxBarPoolNormalTable, &mxBarPoolFriendTable, &mxBarPoolCountryTable})
    check(pool->records);
  // Counts through the shops with both ends included, so the enumerators from Shop1 to Shop4 have
  // to be consecutive.
  for (int shop = EShopType::Shop1; shop <= EShopType::Shop4; ++shop) check(shopTable(shop)->records);
}

TEST_F(Data, FatesAreWornByTheirHeroes) {
  for (const EquipRow& piece : mxEquipTable.records)
    for (const int hero : piece.fateHero)
      EXPECT_EQ(std::ranges::count(piece.heroType, mxHeroTable.getRecord(hero)->heroType), 1) << piece.id;
}

TEST_F(Data, StagesHaveTheirTeams) {
  // Works for both campaign tables because their levels share the names id and npcList. It looks
  // from the levels to the teams, then at the teams themselves, so a team that no level names is
  // checked too.
  const auto check = [](const auto& levels, const NpcTeams& teams) {
    for (const auto& level : levels) {
      EXPECT_FALSE(level.npcList.empty()) << level.id;
      // The id is compared as well as the pointer, because a getRecord may answer with another row
      // than the one asked for, as the tower's pass table does for 999.
      for (const int team : level.npcList)
        EXPECT_TRUE(teams.getRecord(team) && teams.getRecord(team)->id == team) << team;
    }
    for (const NpcTeamRow& team : teams.records) {
      EXPECT_GT(teams.getBossIndex(team.id), 0) << team.id;
      for (const NpcPlace& place : teams.getLevelHeroList(team.id))
        EXPECT_TRUE(mxHeroTable.getRecord(place.id)) << place.id;
    }
  };
  check(mxForceLevelTable.records, mxForceNpcTable);
  check(mxForceEliteLevelTable.records, mxForceEliteNpcTable);
  // Idle levels name their teams in heroSet, and each of those teams must fill exactly five
  // places.
  for (const IdleLevelRow& level : mxIdleLevelTable.records)
    for (const int team : level.heroSet) EXPECT_EQ(mxIdleNpcTable.getLevelHeroList(team).size(), 5u) << team;
  for (const ForceRow& chapter : mxForceTable.records) {
    const auto stages = mxForceLevelTable.getRecordsByFid(chapter.id);
    // Stages with a symbol above 0 are the ones that give stars, three each. A chapter with 5 of
    // them must therefore state an awardStar of 15; one more or less fails.
    const auto starred = std::ranges::count_if(stages, [](const ForceLevelRow& stage) { return stage.symbol > 0; });
    EXPECT_EQ(chapter.awardStar, 3 * starred) << chapter.id;
  }
}

// Pictures, figures, effects and sounds that rows name by path.
void expectMedia(const Json& value, const std::string& where) {
  // Built on the first call and shared by the later ones, since this function calls itself for
  // each value in the data. The set holds views, so the text of the names must outlive it.
  static const std::set<std::string_view> drawn = [] {
    const auto names = packedNames("");
    return std::set(names.begin(), names.end());
  }();
  // Arrays and objects are opened item by item through the same two helpers, so a path is found at
  // whatever depth it stands.
  if (value.is_structured()) {
    for (size_t i = 0; i < record_detail::countOf(value); ++i) expectMedia(record_detail::itemOf(value, i), where);
    return;
  }
  const std::string path = textOf(value);
  // This test must come before the one for pictures: kit/fx/ also begins with kit/, and an effect
  // would otherwise be looked for among the pictures.
  if (path.starts_with("animation/") || path.starts_with("effect/") || path.starts_with("kit/fx/")) {
    EXPECT_TRUE(figureData(path)) << where << ": no figure " << path;
  } else if (path.starts_with("audio/")) {
    EXPECT_NE(soundFile(path).file, "") << where << ": no sound " << path;
  } else if (path.starts_with("image/") || path.starts_with("ui/image/") || path.starts_with("kit/")) {
    // A kit/ path is already the name of a packed picture; the other paths need a rule that turns
    // them into names.
    const std::string names = path.starts_with("kit/") ? path : pictureRule(path);
    EXPECT_FALSE(names.empty()) << where << ": no rule for " << path;
    // A rule may join several pictures with a plus sign. "a+b" gives two look-ups, and both must
    // succeed.
    for (const std::string_view name : split(names, "+"))
      EXPECT_TRUE(drawn.contains(name)) << where << ": no picture " << path;
  }
}

TEST_F(Data, ShowsAndPlaysWhatExists) {
  // Takes the file as it is written and looks at each string by its beginning, whatever field it
  // stands in. A new field with a path is thus covered without a change here.
  for (const DataFile* file : dataFiles()) expectMedia(readJson(std::string(file->path) + ".json"), file->path);
}

TEST_F(Data, UnitsNameWhatExists) {
  // Zero stands for an empty slot and passes; another id must have its record.
  const auto expectSkill = [](int id, const std::string& owner) {
    EXPECT_TRUE(id == 0 || mxHeroSkillTable.getRecord(id)) << owner << ": no skill " << id;
  };
  const auto expectAvatar = [](int id, const std::string& owner) {
    const HeroAvatarRow* avatar = mxHeroAvatarTable.getRecord(id);
    EXPECT_TRUE(avatar && avatar->avatarId == id) << owner << ": no avatar " << id;
    EXPECT_FALSE(mxHeroAvatarSoundTable.getSoundList(id).empty()) << owner << ": no sounds for avatar " << id;
  };
  for (const HeroRow& hero : mxHeroTable.records) {
    const std::string owner = "unit " + numText(hero.id);
    for (int slot = 1; slot <= 5; ++slot) expectSkill(hero.skillId(slot), owner);
    // Turns count from 0 and slots from 1, so turn 0 uses slot 1. An empty slot is fine in the
    // loop above, but not when a turn calls for it.
    for (const int turn : hero.skillSequence) EXPECT_NE(hero.skillId(turn + 1), 0) << owner << ": no skill for a turn";
    expectAvatar(hero.avatarId, owner);
    EXPECT_TRUE(hero.introId == 0 || mxHeroIntroTable.getRecord(hero.introId)) << owner;
    const HeroRarityRow* rarity = mxHeroRarityTable.getRecord(hero.rarity);
    // Has to stop the test, since rarity is dereferenced in the next check.
    ASSERT_TRUE(rarity) << owner;
    // Exactly one row must describe the unit at the highest quality its rarity allows; none and
    // two are both wrong.
    EXPECT_EQ(mxHeroQualityTable.getRecords(hero.qualityId, rarity->qualityMax).size(), 1u) << owner;
    // Leaves the places 1, 3, 5, 7 and 9. A negative odd number fails too, because its remainder
    // is -1 in C++.
    for (const int slot : hero.position) EXPECT_TRUE(slot % 2 == 1 && slot <= 9) << owner << ": no place to stand";
  }
  for (const HeroFashionRow& form : mxHeroFashionTable.records) {
    const std::string owner = "form " + numText(form.id);
    EXPECT_TRUE(mxHeroTable.getRecord(form.heroTid)) << owner;
    for (const int id : {form.skillId0, form.skillId1, form.skillId2, form.skillId3, form.skillId4})
      expectSkill(id, owner);
    expectAvatar(form.avatarId, owner);
  }
  for (const HeroSkillRow& skill : mxHeroSkillTable.records) {
    // An effect may be absent, written as 0. The buffs below have no such exception: each id in
    // the list must lead to a record.
    for (const int id :
         {skill.riseEffectId, skill.riseAttackEffectId, skill.flyEffectId, skill.hitEffectId, skill.targetEffectId})
      EXPECT_TRUE(id == 0 || mxHeroEffectTable.getRecord(id)) << "skill " << skill.id << ": no effect " << id;
    for (const int id : skill.buffList) EXPECT_TRUE(mxHeroBuffTable.getRecord(id)) << "skill " << skill.id;
  }
  for (const HeroFateRow& fate : mxFateHeroTable.records)
    EXPECT_TRUE(mxHeroTable.getRecord(fate.hid) && mxHeroTable.getRecord(fate.tid)) << "fate " << fate.id;
  for (int country = 1; country <= 4; ++country) EXPECT_EQ(mxHeroSoulTable.getCountryList(country).size(), 12u);
}

TEST_F(Data, FormationsAndArtifactsNameWhatExists) {
  for (const FormationRow& formation : mxFormationCsvTable.records) {
    for (const int id : mxFormationCsvTable.getAllSkillId(formation.id))
      EXPECT_TRUE(mxFormationSkillCsvTable.getRecord(id)) << "formation " << formation.id << ": no skill " << id;
    // The attributes of a formation need as many rows as there are upgrade steps. The numbers of
    // rows are compared, not their levels, so a longer upgrade table asks for more attribute rows
    // too.
    EXPECT_EQ(mxFormationAttrCsvTable.getRecords(formation.attrId).size(), mxFormationUpgradeCsvTable.records.size());
    EXPECT_EQ(mxFormationGradeCsvTable.getRecords(formation.id).size(), 10u);
  }
  // The three links share one expectation, so a failure names the artifact but not which of its
  // buff, props or quality is missing.
  for (const ArtifactRow& artifact : mxArtifactTable.records)
    EXPECT_TRUE(mxHeroBuffTable.getRecord(artifact.buffId) && mxPropsTable.getRecord(artifact.propsId) &&
                mxArtifactQualityTable.getRecord(artifact.quality))
        << "artifact " << artifact.id;
  for (const ArtifactFateRow& fate : mxArtifactFateTable.records) {
    EXPECT_TRUE(mxHeroBuffTable.getRecord(fate.buffId)) << "fate " << fate.id;
    for (const int id : fate.setList) EXPECT_TRUE(mxArtifactTable.getRecord(id)) << "fate " << fate.id;
  }
}

// The page of a VIP level tells in words what the table allows.
TEST_F(Data, VipTextsTellWhatTheTableAllows) {
  for (const VipRow& row : mxVipTable.records) {
    const auto lines = mxViptequandescTable.getVipLevelDesc(row.lvl);
    const int told[] = {row.tiliMax,  row.exTili,  row.exGold,       row.arenaBuy,  row.pataBuy,
                        row.trialBuy, row.bgzClue, row.idleFastGain, row.worldBoss, row.gradeSelectBuy};
    // Ten numbers and the line before them make 11; a level with bossSweep has a twelfth. The
    // assertion also keeps lines[i + 1] within bounds.
    ASSERT_EQ(lines.size(), 11u + (row.bossSweep != 0)) << row.lvl;
    for (size_t i = 0; i < std::size(told); ++i)
      EXPECT_NE(lines[i + 1].desc.str().find("]" + numText(told[i]) + "["), std::string::npos)
          << row.lvl << ": " << lines[i + 1].desc.str();
  }
}

TEST_F(Data, TasksAreOfKnownKinds) {
  const auto check = [](const auto& tasks) {
    // An unknown type gives an empty text, so a text that is not empty shows that the kind has a
    // row and can be described with these targets.
    for (const auto& task : tasks)
      EXPECT_FALSE(mxTaskTypeTable.getTaskDesc(task.type, task.targetN, task.targetM).empty()) << task.type;
  };
  check(mxDailyTaskTable.records);
  check(mxMonthTaskTable.records);
  check(mxMijiTaskTable.records);
  check(mxPeerageUpgradeTaskTable.records);
  check(mxNoviceTask7Table.records);
  check(mxNoviceTask14Table.records);
  check(mxHolidayTaskTaskTable.records);
  // A kind may go without a function; a name that is given must be one of EFuncType.
  for (const TaskTypeRow& kind : mxTaskTypeTable.records)
    EXPECT_TRUE(kind.funcType.empty() || enumValue<EFuncType>(kind.funcType)) << kind.type << ": " << kind.funcType;
  for (const auto* targets : {&mxNoviceTask7TargetTable, &mxNoviceTask14TargetTable})
    EXPECT_EQ(targets->records.size(), 5u);  // the bar of the window has five parts
}

TEST_F(Data, ChestsOfBossesHoldWhatTheyShow) {
  // The box is looked up as a list of its contents, so an id that nobody defined shows as an empty
  // list rather than a null.
  for (const auto* chests : {&mxWorldBossHurtAwardTable, &mxLegionBossHurtAwardTable})
    for (const BossHurtAwardRow& chest : chests->records) EXPECT_FALSE(mxRandBoxTable.getRecord(chest.pid).empty());
  // What the window shows must be something the box can give: a rate that reads 0.0% counts as not
  // in it.
  for (const TrialBossAwardRow& layer : mxTrialBossAwardTable.records)
    for (const Award& award : layer.awardshow)
      EXPECT_NE(mxRandBoxTable.getRateString(layer.awardRandid, award.type, award.id), "0.0%")
          << layer.id << ", " << layer.layer << ": " << award.id;
  for (const LegionBossRow& boss : mxLegionBossTable.records) EXPECT_TRUE(mxHeroTable.getRecord(boss.tid)) << boss.tid;
}

TEST_F(Data, GoodsForMoneyHaveAPrice) {
  // Rows of type 1 carry their cost themselves. The others are sold through the VIP shop, where
  // their goodsId must lead to a price in dollars above 0.
  for (const SeasonShopRow& row : mxSeasonShopTable.records)
    EXPECT_TRUE(row.type == 1 ? row.cost > 0 : mxVipShopTable.getVipPrice(row.goodsId).dollars > 0) << row.id;
  // Goods with a price of 0 need no price row; for the rest referId must find one.
  for (const VipGoodsRow& goods : mxVipShopTable.records)
    EXPECT_TRUE(goods.price == 0 || mxVipGoodsPriceTable.getRecord(goods.referId)) << goods.goodsId;
}
