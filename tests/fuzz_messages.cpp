// Feeds what no server of ours would say to the client's receive steps, and what no client would to the practice
// server. From the root of the tree:
//
//   cmake --build --preset sanitize --target fuzz_messages && build/sanitize/fuzz_messages 10000000 [SEED]
//
// Texts are cut off, changed and nested too deep; signed packets hold wrong types, absurd numbers and answers that
// nobody asked for. Both sides have a player who has come far. A fault ends it; so does memory that grows, and an
// answer or a rule that was never reached. Even seeds play with the latest content.
#include <malloc.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <set>

#include "drive/player_file.h"
#include "engine/lists.h"
#include "engine/log.h"
#include "engine/options.h"
#include "fuzz_writer.h"
#include "gamebase/message_table.h"
#include "gamebase/services.h"
#include "gamebase/version.h"
#include "gamecore/data_config.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/login/login.h"
#include "gamelogic/messages/account_posts.h"
#include "gamelogic/messages/answer_table.h"
#include "gamelogic/messages/http_handler.h"
#include "gamelogic/messages/ws_handler.h"
#include "practice/game_server.h"
#include "practice/rules.h"

extern "C" size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));

namespace {
constexpr int kLifetime = 10'000;  // inputs, after which a new player comes
constexpr std::string_view secret = "0123456789abcdef0123456789abcdef";

struct NoEffects final : Effects {
  void toast(const std::string&) override {}
  void toastError(const std::string&, int) override {}
  void open(std::string_view, const std::function<void()>&) override {}
  void hide(std::string_view) override {}
  bool isShown(std::string_view) const override { return false; }
  void playSound(std::string_view) override {}
  void setState(GameStateId) override {}
  void enterGame() override {}
};
struct NoSocket final : WebSocket {
  void connect(const std::string&) override {}
  void free() override {}
  void send(std::string) override {}
  WsState state() const override { return WS_STATE_OPEN; }
};
struct NoHttp final : HttpClient {
  Reply lastReply;
  void get(const std::string&, Reply reply) override { lastReply = std::move(reply); }
  void post(const std::string&, std::string, Reply reply) override { lastReply = std::move(reply); }
};

std::string_view stem(std::string_view message) { return message.substr(0, message.rfind('_')); }

Json packetOf(std::string_view message, Json record) {
  static long long sequence = 0;  // one that comes twice is only answered again
  return makePacket(MSG_ID(message), std::move(record), ++sequence, 1'700'000'000, secret);
}

// A practice server with one player in the game. Strangers talk to it on a second connection.
struct Practice {
  enum Peer { player = 1, stranger };
  Practice() {
    Account& account = world.accounts.add();
    world.secret = secret;
    account.ticket = "ticket";
    ask("GL_Game_Login_Req", json::object{{"ServerId", 12}, {"Guid", account.guid}, {"Ticket", account.ticket}});
    ask("RS_Role_Create_Req", json::object{{"AvatarId", 1}, {"HeadId", 2105}, {"RoleName", "somebody"}});
    layOver(him(), readJson("tests/players/veteran.json"));
  }

  Message ask(std::string_view request, Json record) {
    said.clear();
    game.message(player, toText(packetOf(request, std::move(record))));
    if (said.empty()) return {};
    return fromJson<Message>(parseJson(textOf(at(parseJson(said.at(0)).value(), "data"))).value());
  }
  Player& him() { return *world.find(world.accounts.all.front().guid, 12); }
  const Json& state() { return him().saved(); }

  std::vector<std::string> said;
  World world{RecordStore::kInMemory};
  GameServer game{world,
                  {.send = [this](int peer, std::string text) { peer == player ? said.push_back(text) : void(); },
                   .drop = [](int) {}}};
};

class Fuzzer {
 public:
  explicit Fuzzer(unsigned seed) : writer_(seed) {
    g_HttpMsgHandler = std::make_unique<mxHttpMsgHandler>(std::unique_ptr<HttpClient>(http_));
    g_WsMsgHandler = std::make_unique<mxWsMsgHandler>(std::make_unique<NoSocket>());
    for (int id = 1; id < 50'000; ++id) {
      if (!messageName(id).empty()) messages_.push_back(messageName(id));
      if (gameServerAnswers().find(id)) answers_.push_back(messageName(id));
      if (accountServiceAnswers().find(id)) accountAnswers_.push_back(messageName(id));
    }
    for (const Feature* feature : features)
      for (const Rule& rule : feature->rules) rules_.push_back(rule.request);
  }

  void input(long long number) {
    // Players come and go: what they own does not pile up, and what nonsense has taken from them comes back.
    if (number % kLifetime == 0) {
      practice_ = nullptr;
      practice_ = std::make_unique<Practice>();
      writer_.learn(json::object{{"GameData", practice_->state()}});
      learnSlots(practice_->him().data);
    }
    if (number % 500 == 0) enter(number % 5000 != 4500);
    // A rule costs as much as fifty answers: the server compares the player's whole state.
    if (writer_.oneIn(50))
      askServer();
    else if (writer_.oneIn(50))
      replyByHttp();
    else if (writer_.oneIn(5))
      talkAtRandom();
    else
      answer(writer_.oneOf(answers_));
  }

  bool reportReach() const {
    const size_t missed = report("answers run in the game", answers_, run_) +
                          report("answers of the account service", accountAnswers_, run_) +
                          report("rules asked in the game", rules_, run_);
    std::printf("%zu rules granted what they were asked\n", granted_.size());
    return missed == 0;
  }

 private:
  void enter(bool withPlayer) {
    g_Self = withPlayer ? std::make_unique<mxSelfRole>() : nullptr;
    g_GameData.reset();
    if (withPlayer) g_GameData.set(fromJson<GameData>(practice_->state()));
  }

  // Requests name a piece by its place: three fields that chance would never get right together.
  void learnSlots(const GameData& data) {
    const auto learn = [this](int type, int hero, const std::string& piece) {
      const json::object slot{{"SlotType", type}, {"HeroTid", hero}, {"EquipId", piece}};
      writer_.learn(json::object{{"SrcSlot", slot}, {"DstSlot", slot}});
    };
    for (const EquipInfo& piece : data.EquipList) learn(EEquipSlotType::Bag, 0, piece.EquipId);
    for (const HeroInfo& hero : data.HeroList)
      for (const WornEquip& worn : hero.EquipList)
        learn(EEquipSlotType::Hero, hero.HeroBaseInfo.TemplateId, worn.Equip.EquipId);
  }

  Json recordOf(std::string_view message) {
    const auto real = granted_.find(stem(message));
    Json record = real == granted_.end() || writer_.oneIn(2) ? writer_.record(message)
                  : message.ends_with("_Req")                ? real->second.request
                                                             : real->second.answer;
    while (writer_.oneIn(2)) writer_.spoil(record);
    return record;
  }

  // Mostly a packet as it should be, whatever is in it.
  std::string textOf(std::string_view message) {
    Json packet = packetOf(message, recordOf(message));
    if (writer_.oneIn(10)) {
      writer_.spoil(packet);
      if (packet.is_object()) packet.get_object()["sign"] = packetSign(packet, secret);
    }
    std::string text = toText(packet);
    if (writer_.oneIn(10)) writer_.spoil(text);
    return text;
  }

  void answer(std::string_view message) {
    // Some answers go by what their request has kept.
    const std::string request = std::string(stem(message)) + "_Req";
    if (writer_.oneIn(5) && contains(messages_, request))
      g_WsMsgHandler->wsPackMsg(request, {}, writer_.record(request).get_object());
    g_WsMsgHandler->lastRecvMsgId = 0;
    g_WsMsgHandler->wsOnMessage(textOf(message));
    if (g_Self && g_GameData && g_WsMsgHandler->lastRecvMsgId == MSG_ID(message)) run_.insert(message);
  }

  void replyByHttp() {
    if (writer_.oneIn(2)) {
      const std::string_view message = writer_.oneOf(accountAnswers_);
      g_HttpMsgHandler->packMsg("AS_Server_List_Req", {}, {{"open", writer_.oneIn(2)}}, g_Services.g_apiServer_url);
      const std::string text = textOf(message);
      std::exchange(http_->lastReply, {})(text);
      if (g_Self && PacketChannel("http").unpack(text)) run_.insert(message);
    } else {
      g_HttpMsgHandler->sendPostMsg("http://accounts/form", {},
                                    static_cast<EAccountPost>(writer_.range(1, EAccountPost::E_MX_REPORT)));
      Json reply = json::object{{"status", writer_.oneIn(3)}, {"message", "no"}, {"data", writer_.nonsense(2)}};
      while (writer_.oneIn(2)) writer_.spoil(reply);
      std::exchange(http_->lastReply, {})(toText(reply));
    }
  }

  // Any message to either side, requests to the client and answers to the server too.
  void talkAtRandom() {
    const std::string text = textOf(writer_.oneOf(messages_));
    g_WsMsgHandler->wsOnMessage(text);
    practice_->game.message(Practice::stranger, text);
    maskSecrets(text);
  }

  // What the server grants is the stuff of later requests and answers.
  void askServer() {
    const std::string_view request = writer_.oneOf(rules_);
    const Json record = recordOf(request);
    const Message reply = practice_->ask(request, record);
    if (fromJson<int>(at(reply.Msg, "RetCode")) != ERefusal::NotLoggedIn) run_.insert(request);
    if (reply.MsgID == MSG_ID("ErrorCode_Ack")) return;
    granted_[stem(request)] = {record, reply.Msg};
    writer_.learn(reply.Msg);
    for (const std::string& text : practice_->said) g_WsMsgHandler->wsOnMessage(text);
  }

  static size_t report(const char* what, const std::vector<std::string_view>& all,
                       const std::set<std::string_view>& reached) {
    size_t missed = 0;
    for (const std::string_view name : all)
      if (!reached.contains(name)) missed += std::printf("never reached: %s\n", std::string(name).c_str()) > 0;
    std::printf("%zu of %zu %s\n", all.size() - missed, all.size(), what);
    return missed;
  }

  struct Exchange {
    Json request, answer;
  };
  FuzzWriter writer_;
  NoHttp* const http_ = new NoHttp;
  std::unique_ptr<Practice> practice_;
  std::vector<std::string_view> messages_, answers_, accountAnswers_, rules_;
  std::set<std::string_view> run_;
  std::map<std::string_view, Exchange> granted_;  // by the name that both share
};

// What is allocated now; the sanitizers' own notes grow without end.
double megabytes() {
  const size_t bytes =
      __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes() : mallinfo2().uordblks;
  return static_cast<double>(bytes) / 1e6;
}
}  // namespace

int main(int argc, char** argv) {
  const long long count = argc > 1 ? optionNumber("the count", argv[1]) : 200'000;
  const unsigned seed = argc > 2 ? unsigned(optionNumber("SEED", argv[2])) : 1;
  const std::string folder = std::filesystem::temp_directory_path() / ("fuzz_" + std::to_string(getpid()));
  setWritableFolder(folder);
  setLogEnabled(false);
  if (seed % 2 == 0) g_VersionMgr = mxVersionMgr("v3.0");
  g_DataConfig.init();
  NoEffects effects;
  g_Effects = &effects;
  g_Services.appsecret = secret;
  g_Services.g_apiServer_url = "http://accounts/api?";
  mxGameStateMachine machine;
  g_GameStateMachine = &machine;
  g_Login = std::make_unique<mxLogin>();

  Fuzzer fuzzer(seed);
  // By the middle all that is loaded once is there, and the writer has learnt most of what it keeps.
  const long long middle = count / 2 / kLifetime * kLifetime;
  double early = 0;
  for (long long i = 0; i < count; ++i) {
    const LogCapture warnings;  // there would be millions
    fuzzer.input(i);
    if (i == middle - 1) early = megabytes();  // as at the end: before a new player comes
  }
  const double late = megabytes();
  std::filesystem::remove_all(folder);
  const bool reachedAll = fuzzer.reportReach();
  std::printf("%lld inputs, %.1f MB, then %.1f MB\n", count, early, late);
  return !reachedAll || late > early + 3;
}
