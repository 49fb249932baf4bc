// What players write in the channels and to each other.
#include <algorithm>

#include "engine/font.h"
#include "gamebase/player_text.h"
#include "gamecore/social/chat_record.h"
#include "practice/fellows.h"
#include "practice/rules.h"
#include "practice/social/channels.h"
#include "practice/social/fellow_talk.h"

namespace {
// Stars in place of a word may have made it longer than the player could type.
std::string fitToSay(const std::string& written) {
  std::string_view rest = written;
  // What is left in `rest` tells where to cut, between characters and not within one: of 10 bytes
  // with 4 left over, the first 6 stay.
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
  KeptLine line = lineOf(player, request.ChatType, fitToSay(request.Content));
  if (request.ChatType == EChatType::EPrivate) {
    refuseIf(request.TargetId == player.id(), ERefusal::IllegalRequest);
    line.TargetId = world.get(request.TargetId).id();
    // A made-up fellow gets nothing delivered; he only answers, further down.
    if (!isFellowId(line.TargetId)) whisper(world, line);
  } else {
    const long long logId = channelLogId(player, request.ChatType);
    // 0 means that he has no log there: in the guild's channel for want of a guild, elsewhere
    // because the channel is none that he can post in.
    refuseIf(!logId, request.ChatType == EChatType::ELegion ? ERefusal::NoLegion : ERefusal::IllegalRequest);
    postLine(world, logId, line);
  }
  answerAsFellows(world, player, line);
  // The cool-down is checked last, when the line is already posted. That holds only because a
  // refusal undoes the whole rule, so this must stay within it.
  return takeChatTurn(player, request.ChatType);
}

struct ChatDataReq {
  int ChatType{}, Start{};
  FIELDS(ChatType, Start)
};
json::object tellOlderLines(World& world, Player& player, const ChatDataReq& request) {
  constexpr int kPage = 10;
  refuseIf(request.Start < 0, ERefusal::IllegalRequest);
  const std::vector<KeptLine>& lines = world.peek<ChannelLog>(channelLogId(player, request.ChatType)).lines;
  // `Start` counts back from the newest line, and the page runs from newer to older. Of 25 lines,
  // 20 gives the oldest 5; 30 is held at 25 and gives an empty page instead of running past the
  // end.
  const auto from = lines.rbegin() + std::min<long>(request.Start, std::ssize(lines));
  const std::vector<KeptLine> page(from, from + std::min<long>(kPage, lines.rend() - from));
  return {{"ChatType", request.ChatType}, {"ChatList", linesFor(world, player, page)}};
}
}  // namespace

extern const Feature chatFeature{
    .rules = {{"CS_Chat_Send_Req", rule(sendLine)}, {"CS_Chat_Data_Req", rule(tellOlderLines)}}};
