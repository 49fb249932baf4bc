// For tests that ask the game's own data, whatever content other tests have played with.
#pragma once
#include <gtest/gtest.h>

#include "gamecore/data_config.h"

class GameTables : public testing::Test {
 protected:
  static void SetUpTestSuite() { g_DataConfig.init(); }
};
