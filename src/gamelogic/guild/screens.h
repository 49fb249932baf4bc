// The screens of the guild.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showLegionNoWnd)
TO_COME(showLegionCreateWnd)
TO_COME(showLegionJoinCdClearWnd)
TO_COME(showLegionSceneWnd)
TO_COME(showLegionAuthorityWnd)
TO_COME(showLegionTipWnd)
TO_COME(showLegionChangeWnd)
TO_COME(showLegionDonateWnd)
TO_COME(showLegionLimitSetWnd)
TO_COME(showLegionManage)
TO_COME(showLegionRolling)
TO_COME(showLegionDinner)
TO_COME(showLegionBossWnd)
TO_COME(showLegionBossBuff)
TO_COME(showLegionBossRank)
TO_COME(showLegionBossAward)
TO_COME(showLegionMemberWnd)
TO_COME(showLegionMenuWnd)
TO_COME(showLegionApplyWnd)
TO_COME(showLegionSignChangeWnd)
TO_COME(showLegionTipsInfoWnd)
// clang-format on
