// The screens of friends.
#pragma once
#include "engine/json.h"

void showFriendWnd(int tab = 1);
// A player's card, from the answer to GS_Formation_TipsInfo_Req. `kind`: EFormationTip; `param`: his rank in the
// arena, or his activity in the guild.
void showTipPlayerWnd(const Json& tipsInfo, int kind, int param = 0);
