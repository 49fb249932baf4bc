// The game's data as a whole: what one file names, another must hold. Add to it whatever a new table refers to.
#include <gtest/gtest.h>

#include <set>

#include "engine/atlas.h"
#include "engine/files.h"
#include "engine/pictures.h"
#include "engine/strings.h"
#include "gamebase/figures.h"
#include "gamecore/data_config.h"
#include "gamecore/equip/artifact_tables.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/hero/skill_tables.h"

namespace {
// The tests below read the global tables, which are empty until the configuration is loaded, so
// each test on the data as loaded must use this fixture.
class Data : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    // The static local runs init once per process, even if the suite is set up again, as with
    // repeated test runs. The comma gives the call a value to store.
    static const bool loaded = (g_DataConfig.init(), true);
    (void)loaded;
  }
};

// A field that the struct lacks, or reads as something else, would be lost without a word.
void expectRead(const DataFile& file, const Json& row) {
  // The row goes through its struct and back to Json, so whatever the struct did not take in is
  // missing or changed in the copy.
  const Json again = file.reread(row);
  for (const auto& [name, value] : row.as_object()) {
    const Json* read = again.as_object().if_contains(name);
    // A failed ASSERT leaves only this function, before the null pointer is read below; the caller
    // goes on with the next row.
    ASSERT_TRUE(read) << file.path << ": " << std::string_view(name);
    // Lists and objects only have to be present. Single values must also have the same text after
    // the round trip.
    ASSERT_TRUE(value.is_structured() || toText(*read) == toText(value)) << file.path << ": " << std::string_view(name);
  }
}
}  // namespace

TEST_F(Data, FilesHoldWhatTheirTablesRead) {
  for (const DataFile* file : dataFiles()) {
    const std::optional<std::string> text = readResource(std::string(file->path) + ".json");
    ASSERT_TRUE(text) << file->path;
    const std::optional<Json> data = parseJson(*text);
    ASSERT_TRUE(data) << file->path;
    // A file holds either one object, checked as a single row, or a list of rows.
    if (data->is_object())
      expectRead(*file, *data);
    else
      for (const Json& row : data->as_array()) expectRead(*file, row);
  }
}

// Pictures, figures and effects that rows name by path.
void expectDrawings(const Json& value, const std::string& where) {
  // Built at the first call and kept, since this function calls itself for every value of every
  // row.
  static const std::set<std::string_view> drawn = [] {
    const auto names = packedNames("");
    return std::set(names.begin(), names.end());
  }();
  // Goes down through lists and objects until single values are left; where keeps naming the file.
  if (value.is_structured()) {
    for (size_t i = 0; i < record_detail::countOf(value); ++i) expectDrawings(record_detail::itemOf(value, i), where);
    return;
  }
  const std::string path = textOf(value);
  // This test must come before the one for kit/, because kit/fx/ starts with kit/ too and would be
  // looked up as a picture. Text with none of these beginnings is not checked.
  if (path.starts_with("animation/") || path.starts_with("effect/") || path.starts_with("kit/fx/")) {
    EXPECT_TRUE(figureData(path)) << where << ": no figure " << path;
  } else if (path.starts_with("image/") || path.starts_with("ui/image/") || path.starts_with("kit/")) {
    // A path below kit/ is itself the name of the picture; the others get their names from a rule.
    const std::string names = path.starts_with("kit/") ? path : pictureRule(path);
    EXPECT_FALSE(names.empty()) << where << ": no rule for " << path;
    // A rule may join several pictures: for "a+b" both a and b must be there.
    for (const std::string_view name : split(names, "+"))
      EXPECT_TRUE(drawn.contains(name)) << where << ": no picture " << path;
  }
}

TEST_F(Data, ShowsDrawingsThatExist) {
  for (const DataFile* file : dataFiles()) expectDrawings(readJson(std::string(file->path) + ".json"), file->path);
}

TEST_F(Data, UnitsNameWhatExists) {
  const auto expectSkill = [](int id, const std::string& owner) {
    // An id of 0 stands for no skill and passes.
    EXPECT_TRUE(id == 0 || mxHeroSkillTable.getRecord(id)) << owner << ": no skill " << id;
  };
  const auto expectAvatar = [](int id, const std::string& owner) {
    const HeroAvatarRow* avatar = mxHeroAvatarTable.getRecord(id);
    // It is not enough that a row is found: it must also carry the id that was asked for.
    EXPECT_TRUE(avatar && avatar->avatarId == id) << owner << ": no avatar " << id;
    EXPECT_FALSE(mxHeroAvatarSoundTable.getSoundList(id).empty()) << owner << ": no sounds for avatar " << id;
  };
  for (const HeroRow& hero : mxHeroTable.records) {
    const std::string owner = "unit " + numText(hero.id);
    for (int slot = 1; slot <= 5; ++slot) expectSkill(hero.skillId(slot), owner);
    // Turns count from 0 and skill slots from 1, so turn 0 needs slot 1 to be filled.
    for (const int turn : hero.skillSequence) EXPECT_NE(hero.skillId(turn + 1), 0) << owner << ": no skill for a turn";
    expectAvatar(hero.avatarId, owner);
    EXPECT_TRUE(hero.introId == 0 || mxHeroIntroTable.getRecord(hero.introId)) << owner;
    const HeroRarityRow* rarity = mxHeroRarityTable.getRecord(hero.rarity);
    // The quality check reads through this pointer, so a missing row ends the whole test here.
    ASSERT_TRUE(rarity) << owner;
    // Exactly one row must fit: none would leave the unit without a quality, and two would make
    // the choice unclear.
    EXPECT_EQ(mxHeroQualityTable.getRecords(hero.qualityId, rarity->qualityMax).size(), 1u) << owner;
    // Leaves 1, 3, 5, 7 and 9. Negative numbers fail as well, since -1 % 2 is -1 in C++.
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
    for (const int id :
         {skill.riseEffectId, skill.riseAttackEffectId, skill.flyEffectId, skill.hitEffectId, skill.targetEffectId})
      EXPECT_TRUE(id == 0 || mxHeroEffectTable.getRecord(id)) << "skill " << skill.id << ": no effect " << id;
    // Unlike the effects above, a listed buff has no 0 for none: each entry must exist.
    for (const int id : skill.buffList) EXPECT_TRUE(mxHeroBuffTable.getRecord(id)) << "skill " << skill.id;
  }
  for (const HeroFateRow& fate : mxFateHeroTable.records)
    EXPECT_TRUE(mxHeroTable.getRecord(fate.hid) && mxHeroTable.getRecord(fate.tid)) << "fate " << fate.id;
  // Both numbers are fixed here: a fifth country would not be looked at, and a changed list size
  // must be changed here too.
  for (int country = 1; country <= 4; ++country) EXPECT_EQ(mxHeroSoulTable.getCountryList(country).size(), 12u);
}

TEST_F(Data, FormationsAndArtifactsNameWhatExists) {
  for (const FormationRow& formation : mxFormationCsvTable.records) {
    for (const int id : mxFormationCsvTable.getAllSkillId(formation.id))
      EXPECT_TRUE(mxFormationSkillCsvTable.getRecord(id)) << "formation " << formation.id << ": no skill " << id;
    // Each formation needs as many attribute rows as there are upgrade rows, so a new upgrade
    // needs a new row for each attrId.
    EXPECT_EQ(mxFormationAttrCsvTable.getRecords(formation.attrId).size(), mxFormationUpgradeCsvTable.records.size());
    EXPECT_EQ(mxFormationGradeCsvTable.getRecords(formation.id).size(), 10u);
  }
  for (const ArtifactRow& artifact : mxArtifactTable.records)
    EXPECT_TRUE(mxHeroBuffTable.getRecord(artifact.buffId) && mxArtifactQualityTable.getRecord(artifact.quality))
        << "artifact " << artifact.id;
  for (const ArtifactFateRow& fate : mxArtifactFateTable.records) {
    // A fate needs its buff as well as every artifact of its set.
    EXPECT_TRUE(mxHeroBuffTable.getRecord(fate.buffId)) << "fate " << fate.id;
    for (const int id : fate.setList) EXPECT_TRUE(mxArtifactTable.getRecord(id)) << "fate " << fate.id;
  }
}
