// The lines that a server keeps of its channels, and their way to those who read them.
#pragma once
#include "engine/random.h"
#include "gamecore/social/chat_record.h"
#include "practice/world.h"

// A made-up fellow has a few things to say, which everybody reads in his own language.
struct KeptLine : ChatRecord {
  std::string saying{};
  FIELDS_OF(ChatRecord, saying)
};
std::string chooseSaying(std::string_view occasion, Random& luck);  // "world", "reply"

struct ChannelLog {
  static constexpr std::string_view kName = "chatChannel";
  std::vector<KeptLine> lines;  // the oldest first
  FIELDS(lines)
};
// Of the log that this player reads in that channel; 0 when he has none there.
long long channelLogId(const Player& reader, int channel);

// Keeps it, and tells all who read that channel with its sender. His own client shows what he writes by itself.
void postLine(World& world, const Player& sender, const KeptLine& line);
void tellLines(World& world, const Player& reader, const std::vector<KeptLine>& lines);
Json linesFor(const World& world, const Player& reader, const std::vector<KeptLine>& lines);

// Refuses while the cool-down of that channel runs, and begins it anew. Gives the answer that says so.
json::object takeChatTurn(Player& player, int channel);
