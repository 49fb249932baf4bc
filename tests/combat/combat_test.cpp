// Whole battles are kept with their logs in tests/battles/. After a change that is meant, write a log anew:
//   build/battle tests/battles/NAME.json --log > tests/battles/NAME.log
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/files.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/battle_file.h"
#include "gamecore/combat/battle_log.h"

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

// A screen spends the time in pieces of any size and records the touches as they come.
TEST(Battles, AreTheSameWatchedOrNotAtAnyFrameRate) {
  const auto file = readBattleFile("tests/battles/waves.json");
  ASSERT_TRUE(file);
  BattleRecord untouched = file->record;
  untouched.Touches.clear();
  BattleLog watched, again;
  Battle played(untouched, file->tables, &watched);
  for (Random hand; !played.isFinished(); played.advance(hand.range(1, 900)))
    played.touch(static_cast<TouchKind>(hand.range(1, 6)), hand.range(0, 9));

  Battle replayed(played.record, file->tables, &again), unseen(played.record, file->tables);
  replayed.fight();
  unseen.fight();
  EXPECT_TRUE(again.text() == watched.text());
  EXPECT_EQ(toJson(unseen.result()), toJson(played.result()));
}
