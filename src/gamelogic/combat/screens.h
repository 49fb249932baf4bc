// The screens of a battle. Those that end it are asked for by the model: gamecore/main_scene.h.
#pragma once
#include "engine/json.h"

class mxBaseWnd;
struct LocalTeams;
struct ResultInfo;

void hideCombatUI();  // its controls and the heroes go, the ground stays: for the windows that show a result
// The battle stands still while one of these is shown.
void showCombatPause();
void showCombatFocus();
void showNewBossWnd(int heroTid);

// ---- Battles on the device
mxBaseWnd& showCombatTrainWnd(const LocalTeams* teams = nullptr);  // without teams: as the last visit left it
void showCombatTestWnd();

// ---- After a battle
void showBalanceWin();
void showBalanceLose();
void showBalanceDataWnd(bool ranked = false);  // ranked: the player's heroes by their scores
void showComBalanceDataWnd(const ResultInfo& record);
void showBossRecordWnd(const Json& recordList);
