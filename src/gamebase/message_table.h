// The numbers of the messages, as the servers' operators give them: config/messages.json. Client and practice server
// read the same file.
#pragma once
#include <string>
#include <string_view>

#include "engine/json.h"

int MSG_ID(std::string_view name);               // 0 and a line in the log for a name that is not in the file
const std::string& messageName(int id);          // "" for a number that no message has
std::string answerTo(std::string_view request);  // the message that answers it: "GS_Bag_Sell_Ack"
const Json& MESSAGE_CMD(int id);
const Json& PROTO_VERSION();
