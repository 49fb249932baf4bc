/*
 * Turns the packets of connected clients into signed answers. message() checks a packet, lets
 * answer() choose between the gate's own functions and followRule, sends the reply or the refusal,
 * and then the waiting notices. A connection first logs in, which makes its Session; then it
 * creates a role if it has none, or reports ready, and both end with the whole saved game.
 * sessions_ is keyed by peer, and its player stays null until there is a role; gone() takes a
 * session out again. update() does the work that depends on time alone.
 */
#include "practice/game_server.h"

#include <algorithm>

#include "engine/clock.h"
#include "engine/guard.h"
#include "engine/log.h"
#include "engine/strings.h"
#include "gamebase/message_table.h"
#include "gamebase/packet.h"
#include "gamecore/social/player_card.h"
#include "practice/readers.h"
#include "practice/role.h"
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

// For work that nobody waits for: when it fails, it is left undone.
void unasked(const std::function<void()>& work) {
  // A Refusal ends here, since there is nobody to send it to; other exceptions go on to guarded.
  guarded([&] {
    try {
      refusingUnsaved(work);
    } catch (const Refusal&) {}
  });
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
std::string GameServer::send(int peer, std::string_view message, json::object record) {
  // A peer may have no session yet, for instance when its login is refused; its language is then
  // looked up with an empty guid.
  const auto session = sessions_.find(peer);
  Json words = std::move(record);
  putIntoWords(world_, languageOf(world_, session == sessions_.end() ? "" : session->second.guid), words);
  // The sequence number is shared by all connections, so a single client sees gaps in it.
  std::string packet =
      toText(makePacket(MSG_ID(message), std::move(words.get_object()), ++sequence_, calendarTime(), world_.secret));
  wire_.send(peer, packet);
  return packet;
}

void GameServer::message(int peer, std::string_view text) {
  const auto packet = parseJson(text);
  // Such a packet gets no reply at all, not even an ErrorCode_Ack.
  if (!packet || !packetSignCheck(*packet, world_.secret)) return echo("practice server: a packet that is not ours");
  // The data is JSON written as text inside the packet, hence the second parse; what can't be
  // parsed becomes null.
  Json data = parseJson(textOf(at(*packet, "data"))).value_or(Json());
  dropMarks(data);
  const std::string& request = messageName(fromJson<int>(at(data, "MsgID")));
  const std::string sign = textOf(at(*packet, "sign"));
  // Read before the work: a first login and the creation of a role run with null here, so their
  // answers are not kept.
  const Player* const player = playerOf(peer);
  try {
    refusingUnsaved([&] {
      if (player && player->hasDone(sign)) return answerAgain(peer, *player, sign);
      RuleAnswer reply = answer(peer, request, at(data, "Msg"), sign);
      if (reply.message.empty()) return;
      std::string sent = send(peer, reply.message, std::move(reply.record));
      // Asked again after the work, which may have recorded the sign as done; only then can the
      // same request come back to answerAgain.
      if (player && player->hasDone(sign)) keptAnswers_.keep(*player, sign, std::move(sent));
    });
  } catch (const Refusal& refusal) {
    send(peer, "ErrorCode_Ack",
         {{"RetCode", int(refusal.why)}, {"SyncId", refusal.sync.empty() ? 0 : MSG_ID(refusal.sync)}});
  }
  // Runs after a refusal too, and after the answer, so the asker has his reply before any notice.
  sendNotices();
}

// An answer that an earlier start of the server has given is gone: then he looks at what he has.
void GameServer::answerAgain(int peer, const Player& player, std::string_view sign) {
  const std::string* const kept = keptAnswers_.find(player, sign);
  if (!kept) throw Refusal{ERefusal::DoneBefore, "GS_Game_Data_Req"};
  // The kept text was written by send, so it parses.
  Json packet = parseJson(*kept).value();
  json::object& fields = packet.get_object();
  fields["seq"] = ++sequence_;
  fields["tm"] = calendarTime();
  // Signed last, when seq and tm are already new; all else stays as it was first sent.
  fields["sign"] = packetSign(packet, world_.secret);
  wire_.send(peer, toText(packet));
}

void GameServer::sendNotices() {
  // A notice whose role is in no session goes to nobody.
  for (const World::Notice& notice : world_.takeNotices())
    for (const auto& [peer, session] : sessions_)
      if (session.player && session.player->id() == notice.roleId) send(peer, notice.message, notice.record);
}

RuleAnswer GameServer::answer(int peer, std::string_view request, const Json& record, std::string_view sign) {
  if (const GateRule* gate = std::ranges::find(gateRules, request, &GateRule::request); gate != std::end(gateRules))
    return {answerTo(request), (this->*gate->work)(peer, record)};
  return followRule(world_, playerOf(peer), request, record, sign);
}

// ---- Time ----
void GameServer::update() {
  // After a year away, some of its days are closed in each frame; whoever enters before that waits for the rest.
  constexpr int kClosingsAFrame = 4;
  // One round a second is enough, but while days are still to be closed each call does a share.
  if (isBehind_ || os_timenow() - livedAt_ >= 1) {
    livedAt_ = os_timenow();
    // Cleared first: if catchUp throws, the assignment is skipped and the next try comes after a
    // second, not in the next frame.
    isBehind_ = false;
    unasked([this] { isBehind_ = !world_.catchUp(kClosingsAFrame); });
    if (!isBehind_) letServersLive();
  }
  unasked([this] { sendNotices(); });
}

void GameServer::letServersLive() {
  // Each feature has its own unasked and transact, so one that fails doesn't cost the others their
  // turn.
  for (const int serverId : world_.busyServers())
    for (const Feature* feature : playedFeatures())
      if (feature->live) unasked([&] { world_.transact([&] { feature->live(world_, serverId); }); });
}

// ---- The gate ----
GameServer::Session& GameServer::sessionOf(int peer) {
  const auto found = sessions_.find(peer);
  refuseIf(found == sessions_.end(), ERefusal::NotLoggedIn);
  return found->second;
}

Player* GameServer::playerOf(int peer) const {
  const auto found = sessions_.find(peer);
  return found == sessions_.end() ? nullptr : found->second.player;
}

void GameServer::gone(int peer) {
  // The session is taken out first, so a second call for the same peer finds nothing and does
  // nothing.
  const auto session = sessions_.extract(peer);
  const Player* player = session ? session.mapped().player : nullptr;
  if (!player) return;
  world_.setOnline(player->id(), false);
  unasked([&] { world_.transact([&] { world_.edit(player->id()).seenAt = calendarTime(); }); });
}

int GameServer::otherPeer(int peer, std::string_view guid, int serverId) const {
  for (const auto& [other, session] : sessions_)
    if (other != peer && session.guid == guid && session.serverId == serverId) return other;
  return 0;
}

json::object GameServer::heartBeat(int peer, const Json&) {
  if (const Player* player = playerOf(peer))
    unasked([&] {
      world_.catchUp();
      world_.transact([&] {
        if (passPlayerTime(world_, world_.edit(player->id()))) world_.sync(player->id(), "GS_Game_Data_Req");
      });
    });
  return {{"GameEnv", gameEnv()}};
}

json::object GameServer::login(int peer, const Json& record) {
  const auto request = fromJson<LoginReq>(record);
  refuseIf(!world_.accounts.byTicket(request.Guid, request.Ticket), ERefusal::TicketExpired);
  refuseIf(statusOf(request.ServerId) == Maintenance, ERefusal::NotOpenNow);
  Player* player = world_.find(request.Guid, request.ServerId);
  // A full server still lets in those who have a role on it.
  refuseIf(!player && statusOf(request.ServerId) == Full, ERefusal::ServerFull);
  if (const int other = otherPeer(peer, request.Guid, request.ServerId)) {
    // The same login again: its connection was lost, and the server has not noticed yet.
    refuseIf(sessions_[other].ticket != request.Ticket, ERefusal::AlreadyOnline);
    // The session goes before the connection: should the drop lead to another gone(other), that
    // call has nothing left to do.
    gone(other);
    wire_.drop(other);
  }
  // Must come before setOnline below: if this peer was already playing the same role, gone would
  // otherwise mark it offline.
  gone(peer);
  world_.transact([&] {
    world_.accounts.byTicket(request.Guid, request.Ticket)->lastServer = request.ServerId;
    if (!player) return;
    world_.edit(player->id()).seenAt = calendarTime();
    beginFeatures(world_, *player);
  });
  // Written only when the transaction has succeeded, so a refused login leaves this peer without a
  // session.
  sessions_[peer] = {request.Guid, request.Ticket, request.ServerId, player};
  if (player) world_.setOnline(player->id(), true);
  return {{"RoleState", {{"State", int(player ? ERoleState::Offline : ERoleState::Init)}}},
          {"GameEnv", gameEnv()},
          {"KeepsAnswers", true}};
}

json::object GameServer::kick(int peer, const Json& record) {
  const auto request = fromJson<LoginReq>(record);
  refuseIf(!world_.accounts.byTicket(request.Guid, request.Ticket), ERefusal::TicketExpired);
  if (const int other = otherPeer(peer, request.Guid, request.ServerId)) {
    // Sent before gone, because send takes the language from the session. Only the session ends
    // here; the connection is not dropped.
    send(other, "GL_Game_Kick_Ntf", {{"Ret", RET_OK}});
    gone(other);
  }
  return {{"Ret", RET_OK}};
}

json::object GameServer::logOut(int peer, const Json&) {
  gone(peer);
  return {};
}

json::object GameServer::createRole(int peer, const Json& record) {
  Session& session = sessionOf(peer);
  const auto request = fromJson<RoleCreateReq>(record);
  const std::string name(trim(request.RoleName));
  refuseIf(session.player, ERefusal::IllegalRequest);
  world_.checkName(session.serverId, name);
  Player* player = nullptr;
  world_.transact([&] {
    player = &world_.addPlayer(session.guid, session.serverId,
                               {.RoleName = name, .AvatarId = request.AvatarId, .HeadId = request.HeadId});
    checkFirstLooks(*player);
  });
  // Set after the transaction, so refused looks leave the session without a role and the client
  // can try again.
  session.player = player;
  world_.setOnline(player->id(), true);
  return roleReady(peer, {});
}

json::object GameServer::roleReady(int peer, const Json&) {
  const Player* player = sessionOf(peer).player;
  refuseIf(!player, ERefusal::NoSuchPlayer);
  // The world's days are closed first, then the player's time passes, and only then do the
  // features greet him. saved() is read last, so the answer holds all of their changes.
  world_.catchUp();
  world_.transact([&] { passPlayerTime(world_, world_.edit(player->id())); }, player);
  letFeatures(
      world_, playedFeatures(), [] {},
      [&](const Feature& feature) {
        if (feature.arrive) feature.arrive(world_, world_.edit(player->id()));
      });
  return {{"GameData", player->saved()}};
}
