// What the device keeps of the chat, for the player who is in the game. A file that is missing or damaged is an empty
// list.
#pragma once
#include "gamecore/social/chat_record.h"

namespace mxChatHelp {
std::vector<ChatRecord> getPlayerChatInfo(long long partnerId);
void saveChatInfoTofile(const std::vector<ChatRecord>& lines, long long partnerId);

std::vector<ContactEntry> getChatPlayerList();
void saveChatPlayerList(const std::vector<ContactEntry>& partners);

std::vector<ShieldEntry> getShieldList();
void saveShieldList(const std::vector<ShieldEntry>& blocked);
}  // namespace mxChatHelp
