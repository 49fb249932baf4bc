// The team, formations, saved teams, and other players' cards.
#pragma once
#include <string>
#include <vector>

// Raised by an answer, lowered by the tab that plays its effect.
inline bool g_TechUpgradeFlag = false, g_FormationFlag = false;

void GS_Formation_Activate_Req(int formationId);
void GS_Formation_LevelUpgrade_Req(int formationId, int count);
void GS_Formation_GradeUpgrade_Req(int formationId);
void GS_Formation_ActSkillLevel_Req(int formationId);
void GS_Formation_SetFormation_Req(int formationId);
// `tipType` (EFormationTip) and its parameter decide what the card offers.
void GS_Formation_TipsInfo_Req(long long playerId, int tipType, int param = 0);

// The five heroes of a saved team stand on cells 1, 3, 5, 7 and 9.
void GS_Layout_Set_Req(int index, const std::string& name, const std::vector<int>& heroes, int formationId);
void GS_Layout_SortTop_Req(int index);
void GS_Layout_Remove_Req(int index);
void GS_Layout_SetBattle_Req(int formationId, const std::vector<int>& heroes);
