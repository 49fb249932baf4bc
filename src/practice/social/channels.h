// The lines that a server keeps of its channels, and their way to those who read them.
#pragma once
#include "gamecore/social/chat_record.h"
#include "practice/world.h"

// What a made-up fellow says everybody reads in his own language; `Params` fill its gaps.
struct KeptLine : ChatRecord {
  std::string saying{};
  FIELDS_OF(ChatRecord, saying)
};
KeptLine lineOf(const Player& sender, int channel, std::string text);  // as of now

struct ChannelLog {
  static constexpr std::string_view kName = "chatChannel";
  std::vector<KeptLine> lines;  // the oldest first
  FIELDS(lines)
};
// A log belongs to a channel, and to a server, a guild or a player in it.
inline long long channelLogId(long long owner, int channel) { return owner * 10 + channel; }
inline long long ownerOfLog(long long logId) { return logId / 10; }
inline int channelOfLog(long long logId) { return int(logId % 10); }
// The one that this player reads in that channel; 0 when he has none there.
long long channelLogId(const Player& reader, int channel);
std::vector<const Player*> readersOf(const World& world, int serverId, long long logId);  // who are in the game

// Keeps it, and tells all who read that log. The sender's own client shows what he writes by itself.
void postLine(World& world, long long logId, KeptLine line);
// To the player whom it names; if he is away, it waits for him.
void whisper(World& world, const KeptLine& line);
void tellLines(World& world, const Player& reader, const std::vector<KeptLine>& lines);
Json linesFor(const World& world, const Player& reader, const std::vector<KeptLine>& lines);

// Refuses while the cool-down of that channel runs, and begins it anew. Gives the answer that says so.
json::object takeChatTurn(Player& player, int channel);
