// Whole battles are kept with their logs in tests/battles/. After a change that is meant, write a log anew:
//   build/battle tests/battles/NAME.json --log > tests/battles/NAME.log
#include <gtest/gtest.h>

#include <filesystem>

#include "combat_fixture.h"
#include "engine/files.h"
#include "gamecore/combat/battle_file.h"

TEST(Battles, AreFoughtAsWrittenDown) {
  int count = 0;
  for (const auto& entry : std::filesystem::directory_iterator("tests/battles")) {
    if (entry.path().extension() != ".log") continue;
    ++count;
    const auto file = readBattleFile(std::filesystem::path(entry.path()).replace_extension(".json"));
    ASSERT_TRUE(file) << entry.path();
    EXPECT_TRUE(fightBattleFile(*file, true) == readFile(entry.path())) << entry.path();
  }
  EXPECT_GT(count, 0);
}
