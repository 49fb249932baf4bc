// The first screen: who plays, on which server, and the way in.
#include "engine/settings.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/native.h"
#include "gamebase/services.h"
#include "gamebase/text.h"
#include "gamecore/combat_scene.h"
#include "gamecore/main_scene.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/common/web_link.h"
#include "gamelogic/login/account_forms.h"
#include "gamelogic/login/channel.h"
#include "gamelogic/login/channel_sdk.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/login_scene.h"
#include "gamelogic/login/msg_login_server.h"
#include "gamelogic/login/native_login.h"
#include "gamelogic/login/reports.h"

namespace {
constexpr int kDefaultStyle = 125;

// Put before the guid in the account line. Channels without a case of their own are shown like the
// own account.
std::string accountPrefix(int channel) {
  switch (channel) {
    case EChannelType::visitor:
      return "(Visitor)";
    case EChannelType::googleplay:
      return "(Google)";
    case EChannelType::huawei:
      return "(HUAWEI)";
    case EChannelType::qooapp:
      return "(QooApp)";
    case EChannelType::iOS:
      return "(Apple)";
    default:
      return "(MX)";
  }
}
}  // namespace

// Takes the player from a kept or new login to the request that opens the way into the game.
// onShow either picks up a login that is already there or starts one; answers come back through
// events and through g_LoginScene, which finds this window if it is open. The button btnLogin goes
// on only with a guid and the login state set.
class mxLoginWnd : public Wnd<mxLoginWnd> {
 public:
  static constexpr WndTraits traits{.layout = "login", .modal = false};

  mxLoginWnd() {
    const std::string style = getConfigValue("loginstyleid");
    setLoginStyle(style.empty() ? kDefaultStyle : toInt(style));
    button("btnLogin", [this] { onLoginGame(); }).soundTag = SOUNDTAG_ENTERGAME;
    button("setMusicBtn", [] { g_LoginScene->showSetMusicWnd(); });
    button("serverBtn", [] { g_LoginScene->showServerList(); });
    button("styleBtn", [this] {
      g_LoginScene->showSetStyleWnd(curStyleId_);
      // Opening the style window marks its styles as seen, so the tag is worked out again at once.
      setStyleNewTagVisible();
    });
    button("noticeBtn", [] { AS_Notice_List_Req(true); }).visible = !g_TSCheck;
    button("callBtn", [] { LinkToURL(g_Services.communityUrl); }).visible =
        !g_TSCheck && !g_Services.communityUrl.empty();
    button("accountBtn", [] { g_LoginScene->showAcCenter(); });
    button("changeAcBtn", [] { onChangeAccount(); });
    button("btnChangeAc", [this] {
      // The welcome has to end before the logout, or its timer would still post the old token.
      endWelcome();
      logOut();
      g_LoginScene->showAccount();
    });
    at("lbHint").run(forever(sequence({fadeTo(1.5f, 55 / 255.f), fadeTo(1.5f, 1)})));
    at("spinner").run(forever(rotateBy(2, 360)));
    registerEvents({Event_Select_Server, Event_Refresh_ServerList}, [this] { onSelectServer(); });
    registerEvent(Event_Account_RefreshToken, [] { onRefreshToken(); });
  }

  void setLoginStyle(int styleId) {
    // The new style is stored and compared with the old one in one step, so choosing the same
    // style again neither saves nor loads. The start value of -1 lets the constructor's call load
    // the first scene.
    if (std::exchange(curStyleId_, styleId) == styleId) return;
    setConfigValue("loginstyleid", styleId);
    layerScene_.load(styleId);
  }

  void refreshAccountInfo() {
    at<Label>("lblGuid").setText(accountPrefix(g_Login->loginChannel) + g_Login->guid);
    at("nodeAccountInfo").visible = true;
  }

  // The player is greeted for two seconds, in which he can say that he is somebody else.
  void acLoginLoadRefreshToken(const std::string& token, const std::string& userId) {
    welcome_.at<Label>("lbl_account").setText(text(10425, g_Login->username));
    welcome_.visible = welcome_.modal = true;
    // A second greeting drops the timer of the first, so only one refresh is posted.
    welcome_.stopActions();
    // Token and id are captured as copies: isLocalLogin passes its own local strings, which are
    // gone long before the two seconds are over.
    welcome_.after(2, [this, token, userId] {
      welcome_.visible = false;
      postRefreshToken(token, userId);
    });
  }

  void onFrameUpdate(float dt) override {
    loginTime_ -= dt;
    sendNativeLogin();
    entrance_.visible = !welcome_.visible && !g_Windows.isShown("mxAccountWnd");  // their forms stand in its place
  }
  void onBackspace() override { showExitGameWnd(); }

 private:
  void onShow() override {
    Node& logo = at("loginIcon");
    logo.opacity = 0;
    logo.run(sequence({delay(1.1f), fadeTo(5 / 6.f, 1)}));
    g_Audio.playSound("audio/sound/dw_rise_normal.mp3");

    onSetChannelTypeByChanelType(g_ChannelSdk->getChannelType());
    setStyleNewTagVisible();
    at<Label>("version").setText(g_Login->readResVersion());
    at("accountBtn").visible = g_Login->channel == EChannelType::mx && !g_ChannelSdk->isCloudGame();
    at("changeAcBtn").visible = !g_ChannelSdk->isCloudGame();
    // Nothing to log in here: either a guest is about to bind an account, or this login has
    // already been sent on, as after sdkLocalTicketLogin. The server and account are drawn from
    // what g_Login holds.
    if (g_Login->bCurBindSdkAccount || (getLoginState() && g_Login->bSendLoginServer)) {
      onSelectServer();
      return refreshAccountInfo();
    }
    // Set before the SDK login begins, because the requests to the account service carry the
    // platform.
    g_Login->platform = g_ChannelSdk->getPlatformType();
    setConfigValue("playformType", g_Login->platform);
    reportStart();
    // On this one channel nothing starts by itself; the player's tap on btnLogin leads to
    // onSdkLogin instead.
    if (g_Login->channel != EChannelType::oppo) onSdkLogin();
  }

  void setStyleNewTagVisible() { at("newStyleTag").visible = g_LoginScene->hasNewStyle(); }

  void endWelcome() {
    welcome_.visible = false;
    welcome_.stopActions();
  }

  void onSelectServer() {
    if (!g_Login->areaInfo) return;
    // The chosen server may be missing from the list, or be -1 after a change of account. With a
    // DefaultSid of 7 both ids then become 7.
    if (!g_Login->getServerById(g_Login->selectServerId))
      g_Login->selectServerId = g_Login->lastServerId = g_Login->areaInfo->DefaultSid;
    const ServerEntry* const server = g_Login->getServerById(g_Login->selectServerId);
    // The default itself may not be in the list; then the entry is hidden rather than filled from
    // a null pointer.
    at("chosen").visible = server != nullptr;
    if (server) showServer(at("chosen"), *server);
  }

  void onLoginGame() {
    // The second is counted down in onFrameUpdate, so a tap 0.4 seconds after a sent request does
    // nothing. Taps that only lead to the SDK login do not start the wait.
    if (loginTime_ > 0) return;
    if (g_Login->guid.empty() || !getLoginState()) return onSdkLogin();
    loginTime_ = 1;
    US_User_Ready_Req();
  }

  static void onChangeAccount() {
    // Three cases: without a login there is only a hint, a guest has to confirm first, and other
    // accounts go straight to the choice.
    if (!getLoginState()) return g_Bubble.bubbleInfo(text(10985));
    if (!isVisitorAccount()) return g_LoginScene->showChangeAccount();
    showMessageBoxWnd(text(10986), [] { g_LoginScene->showChangeAccount(); });
  }

  static void onRefreshToken() {
    // Any result but 1 sends the player to the account window, with the kept token left as it was.
    if (g_Login->tokenRefresh_ret != 1) return g_LoginScene->showAccount();
    g_Login->saveMXAccountInfo();
    setLoginState(true);
  }

  // Fields are set up before the constructor's body runs, so setLoginStyle can already load into
  // this scene there.
  mxCombatScene& layerScene_ = mxCombatScene::create(at("nodeScene"));
  Node &entrance_ = at("entrance"), &welcome_ = at("acLoginLoadPnl");
  int curStyleId_ = -1;
  float loginTime_ = 0;  // until another tap on the way in counts
};

void mxLoginScene::showLogin() { showWnd<mxLoginWnd>(); }

void mxLoginScene::refreshAccountInfo() {
  if (auto* wnd = findWnd<mxLoginWnd>()) wnd->refreshAccountInfo();
}

void mxLoginScene::setLoginStyle(int styleId) {
  if (auto* wnd = findWnd<mxLoginWnd>()) wnd->setLoginStyle(styleId);
}

// The result lets isLocalLogin tell its caller that nobody is there to refresh the token.
bool mxLoginScene::acLoginLoadRefreshToken(const std::string& token, const std::string& userId) {
  auto* const wnd = findWnd<mxLoginWnd>();
  if (wnd) wnd->acLoginLoadRefreshToken(token, userId);
  return wnd != nullptr;
}
