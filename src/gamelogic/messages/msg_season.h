// Seasons.
#pragma once

void GS_Season_Data_Req(bool open);  // open: its answer opens the window
