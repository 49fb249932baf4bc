// Rankings.
#pragma once

// Who leads each of them. `open`: the answer opens their window; else the player doesn't wait for it.
void GS_Rank_Top_Req(bool open = false);
