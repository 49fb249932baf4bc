// What players share in the chat, kind by kind.
#pragma once
#include "engine/json.h"

class Node;
struct ChatRecord;

struct ChatShare {
  int kind;  // EChatId
  const char* layout;
  bool (*fill)(Node& body, const Json& data);  // false when the data name nothing that the game knows
  void (*open)(const ChatRecord& line);
};

const ChatShare* chatShareOf(int kind);  // nothing for a text, and for a kind that this client doesn't know
