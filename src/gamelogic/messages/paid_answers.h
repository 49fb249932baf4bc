// For answers to something that has cost or strengthened: not every server says there by how much.
#pragma once
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

// Then the client asks for its player's whole state.
inline void changeOrAsk(const Answer& answer) {
  answer["DataChange"].value.is_null() ? sendQuietly("GS_Game_Data_Req") : change(answer);
}
