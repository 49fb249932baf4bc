#include "gamelogic/messages/msg_trial.h"

#include "gamelogic/messages/send.h"

void GS_Trial_FightPreview_Req(int trialType) { send("GS_Trial_FightPreview_Req", {{"TrialType", trialType}}); }
