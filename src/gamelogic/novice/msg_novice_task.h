// The goals of a new player: two weeks of tasks, and the awards for coming back.
#pragma once

void GS_NoviceTask7_Data_Req(bool open);  // open: its answer opens the window
void GS_NoviceTask7_Award_Req(int taskId);
void GS_NoviceTask7_TargetAward_Req(int score);
void GS_NoviceTask7_Discount_Req(int day);

void GS_NoviceTask14_Data_Req(bool open);
void GS_NoviceTask14_Award_Req(int taskId);
void GS_NoviceTask14_TargetAward_Req(int score);

void GS_Activity_NoviceLogin_Req();  // all that is due
