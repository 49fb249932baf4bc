// A line of a channel or of a conversation: who has said what, and what a touch does there.
#pragma once
#include <map>

#include "engine/box.h"
#include "gamecore/social/chat_record.h"

class Button;
class qnChatContent;
struct ChatShare;

class qnChatline : public Box {
 public:
  explicit qnChatline(int channel);
  void refresh(const ChatRecord& line, bool showTm);  // showTm: the time stands above it

 private:
  void showSender(const ChatRecord& line, bool isOwn);
  void showText(const ChatRecord& line, bool isOwn);
  void showShare(const ChatRecord& line, const ChatShare& share);
  void takeSide(bool isOwn, bool hasBubble);

  const int channel_;
  Node& layout_;
  Button &btnHead_, &bubble_, &btnTranslate_;
  Node& share_;
  qnChatContent& content_;
  std::map<int, Node*> shareBodies_;  // by kind, each made when it is first needed
};
