// The client's messages without a network: what goes out is written down, what servers say is fed in, signed or not.
#pragma once
#include "engine/log.h"
#include "gamebase/message_table.h"
#include "gamebase/services.h"
#include "gamebase/text.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/native_login.h"
#include "gamelogic/messages/effects.h"
#include "gamelogic/messages/http_handler.h"
#include "gamelogic/messages/ws_handler.h"
#include "player.h"

// A fixture puts recording doubles into the client's globals, so that a test can play the server
// by hand. Requests sent through the message handlers pile up in the fake socket and the fake HTTP
// client, and what the client would show or play goes into the log of the noted effects. A test
// feeds a signed packet in with receive(), then takes what followed with requests() and noted(),
// each of which empties its list. The same secret signs those packets and is given to the client
// as its own.
inline constexpr std::string_view testSecret = "0123456789abcdef0123456789abcdef";

struct NotedEffects final : Effects {
  std::vector<std::string> log;
  // isShown() answers from this name alone, so a test may also set it by hand.
  std::string window;  // one that is open

  void toast(const std::string& text) override { log.push_back("toast " + text); }
  void toastError(const std::string&, int code) override { log.push_back("error " + numText(code)); }
  void open(std::string_view opener, const std::function<void()>&) override {
    log.push_back(std::string(opener));
    if (opener == "showWsConnectWaitWnd") window = "qnWsConnectWait";
  }
  void hide(std::string_view name) override { log.push_back("hide " + std::string(name)); }
  bool isShown(std::string_view name) const override { return name == window; }
  void playSound(std::string_view path) override { log.push_back("sound " + std::string(path)); }
  void setState(GameStateId state) override {
    log.push_back("state " + numText(state));
    // Noted and still carried out by the base class, unlike the other effects here.
    Effects::setState(state);
  }
  void enterGame() override { log.push_back("enter"); }
};

struct FakeSocket final : WebSocket {
  std::vector<std::string> sent, log;
  // connect() only notes the address: a test that needs an open socket sets this itself.
  WsState ready = WS_STATE_CLOSED;
  void connect(const std::string& url) override { log.push_back("connect " + url); }
  void free() override {
    log.push_back("free");
    ready = WS_STATE_CLOSED;
  }
  void send(std::string text) override { sent.push_back(std::move(text)); }
  WsState state() const override { return ready; }
};

struct FakeHttp final : HttpClient {
  struct Request {
    std::string url, form;
    Reply reply;
  };
  // The reply is kept with its request, so that a test can answer when it likes, or not at all.
  std::vector<Request> sent;
  void get(const std::string& url, Reply reply) override { sent.push_back({url, {}, std::move(reply)}); }
  void post(const std::string& url, std::string form, Reply reply) override {
    sent.push_back({url, std::move(form), std::move(reply)});
  }
};

class MessagesTest : public PlayerTest {
 protected:
  MessagesTest() {
    for (const GameStateId state : {GameState_Logo, GameState_Login, GameState_Main})
      machine.RegisterState(state, std::make_unique<EmptyState>());
    g_Services.appid = "7";
    g_Services.appsecret = testSecret;
    g_Services.g_apiServer_url = "http://accounts/api?";
    g_Effects = &effects;
    g_Login = std::make_unique<mxLogin>();
    // The handlers take ownership of both fakes; the fixture keeps plain pointers to look into
    // them.
    g_HttpMsgHandler = std::make_unique<mxHttpMsgHandler>(std::unique_ptr<HttpClient>(http));
    g_WsMsgHandler = std::make_unique<mxWsMsgHandler>(std::unique_ptr<WebSocket>(socket));
    goTo(GameState_Main);
  }
  ~MessagesTest() override {
    g_WsMsgHandler.reset();
    g_HttpMsgHandler.reset();
    g_Login.reset();
    // The noted effects die with the fixture, so the global must point elsewhere by then. The
    // handlers go first, while the effects still live.
    g_Effects = &g_RealEffects;
    g_NativeLogin = {};
    g_Services = {};
  }

  void goTo(GameStateId state) {
    machine.SetState(state);
    machine.update();
  }
  // As the server sends it.
  static std::string packet(std::string_view message, std::string_view record = "{}", double time = 1'000'000) {
    // The default time is the one that PlayerTest puts into g_GameEnv.
    return toText(makePacket(MSG_ID(message), parsed(record), 5, time, testSecret));
  }
  static void receive(std::string_view message, std::string_view record = "{}") {
    g_WsMsgHandler->wsOnMessage(packet(message, record));
  }
  // Names and records of the requests since the last call.
  std::vector<std::string> requests() {
    std::vector<std::string> all;
    for (const std::string& text : std::exchange(socket->sent, {})) {
      // "data" is itself a text of JSON, hence the second parse. With a "Msg" of {} the line is
      // the message's name, a blank and {}.
      const Json data = parsed(at(parsed(text), "data").get_string());
      all.push_back(messageName(fromJson<int>(at(data, "MsgID"))) + " " + toText(at(data, "Msg")));
    }
    return all;
  }
  std::vector<std::string> noted() { return std::exchange(effects.log, {}); }

  struct EmptyState final : GameState {
    void onEnter() override {}
    void onExit() override {}
  };
  NotedEffects effects;
  // Made before the constructor's body hands them to the handlers, which delete them: neither
  // pointer may be used after the handlers are reset.
  FakeSocket* const socket = new FakeSocket;
  FakeHttp* const http = new FakeHttp;
};
