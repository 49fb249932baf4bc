// The screens of the idle battle.
#pragma once
#include <vector>

#include "gamebase/award.h"

struct IdleInfo;
struct StagePlayer;

void showIdleForceWnd(bool offerGains = false);  // the gains are shown at once, if they are worth it
void fightIdleBoss();                            // as if the player had pressed "fight" there
void showIdleAwardWnd();
void showIdleFastWnd();
void showIdleFastAwardWnd(const std::vector<Award>& awards);
void showFirstAwardWnd();
void showIdleFriend(const std::vector<StagePlayer>& players);  // of a stage, or of a floor of the tower
void showIdlePreviewWnd();
void showTrialBossPreviewWnd(const std::vector<Award>& drops, int randBox);

// The team charges in the idle window before the gains count. Without that window they do at once.
void showIdleSweep(const IdleInfo& after, const std::vector<Award>& awards);
