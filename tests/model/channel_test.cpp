// Builds for the stores, with a store's kit that writes down what it is asked.
#include "gamelogic/login/channel.h"

#include "engine/encoding.h"
#include "engine/settings.h"
#include "gamebase/native.h"
#include "gamelogic/login/channel_sdk.h"
#include "gamelogic/login/reports.h"
#include "messages.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
// The fixture is itself the store's kit, so what the game asks of the kit lands in asked.
struct Channels : MessagesTest, ChannelSdk {
  Channels() {
    g_ChannelSdk = this;
    settings().clear();
  }
  // The global pointer must not outlive this object, so the empty kit goes back in. Settings are
  // cleared at both ends, since a kept account or ticket would change the next test.
  ~Channels() override {
    g_ChannelSdk = &g_NoChannelSdk;
    settings().clear();
  }
  bool loginGame(std::string_view type) override { return asked.push_back("login " + std::string(type)), true; }
  void submitRoleData(const std::string& event, const std::string& value) override {
    asked.push_back(event + " " + value);
  }

  // What the account service hears when a sign-in has ended.
  std::string signIn(const std::string& userId, const std::string& channel) {
    // Sets the result of a sign-in as a store's kit would leave it, then lets several frames pass,
    // so that a sign-in sent more than once would show up twice in the result.
    setLoginUserData("token", userId, channel);
    setLoginState(true);
    for (int frame = 0; frame < 3; ++frame) sendNativeLogin();
    std::string heard;
    // Takes the requests and leaves the list empty, so each call hears only its own.
    for (const auto& request : std::exchange(http->sent, {})) {
      // The packet lies in the address between "data=", which is 5 letters long, and "&sign=".
      const size_t data = request.url.find("data=") + 5;
      heard += toText(parsed(request.url.substr(data, request.url.find("&sign=") - data)));
    }
    return heard;
  }
  std::vector<std::string> asked;
};
}  // namespace

TEST_F(Channels, PassASignInOnOnce) {
  EXPECT_THAT(signIn("7", "googleplay"), HasSubstr("7;token"));
  // The same sign-in is not sent again until the player logs out.
  EXPECT_EQ(signIn("7", "googleplay"), "");
  logOut();
  g_Login->channel = EChannelType::oppo;
  // For oppo the token travels in Base64, while googleplay sends it as it is.
  EXPECT_THAT(signIn("7", "oppo"), HasSubstr("7;" + encodeBase64("token")));
}

TEST_F(Channels, LogInWithWhatIsKeptOrAsk) {
  g_Login->channel = EChannelType::huawei;
  // With nothing kept, the player is asked to choose an account.
  onSdkLogin();
  EXPECT_THAT(noted(), ElementsAre("showSdkAccount"));

  setLoginUserData("token", "7", "huawei");
  g_Login->saveSdkLocalAccountInfo(EChannelType::huawei);
  // Emptied so that the values checked below can only come from the saved account.
  g_NativeLogin = {};
  onSdkLogin();
  EXPECT_TRUE(getLoginState());
  EXPECT_EQ(g_NativeLogin.channelKey, "huawei");

  setSecret("ticket", "kept");
  onSdkLogin();
  // Drops what the login itself sent, so that signIn hears only what follows. With a ticket kept,
  // the account service is not asked for another.
  http->sent.clear();
  EXPECT_EQ(signIn("7", "huawei"), "");
  EXPECT_EQ(g_Login->ticket, "kept");
}

TEST_F(Channels, BindAGuestOnlyToTheSignInThatHeAskedFor) {
  // A guest's account is saved first, as binding needs both the old sign-in and the new one.
  g_Login->loginChannel = EChannelType::visitor;
  setLoginUserData("guest", "5", "visitor");
  g_Login->saveSdkLocalAccountInfo(EChannelType::visitor);

  beginBindSdkAccount(2);
  // Five frames of 0.6 make 3 seconds, enough for the machine to come to the login state. The kit
  // is asked once, although the check runs in every frame.
  for (int frame = 0; frame < 5; ++frame) {
    clock.advance(0.6);
    machine.update();
    checkSdkLoginStateChange();
  }
  EXPECT_EQ(machine.getCurrStateId(), GameState_Login);
  EXPECT_THAT(asked, ElementsAre("login 2"));
  EXPECT_THAT(signIn("7", "huawei"), AllOf(HasSubstr("5;guest"), HasSubstr("7;token")));

  // A second attempt, which ends in an error this time.
  beginBindSdkAccount(2);
  noted();
  setStringValueByKey("LOGIN_ERROR", "cancelled");
  showSdkLoginError();
  // The error is used up when shown, so the second call shows no second toast. It also calls the
  // binding off: the next sign-in goes out without the guest.
  showSdkLoginError();
  EXPECT_THAT(noted(), ElementsAre("toast cancelled"));
  EXPECT_THAT(signIn("8", "huawei"), AllOf(Not(HasSubstr("5;guest")), HasSubstr("8;token")));
}

TEST_F(Channels, ReportStartsAndTheFirstLogin) {
  // Reports sign the plain values and encode them only in the form, unlike getPostData, which
  // signs the encoded ones.
  EXPECT_EQ(getReportPostData({{"b", "1"}, {"a", "x&y z"}}),
            "a=x%26y%20z&b=1&sign=" + getMd5("a=x&y z#b=1#" + std::string(testSecret)));

  g_Services.g_reportServer_url = "http://reports/";
  for (int start = 0; start < 2; ++start) {
    reportStart();
    reportLogin();
  }
  std::string types;
  // Takes the one digit after "log_type=", which is 9 letters long.
  for (const auto& request : http->sent) types += request.form.at(request.form.find("log_type=") + 9);
  // The first start is 1 and its login 3; the second start is 2, and its login is not reported
  // again.
  EXPECT_EQ(types, "132");
}

TEST_F(Channels, TellMilestonesAsEachStoreWantsThem) {
  using Kind = ESubRoleInfoType;
  // An empty text means that the kit is not asked at all. A single space means that it is asked
  // with an empty event and an empty value, as the two are joined by a space.
  const std::tuple<EChannelType, Kind, int, std::string> cases[] = {
      {EChannelType::googleplay, Kind::E_LVX, 10, "3 game_lv_10"},
      {EChannelType::googleplay, Kind::E_LVX, 11, ""},
      {EChannelType::iOS, Kind::E_LVX, 20, "3 ios_game_lv_20"},
      {EChannelType::huawei, Kind::E_LVX, 10, "Lv lv;10;"},
      {EChannelType::huawei, Kind::E_VIPX, 2, "vipLv viplv;2;"},
      {EChannelType::onestore, Kind::E_VIPX, 3, ""},
      {EChannelType::onestore, Kind::E_ENTER_GAME, 77, "1 77"},
      {EChannelType::huawei, Kind::E_ENTER_GAME, 77, " "},
      {EChannelType::vivo, Kind::E_LVX, 10, ""}};
  for (const auto& [channel, kind, value, told] : cases) {
    g_Login->channel = channel;
    RoleBaseInfo& role = g_GameData.edit().RoleBaseInfo.edit();
    // All three fields get the value, so it does not matter which of them a kind reads.
    role.RoleId = role.Level = role.VipLevel = value;
    asked.clear();
    submitRoleInfoByChannel(kind);
    EXPECT_EQ(asked.empty() ? "" : asked[0], told) << channel;
  }

  // The loop has left the channel at vivo, which has a token here. Huawei has none, so the second
  // call adds nothing to asked.
  g_Services.adjustTokens = parsed(R"({"vivo": {"E_ADJ_PAY_SUC": "abc123"}})");
  submitAdjustEvent(Kind::E_ADJ_PAY_SUC, "6;order;");
  g_Login->channel = EChannelType::huawei;
  submitAdjustEvent(Kind::E_ADJ_PAY_SUC, "6;order;");
  EXPECT_THAT(asked, ElementsAre("9 abc123;6;order;"));
}
