// The private tab of the chat: the partners, or the conversation with one of them.
#pragma once
#include <functional>

#include "gamecore/social/chat_record.h"

class ListView;
class Node;
class qnChatPanel;

class qnChatPrivatePanel {
 public:
  // `changed`: the player has opened a conversation or removed a partner.
  qnChatPrivatePanel(Node& page, std::function<void()> changed);

  void refreshObjPnl();  // whichever of the two is to be seen
  void addNewChatItem(const ChatRecord& line);
  qnChatPanel& conversation() { return conversation_; }

 private:
  void showPartner(Node& row, const ContactEntry& partner);
  void readConversation(long long partnerId);

  const std::function<void()> changed_;
  ChatLines lines_;
  ListView& list_;
  qnChatPanel& conversation_;
};
