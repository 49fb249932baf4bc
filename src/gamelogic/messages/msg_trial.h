// The trials.
#pragma once

void GS_Trial_FightPreview_Req(int trialType);
