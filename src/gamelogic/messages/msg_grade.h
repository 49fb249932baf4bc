// The grade race.
#pragma once

void GS_GradeRace_Data_Req();
void GS_GradeRace_SelectBuyCombat_Req(int count);
