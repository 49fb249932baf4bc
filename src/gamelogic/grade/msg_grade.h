// The grade race.
#pragma once

void GS_GradeRace_Data_Req();
void GS_GradeRace_SeasonInit_Req();  // takes what the last season left
void GS_GradeRace_TargetAward_Req();
void GS_GradeRace_HistoryAward_Req();
void GS_GradeRace_LogList_Req();

void GS_GradeRace_RandomFightStart_Req();
void GS_GradeRace_SelectCombatList_Req();
void GS_GradeRace_SelectFightStart_Req(long long playerId);
void GS_GradeRace_SelectBuyCombat_Req(int count);

void GS_GradeRace_UpgradeBuff_Req();
void GS_GradeRace_UpgradeFightStart_Req();
// Ends a series that is over. Nothing is sent while an earlier confirmation waits for its answer, or that answer to be
// shown; after a refusal or a time-out it can be sent again.
void GS_GradeRace_UpgradeConfirm_Req();
