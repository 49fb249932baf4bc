// The screens of the world boss. Those that a battle opens, the offer of a second life and the result, are the main
// scene's.
#pragma once
#include <vector>

#include "gamebase/award.h"

struct BossDetail;
struct RankDetail;

void showWorldBossWnd();
void showWorldBossRankWnd(const std::vector<RankDetail>& ranking);
// The guild's boss is swept in the same way.
void showWorldBossSweepWnd(const BossDetail& chests, double bestHurt, const std::vector<Award>& awards);
