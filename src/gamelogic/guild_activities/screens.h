// What the members of a guild do.
#pragma once
#include "engine/json.h"

void showLegionDonateWnd();
void showLegionDinner();
void showLegionRolling();
void showLegionBossWnd();
void showLegionBossBuff();
void showLegionBossRank(const Json& rankList);
void showLegionBossAward();
