// Who has paid gets his goods, once, whatever has become of him when the store answers.
#include <optional>

#include "engine/strings.h"
#include "gamecore/trade/vip_handler.h"
#include "gamelogic/login/channel_sdk.h"
#include "gamelogic/login/login.h"
#include "gamelogic/shop/pay.h"
#include "gamelogic/shop/store.h"
#include "in_game.h"
#include "practice/practice_server.h"
#include "practice/rules.h"

namespace {
// Four kinds of stores: one that doesn't know the game's orders, one that keeps what it has sold until it is told
// otherwise, one that tells it once, and one that talks to the game server itself.
constexpr EChannelType kStores[] = {EChannelType::iOS, EChannelType::googleplay, EChannelType::samsung,
                                    EChannelType::vivo};

// Stands in for both the Store and the ChannelSdk. It writes down what the game orders, and a
// first answer goes back only when the test calls tell(), so the test decides when, how often and
// into whose game it comes.
struct ScriptedStore final : Store, ChannelSdk {
  struct Order {
    std::string id, product;
    // Counts on across stores and restarts, so two orders for the same goods still differ; those
    // of iOS carry no id.
    int payment = ++payments;
  };
  static inline int payments = 0;
  EChannelType channel{};
  std::vector<Order> orders, unverified;

  std::string_view getChannelType() const override { return enumName<EChannelType>(channel); }
  void payOrderInfoSend(const std::string& first, const std::string& second) override {
    std::vector<std::string> fields;
    // Id and product stand in other fields for each channel: samsung, for one, has the product in
    // field 1 and the id in field 2.
    for (const auto field : split(second, ";")) fields.emplace_back(field);
    if (channel == EChannelType::iOS) orders.push_back({"", first});
    if (channel == EChannelType::googleplay) orders.push_back({fields[0], fields[2]});
    if (channel == EChannelType::samsung) orders.push_back({fields[2], fields[1]});
    if (channel == EChannelType::vivo) orders.push_back({fields[1], fields[0]});
  }
  void GameCallSDKFunction(const std::string&, const std::string& option, const std::string& id) override {
    if (option == "deleteOrder") std::erase_if(unverified, [&](const Order& order) { return order.id == id; });
    if (option == "queryPurchase")
      for (const Order& order : unverified) report({PayOrder_Verify, order.id, "token|" + order.product + "|sign"});
  }
  void tell(const Order& order) {
    if (channel == EChannelType::iOS) return iapCallback(order.product + ";" + numText(order.payment) + ";receipt");
    // Kept before it is reported, so that a deleteOrder sent in answer already finds it.
    if (channel == EChannelType::googleplay) unverified.push_back(order);
    report({PayOrder_Verify, order.id, "token|" + order.product + "|sign"});
  }
};

// The values serve as indexes into kGoods, kAnswers and the recorded orders, so all of them must
// keep this sequence.
enum Answer { AtOnce, Late, Twice, Never };
constexpr int kGoods[] = {210006, 210030, 210098, 210198};  // one for each answer
constexpr const char* kAnswers[] = {"at once", "late", "twice", "never"};

struct Purchases : testing::Test {
  struct Account {
    std::string guid, ticket, userId, token, channel;
    int server = -1;
  };

  Purchases() {
    g_Store = &store;
    g_ChannelSdk = &store;
    start();
  }
  ~Purchases() override {
    // The globals outlive the fixture and must not go on pointing at its store.
    g_Store = &g_NoStore;
    g_ChannelSdk = &g_NoChannelSdk;
  }

  void start() {
    // The driver refers to the client, so it goes first and is built last. The store and the
    // device stay as they were, as on a phone where only the game has ended.
    driver.reset();
    client.reset();
    client.emplace();
    driver.emplace(*client);
  }
  // A new one when he has no ticket yet.
  void enter(Account& who) {
    g_GameStateMachine->leaveState();
    setConfigValue("guid", who.guid);
    setSecret("ticket", who.ticket);
    setConfigValue("userid", who.userId);
    setSecret("login_token", who.token);
    setConfigValue("channel", who.channel);
    g_Login->selectServerId = who.server;
    driver->enter();
    // Read back so that a new account is filled in here and the next enter() brings in the same
    // player.
    who = {g_Login->guid,
           g_Login->ticket,
           getConfigValue("userid"),
           getSecret("login_token"),
           getConfigValue("channel"),
           g_Login->lastServerId};
    g_Login->channel = store.channel;
    driver->wait(1);
  }
  void awaitLogin() {
    driver->waitFor("the login", [] { return g_Windows.isShown("mxLoginWnd"); });
  }
  void changePhone() {
    for (const auto& kept : std::filesystem::directory_iterator(writableFolder()))
      if (kept.path().filename().string().ends_with("_iospayorders.txt")) remove(kept);
    start();
  }
  // And the store closes its sheet: he has thought better of it, or somebody else has to agree first.
  void orderAll() {
    // Leaves only the latest buyer's orders, one for each goods in the sequence of kGoods, so
    // orders[answer] belongs to kGoods[answer].
    store.orders.clear();
    for (const int goodsId : kGoods) {
      onPay(goodsId);
      driver->wait(2.5);
      store.payOrderState = PayOrder_None;
      driver->wait(0.5);
    }
    ASSERT_EQ(store.orders.size(), std::size(kGoods));
  }
  void tell(const Account& buyer, Answer answer) {
    if (store.channel != EChannelType::vivo) return store.tell(store.orders[answer]);
    // This store speaks to the server, so the order is verified there in the buyer's name, whoever
    // is playing and even with the line broken.
    followRule(
        driver->world(), driver->world().find(buyer.guid, buyer.server), "PS_Pay_VerifyOrder_Req",
        json::object{{"OrderId", store.orders[answer].id}, {"GoodsId", kGoods[answer]}, {"Data", "from the store"}});
  }
  int bought(const Account& who, int goodsId) {
    // Asks the server's world, not what the client shows. The same guid is looked up separately on
    // each server, and one who isn't found has bought nothing.
    const Player* const player = driver->world().find(who.guid, who.server);
    return player ? findGoods(player->data.VipShopInfo->CommonShop, goodsId)->BoughtCount : 0;
  }

  LogCapture log;
  InGame::NewDevice device{mxVersionMgr()};
  ScriptedStore store;
  std::optional<Client> client;
  std::optional<Driver> driver;
};
}  // namespace

TEST_F(Purchases, WhoHasPaidGetsHisGoodsOnce) {
  // The names steer the test, too: one that starts with "killed" brings a restart, and iOS skips
  // those that end with "a new phone". That makes 7 runs for iOS and 9 for each other store.
  const std::tuple<const char*, std::function<void(Account & buyer, Account & other)>> situations[] = {
      {"he plays", [](Account&, Account&) {}},
      {"another plays", [&](Account&, Account& other) { enter(other); }},
      {"another server",
       [&](Account& buyer, Account&) {
         Account elsewhere = buyer;
         elsewhere.server = 9;
         enter(elsewhere);
       }},
      {"at the login",
       [&](Account&, Account&) {
         g_SendRequest("GL_Game_LoginOut_Req", json::object());
         awaitLogin();
       }},
      {"a new phone",
       [&](Account&, Account& other) {
         changePhone();
         enter(other);
       }},
      {"killed at the login of a new phone",
       [&](Account&, Account&) {
         changePhone();
         awaitLogin();
       }},
      {"the line broken", [&](Account&, Account&) { driver->line().breakFor(8); }},
      {"another's sheet was open as the game ended",
       [&](Account& buyer, Account& other) {
         enter(other);
         onPay(kGoods[AtOnce]);
         driver->wait(1);
         // Ends the game one second after the other's order, before his sheet is closed.
         start();
         enter(buyer);
         driver->passDays(0.01);  // a test's clock begins anew, too
         orderAll();
       }},
      {"killed", [&](Account&, Account&) { driver->line().breakFor(60); }}};
  for (const EChannelType channel : kStores) {
    store.channel = channel;
    for (const auto& [situation, bring] : situations) {
      const std::string where = std::string(enumName<EChannelType>(channel)) + ", " + situation + ", ";
      // Which order was paid, the App Store has never known.
      if (channel == EChannelType::iOS && std::string_view(situation).ends_with("a new phone")) continue;
      Account other, buyer;
      // Both order the same goods, so a purchase booked for the wrong one would show. The buyer
      // comes last, as tell() picks from the latest orders.
      for (Account* const who : {&other, &buyer}) {
        enter(*who);
        orderAll();
      }
      bring(buyer, other);
      tell(buyer, AtOnce);
      tell(buyer, Twice);
      // A line broken for 8 seconds is still down here but back within the 12 below; one broken
      // for 60 is still down when the game is killed.
      driver->wait(3);
      if (std::string_view(situation).starts_with("killed")) start();
      tell(buyer, Late);
      driver->wait(12);
      if (!g_Self || g_Login->guid != buyer.guid || g_Login->lastServerId != buyer.server) enter(buyer);
      driver->wait(2);
      tell(buyer, Twice);
      driver->wait(2);
      for (const Answer answer : {AtOnce, Late, Twice, Never}) {
        EXPECT_EQ(bought(buyer, kGoods[answer]), answer != Never) << where << kAnswers[answer];
        EXPECT_EQ(bought(other, kGoods[answer]), 0) << where << kAnswers[answer] << ", the other";
      }
    }
  }
}
