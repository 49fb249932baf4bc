// Between the game server and each phone's store.
#include <filesystem>

#include "engine/encoding.h"
#include "engine/files.h"
#include "gamelogic/shop/pay.h"
#include "gamelogic/shop/pay_bridge.h"
#include "gamelogic/shop/store.h"
#include "gamelogic/vip/msg_vip.h"
#include "messages.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {
// Stands in for the phone's store and only writes down what it is told, as two words with a space
// between. An empty second word leaves a trailing space, which the expected texts must contain.
// The first argument of GameCallSDKFunction is dropped, so no test can check it.
struct ScriptedStore final : Store {
  std::vector<std::string> log;
  void payOrderInfoSend(const std::string& first, const std::string& second) override {
    log.push_back(first + " " + second);
  }
  void GameCallSDKFunction(const std::string&, const std::string& option, const std::string& value) override {
    log.push_back(option + " " + value);
  }
};

// Runs the pay code between a scripted store and captured server messages. Orders come in through
// receive, sales through the store, and requests() hands over what was sent since the last call.
// Old files have to go before startAnew, or orders of an earlier test could be read back.
struct Pay : MessagesTest {
  Pay() {
    g_Store = &store;
    forget();
    play(77);
    startAnew();
  }
  ~Pay() override {
    // The global must let go of the store here, since the member it points to is destroyed right
    // after this body.
    g_Store = &g_NoStore;
    forget();
  }
  void forget() {
    // There is one file per role, so every role a test plays needs its id in this list. remove_all
    // accepts a missing file and also clears the directory that one test puts in the file's place.
    for (const char* who : {"77", "88", "0"}) std::filesystem::remove_all(writableFolder() + who + "_iospayorders.txt");
  }
  void play(int roleId) { enter(toText(json::object{{"RoleBaseInfo", {{"RoleId", roleId}}}})); }
  // As after the game was closed: only the file is left.
  static void startAnew() { mxChannelUtil_Pay.initIOSPayCallback(); }
  void order(const std::string& id, int goodsId = 210006, long long time = 1'000'000) {
    receive("PS_Pay_CreateOrder_Ack",
            toText(json::object{
                {"OrderId", id}, {"GoodsId", goodsId}, {"Price", 0.99}, {"OrderTm", time}, {"Verify", "v"}}));
  }
  // All sales are reported before the first update, so they have to queue up. There is one update
  // more than there are sales, which lets each have its turn even if an update takes just one.
  std::vector<std::string> sentFor(const std::vector<StoreSale>& sales) {
    for (const StoreSale& sale : sales) store.report(sale);
    for (size_t i = 0; i <= sales.size(); ++i) mxChannelUtil_Pay.update(0.3f);
    return requests();
  }
  // Starts over first, so that whatever is sent afterwards can only come from the file and not
  // from memory.
  std::vector<std::string> sentAtNextEntry() {
    startAnew();
    mxChannelUtil_Pay.verifyLocalPurchaseCache();
    return requests();
  }
  // Empties the log as it reads it, so each check sees only the calls made since the last one.
  std::vector<std::string> told() { return std::exchange(store.log, {}); }

  ScriptedStore store;
  const std::string file = writableFolder() + "77_iospayorders.txt";
};

// The base constructor has already started the pay code by the time the channel is set. Tests that
// need a start on iOS call startAnew or sentAtNextEntry themselves.
struct AppStore : Pay {
  AppStore() { g_Login->channel = EChannelType::iOS; }
};
}  // namespace

TEST_F(Pay, EachStoreGetsTheOrderInItsOwnWords) {
  onPay(5);
  EXPECT_THAT(requests(), ElementsAre(R"(PS_Pay_CreateOrder_Req {"GoodsId":5,"ChannelId":1,"Platform":1})"));
  const struct {
    EChannelType channel;
    int goodsId;
    std::string told;
    // True where payOrderState stays at PayOrder_AtStore after the order has been handed over.
    // Google Play does so only for goods the store knows: goods 5 is told to nobody and nothing
    // waits.
    bool waits;
  } cases[] = {{EChannelType::googleplay, 210006, "1 o1;0.99;goods_210006;", true},
               {EChannelType::googleplay, 60001, "2 o1;0.99;goods_60001;", true},
               {EChannelType::googleplay, 5, "", false},
               {EChannelType::iOS, 210006, "goods_210006 ", true},
               {EChannelType::onestore, 210006, "1 0.99;goods_210006;o1;", false},
               {EChannelType::huawei, 60001, "2 0.99;goods_60001;o1;", false},
               {EChannelType::qooapp, 210006, "1 0.99;goods_210006;o1;", false},
               {EChannelType::samsung, 210006, "1 0.99;goods_210006;o1;", false},
               {EChannelType::vivo, 210006, "goods_210006 goods_210006;o1;v;", false},
               {EChannelType::oppo, 5, "5 5;0.99;o1;GiftPack;v;", false},
               {EChannelType::mx, 210006, "", false}};  // the practice store asks
  for (const auto& [channel, goodsId, words, waits] : cases) {
    SCOPED_TRACE(enumName<EChannelType>(channel));
    g_Login->channel = channel;
    // Orders that follow too closely are ignored, and a state left at the store by the previous
    // case would hold up this one. Both are cleared so that the cases don't depend on their order.
    clock.advance(3);
    store.payOrderState = PayOrder_None;
    order("o1", goodsId);
    EXPECT_EQ(told(), words.empty() ? std::vector<std::string>{} : std::vector{words});
    EXPECT_EQ(noted().size(), size_t(waits || channel == EChannelType::mx));
    EXPECT_EQ(store.payOrderState == PayOrder_AtStore, waits);
  }
  g_Login->channel = EChannelType::googleplay;
  effects.window = "qnWaitMomentWnd";
  order("o2");
  EXPECT_THAT(told(), IsEmpty());
}

TEST_F(Pay, AndroidResultsBecomeProofs) {
  // The sale's info is split at the bars and put together anew for each channel:
  // a|goods_210006|c|d|e becomes goods_210006;c;a on Google Play, and Huawei adds e. A missing
  // third part leaves an empty place between the semicolons. Apart from the order's id, the fields
  // before Data come from the goods, not from the store.
  const std::string head = R"("OrderId":"o1","GoodsId":210006,"Price":0.99,"OrderTm":"","Data":)";
  const struct {
    EChannelType channel;
    PayOrderState state;
    std::string info, sent;
  } cases[] = {{EChannelType::googleplay, PayOrder_Verify, "a|goods_210006|c|d|e", head + R"("goods_210006;c;a"})"},
               {EChannelType::samsung, PayOrder_Verify, "a|goods_210006", head + R"("goods_210006;;a"})"},
               {EChannelType::huawei, PayOrder_Verify, "a|goods_210006|c|d|e", head + R"("goods_210006;c;a;e"})"},
               {EChannelType::vivo, PayOrder_Verify, "a|goods_210006|c",
                R"("OrderId":"","GoodsId":"","Price":"","OrderTm":"","Data":""})"},
               {EChannelType::onestore, PayOrder_Verify, "a|unknown|c", ""},
               {EChannelType::googleplay, PayOrder_Verify, "", ""},
               {EChannelType::googleplay, PayOrder_VerifyV2, "", R"(V2_Req {"ChannelId":3,"Data":"o1"})"},
               {EChannelType::iOS, PayOrder_Verify, "a|goods_210006|c", ""}};
  for (const auto& [channel, state, info, proof] : cases) {
    SCOPED_TRACE(info + proof);
    g_Login->channel = channel;
    if (proof.empty())
      EXPECT_THAT(sentFor({{state, "o1", info}}), IsEmpty());
    else
      EXPECT_THAT(sentFor({{state, "o1", info}}), ElementsAre(testing::EndsWith(proof)));
  }
}

TEST_F(Pay, TwoSalesAtOnceAreBothProven) {
  g_Login->channel = EChannelType::samsung;
  // Both sales arrive between two updates. With room for only one, the second would replace the
  // first and a paid order would go unproven.
  EXPECT_THAT(sentFor({{PayOrder_Verify, "o1", "a|goods_210006"}, {PayOrder_Verify, "o2", "b|goods_210006"}}),
              ElementsAre(HasSubstr("o1"), HasSubstr("o2")));
}

TEST_F(Pay, GooglePlayKeepsAPurchaseUntilTheServerHasTakenIt) {
  g_Login->channel = EChannelType::googleplay;
  mxChannelUtil_Pay.verifyLocalPurchaseCache();
  // Only an answer that says Ret 0 may delete the purchase. Both a refusal with Ret 1 and an
  // answer without Ret must leave it at the store, so that it can be asked for again.
  receive("PS_Pay_VerifyOrder_Ack", R"({"Ret": 1, "OrderId": "o1"})");
  receive("PS_Pay_VerifyOrder_Ack", R"({"OrderId": "o1"})");
  receive("PS_Pay_VerifyOrder_Ack", R"({"Ret": 0, "OrderId": "o1"})");
  // This answer names the purchase by SDKOrderId instead of OrderId.
  receive("PS_Pay_VerifyOrderV2_Ack", R"({"Ret": 0, "SDKOrderId": "s2"})");
  EXPECT_THAT(told(), ElementsAre("queryPurchase ", "deleteOrder o1", "deleteOrder s2"));
}

TEST_F(AppStore, WhatWasPaidIsSentUntilItIsConfirmed) {
  // Both orders are for the same goods, and the store's result names only goods and transaction.
  // The payment has to go to the later order.
  order("cancelled");
  order("paid");
  // Without a third part there is no receipt: the wait for the store ends, but nothing can be
  // proven yet.
  store.iapCallback("goods_210006;t1");
  EXPECT_EQ(store.payOrderState, PayOrder_None);
  EXPECT_THAT(requests(), IsEmpty());

  const auto proof = HasSubstr(R"("paid","GoodsId":210006,"Price":0.99,"OrderTm":1000000,"Data":"goods_210006;t1;r"})");
  // The same transaction told twice is sent twice, as no answer has come in between. The part
  // after the receipt is cut off, so Data ends in r.
  for (int reports = 0; reports < 2; ++reports) {
    store.iapCallback("goods_210006;t1;r;more");
    EXPECT_THAT(requests(), ElementsAre(proof));
  }
  EXPECT_THAT(sentAtNextEntry(), ElementsAre(proof));
  // An answer that comes again or names an unknown order must do no harm. After it the entry is
  // settled and a new start sends nothing.
  for (const char* id : {"paid", "paid", "nobody's"})
    receive("PS_Pay_VerifyOrder_Ack", toText(json::object{{"Ret", 0}, {"OrderId", id}}));
  EXPECT_THAT(sentAtNextEntry(), IsEmpty());
  // Told once more, with a newer receipt, it doesn't pay for the order that was turned down.
  store.iapCallback("goods_210006;t1;r2");
  EXPECT_THAT(requests(), IsEmpty());
  EXPECT_THAT(*readFile(file), testing::Not(HasSubstr(";r")));
}

TEST_F(AppStore, APaymentFindsWhoeverHasOrdered) {
  // Ends the sheet without a sale. The update is needed for the pay code to notice that the state
  // has gone back to none.
  const auto close = [&] {
    store.payOrderState = PayOrder_None;
    mxChannelUtil_Pay.update(0);
  };
  // In each case role 77's order is the one that was paid, though role 88 ordered the same goods.
  // They differ in when 88's sheet ended: before, after, with the game itself, or while no role
  // was in the game.
  const struct {
    const char* what;
    std::function<void()> orders;
  } cases[] = {{"the other has turned it down before",
                [&] {
                  play(88);
                  order("other's", 210006, 999'000);
                  close();
                  play(77);
                  order("his");
                  close();
                }},
               {"the other has turned it down since",
                [&] {
                  play(77);
                  order("his");
                  play(88);
                  order("other's", 210006, 1'001'000);
                  close();
                }},
               {"the other's sheet was open as the game ended",
                [&] {
                  play(88);
                  order("other's", 210006, 999'000);
                  startAnew();
                  play(77);
                  order("his");
                  close();
                }},
               {"the other's sheet was closed at the login", [&] {
                  play(88);
                  order("other's", 210006, 999'000);
                  g_GameData.reset();
                  close();
                  play(77);
                  order("his");
                  close();
                }}};
  for (const auto& [what, orders] : cases) {
    SCOPED_TRACE(what);
    // The cases share one fixture, so both the files and the orders in memory have to be cleared
    // before each.
    forget();
    startAnew();
    orders();
    // The payment arrives while the wrong role is playing. Nothing may be sent for 88, neither at
    // once nor at the next entry, and the proof waits until 77 is back.
    play(88);
    store.iapCallback("goods_210006;t1;r");
    EXPECT_THAT(requests(), IsEmpty());
    EXPECT_THAT(sentAtNextEntry(), IsEmpty());
    play(77);
    EXPECT_THAT(sentAtNextEntry(), ElementsAre(HasSubstr(R"("OrderId":"his")")));
  }
}

TEST_F(AppStore, FilesOfEarlierVersionsAreStillReadAndWhatCannotBeKeptIsNotSold) {
  writeFile(file, toText(json::array{json::object{{"OrderId", "old"},
                                                  {"GoodsId", 210006},
                                                  {"Price", 0.99},
                                                  {"OrderTm", 1'000'000},
                                                  {"Data", "goods_210006;t1;r"},
                                                  {"sign", getMd5("210006#0.99#" + std::string(testSecret))}}}));
  EXPECT_THAT(sentAtNextEntry(), ElementsAre(HasSubstr(R"("OrderId":"old")")));
  forget();
  // A directory in the file's place makes writing fail. forget has to run first, because a
  // directory can't be made below an ordinary file.
  std::filesystem::create_directories(file + "/in the way");
  noted();
  order("forgotten");
  // An order that can't be written down would be lost if the game closed after the payment. It
  // never reaches the store, and the player gets a toast instead.
  EXPECT_THAT(told(), IsEmpty());
  EXPECT_THAT(noted(), ElementsAre("toast " + text(13013)));
}

TEST_F(Pay, OneOrderIsMadeAtATime) {
  g_Login->channel = EChannelType::samsung;
  socket->ready = WS_STATE_OPEN;
  // The second call comes while the first is unanswered and must not send another request.
  onPay(210006);
  onPay(210006);
  EXPECT_EQ(requests().size(), 1u);
  order("o1");
  // While the store's sheet opens. An answer that was thought lost may come then, too.
  onPay(210006);
  order("o2");
  EXPECT_THAT(requests(), IsEmpty());
  EXPECT_EQ(told().size(), 1u);
  // Samsung doesn't leave the state at the store, so it is the passing of time that allows the
  // next order here.
  clock.advance(3);
  onPay(210006);
  EXPECT_EQ(requests().size(), 1u);
}

TEST_F(AppStore, AResultThatComesBeforeTheGameWaitsForIt) {
  order("o1");
  startAnew();
  // With no role in the game, the result can't be sent yet. The later check runs without another
  // startAnew, so the result must last through the login within the same run.
  g_GameData.reset();
  store.iapCallback("goods_210006;t1;r");
  enter(R"({"RoleBaseInfo": {"RoleId": 77}})");
  mxChannelUtil_Pay.verifyLocalPurchaseCache();
  EXPECT_THAT(requests(), ElementsAre(HasSubstr(R"("OrderId":"o1")")));
}

TEST_F(AppStore, WhatWasPaidIsNeverTooOldToBeSent) {
  // Both orders bear the same early time, 308,800. They differ only in that the first has a proof:
  // it is kept and sent, while the second is dropped at the next start.
  order("paid", 210006, 1'000'000 - 691'200);
  store.iapCallback("goods_210006;t1;r");
  order("old", 210006, 1'000'000 - 691'200);
  // Throws away what was sent at the time of the payment, so that only the next entry is checked.
  requests();
  EXPECT_THAT(sentAtNextEntry(), ElementsAre(HasSubstr("paid")));
  // The order without a proof has been given up.
  store.iapCallback("goods_210006;t2;r");
  EXPECT_THAT(requests(), IsEmpty());
}

TEST_F(AppStore, ChangedAndDamagedEntriesAreNotSent) {
  order("paid");
  store.iapCallback("goods_210006;t1;r");
  requests();

  const std::string whole = readFile(file).value();
  std::string dearer = whole;
  // The new number is as long as the old one, so the text remains valid JSON and only its meaning
  // changes.
  dearer.replace(dearer.find("210006"), 6, "210648");
  // Three kinds of damage: a changed value, JSON cut off after 40 characters, and a valid list
  // whose entries are a number and an object without most fields. Each must be passed over without
  // stopping the entry.
  for (const std::string& content : {dearer, whole.substr(0, 40), std::string(R"([7, {"Data": "x"}])")}) {
    writeFile(file, content);
    EXPECT_THAT(sentAtNextEntry(), IsEmpty()) << content;
  }
}
