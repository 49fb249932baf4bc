// Tasks.
#pragma once

void GS_MijiTask_Data_Req(bool open);  // open: its answer opens the window
