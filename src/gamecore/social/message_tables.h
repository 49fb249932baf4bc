// Lines whose gaps the server fills: in the chat, in a guild's log, and running over the screen.
#pragma once
#include "gamebase/table.h"

struct MessageTempRow {
  int id{};
  Text temp;
  FIELDS(id, temp)
};
struct MessageTemps : Table<MessageTempRow> {
  using Table::Table;
  std::string getTemp(int id) const;  // empty for an unknown one
};
extern MessageTemps mxChatTempTable, mxLogTempTable, mxScrollTempTable;
