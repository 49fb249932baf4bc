// What a player can do with the account that he is logged in to.
#include "gamebase/bubble.h"
#include "gamebase/native.h"
#include "gamebase/services.h"
#include "gamebase/text.h"
#include "gamelogic/login/account_forms.h"
#include "gamelogic/login/account_wnd.h"
#include "gamelogic/login/channel.h"
#include "gamelogic/login/native_login.h"

using Panel = ELoginmoudle;

// Sets up the panels for the account, the password change and the upgrade. Each form has one
// submitting function, shared by its boxes and its button, so that the same checks apply either
// way.
void mxAccountWnd::setUpCenter() {
  const auto close = [this] { hide(); };
  on(Panel::AcCenter, "btnChangeAc", [this] {
    logOut();
    showNormalLogin();
  });
  on(Panel::AcCenter, "btnChangePwd", [this] { showAcChangePwd(); });
  // The button shows only if the services name a help page.
  on(Panel::AcCenter, "btnHelp", [] { openUrl(g_Services.helpUrl); }).visible = !g_Services.helpUrl.empty();
  on(Panel::AcCenter, "btnAcUp", [this] { onAcUp(); });
  on(Panel::AcCenter, "btnback", close);

  // The second box is read only once the first has given a value, and nothing is posted unless
  // both have.
  const auto changePassword = [this] {
    const auto old = typed("inputPwd1", 10771);
    if (const auto fresh = old ? typed("inputPwd2", 10772) : std::nullopt) postChangePassword(*old, *fresh);
  };
  setUpBox(Panel::ChangePwd, "inputPwd1", 10771, changePassword);
  setUpBox(Panel::ChangePwd, "inputPwd2", 10779, changePassword);
  on(Panel::ChangePwd, "btnChangePwd", changePassword);
  on(Panel::ChangePwd, "btnback", [this] { showAcCenter(); });
  // A changed password leads back to the login form, not to the account panel.
  registerEvent(Event_Account_ChangePwd, [this] { showNormalLogin(); });

  on(Panel::AcUp, "btnNotnow", close);
  on(Panel::AcUp, "btnBindNow", [this] { showPanel(Panel::AcUpNormal); });

  const auto upgradeWithName = [this] {
    const auto account = typed("inputName", 10774);
    // As with the passwords, a missing name ends the attempt before the password is read.
    if (const auto password = account ? typed("inputPwd", 10775) : std::nullopt)
      postUpgradeGuest(*account, E_AccountType::E_USER_NAME, *password);
  };
  setUpBox(Panel::AcUpNormal, "inputName", 10774, upgradeWithName);
  setUpBox(Panel::AcUpNormal, "inputPwd", 10776, upgradeWithName);
  on(Panel::AcUpNormal, "btnReg", upgradeWithName);
  on(Panel::AcUpNormal, "btnMobileReg", [this] { upgradeWithPhone(E_AccountUpPhone::E_Visitor); });
  on(Panel::AcUpNormal, "btnback", close);
  registerEvent(Event_Account_Up, close);
}

void mxAccountWnd::showAcCenter() { showPanel(Panel::AcCenter).at<Label>("labelAc").setText(g_Login->account); }

void mxAccountWnd::showAcChangePwd() {
  Node& form = showPanel(Panel::ChangePwd);
  // The boxes are emptied whenever the form opens, so passwords typed earlier don't reappear.
  for (const char* box : {"inputPwd1", "inputPwd2"}) form.at<EditBox>(box).setText("");
}

// The order of the checks decides. Without a login, or with a phone already bound, there is only a
// notice. With neither phone nor name the upgrade is offered, and with a name alone the phone flow
// starts at once.
void mxAccountWnd::onAcUp() {
  if (!getLoginState())
    g_Bubble.bubbleInfo(text(10769));
  else if (!g_Login->bind_phone.empty())
    g_Bubble.bubbleInfo(text(10770) + g_Login->bind_phone);
  else if (g_Login->bind_name.empty())
    showPanel(Panel::AcUp);
  else
    upgradeWithPhone(E_AccountUpPhone::E_NAME);
}

void mxAccountWnd::upgradeWithPhone(E_AccountUpPhone from) {
  // The starting point is kept in g_Login rather than passed along, so it must be set before the
  // flow begins.
  g_Login->accountUp_type = from;
  beginFlow(E_AccountCheckType::E_MOBILE_UP);
}
