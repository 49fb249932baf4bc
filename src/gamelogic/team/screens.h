// The screens of team setup and formations.
#pragma once
#include <functional>

struct ActSkillInfo;
struct FormationRow;
struct FormationSkillRow;

// ---- Team setup
// For the fight whose preview has come. The parameters of each mode: gamelogic/team/battle_modes.cpp.
void showEmbattleNormal(int battleMode, long long param1 = 0, int param2 = 0);
void showEmbattleReplay();  // for the same fight once more
void showMultEditWnd();     // the saved teams
void showMultEditLayoutWnd(int index);
void showMultEditTechChangeWnd(int formationId, std::function<void(int formationId)> onChange);

// ---- Formations
void showTechWnd();
void showTechChangeWnd();
void showTechStarWnd(const ActSkillInfo& skill, const FormationRow& formation);  // beside its next level
void showTechTipWnd(const FormationSkillRow& skill);
void showNewTechWnd(int formationId);
