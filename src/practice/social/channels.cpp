/*
 * Keeps what is said and brings it to its readers. A public line goes into the log of its channel
 * and owner and to those online who read that log; a private one goes straight to its reader, or
 * waits in his state until his time is next passed. Sayings are put into words only on the way
 * out, in each reader's language.
 */
#include "practice/social/channels.h"

#include <algorithm>
#include <cmath>

#include "engine/lists.h"
#include "gamecore/guild/legion_handler.h"
#include "gamecore/social/chat_record.h"
#include "practice/owned.h"
#include "practice/readers.h"
#include "practice/rules.h"
#include "practice/social/sayings.h"

namespace {
constexpr double kLinesKeptFor = 2 * kSecondsPerDay;

// The server keeps private lines only until their reader is back.
struct WaitingLines {
  static constexpr std::string_view kName = "waitingLines";
  std::vector<KeptLine> lines;
  FIELDS(lines)
};

// The list is emptied as it is handed over, so nothing is told twice; while he isn't online it
// stays as it is. False, because these lines don't require him to fetch his whole state.
bool tellWaitingLines(World& world, Player& player) {
  std::vector<KeptLine>& waiting = player.state<WaitingLines>().lines;
  if (!waiting.empty() && world.isOnline(player.id())) tellLines(world, player, std::exchange(waiting, {}));
  return false;
}

struct ChatTurns : ChatState {
  static constexpr std::string_view kName = "chatTurns";
};
}  // namespace

KeptLine lineOf(const Player& sender, int channel, std::string text) {
  return {textLine(channel, *sender.data.RoleBaseInfo, std::move(text), std::floor(calendarTime()))};
}

long long channelLogId(const Player& reader, int channel) {
  const bool isOfServer = channel == EChatType::EWorld || channel == EChatType::EServer;
  const long long owner = isOfServer                      ? reader.serverId
                          : channel == EChatType::ELegion ? reader.data.LegionInfo->LegionId
                                                          : 0;
  // Without this check everybody without a guild would share one log, that of owner 0. Guild 57 in
  // a channel numbered 3 gives 573.
  return owner > 0 ? channelLogId(owner, channel) : 0;
}

std::vector<const Player*> readersOf(const World& world, int serverId, long long logId) {
  std::vector<const Player*> readers = world.online(serverId);
  // Worked out anew for each line from what the player reads now, so one who has left a guild
  // drops out without any list to mend.
  std::erase_if(readers, [&](const Player* one) { return channelLogId(*one, channelOfLog(logId)) != logId; });
  return readers;
}

Json linesFor(const World& world, const Player& reader, const std::vector<KeptLine>& lines) {
  const int language = languageOf(world, reader.guid);
  json::array told;
  for (const KeptLine& kept : lines) {
    // Copying into the base type leaves `saying` behind, and keeps the stored line as it was for
    // readers of other languages.
    ChatRecord line = kept;
    if (!kept.saying.empty()) {
      const std::vector<TextArg> names(kept.Content.Params.begin(), kept.Content.Params.end());
      line.Content = {fillText(sayingIn(language, kept.saying), std::span<const TextArg>(names)), {}};
    }
    told.push_back(toJson(line));
  }
  return told;
}

void tellLines(World& world, const Player& reader, const std::vector<KeptLine>& lines) {
  world.notify(reader.id(), "CS_Chat_Receive_Ntf", {{"ReceiveList", linesFor(world, reader, lines)}});
}

void postLine(World& world, long long logId, KeptLine line) {
  std::vector<KeptLine>& kept = world.shared<ChannelLog>(logId).lines;
  // The new line's time is mended first, since the old ones are then measured against it, both
  // here and for their age.
  mendMoment(line.ChatTm, std::floor(calendarTime()));
  for (KeptLine& old : kept) mendMoment(old.ChatTm, line.ChatTm);
  std::erase_if(kept, [&](const KeptLine& old) { return old.ChatTm < line.ChatTm - kLinesKeptFor; });
  if (kept.size() >= CHAT_MAX_LINE) kept.erase(kept.begin());
  kept.push_back(line);
  const Player& sender = world.get(line.RoleBaseInfo.RoleId);
  // Only his plain text is held back from the sender; his other lines reach him too.
  for (const Player* reader : readersOf(world, sender.serverId, logId))
    if (!(reader->id() == sender.id() && line.isText())) tellLines(world, *reader, {line});
}

void whisper(World& world, const KeptLine& line) {
  if (world.isOnline(line.TargetId)) return tellLines(world, world.get(line.TargetId), {line});
  std::vector<KeptLine>& waiting = world.edit(line.TargetId).state<WaitingLines>().lines;
  // When the list is full, the oldest line gives way to the new one.
  if (waiting.size() >= CHAT_MAX_LINE_PRI) waiting.erase(waiting.begin());
  waiting.push_back(line);
}

json::object takeChatTurn(Player& player, int channel) {
  constexpr double kSlack = 1;  // a client reckons in whole seconds
  needOpen(player, EFuncType::Chat);
  ChatState& turns = player.state<ChatTurns>();
  const double now = std::floor(calendarTime());
  // Who is refused has changed nothing: a turn from a clock that was ahead would bar him until then.
  bool wasAhead = false;
  // With |= all three moments are mended, even after one was found ahead; || would stop there.
  for (double* last : {&turns.WorldCD, &turns.LegionCD, &turns.ServerCD}) wasAhead |= mendMoment(*last, now);
  // With a turn free at 100, 99 passes because 99 + 1 is not below 100, and 98 is refused.
  refuseIf(!wasAhead && now + kSlack < turns.freeAt(channel), ERefusal::Muted);
  if (channel == EChatType::EWorld) turns.WorldCD = now;
  if (channel == EChatType::EServer) turns.ServerCD = now;
  if (channel == EChatType::ELegion) turns.LegionCD = now;
  return answerAs("CS_Chat_Send_Ack", {{"ChatState", toJson(turns)}});
}

extern const Feature waitingLinesFeature{.passTime = tellWaitingLines};
