// Chats, contacts and the block list.
#pragma once
#include <string>

#include "gamebase/record.h"
#include "gamebase/types.h"
#include "gamecore/feature/feature_handler.h"

// Server times of the player's last lines.
struct ChatState {
  double WorldCD{}, LegionCD{}, ServerCD{};
  FIELDS(WorldCD, LegionCD, ServerCD)
};

class mxChatHandler : public FeatureHandler {
 public:
  ::ChatState ChatState;
  bool isCdEnd(EChatType channel) const;  // the player may write there now; if not, he is told why

  // The last text sent for translation, and what came back.
  std::string preTransStr, endTransStr;
  int transType = 0;  // E_TRAN_TYPE: who asked, 0 for nobody
  double lastTransTime = 0;
};
