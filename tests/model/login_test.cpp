// The login object: what the device keeps, what the account service answers, what servers refuse.
#include <fstream>

#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/settings.h"
#include "engine/strings.h"
#include "gamelogic/login/msg_login_server.h"
#include "gamelogic/login/saved_accounts.h"
#include "gamelogic/messages/account_posts.h"
#include "messages.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
// Gives just the names, in the order in which the accounts are offered.
std::vector<std::string> savedNames() {
  std::vector<std::string> names;
  for (const SavedAccount& account : getLocalAccount()) names.push_back(account.account);
  return names;
}

struct LoginTest : MessagesTest {
  // Pending writes are finished first, or one of them could bring the file back after its removal.
  // The settings are emptied too, because a new mxLogin reads its fields from them and the next
  // test would start with this one's account.
  ~LoginTest() override {
    finishWriting();
    std::remove(accountsFile.c_str());
    for (const char* key : {"userid", "login_token", "ticket", "channel", "passworld", "guid"}) setConfigValue(key, "");
  }
  // What the last request to the account service gets back.
  void reply(const std::string& text) { std::exchange(http->sent, {}).back().reply(text); }

  const std::string accountsFile = writableFolder() + "xxxac.txt";
};
}  // namespace

TEST_F(LoginTest, OffersTheLastFiveAccounts) {
  EXPECT_THAT(savedNames(), IsEmpty());
  // Six names leave 6, 5, 4, 3, 2, with the newest first and "1" pushed out. Saving "3" again
  // moves it to the front instead of adding a second entry.
  for (const char* name : {"1", "2", "3", "4", "5", "6", "3"}) saveLocalAccount({name, "pw" + std::string(name), "t"});
  EXPECT_THAT(savedNames(), ElementsAre("3", "6", "5", "4", "2"));
  EXPECT_EQ(getLocalAccount()[1].pwd, "pw6");
  delLocalAccount("5");
  // Deleting a name that isn't kept changes nothing.
  delLocalAccount("nobody");
  EXPECT_THAT(savedNames(), ElementsAre("3", "6", "4", "2"));
  for (const char* name : {"2", "3", "4", "6"}) delLocalAccount(name);
  EXPECT_EQ(readFile(accountsFile), "{}");
}

TEST_F(LoginTest, KeepsNoSecretInClearButReadsOldOnes) {
  // The older form of the file: the password in Base64 and the token as it is.
  writeFile(accountsFile, R"([{"account": "old", "pwd": "cGVhY2g=", "token": "clear token"}])");
  // Saving one account writes the whole list anew, so the old entry has to change its form as
  // well. It then stands second, behind the new one.
  saveLocalAccount({"new", "orchard", "fresh token"});
  EXPECT_EQ(getLocalAccount()[1].pwd, "peach");
  EXPECT_EQ(getLocalAccount()[1].token, "clear token");
  g_Login->pwd = "orchard";
  g_Login->ticket = "some ticket";
  setLoginUserData("some token", "7", "mx");
  g_Login->saveMXAccountInfo();
  g_Login->saveLoginAckInfo();
  // Brings the settings to the disk, since the next line looks at the files and not at the values
  // in memory.
  settings().save();
  const std::string kept = *readFile(accountsFile) + *readFile(writableFolder() + "settings.json");
  for (const std::string secret : {"orchard", "peach", "clear token", "fresh token", "some token", "some ticket"}) {
    EXPECT_EQ(kept.find(secret), kept.npos) << secret;
    // Base64 hides nothing, so a secret in that form counts as kept in clear.
    EXPECT_EQ(kept.find(encodeBase64(secret)), kept.npos) << secret;
  }

  // A second object stands for the next start of the game: what it knows comes from the stored
  // settings alone.
  const mxLogin next;
  EXPECT_EQ(next.pwd, "orchard");
  EXPECT_EQ(next.device_uuid, g_Login->device_uuid);
  // A value written without the present protection is still taken as it stands.
  setConfigValue("passworld", "typed long ago");
  EXPECT_EQ(mxLogin().pwd, "typed long ago");
}

TEST_F(LoginTest, TellsReadNoticesByTheirWholeNumbers) {
  EXPECT_FALSE(g_Login->hasNoticeNewTag());
  // The third notice has no id. It must not count as unread, or the tag could never go away.
  g_Login->noticeData = parsed(R"([{"Id": 1}, {"Id": 12}, {"Title": "no id"}])");
  g_Login->checkNoticeIdListTag();
  EXPECT_TRUE(g_Login->hasNoticeNewTag());
  // Reading 12 must leave 1 unread, though "1" is also found within the text "12".
  g_Login->setNoticeRead(12);
  g_Login->setNoticeRead(0);
  g_Login->checkNoticeIdListTag();
  EXPECT_FALSE(g_Login->isNoticeUnRead(12));
  EXPECT_TRUE(g_Login->isNoticeUnRead(1));
  // This was the last unread notice, and the tag goes without another call of
  // checkNoticeIdListTag.
  g_Login->setNoticeRead(1);
  EXPECT_FALSE(g_Login->hasNoticeNewTag());
}

// ---- Messages of the account service ----
TEST_F(LoginTest, SendsWhatAQueryCanCarryAndSignsItAsSent) {
  // Both arguments hold characters with a meaning in a URL, such as & and #, which would cut the
  // query short if they went out bare.
  US_User_VisitorBind_Req("1;a&b", 2, "100%#+");
  const std::string url = http->sent[0].url;
  json::object packet;
  ASSERT_TRUE(url.starts_with("http://accounts/api?"));
  for (const std::string_view pair : split(std::string_view(url).substr(20), "&"))
    packet[pair.substr(0, pair.find('='))] = std::string(pair.substr(pair.find('=') + 1));
  // A stray & would give more pairs than the six fields. The count comes before the lookups, since
  // operator[] adds a missing key.
  EXPECT_EQ(packet.size(), 6u);
  EXPECT_EQ(packet["seq"], "2");
  EXPECT_TRUE(packetSignCheck(packet, testSecret));
  EXPECT_EQ(textOf(at(at(parsed(packet["data"].get_string()), "Msg"), "BindToken")), "100%#+");
  EXPECT_FALSE(log.contains("100%"));
}

TEST_F(LoginTest, ForgetsTheOldAccountWhileANewLoginIsUnderWay) {
  g_Login->guid = "old";
  g_Login->ticket = "old ticket";
  US_User_Login_Req("7;token", 1);
  // Even a failed login leaves nothing of the account before it; otherwise the old guid and ticket
  // could be used under the new name.
  reply(std::string(httpFailed));
  EXPECT_EQ(g_Login->guid + g_Login->ticket, "");
  EXPECT_THAT(noted(), ElementsAre("toast " + text(10664)));

  US_User_Login_Req("7;token", 1);
  reply(packet("US_User_Login_Ack", R"({"Guid": "g7", "Ticket": "new ticket", "LoginChannel": 2})"));
  EXPECT_EQ(g_Login->guid, "g7");
  EXPECT_EQ(getSecret("ticket"), "new ticket");
  EXPECT_EQ(mxLogin().loginChannel, 2);
}

TEST_F(LoginTest, EntersTheChosenServerOrTheDefaultOne) {
  const std::string ready =
      packet("US_User_Ready_Ack", R"({"Gate": {"Host": "gate.host", "Port": 9000}, "DefaultSid": 4})");
  // Server 4 can be entered; server 5, with status 0, can't. The three passes below differ only in
  // who is logged in and which server is chosen.
  g_Login->areaInfo.emplace().ServerList = {{.ServerId = 4, .Status = 2}, {.ServerId = 5, .Status = 0}};
  US_User_Ready_Req();
  reply(ready);
  EXPECT_THAT(noted(), testing::Contains("showAccount"));  // nobody has logged in
  EXPECT_THAT(socket->log, IsEmpty());

  setLoginState(true);
  US_User_Ready_Req();
  reply(ready);
  EXPECT_EQ(g_Login->lastServerId, 4);
  EXPECT_EQ(socket->log.back(), "connect ws://gate.host:9000/gate");
  EXPECT_TRUE(g_WsMsgHandler->needLoginReq);

  noted();
  socket->log.clear();
  // A chosen server goes before the default one in the answer. As 5 has status 0, the player gets
  // a toast and no connection is tried.
  g_Login->selectServerId = 5;
  US_User_Ready_Req();
  reply(ready);
  EXPECT_EQ(g_Login->lastServerId, 5);
  EXPECT_THAT(noted(), ElementsAre("toast " + text(10781), "sound audio/sound/dw_ui_fight.mp3"));
  EXPECT_THAT(socket->log, IsEmpty());
}

TEST_F(LoginTest, OpensNoticesOnlyForWhoAskedForThem) {
  for (const auto& [open, state, shown] :
       std::vector<std::tuple<bool, GameStateId, std::string>>{{false, GameState_Main, ""},
                                                               {true, GameState_Main, "showServerNotice"},
                                                               {true, GameState_Login, "showServerNotice"}}) {
    goTo(state);
    // Throws away what the change of state noted, so that only the effects of the answer are
    // compared.
    noted();
    AS_Notice_List_Req(open);
    reply(packet("AS_Notice_List_Ack", R"({"NoticeList": [{"Id": 1}]})"));
    EXPECT_EQ(noted(), shown.empty() ? std::vector<std::string>() : std::vector<std::string>{shown});
  }
}

// ---- Forms ----
TEST_F(LoginTest, ReadsEachReplyByItsOwnForm) {
  const auto post = [](EAccountPost type) { g_HttpMsgHandler->sendPostMsg("http://accounts/form", "a=b", type); };
  post(EAccountPost::E_MX_MSG_LOGIN);
  post(EAccountPost::E_MX_REPORT);
  // Both requests are under way at once and are answered in reverse order. The failed report says
  // nothing to the player and leaves the waiting circle up, because the login is still unanswered.
  auto replies = std::exchange(http->sent, {});
  replies[1].reply(httpFailed);
  EXPECT_THAT(noted(), IsEmpty());
  EXPECT_TRUE(g_HttpMsgHandler->wndCircle.isShow());
  replies[0].reply(R"({"status": 0, "data": {"token": "t", "userid": 7, "bind_name": "liubei"}})");
  EXPECT_THAT(noted(), ElementsAre("toast " + text(10671)));
  EXPECT_EQ(g_NativeLogin.userId, "7");
  EXPECT_EQ(g_Login->username, "liubei");

  // Set beforehand so that the refusals below have something to put back.
  g_Login->visitor_use = true;
  g_Login->tokenRefresh_ret = 1;
  int refreshed = 0;
  const EventToken token = g_GameEventMgr.registerEvent(Event_Account_RefreshToken, [&] { ++refreshed; });
  for (const EAccountPost type : {EAccountPost::E_MX_MSG_VISITOR, EAccountPost::E_MX_MSG_REFRESH_TOKEN}) {
    post(type);
    reply(R"({"status": 5, "message": "no"})");
  }
  EXPECT_THAT(noted(), ElementsAre("toast no", "toast no"));
  EXPECT_FALSE(g_Login->visitor_use);
  EXPECT_EQ(g_Login->tokenRefresh_ret, 0);
  // The event comes although the refresh was refused, so whoever waits for it can go on. The
  // visitor's refusal doesn't send it.
  EXPECT_EQ(refreshed, 1);

  post(EAccountPost::E_MX_MSG_FINDBACKPWD);
  reply(R"({"status": 0})");
  ASSERT_EQ(http->sent.size(), 1u);  // logs in with the new password
  EXPECT_THAT(http->sent[0].form, testing::HasSubstr("password="));
  // Valid JSON of the wrong shape and text that is no JSON are both dropped without a toast. The
  // first round also clears the login request left from above, as reply takes the whole list.
  for (const std::string bad : {"[]", "{}", "no JSON"}) {
    post(EAccountPost::E_MX_MSG_LOGIN);
    reply(bad);
  }
  EXPECT_THAT(noted(), IsEmpty());
  EXPECT_FALSE(log.contains("password"));
}

// ---- Refusals ----
TEST_F(LoginTest, LeadsBackToAWayOnWhenTheAccountIsNoLongerValid) {
  struct Case {
    int code;
    GameStateId state;
    int channel;
    std::vector<std::string> effects;
    bool loggedIn;
  };
  // What follows the error depends on the state and the channel. In the login state an account
  // window opens, and its kind depends on channel and code; from the main state a token error
  // changes the state first. The last two rows leave the player logged in.
  const Case cases[] = {
      {EErrorCode::SDKTokenError, GameState_Main, EChannelType::mx, {"error 30083", "state 2"}, false},
      {EErrorCode::SDKTokenError, GameState_Login, EChannelType::mx, {"error 30083", "showAccount"}, false},
      {EErrorCode::SDKTokenError,
       GameState_Login,
       EChannelType::googleplay,
       {"error 30083", "showChangeAccount"},
       false},
      {EErrorCode::UserTicketError,
       GameState_Login,
       EChannelType::googleplay,
       {"error 30085", "showSdkAccount"},
       false},
      {EErrorCode::NotLoginGame, GameState_Main, EChannelType::mx, {"error 30087"}, false},
      {EErrorCode::RepeatLoginGame, GameState_Main, EChannelType::mx, {"error 30089"}, true},
      {EErrorCode::BagEquipLimit, GameState_Main, EChannelType::mx, {"showMessageNewBoxWnd"}, true},
  };
  for (const Case& c : cases) {
    goTo(c.state);
    noted();
    g_Login->channel = c.channel;
    setLoginState(true);
    receive("ErrorCode_Ack", R"({"SyncId": 0, "RetCode": )" + numText(c.code) + "}");
    EXPECT_EQ(noted(), c.effects) << c.code;
    EXPECT_EQ(getLoginState(), c.loggedIn) << c.code;
  }
  // This code is answered with a request to kick the other session, and the positive answer to
  // that with a new login.
  receive("ErrorCode_Ack", R"({"RetCode": 30091})");
  receive("GL_Game_Kick_Ack", R"({"Ret": 0})");
  EXPECT_THAT(requests(),
              ElementsAre(testing::StartsWith("GL_Game_Kick_Req"), testing::StartsWith("GL_Game_Login_Req")));
}
