// What players write in the channels and to each other, and what fellows say.
#include <algorithm>
#include <cmath>

#include "engine/font.h"
#include "gamebase/player_text.h"
#include "gamecore/social/chat_record.h"
#include "practice/fellows.h"
#include "practice/rules.h"
#include "practice/social/channels.h"

namespace {
KeptLine lineOf(const Player& sender, int channel, std::string text) {
  return {textLine(channel, *sender.data.RoleBaseInfo, std::move(text), std::floor(calendarTime()))};
}

// ---- Private lines: the server keeps them only until their reader is back ----

struct WaitingLines {
  static constexpr std::string_view kName = "waitingLines";
  std::vector<KeptLine> lines;
  FIELDS(lines)
};

void whisper(World& world, const Player& sender, const Player& partner, KeptLine line) {
  line.TargetId = partner.id();
  if (partner.isFellow()) {
    KeptLine reply = lineOf(partner, EChatType::EPrivate, {});
    Random luck = fellowLuck(partner.id(), line.Content.Label, today());
    reply.saying = chooseSaying("reply", luck);
    return whisper(world, partner, sender, reply);
  }
  if (world.isOnline(partner.id())) return tellLines(world, partner, {line});
  std::vector<KeptLine>& waiting = world.edit(partner.id()).state<WaitingLines>().lines;
  if (waiting.size() >= CHAT_MAX_LINE_PRI) waiting.erase(waiting.begin());
  waiting.push_back(std::move(line));
}

bool tellWaitingLines(World& world, Player& player) {
  std::vector<KeptLine>& waiting = player.state<WaitingLines>().lines;
  if (!waiting.empty() && world.isOnline(player.id())) tellLines(world, player, std::exchange(waiting, {}));
  return false;
}

// ---- Writing ----

// Stars in place of a word may have made it longer than the player could type.
std::string fitToSay(const std::string& written) {
  std::string_view rest = written;
  for (size_t count = 0; count < CHAT_MAX_CHARACTERS && !rest.empty(); ++count) nextCharacter(rest);
  return repValidText(std::string_view(written).substr(0, written.size() - rest.size()));
}

struct ChatSendReq {
  int ChatType{};
  std::string Content;
  long long TargetId{};
  FIELDS(ChatType, Content, TargetId)
};
json::object sendLine(World& world, Player& player, const ChatSendReq& request) {
  refuseIf(request.Content.empty(), ERefusal::IllegalRequest);
  const KeptLine line = lineOf(player, request.ChatType, fitToSay(request.Content));
  if (request.ChatType == EChatType::EPrivate) {
    refuseIf(request.TargetId == player.id(), ERefusal::IllegalRequest);
    whisper(world, player, world.get(request.TargetId), line);
  } else {
    refuseIf(!channelLogId(player, request.ChatType),
             request.ChatType == EChatType::ELegion ? ERefusal::NoLegion : ERefusal::IllegalRequest);
    postLine(world, player, line);
  }
  return takeChatTurn(player, request.ChatType);
}

// ---- Fellows in the world channel ----

constexpr double kTalkEvery = 100;  // seconds

KeptLine fellowLine(World& world, int serverId, double time) {
  Random luck = fellowLuck(serverId, "talk", int(time / kTalkEvery));
  const std::vector<long long> regulars = regularFellows(serverId);
  KeptLine line = lineOf(world.get(regulars[size_t(luck.range(0, int(regulars.size()) - 1))]), EChatType::EWorld, {});
  line.saying = chooseSaying("world", luck);
  line.ChatTm = time;
  return line;
}

// Once somebody has looked into it, and only when it has been quiet.
void letFellowsTalk(World& world, int serverId) {
  const Player& listener = *world.online(serverId).front();
  const std::vector<KeptLine>& lines = world.peek<ChannelLog>(channelLogId(listener, EChatType::EWorld)).lines;
  if (lines.empty() || calendarTime() - lines.back().ChatTm < kTalkEvery) return;
  const KeptLine line = fellowLine(world, serverId, std::floor(calendarTime()));
  postLine(world, world.get(line.RoleBaseInfo.RoleId), line);
}

// ---- Older lines ----

struct ChatDataReq {
  int ChatType{}, Start{};
  FIELDS(ChatType, Start)
};
json::object tellOlderLines(World& world, Player& player, const ChatDataReq& request) {
  constexpr int kPage = 10, kFirstLines = 4;
  refuseIf(request.Start < 0, ERefusal::IllegalRequest);
  const long long logId = channelLogId(player, request.ChatType);
  if (request.ChatType == EChatType::EWorld && world.peek<ChannelLog>(logId).lines.empty())
    for (int before = kFirstLines; before-- > 0;)
      world.shared<ChannelLog>(logId).lines.push_back(
          fellowLine(world, player.serverId, std::floor(calendarTime()) - before * kTalkEvery));

  const std::vector<KeptLine>& lines = world.peek<ChannelLog>(logId).lines;
  const auto from = lines.rbegin() + std::min<long>(request.Start, std::ssize(lines));
  const std::vector<KeptLine> page(from, from + std::min<long>(kPage, lines.rend() - from));
  return {{"ChatType", request.ChatType}, {"ChatList", linesFor(world, player, page)}};
}
}  // namespace

extern const Feature chatFeature{
    .rules = {{"CS_Chat_Send_Req", rule(sendLine)}, {"CS_Chat_Data_Req", rule(tellOlderLines)}},
    .passTime = tellWaitingLines,
    .live = letFellowsTalk};
