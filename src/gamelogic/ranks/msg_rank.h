// Rankings.
#pragma once

// Who leads each of them. `open`: the answer opens their window; else the player doesn't wait for it.
void GS_Rank_Top_Req(bool open = false);
void GS_Rank_List_Req(int rankType, bool open = true);
void GS_Rank_ReachAward_Req(int rankType);  // its answer shows the awards of that ranking
void GS_Rank_Award_Req(int rankType, int awardId);
