#include "practice/game_server.h"

#include <algorithm>

#include "engine/clock.h"
#include "engine/log.h"
#include "engine/strings.h"
#include "gamebase/message_table.h"
#include "gamebase/packet.h"
#include "practice/game_env.h"
#include "practice/rules.h"
#include "practice/servers.h"

namespace {
struct LoginReq {
  int ServerId{};
  std::string Guid, Ticket;
  FIELDS(ServerId, Guid, Ticket)
};
struct RoleCreateReq {
  int AvatarId{}, HeadId{};
  std::string RoleName;
  FIELDS(AvatarId, HeadId, RoleName)
};

const Rule* findRule(std::string_view request) {
  for (const Feature* feature : features)
    for (const Rule& rule : feature->rules)
      if (rule.request == request) return &rule;
  return nullptr;
}
}  // namespace

struct GameServer::GateRule {
  std::string_view request;
  Gate work;
};
constexpr GameServer::GateRule GameServer::gateRules[] = {
    {"HB_HeartBeat_Req", &GameServer::heartBeat},    {"GL_Game_Login_Req", &GameServer::login},
    {"GL_Game_Kick_Req", &GameServer::kick},         {"GL_Game_LoginOut_Req", &GameServer::logOut},
    {"RS_Role_Create_Req", &GameServer::createRole}, {"RS_Role_Ready_Req", &GameServer::roleReady}};

// ---- Messages ----
void GameServer::send(int peer, std::string_view message, json::object record) {
  wire_.send(peer, toText(makePacket(MSG_ID(message), std::move(record), ++sequence_, calendarTime(), world_.secret)));
}

void GameServer::message(int peer, std::string_view text) {
  const auto packet = parseJson(text);
  if (!packet || !packetSignCheck(*packet, world_.secret)) return echo("practice server: a packet that is not ours");
  const Json data = parseJson(textOf(at(*packet, "data"))).value_or(Json());
  const std::string& request = messageName(fromJson<int>(at(data, "MsgID")));
  try {
    json::object record = answer(peer, request, at(data, "Msg"));
    send(peer, request.substr(0, request.rfind('_')) + "_Ack", std::move(record));
  } catch (const Refusal& refusal) { send(peer, "ErrorCode_Ack", {{"RetCode", int(refusal.why)}, {"SyncId", 0}}); }
  sendNotices();
}

void GameServer::sendNotices() {
  for (World::Notice& notice : std::exchange(world_.notices, {}))
    for (const auto& [peer, session] : sessions_)
      if (session.player == notice.player) send(peer, notice.message, notice.record);
}

json::object GameServer::answer(int peer, std::string_view request, const Json& record) {
  if (const GateRule* gate = std::ranges::find(gateRules, request, &GateRule::request); gate != std::end(gateRules))
    return (this->*gate->work)(peer, record);

  const Rule* rule = findRule(request);
  refuseIf(!rule, ERefusal::NotSupported);
  Player* player = sessionOf(peer).player;
  refuseIf(!player, ERefusal::NotLoggedIn);
  tellOfTime(*player);
  json::object news;
  try {
    if (rule->work) news = rule->work(world_, *player, record);
  } catch (...) {
    player->takeBack();
    throw;
  }
  for (auto& [field, value] : player->commit()) news[field] = std::move(value);
  for (const std::string_view part : rule->parts) news[part] = at(player->saved(), part);
  world_.changed = true;
  return news;
}

// ---- The gate ----
GameServer::Session& GameServer::sessionOf(int peer) {
  const auto found = sessions_.find(peer);
  refuseIf(found == sessions_.end(), ERefusal::NotLoggedIn);
  return found->second;
}

int GameServer::otherPeer(int peer, std::string_view guid, int serverId) const {
  for (const auto& [other, session] : sessions_)
    if (other != peer && session.guid == guid && session.serverId == serverId) return other;
  return 0;
}

json::object GameServer::heartBeat(int peer, const Json&) {
  if (const auto session = sessions_.find(peer); session != sessions_.end() && session->second.player)
    tellOfTime(*session->second.player);
  return {{"GameEnv", gameEnv()}};
}

json::object GameServer::login(int peer, const Json& record) {
  const auto request = fromJson<LoginReq>(record);
  Account* const account = world_.accounts.byTicket(request.Guid, request.Ticket);
  refuseIf(!account, ERefusal::TicketExpired);
  refuseIf(statusOf(request.ServerId) == Maintenance, ERefusal::NotOpenNow);
  Player* player = world_.find(request.Guid, request.ServerId);
  refuseIf(!player && statusOf(request.ServerId) == Full, ERefusal::ServerFull);
  if (const int other = otherPeer(peer, request.Guid, request.ServerId)) {
    // The same login again: its connection was lost, and the server has not noticed yet.
    refuseIf(sessions_[other].ticket != request.Ticket, ERefusal::AlreadyOnline);
    sessions_.erase(other);
    wire_.drop(other);
  }
  account->lastServer = request.ServerId;
  world_.changed = true;
  sessions_[peer] = {request.Guid, request.Ticket, request.ServerId, player};
  return {{"RoleState", {{"State", int(player ? ERoleState::Offline : ERoleState::Init)}}}, {"GameEnv", gameEnv()}};
}

json::object GameServer::kick(int peer, const Json& record) {
  const auto request = fromJson<LoginReq>(record);
  refuseIf(!world_.accounts.byTicket(request.Guid, request.Ticket), ERefusal::TicketExpired);
  if (const int other = otherPeer(peer, request.Guid, request.ServerId)) {
    send(other, "GL_Game_Kick_Ntf", {{"Ret", RET_OK}});
    sessions_.erase(other);
  }
  return {{"Ret", RET_OK}};
}

json::object GameServer::logOut(int peer, const Json&) {
  sessions_.erase(peer);
  return {};
}

json::object GameServer::createRole(int peer, const Json& record) {
  Session& session = sessionOf(peer);
  const auto request = fromJson<RoleCreateReq>(record);
  const std::string name(trim(request.RoleName));
  refuseIf(session.player, ERefusal::IllegalRequest);
  world_.checkName(session.serverId, name);

  Player player;
  player.guid = session.guid;
  player.serverId = session.serverId;
  player.data.RoleBaseInfo.set({.RoleId = 1'000'001 + static_cast<long long>(world_.players.size()),
                                .RoleName = name,
                                .Level = 1,
                                .AvatarId = request.AvatarId,
                                .HeadId = request.HeadId,
                                .StyleId = 1,
                                .ServerId = session.serverId});
  for (const Feature* feature : features)
    if (feature->begin) feature->begin(player);
  session.player = &world_.players.emplace_back(std::move(player));
  return roleReady(peer, {});
}

json::object GameServer::roleReady(int peer, const Json&) {
  Player* player = sessionOf(peer).player;
  refuseIf(!player, ERefusal::NoSuchPlayer);
  passTime(*player);
  player->commit();
  world_.changed = true;
  return {{"GameData", player->saved()}};
}

bool GameServer::passTime(Player& player) {
  RoleCommonInfo& info = player.data.RoleCommonInfo.edit();
  const bool isNewDay = calendarTime() >= info.NextRefresh;
  if (isNewDay) info.NextRefresh = nextRefresh();
  bool changed = isNewDay;
  for (const Feature* feature : features) {
    if (isNewDay && feature->newDay) feature->newDay(player);
    if (feature->passTime && feature->passTime(player)) changed = true;
  }
  return changed;
}

// What happens while he plays, and not by his doing, he learns by asking for his whole state.
void GameServer::tellOfTime(Player& player) {
  if (!passTime(player)) return;
  player.commit();
  world_.changed = true;
  world_.notify(player, "GS_Game_SyncMsg_Ntf", {{"IdList", json::array{MSG_ID("GS_Game_Data_Req")}}});
}
