// Mail.
#pragma once

void GS_Mail_GetList_Req(bool open);  // open: its answer opens the window
