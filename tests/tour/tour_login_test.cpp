// The windows before the game, each over the login screen as the player meets it.
#include "gamelogic/login/account_wnd.h"
#include "gamelogic/login/login_scene.h"
#include "gamelogic/login/saved_accounts.h"
#include "gamelogic/login/screens.h"
#include "tour.h"

namespace {
class LoginTour : public Tour {
 protected:
  // Two accounts are saved, and the last one saved is also the one filled in as account and
  // username. This happens before a test's body, so every stop finds the same saved list.
  LoginTour() {
    g_Login->bSendLoginServer = true;
    g_Login->account = g_Login->username = "xiaoqiao_2024";
    saveLocalAccount({"zhouyu", "", ""});
    saveLocalAccount({"xiaoqiao_2024", "", ""});
  }

  // `open`, then the lines of a script.
  Stop stop(const std::string& name, std::function<void()> open, const std::string& script = {}, How how = {}) {
    // Each stop made here begins by showing the login screen again, so it doesn't depend on what
    // the one before left open. Only after 2 seconds is `open` called, and 0.3 later the script is
    // played. The closure holds copies of `open` and `script`, as it outlives this call.
    return {name,
            [=, this] {
              g_LoginScene->showLogin();
              wait(2);
              open();
              wait(0.3);
              play(script);
            },
            std::move(how)};
  }
  Stop account(const std::string& panel, const std::string& script) {
    return stop("mxAccountWnd " + panel, [] { g_LoginScene->showAccount(); }, script, {.seconds = 2.5});
  }
  Stop center(const std::string& panel, const std::string& script) {
    // The bound name is cleared before the account center opens, so a name left from an earlier
    // stop can't change what it shows.
    return stop(
        "mxAccountWnd " + panel, [] { g_Login->bind_name.clear(), g_LoginScene->showAcCenter(); }, script);
  }
};
}  // namespace

TEST_F(LoginTour, Windows) {
  const auto nothing = [] {};
  // Called with both arguments empty, over the login screen that stop() has just shown.
  const auto welcome = [] { g_LoginScene->acLoginLoadRefreshToken("", ""); };
  visit({
      stop("mxLoginWnd", nothing),
      stop("qnServerListWnd", nothing, "tap serverBtn\nwait 0.5"),
      stop("qnServerListWnd older", nothing, "tap serverBtn\nwait 0.5\ntap =S1--S10"),
      stop("qnServerNoticeWnd", nothing, "tap noticeBtn"),
      stop("qnServerNoticeWnd page", nothing, "tap noticeBtn\nwait 0.5\ntap listNotices/lbName"),
      stop("qnSetMusicWnd", nothing, "tap setMusicBtn", {.excused = {"中文"}}),
      stop("qnLoginStyleWnd", nothing, "tap styleBtn"),
      stop("mxAccountSdkPop", [] { setConfigValue("userid", ""), g_LoginScene->showSdkAccount(); }),
      {"qnRoleCreateWnd", [] { showRoleCreateWnd(); }, {.seconds = 1.5}},
      {"qnLoadingWnd", [] { showLoadingWnd(); }, {.seconds = 0.1}},
      stop("mxLoginWnd welcome", welcome),
  });
}

TEST_F(LoginTour, Accounts) {
  // The scripts grow out of one another: toCode begins with toPhone, which begins with toRegister.
  // A change to an early step therefore reaches the later panels too. The "until control" lines
  // hold the script until the next panel's control is there to be tapped or typed into.
  const std::string toRegister = "tap btnfastLogin\nuntil control btnReg\n";
  const std::string toPhone = toRegister + "tap btnMobileReg\n";
  const std::string toCode = toPhone + "type inputName 13800000000\ntap btnnext\nuntil control inputVery\n";
  visit({
      account("login", ""),
      account("saved", "tap btn_acPull"),
      account("forget", "tap btn_acPull\ntap saved1/btnDelete"),
      account("register", toRegister),
      account("registered", toRegister + "type inputPwd peach\ntap btnReg\nuntil control btnLoginGame"),
      account("phone", toPhone),
      account("code", toCode),
      account("password", toCode + "type inputVery 1\ntap btnNext\nuntil control btnComplete"),
      center("center", ""),
      center("change", "tap btnChangePwd"),
      center("guest", "tap btnAcUp"),
      center("upgrade", "tap btnAcUp\ntap btnBindNow"),
      stop("mxAccountWnd bind",
           [] {
             g_LoginScene->showAccount();
             // The window must have been opened by the line above, since the found pointer is used
             // at once.
             findWnd<mxAccountWnd>()->showBindMobile();
           }),
  });
}

// It comes before everything, and only once.
TEST_F(InGame, TheLogoIsProofread) {
  // It stands on InGame instead of Tour, and waits for the logo by name before a second's pause
  // and the proofreading.
  until("mxLogoWnd");
  wait(1);
  EXPECT_THAT(proofread(*g_Windows.findExistWin("mxLogoWnd")), testing::IsEmpty());
  // The log too must be free of "warning: no " lines by this time.
  EXPECT_FALSE(log.contains("warning: no "));
}
