// Mail.
#pragma once
#include <vector>

void GS_Mail_GetList_Req(bool open);      // open: its answer opens the window
void GS_Mail_Read_Req(long long mailId);  // its answer opens the mail
void GS_Mail_GetAward_Req(long long mailId);
void GS_Mail_GetAllAward_Req();
void GS_Mail_Delete_Req(const std::vector<long long>& mailIds);
