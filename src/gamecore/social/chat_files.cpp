/*
 * Reads and writes the chat's lists as JSON text: a file for each conversation, one for the
 * partners and one for the blocked players. The public functions only choose a name and an entry
 * type; two templates do the rest. Each path holds the player's own id, so g_Self must know it
 * before a call.
 */
#include "gamecore/social/chat_files.h"

#include "engine/files.h"
#include "engine/vital_files.h"
#include "gamecore/player/self_role.h"

namespace mxChatHelp {
namespace {
// Player 42's conversation with 7 is kept as 42_7.txt in the writable folder.
std::string pathOf(const std::string& name) {
  return writableFolder() + numText(g_Self->getPlayerId()) + "_" + name + ".txt";
}

template <class Entry>
std::vector<Entry> readList(const std::string& name) {
  const Json list = readKept(pathOf(name));
  std::vector<Entry> entries;
  // An entry that is no object is skipped, and the others still load.
  for (const Json& entry : listOf(list))
    if (entry.is_object()) entries.push_back(fromJson<Entry>(entry));
  return entries;
}

template <class Entry>
void writeList(const std::string& name, const std::vector<Entry>& entries) {
  writeLater(pathOf(name), toText(toJson(entries)));
}
}  // namespace

std::vector<ChatRecord> getPlayerChatInfo(long long partnerId) { return readList<ChatRecord>(numText(partnerId)); }
void saveChatInfoTofile(const std::vector<ChatRecord>& lines, long long partnerId) {
  writeList(numText(partnerId), lines);
}

std::vector<ContactEntry> getChatPlayerList() { return readList<ContactEntry>("chatobjlist"); }
void saveChatPlayerList(const std::vector<ContactEntry>& partners) { writeList("chatobjlist", partners); }

std::vector<ShieldEntry> getShieldList() { return readList<ShieldEntry>("shielding"); }
void saveShieldList(const std::vector<ShieldEntry>& blocked) { writeList("shielding", blocked); }
}  // namespace mxChatHelp
