// What the practice server says, name by name: tools/drive/server_fields.txt has a line for each message, and for each
// record in them by the name of its field.
//
//   GS_Bgz_FightStart_Ack: BattleInfo -BgzInfo Level Road Step
//
// A name with a minus is this server's own: others don't send it, and the client has to do without.
#pragma once
#include "engine/json.h"

// Takes its own names out of a message. True when there were any.
bool leaveOutOwnFields(std::string_view message, Json& record);
// Those that the list lacks, as lines for it.
std::string unlistedFields(std::string_view message, const Json& record);
