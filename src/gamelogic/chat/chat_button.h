// A button that leads to the chat and shows the last lines, on its two labels in turn.
#pragma once
#include <memory>

#include "engine/box.h"

struct ChatRecord;

class qnChatBtnCommon : public Box {
 public:
  qnChatBtnCommon();

 private:
  void refreshChatInfo(const ChatRecord& line);

  int next_ = 0;
  std::shared_ptr<void> observing_;
};
