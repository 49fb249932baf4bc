// Chats, contacts and the block list.
#pragma once
#include <string>

#include "gamecore/feature/feature_handler.h"

class mxChatHandler : public FeatureHandler {
 public:
  // The last text sent for translation, and what came back.
  std::string preTransStr, endTransStr;
  int transType = 0;  // E_TRAN_TYPE: who asked, 0 for nobody
  double lastTransTime = 0;
};
