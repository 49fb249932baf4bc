/*
 * Answers the HTTP requests about accounts, servers and notices for the practice world. answer
 * sends the path /api to answerMessage and every other path to answerForm. Both compare the
 * signature before any work, run the work inside world_.transact and turn a Refusal into a reply
 * with its code. A login gives out a ticket, which userReady asks for before it names the gate.
 * practiceServices makes the addresses that lead a client here.
 */
#include "practice/account_service.h"

#include <algorithm>

#include "engine/clock.h"
#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/lists.h"
#include "engine/strings.h"
#include "gamebase/message_table.h"
#include "gamebase/text.h"
#include "gamebase/types.h"
#include "practice/forms.h"
#include "practice/rules.h"
#include "practice/servers.h"

namespace {
FormFields readFields(std::string_view text) {
  FormFields fields;
  for (const std::string_view pair : split(text, "&")) {
    // A pair without "=" becomes a name with an empty value: "a=1&b" gives a the value 1 and b
    // none. Both uses of min keep substr from starting past the end, where it would throw.
    const size_t middle = std::min(pair.find('='), pair.size());
    fields[std::string(pair.substr(0, middle))] = urldecode(pair.substr(std::min(middle + 1, pair.size())));
  }
  return fields;
}

// ---- Messages ----
struct Context {
  World& world;
  int port;
};

json::object visitorInit(Context& here, const Json&) {
  const Account& account = here.world.accounts.add();
  return {{"Token", account.token}, {"AccountId", account.userId}};
}

struct UserLoginReq {
  std::string Token;  // user id ";" token
  int LoginChannel{};
  FIELDS(Token, LoginChannel)
};
Account& accountOf(World& world, std::string_view token) {
  // "12;abc" is the user id 12 with the token abc. Without a semicolon the whole text is the id
  // and the token is empty.
  const size_t middle = std::min(token.find(';'), token.size());
  Account* const account =
      world.accounts.byToken(token.substr(0, middle), token.substr(std::min(middle + 1, token.size())));
  // A refusal leaves the function here, so the pointer can be followed below.
  refuseIf(!account, ERefusal::TokenExpired);
  return *account;
}

json::object letIn(Account& account, int channel) {
  // An account holds one ticket, so each new entry overwrites the one before.
  account.ticket = randomHex(16);
  return {{"Guid", account.guid}, {"Ticket", account.ticket}, {"LoginChannel", channel}};
}

json::object userLogin(Context& here, const Json& record) {
  const auto request = fromJson<UserLoginReq>(record);
  return letIn(accountOf(here.world, request.Token), request.LoginChannel);
}

// The guest's characters go to an account that has none. No store vouches for anybody here: it is one of this service.
struct VisitorBindReq {
  std::string VisitorToken, BindToken;
  int BindChannelId{};
  FIELDS(VisitorToken, BindToken, BindChannelId)
};
json::object visitorBind(Context& here, const Json& record) {
  const auto request = fromJson<VisitorBindReq>(record);
  Account &guest = accountOf(here.world, request.VisitorToken), &own = accountOf(here.world, request.BindToken);
  // A single character on any server is enough to refuse the binding, because the exchange of
  // guids would hand it to the guest.
  const auto playsOn = [&](const Server& server) { return here.world.find(own.guid, server.id) != nullptr; };
  refuseIf(!guest.isGuest() || own.isGuest() || std::ranges::any_of(servers, playsOn), ERefusal::BindFailed);
  // Characters are found by guid, so exchanging the guids moves them without touching them. The
  // last server goes along, as it belongs to those characters.
  std::swap(guest.guid, own.guid);
  std::swap(guest.lastServer, own.lastServer);
  // This ticket was given out for the guid that has just moved to the other account.
  guest.ticket.clear();
  return letIn(own, request.BindChannelId);
}

int proposedServer(World& world, std::string_view guid) {
  const auto found = findIn(world.accounts.all, guid, &Account::guid);
  // An unknown guid, or an account whose lastServer is still 0, is sent to the default server.
  return found && found->lastServer ? found->lastServer : defaultServer;
}

struct UserReadyReq {
  std::string Guid, Ticket;
  int Lang{};
  FIELDS(Guid, Ticket, Lang)
};
json::object userReady(Context& here, const Json& record) {
  const auto request = fromJson<UserReadyReq>(record);
  Account* account = here.world.accounts.byTicket(request.Guid, request.Ticket);
  refuseIf(!account, ERefusal::TicketExpired);
  account->language = request.Lang;
  return {{"GameEnv", gameEnv()},
          {"Gate", {{"Host", "127.0.0.1"}, {"Port", here.port}}},
          {"DefaultSid", proposedServer(here.world, request.Guid)}};
}

json::object serverList(Context& here, const Json& record) {
  const std::string guid = textOf(at(record, "Guid"));
  json::array list, roles;
  for (const Server& server : servers)
    list.push_back({{"ServerId", server.id}, {"SortId", server.id}, {"Status", int(server.status)}});
  // A server on which this guid has no player adds nothing, so the roles can be fewer than the
  // servers.
  for (const Server& server : servers)
    if (const Player* player = here.world.find(guid, server.id)) roles.push_back(toJson(*player->data.RoleBaseInfo));
  return {{"ServerList", std::move(list)},
          {"RoleList", std::move(roles)},
          {"DefaultSid", proposedServer(here.world, guid)}};
}

json::object noticeList(Context&, const Json& record) {
  json::array notices = listOf(readJson("config/practice/notices.json"));
  for (Json& notice : notices)
    for (const char* field : {"SubTitle", "Content"}) {
      // Copied first, because the chosen text takes the place of the field it is chosen from.
      const Json texts = notice.get_object()[field];
      notice.get_object()[field] = inLanguage(texts, fromJson<int>(at(record, "Lang")));
    }
  return {{"NoticeList", std::move(notices)}};
}

json::object setLanguage(Context&, const Json&) { return {{"GameEnv", gameEnv()}}; }

// There is no translator here: a text comes back as it is.
json::object translateText(Context&, const Json& record) {
  // Base64 is undone first and the URL escapes after it, so the sender has to apply them the other
  // way round.
  return {{"Content", urldecode(decodeBase64(textOf(at(record, "Query"))))}};
}

struct MessageRule {
  std::string_view request;
  json::object (*work)(Context& here, const Json& record);
};
// A request whose name isn't in this table is refused as NotSupported.
constexpr MessageRule messages[] = {
    {"US_User_VisitorInit_Req", visitorInit}, {"US_User_Login_Req", userLogin},
    {"US_User_Ready_Req", userReady},         {"US_User_SetLang_Req", setLanguage},
    {"AS_Server_List_Req", serverList},       {"AS_Notice_List_Req", noticeList},
    {"US_User_VisitorBind_Req", visitorBind}, {"AS_Translate_Baidu_Req", translateText}};
}  // namespace

std::string AccountService::answerMessage(const HttpRequest& request, int port) {
  // Every field comes as a text, which is what was signed.
  const Json packet = toJson(readFields(request.query));
  // A packet that fails the check gets an empty answer, not an error packet.
  if (!packetSignCheck(packet, world_.secret)) return {};
  const Json data = parseJson(textOf(at(packet, "data"))).value_or(Json());
  const std::string& name = messageName(fromJson<int>(at(data, "MsgID")));
  const auto reply = [&](std::string_view message, json::object record) {
    // Refusals pass through here as well and take the next sequence number like any other reply.
    return toText(makePacket(MSG_ID(message), std::move(record), ++sequence_, calendarTime(), world_.secret));
  };
  try {
    const MessageRule* rule = std::ranges::find(messages, name, &MessageRule::request);
    refuseIf(rule == std::end(messages), ERefusal::NotSupported);
    Context here{world_, port};
    json::object record;
    // The reply is made only after the transaction has ended. An exception from it skips the line
    // below, so no success is told for work that failed.
    refusingUnsaved([&] { world_.transact([&] { record = rule->work(here, at(data, "Msg")); }); });
    return reply(answerTo(name), std::move(record));
  } catch (const Refusal& refusal) { return reply("ErrorCode_Ack", {{"RetCode", int(refusal.why)}, {"SyncId", 0}}); }
}

std::string AccountService::answerForm(const HttpRequest& request) {
  FormFields fields = readFields(request.body);
  // getPostData makes the whole body anew from the other fields. Comparing that with what came
  // checks the sign, the order and the escaping at once, so the old sign must not be among the
  // fields.
  fields.erase("sign");
  try {
    refuseIf(getPostData(fields, world_.secret) != request.body, ERefusal::BadSignature);
    // "/account/report" gives "report". Without a slash rfind returns npos, and npos + 1 is 0, so
    // the whole path is the name.
    const std::string_view name = std::string_view(request.path).substr(request.path.rfind('/') + 1);
    json::object data;
    // The leading :: is needed, since within the class the plain name means this method.
    refusingUnsaved([&] { world_.transact([&] { data = ::answerForm(world_, name, std::move(fields)); }); });
    return toText(json::object{{"status", 0}, {"data", std::move(data)}});
  } catch (const Refusal& refusal) {
    return toText(json::object{{"status", int(refusal.why)}, {"message", "EErrorCode." + numText(int(refusal.why))}});
  }
}

std::string AccountService::answer(const HttpRequest& request, int port) {
  return request.path == "/api" ? answerMessage(request, port) : answerForm(request);
}

Services practiceServices(int port, const std::string& secret) {
  const std::string base = "http://127.0.0.1:" + numText(port);
  Services services;
  services.appid = "1";
  services.appsecret = secret;
  // Ends in a question mark because the packet follows as the query, which is where answerMessage
  // reads it.
  services.g_apiServer_url = base + "/api?";
  services.g_reportServer_url = base + "/account/report";
  // These paths differ from /api, so answer takes them for forms and their last part becomes the
  // form's name.
  addFormAddresses(services, base + "/account/");
  return services;
}
