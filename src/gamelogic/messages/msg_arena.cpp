/*
 * Sends the arena's requests and lists the rows for their answers, which refresh ArenaInfo and
 * tell the windows by an event.
 */
#include "gamelogic/messages/msg_arena.h"

#include "gamelogic/arena/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

// The flag is kept for the answer and is no part of the record.
void GS_Arena_Data_Req(bool open) { send("GS_Arena_Data_Req", {}, {{"open", open}}); }
void GS_Arena_BuyCombat_Req(int count) { send("GS_Arena_BuyCombat_Req", {{"Count", count}}); }

extern const Answers arenaAnswers{
    {"GS_Arena_Data_Ack",
     {update("ArenaInfo", Event_Update_ArenaInfo),
      ifKept("open", {OPEN(showArenaWnd), post(Event_Update_ArenaInfoGuide)})}},
    {"GS_Arena_BuyCombat_Ack", {update("ArenaInfo", Event_Update_ArenaInfo), change}},
};
