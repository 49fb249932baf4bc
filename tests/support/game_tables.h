// For tests that ask the game's own data.
#pragma once
#include <gtest/gtest.h>

#include "gamecore/data_config.h"

class GameTables : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    static const bool loaded = (g_DataConfig.init(), true);
    (void)loaded;
  }
};
