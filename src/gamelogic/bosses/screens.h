// The screens of the world boss.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showWorldBossWnd)
TO_COME(showWorldBossRankWnd)
TO_COME(showWorldBossSweepWnd)
// clang-format on
