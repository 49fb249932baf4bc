// The account window, against the practice server.
#include "at_login.h"
#include "gamelogic/login/account_wnd.h"
#include "gamelogic/login/channel_sdk.h"
#include "gamelogic/login/login_scene.h"
#include "gamelogic/login/saved_accounts.h"

namespace {
// The fixture is its own channel SDK, so the codes the window asks for end up in a list the tests
// can read.
class AccountWindow : public AtLogin, public ChannelSdk {
 protected:
  AccountWindow() {
    g_ChannelSdk = this;
    // The file would outlive a test and bring its contents into the next; removing one that does
    // not exist does no harm.
    std::filesystem::remove(writableFolder() + "xxxac.txt");
  }
  // The global must not keep pointing at a fixture that is gone.
  ~AccountWindow() override { g_ChannelSdk = &g_NoChannelSdk; }

  static EditBox& box(const std::string& name) { return control<EditBox>(name); }
  // What the layout keeps out of sight until the operators want it.
  void useHidden(const std::string& button) {
    // The button is made visible first, so that it can be pressed like one the layout shows.
    g_Windows.top()->at("Login/" + button).visible = true;
    send(button);
  }
  // Leads from the phone number to the page behind the code. "btnnext" and "btnNext" are two
  // different buttons: the first leaves the number, the second the code.
  void confirmPhone(const std::string& phone, const std::string& next = "btnnext") {
    type("inputName", phone);
    send(next);
    type("inputVery", "1234");
    send("btnNext");
  }
  bool isLoggedInAs(const std::string& name) {
    const Account* const account = world().accounts.byName(name);
    // An unknown name gives false before its guid is read. The closed window and the matching guid
    // together show that the client, too, has accepted the login.
    return account && !isShown("mxAccountWnd") && g_Login->guid == account->guid;
  }

  // Notes the number and reports success, without any message being sent.
  bool getVrify(const std::string& phone) override { return codesSentTo.push_back(phone), true; }
  std::vector<std::string> codesSentTo;
};
}  // namespace

TEST_F(AccountWindow, RegistersANameThatIsFree) {
  addAccount("caocao");
  play("key back");
  EXPECT_TRUE(isShown("qnExitGameWnd"));
  play("key back");
  tap("btnLogin");
  EXPECT_EQ(toast(), text(10774));
  send("btnfastLogin");
  play("key back");
  EXPECT_TRUE(sees("btnfastLogin"));
  send("btnfastLogin");
  // caocao and one proposed account: going back and asking again must not create a third.
  EXPECT_EQ(world().accounts.all.size(), 2u);  // the same proposal
  tap("btnReg");
  EXPECT_EQ(toast(), text(10775));

  EXPECT_TRUE(box("inputPwd").isPassword());
  tap("btneye");
  EXPECT_FALSE(box("inputPwd").isPassword());
  type("inputName", "caocao");
  // Characters beyond ASCII and an ampersand, which must reach the server unchanged.
  type("inputPwd", "桃园&é");
  send("btnReg");
  EXPECT_EQ(toast(), getErrorCodeMap(ERefusal::AccountExists));
  type("inputName", "liubei");
  send("btnReg");
  // The page that shows the new account must not reveal the password.
  EXPECT_THAT(read("lbpwd"), testing::Not(testing::HasSubstr("桃")));
  send("btnLoginGame");
  EXPECT_TRUE(isLoggedInAs("liubei"));
  EXPECT_TRUE(world().accounts.byName("liubei")->isPassword("桃园&é"));
}

TEST_F(AccountWindow, RegistersAPhoneAndRecoversItsPassword) {
  send("btnfastLogin");
  tap("btnMobileReg");
  // A blank number has a message of its own; a lone zero and letters share the other.
  for (const auto& [phone, why] : {std::pair{" ", 10430}, {"0", 10429}, {"abc", 10429}}) {
    type("inputName", phone);
    tap("btnnext");
    EXPECT_EQ(toast(), text(why)) << phone;
  }
  type("inputName", "5551");
  send("btnnext");
  tap("btngetvrify");
  wait(55);
  tap("btngetvrify");
  // After 55 seconds the button still sends nothing; 8 seconds later, at 63, it sends the second
  // code.
  EXPECT_EQ(codesSentTo.size(), 1u);
  wait(8);
  tap("btngetvrify");
  EXPECT_THAT(codesSentTo, testing::ElementsAre("5551", "5551"));
  type("inputVery", "1234");
  send("btnNext");
  EXPECT_TRUE(box("inputPwd").isPassword());
  // The spaces around the password are dropped, as the check for "peach" shows.
  type("inputPwd", " peach ");
  send("btnComplete");
  ASSERT_TRUE(isLoggedInAs("5551"));
  EXPECT_TRUE(world().accounts.byName("5551")->isPassword("peach"));

  tap("changeAcBtn");
  useHidden("btnFindBackPwd");
  confirmPhone("5551");
  type("inputPwd", "plum");
  send("btnComplete");
  EXPECT_TRUE(isLoggedInAs("5551"));
  EXPECT_TRUE(world().accounts.byName("5551")->isPassword("plum"));
}

TEST_F(AccountWindow, UpgradesAGuestStepByStep) {
  useHidden("btnGuest");
  // Kept from the guest's login, to show that neither upgrade replaces the account.
  const std::string guid = g_Login->guid;
  play("tap accountBtn\ntap btnAcUp\ntap btnBindNow");
  type("inputName", "liubei");
  type("inputPwd", "peach");
  send("btnReg");
  EXPECT_TRUE(isLoggedInAs("liubei"));

  play("tap accountBtn\ntap btnAcUp");
  confirmPhone("5551");
  EXPECT_TRUE(isLoggedInAs("5551"));
  EXPECT_EQ(g_Login->guid, guid);
  play("tap accountBtn\ntap btnAcUp");
  // With a phone bound there is nothing left to upgrade, so he is just told the number.
  EXPECT_EQ(toast(), text(10770) + "5551");
}

TEST_F(AccountWindow, EntersAsWhoeverLoggedInLast) {
  addAccount("liubei");
  addAccount("caocao");
  logIn("liubei");
  play("tap accountBtn\ntap btnChangePwd");
  // The first box takes the present password, the second the new one.
  type("inputPwd1", "peach");
  type("inputPwd2", "plum");
  send("btnChangePwd");
  EXPECT_TRUE(world().accounts.byName("liubei")->isPassword("plum"));
  logIn("caocao");
  EXPECT_TRUE(isLoggedInAs("caocao"));
}

TEST_F(AccountWindow, OffersAndForgetsSavedAccounts) {
  addAccount("liubei");
  saveLocalAccount({"liubei", "peach", ""});
  saveLocalAccount({"caocao", "plum", ""});
  play("tap btn_acPull\ntap saved1/btnDelete\ntap btnCancle");
  EXPECT_EQ(getLocalAccount().size(), 2u);
  // The account saved last stands first, so this deletes caocao; liubei then moves up to saved1
  // and is the one selected.
  play("tap saved1/btnDelete\ntap btnSure\ntap saved1/btnSelect");
  EXPECT_EQ(getLocalAccount().size(), 1u);
  send("btnLogin");
  ASSERT_TRUE(isLoggedInAs("liubei"));

  // He is greeted at the next start, and says that he is somebody else.
  const std::string token = world().accounts.byName("liubei")->token;
  setLoginState(false);
  play("tap btnLogin\ntap btnChangeAc\nwait 3");
  EXPECT_TRUE(isShown("mxAccountWnd"));
  // An unchanged token shows that he was not logged in again behind the greeting.
  EXPECT_EQ(world().accounts.byName("liubei")->token, token);
}
