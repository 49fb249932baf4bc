// The road through the doors.
#pragma once

void GS_Bgz_Data_Req();
void GS_Bgz_BuyCombat_Req(int count);
