#include "practice/social/channels.h"

#include <algorithm>
#include <cmath>

#include "engine/lists.h"
#include "gamecore/guild/legion_handler.h"
#include "gamecore/social/chat_record.h"
#include "practice/owned.h"
#include "practice/rules.h"

namespace {
const Json& sayings() {
  static const Json all = readJson("config/practice/sayings.json");
  return all;
}

// "world.3"
std::string sayingFor(const World& world, const Player& reader, std::string_view saying) {
  const size_t dot = saying.find('.');
  const json::array& choice = listOf(at(sayings(), saying.substr(0, dot)));
  const auto number = size_t(toInt(saying.substr(dot + 1)));
  const auto account = findIn(world.accounts.all, reader.guid, &Account::guid);
  const int language = account ? account->language : 0;
  return number < choice.size() ? textOf(inLanguage(choice[number], language)) : "";
}

struct ChatTurns : ChatState {
  static constexpr std::string_view kName = "chatTurns";
};
}  // namespace

std::string chooseSaying(std::string_view occasion, Random& luck) {
  return std::string(occasion) + "." + numText(luck.range(0, int(listOf(at(sayings(), occasion)).size()) - 1));
}

long long channelLogId(const Player& reader, int channel) {
  const bool isOfServer = channel == EChatType::EWorld || channel == EChatType::EServer;
  const long long circle = isOfServer                      ? reader.serverId
                           : channel == EChatType::ELegion ? reader.data.LegionInfo->LegionId
                                                           : 0;
  return circle > 0 ? circle * 10 + channel : 0;
}

Json linesFor(const World& world, const Player& reader, const std::vector<KeptLine>& lines) {
  json::array told;
  for (const KeptLine& kept : lines) {
    ChatRecord line = kept;
    if (!kept.saying.empty()) line.Content.Label = sayingFor(world, reader, kept.saying);
    told.push_back(toJson(line));
  }
  return told;
}

void tellLines(World& world, const Player& reader, const std::vector<KeptLine>& lines) {
  world.notify(reader.id(), "CS_Chat_Receive_Ntf", {{"ReceiveList", linesFor(world, reader, lines)}});
}

void postLine(World& world, const Player& sender, const KeptLine& line) {
  const long long logId = channelLogId(sender, line.ChatType);
  std::vector<KeptLine>& kept = world.shared<ChannelLog>(logId).lines;
  if (kept.size() >= CHAT_MAX_LINE) kept.erase(kept.begin());
  kept.push_back(line);
  for (const Player* reader : world.online(sender.serverId))
    if (channelLogId(*reader, line.ChatType) == logId && !(reader->id() == sender.id() && line.isText()))
      tellLines(world, *reader, {line});
}

json::object takeChatTurn(Player& player, int channel) {
  constexpr double kSlack = 1;  // a client reckons in whole seconds
  needOpen(player, EFuncType::Chat);
  ChatState& turns = player.state<ChatTurns>();
  const double now = std::floor(calendarTime());
  refuseIf(now + kSlack < turns.freeAt(channel), ERefusal::Muted);
  if (channel == EChatType::EWorld) turns.WorldCD = now;
  if (channel == EChatType::EServer) turns.ServerCD = now;
  if (channel == EChatType::ELegion) turns.LegionCD = now;
  return answerAs("CS_Chat_Send_Ack", {{"ChatState", toJson(turns)}});
}
