// The toast: a short text that shows for a moment above everything. A new one replaces the one on the screen.
#pragma once
#include <string_view>

#include "engine/node.h"

class qnBubble {
 public:
  // `wait` before it shows, from 2 seconds on not at all.
  void bubbleInfo(std::string_view text, float wait = 0, float hold = 1.5f) { bubbleMsg(text, {}, wait, hold); }
  // What a server refused, with the number of the reason.
  void bubbleErrorCode(std::string_view text, int code, float wait = 0, float hold = 1.5f);

 private:
  void bubbleMsg(std::string_view text, std::string_view code, float wait, float hold);
  Ref<Node> root_;
};

extern qnBubble& g_Bubble;
