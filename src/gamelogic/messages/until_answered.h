// For what lasts as long as the player waits, such as a dark map before a fight:
//
//   dark.run(sequence({call(GS_Idle_FightPreview_Req), untilAnswered("GS_Idle_FightPreview_Req"), hide()}));
#pragma once
#include <string_view>

#include "engine/action.h"

// Ends once nobody owes that answer any longer, whether it has come, was refused or is given up.
Ref<Action> untilAnswered(std::string_view request);
