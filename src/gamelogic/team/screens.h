// The screens of team setup and formations.
#pragma once
#include <functional>

struct ActSkillInfo;
struct EnemyTeam;
struct FormationRow;
struct FormationSkillRow;

// ---- Team setup
// For the fight whose preview has come. The parameters of each mode: gamelogic/team/battle_modes.cpp.
void showEmbattleNormal(int battleMode, long long param1 = 0, int param2 = 0);
void showEmbattleAgainst(const EnemyTeam& opponents, int battleMode, long long param1);  // for one that came earlier
void showEmbattleReplay();                                                               // for the same fight once more
// Its fight can't be had any more, and the player has been told: back to the window of its mode, as it is now.
void leaveSetup(int combatType = 0);  // 0: whatever it is for
void showMultEditWnd();               // the saved teams
void showMultEditLayoutWnd(int index);
void showMultEditTechChangeWnd(int formationId, std::function<void(int formationId)> onChange);

// ---- Formations
void showTechWnd();
void showTechChangeWnd();
void showTechStarWnd(const ActSkillInfo& skill, const FormationRow& formation);  // beside its next level
void showTechTipWnd(const FormationSkillRow& skill);
void showNewTechWnd(int formationId);
