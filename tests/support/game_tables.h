// For tests that ask the game's own data, whatever content other tests have played with.
#pragma once
#include <gtest/gtest.h>

#include "gamecore/data_config.h"

class GameTables : public testing::Test {
 protected:
  // Once for each suite, but not in SetUpTestSuite: CTest passes tests whose suite could not be set up as skipped.
  GameTables() {
    static const testing::TestSuite* ready = nullptr;
    const testing::TestSuite* const suite = testing::UnitTest::GetInstance()->current_test_suite();
    if (ready != suite) g_DataConfig.init();
    ready = suite;
  }
};
