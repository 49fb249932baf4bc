// Feeds what no server of ours would say to the client's receive step, and what no client would to the practice server:
//
//   cmake --build --preset sanitize --target fuzz_messages && build/sanitize/fuzz_messages 10000000
//
// Texts are cut off, changed and nested too deep; signed packets hold wrong types, absurd numbers and answers that
// nobody asked for. A fault ends it, and so does memory that grows.
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include <malloc.h>
#include <unistd.h>

#include "engine/files.h"
#include "engine/log.h"
#include "engine/random.h"
#include "gamebase/message_table.h"
#include "gamebase/services.h"
#include "gamecore/data_config.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/login/login.h"
#include "gamelogic/messages/answer_table.h"
#include "gamelogic/messages/effects.h"
#include "gamelogic/messages/http_handler.h"
#include "gamelogic/messages/ws_handler.h"
#include "practice/game_server.h"

extern "C" size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));

namespace {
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
  void get(const std::string&, Reply) override {}
  void post(const std::string&, std::string, Reply) override {}
};

// Names that answers use, wherever they stand.
void collectNames(const Json& value, std::vector<std::string>& names) {
  if (value.is_object())
    for (const auto& [name, member] : value.get_object()) {
      names.emplace_back(name);
      collectNames(member, names);
    }
}

class Writer {
 public:
  explicit Writer(unsigned seed) : random_(seed) {
    collectNames(toJson(GameData()), names_);
    collectNames(toJson(DataChange()), names_);
    for (const char* name :
         {"GameData", "DataChange", "AwardList", "Update", "Del",    "HeroBaseInfo", "TemplateId", "Id",
          "Count",    "Type",       "RetCode",   "SyncId", "IdList", "RoleState",    "GameEnv",    "ServTime",
          "Ret",      "NoticeList", "Gate",      "Host",   "Port",   "Ticket",       "Token"})
      names_.emplace_back(name);
    for (int id = 1; id < 50'000; ++id)
      if (!messageName(id).empty()) messages_.push_back(id);
  }

  std::string next() {
    std::string text = toText(packet());
    switch (random_.range(0, 9)) {
      case 0:
        text.resize(static_cast<size_t>(random_.range(0, static_cast<int>(text.size()))));
        break;
      case 1:
        for (int i = random_.range(1, 8); i > 0; --i)
          text[static_cast<size_t>(random_.range(0, static_cast<int>(text.size()) - 1))] =
              static_cast<char>(random_.next());
        break;
      case 2:
        if (random_.range(0, 1000) == 0) text = std::string(1'000'000, random_.range(0, 1) ? '[' : '{');
        break;
      default:
        break;
    }
    return text;
  }

 private:
  Json packet() {
    Json whole = makePacket(messages_[pick(messages_.size())], value(random_.range(0, 5)), 1, 1'700'000'000, secret);
    if (random_.range(0, 9) > 0) return whole;
    // Another type in the packet itself, rightly signed.
    static constexpr const char* fields[] = {"cmd", "seq", "ver", "tm", "data"};
    whole.get_object()[fields[pick(std::size(fields))]] = value(2);
    whole.get_object()["sign"] = packetSign(whole, secret);
    return whole;
  }

  Json value(int depth) {
    switch (random_.range(0, depth > 0 ? 9 : 5)) {
      case 0:
        return random_.range(-3, 100);
      case 1: {
        static constexpr double extremes[] = {1e308, -1e308, 1e-300, 9.3e18, -9.3e18, 2147483648.0, 0.5, 1e15};
        return extremes[pick(std::size(extremes))];
      }
      case 2:
        return static_cast<std::int64_t>(random_.next()) << random_.range(0, 31);
      case 3:
        return json::string(names_[pick(names_.size())]);
      case 4:
        return random_.range(0, 1) == 0;
      case 5:
        return nullptr;
      case 6: {
        json::array list;
        for (int i = random_.range(0, 6); i > 0; --i) list.push_back(value(depth - 1));
        return list;
      }
      default: {
        json::object record;
        for (int i = random_.range(0, 8); i > 0; --i) record[names_[pick(names_.size())]] = value(depth - 1);
        return record;
      }
    }
  }
  size_t pick(size_t count) { return random_.next() % count; }

  Random random_;
  std::vector<std::string> names_;
  std::vector<int> messages_;
};

// A practice server with one player in the game.
struct Practice {
  Practice() {
    Account& account = world.accounts.add();
    world.secret = secret;
    account.ticket = "ticket";
    ask("GL_Game_Login_Req", {{"ServerId", 12}, {"Guid", account.guid}, {"Ticket", account.ticket}});
    ask("RS_Role_Create_Req", {{"AvatarId", 1}, {"HeadId", 2105}, {"RoleName", "somebody"}});
  }
  void ask(std::string_view request, json::object record) {
    game.message(1, toText(makePacket(MSG_ID(request), std::move(record), 1, 0, secret)));
  }
  World world{writableFolder() + "practice.json"};
  GameServer game{world, {.send = [](int, const std::string&) {}, .drop = [](int) {}}};
};

// What is allocated now; the sanitizers' own notes grow without end.
double megabytes() {
  const size_t bytes =
      __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes() : mallinfo2().uordblks;
  return static_cast<double>(bytes) / 1e6;
}
}  // namespace

int main(int argc, char** argv) {
  const long long count = argc > 1 ? std::atoll(argv[1]) : 100'000;
  const unsigned seed = argc > 2 ? static_cast<unsigned>(std::atoi(argv[2])) : 1;
  const std::string folder = std::filesystem::temp_directory_path() / ("fuzz_" + std::to_string(getpid()));
  setWritableFolder(folder);
  setLogEnabled(false);
  g_DataConfig.init();
  NoEffects effects;
  g_Effects = &effects;
  g_Services.appsecret = secret;
  mxGameStateMachine machine;
  g_GameStateMachine = &machine;
  g_Login = std::make_unique<mxLogin>();
  g_HttpMsgHandler = std::make_unique<mxHttpMsgHandler>(std::make_unique<NoHttp>());
  g_WsMsgHandler = std::make_unique<mxWsMsgHandler>(std::make_unique<NoSocket>());

  Writer writer(seed);
  auto practice = std::make_unique<Practice>();
  double early = 0;
  for (long long i = 0; i < count; ++i) {
    // The player comes and goes: what he owns does not pile up.
    if (i % 5000 == 0) {
      g_Self = i % 20'000 == 15'000 ? nullptr : std::make_unique<mxSelfRole>();
      g_GameData.set({});
      practice = nullptr;
      std::filesystem::remove_all(folder);
      setWritableFolder(folder);
      practice = std::make_unique<Practice>();
    }
    const std::string text = writer.next();
    g_WsMsgHandler->wsOnMessage(text);
    practice->game.message(1, text);
    maskSecrets(text);
    if (i == count / 5) early = megabytes();
  }
  practice = nullptr;
  std::filesystem::remove_all(folder);
  const double late = megabytes();
  std::printf("%lld inputs, %.1f MB, then %.1f MB\n", count, early, late);
  return late > early + 5;
}
