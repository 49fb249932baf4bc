/*
 * Sends the two GradeRace requests, one bare and one with a count.
 */
#include "gamelogic/messages/msg_grade.h"

#include "gamelogic/messages/send.h"

void GS_GradeRace_Data_Req() { send("GS_GradeRace_Data_Req"); }
void GS_GradeRace_SelectBuyCombat_Req(int count) { send("GS_GradeRace_SelectBuyCombat_Req", {{"Count", count}}); }
