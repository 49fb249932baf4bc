// The game's data as a whole: what one file names, another must hold. Add to it whatever a new table refers to.
#include <gtest/gtest.h>

#include "engine/files.h"
#include "engine/log.h"
#include "gamecore/data_config.h"
#include "gamecore/hero/growth_tables.h"

namespace {
class Data : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    static const bool loaded = (g_DataConfig.init(), true);
    (void)loaded;
  }
};

// A field that the struct lacks, or reads as something else, would be lost without a word.
void expectRead(const DataFile& file, const Json& row) {
  const Json again = file.reread(row);
  for (const auto& [name, value] : row.as_object()) {
    const Json* read = again.as_object().if_contains(name);
    ASSERT_TRUE(read) << file.path << ": " << std::string_view(name);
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
    if (data->is_object())
      expectRead(*file, *data);
    else
      for (const Json& row : data->as_array()) expectRead(*file, row);
  }
}

TEST_F(Data, HeroLevelsCostWhatTheyShould) {
  EXPECT_EQ(mxHeroLevelUpgradeTable.getExp(1, 99), 21'782'130);
  EXPECT_EQ(mxHeroLevelUpgradeTable.getExp(99, 5), 2'250'000);
  EXPECT_EQ(mxHeroLevelUpgradeTable.getExp(100, 1), 0);
  EXPECT_EQ(mxHeroLevelUpgradeTable.getHeroSkillMinLevel(5), 6);
  EXPECT_EQ(mxHeroLevelUpgradeTable.getHeroSkillMinLevel(100), MAX_ROLE_LEVEL + 1);
}
