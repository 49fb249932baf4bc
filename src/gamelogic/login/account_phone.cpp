// Whatever is done with a phone takes the same steps: its number, the code sent to it, and mostly a password.
#include "gamebase/bubble.h"
#include "gamebase/text.h"
#include "gamelogic/login/account_forms.h"
#include "gamelogic/login/account_wnd.h"
#include "gamelogic/login/channel_sdk.h"
#include "gamelogic/messages/account_posts.h"

namespace {
using Panel = ELoginmoudle;

// Each flow shares the same panels, and this field in g_Login is what tells them apart, so it has
// to be set before a panel is shown or a reply comes in.
bool isFlow(E_AccountCheckType flow) { return g_Login->accountCheckType == flow; }
// One of the two starts from the registration panel, the other from the login panel. They part
// only in onPhoneBack, which returns to where the player came from.
bool isRegistering() {
  return isFlow(E_AccountCheckType::E_MOBILE_REG) || isFlow(E_AccountCheckType::E_NORMAL_MOB_REG);
}
// The account has a password already: the phone is all that it lacks.
bool isUpgradingName() {
  return isFlow(E_AccountCheckType::E_MOBILE_UP) && g_Login->accountUp_type == E_AccountUpPhone::E_NAME;
}

// A single leading plus is skipped; what follows must be digits, at least one of them not 0. So
// "+4917" passes, while "12-3" fails at the dash, and "", "+" and "000" fail because no digit
// other than 0 is found.
bool isPhoneNumber(const std::string& typed) {
  const std::string_view digits = std::string_view(typed).substr(typed.starts_with('+') ? 1 : 0);
  return digits.find_first_not_of("0123456789") == digits.npos && digits.find_first_not_of('0') != digits.npos;
}
}  // namespace

void mxAccountWnd::setUpPhone() {
  setUpBox(Panel::FindbackPwd, "inputName", 10429, [this] { onPhoneNext(); });
  on(Panel::FindbackPwd, "btnnext", [this] { onPhoneNext(); });
  on(Panel::FindbackPwd, "btnback", [this] { onPhoneBack(); });
  on(Panel::FindbackPwd, "btnKnow", [this] { hide(); });

  // The flow and the number go into g_Login before the post, since the form takes no arguments.
  // The flow also decides later where the back button leads and what onCheckCodeAck does.
  const auto bindNow = [this] {
    const auto phone = typed("inputName", 10429);
    if (!phone) return;
    g_Login->accountCheckType = E_AccountCheckType::E_NORMAL_BIND;
    g_Login->phoneregAc = *phone;
    g_Login->check_code.clear();
    postCheckPhone();
  };
  setUpBox(Panel::BindMobile, "inputName", 10429, bindNow);
  on(Panel::BindMobile, "btnBind", bindNow);
  on(Panel::BindMobile, "btnNobind", [] { g_Login->login(); });

  const auto checkCode = [this] {
    const auto code = typed("inputVery", 10423);
    if (!code) return;
    g_Login->check_code = *code;
    postCheckCode();
  };
  setUpBox(Panel::InputVery, "inputVery", 10423, checkCode);
  on(Panel::InputVery, "btnNext", checkCode);
  on(Panel::InputVery, "btngetvrify", [this] { onGetVrify(); }).setTitle(text(10424));
  on(Panel::InputVery, "btnback",
     [this] { isFlow(E_AccountCheckType::E_NORMAL_BIND) ? showBindMobile() : showFindbackPwd(); });

  setUpBox(Panel::SetPwd, "inputPwd", 10775, [this] { completeSetPwd(); });
  on(Panel::SetPwd, "btnComplete", [this] { completeSetPwd(); });
  // Registering returns to the number. The other flows return to the code, and showInputVrify then
  // asks for a new one.
  on(Panel::SetPwd, "btnback", [this] { isRegistering() ? showFindbackPwd() : showInputVrify(); });

  registerEvent(Event_Account_Check, [this] { showInputVrify(); });
  registerEvent(Event_Account_CheckCode, [this] { onCheckCodeAck(); });
  registerEvent(Event_Account_BindPhone, [] { g_Login->login(); });
}

// ---- The number ----
void mxAccountWnd::beginFlow(E_AccountCheckType flow) {
  // Set first, because showFindbackPwd picks its title and nodes by the flow.
  g_Login->accountCheckType = flow;
  savedAccounts_.visible = false;
  showFindbackPwd();
}

void mxAccountWnd::showFindbackPwd() {
  Node& form = showPanel(Panel::FindbackPwd);
  const bool isRecovery = isFlow(E_AccountCheckType::E_FINDBACK_PWD);
  form.at<Label>("lbTitle").setText(text(isRegistering() ? 10589 : isRecovery ? 10590 : 10591));
  // Only recovery needs a phone bound earlier. Without one, the number box gives way to the other
  // node.
  const bool hasNoPhone = isRecovery && g_Login->bind_phone.empty();
  form.at("node_bind").visible = !hasNoPhone;
  form.at("node_notbind").visible = hasNoPhone;
}

void mxAccountWnd::onPhoneNext() {
  const auto phone = typed("inputName", 10430);
  if (!phone) return;
  if (!isPhoneNumber(*phone)) return g_Bubble.bubbleInfo(text(10429));
  g_Login->phoneregAc = *phone;
  // Recovery skips the check whether the number is still free, as the number of an existing
  // account is taken by its owner.
  isFlow(E_AccountCheckType::E_FINDBACK_PWD) ? showInputVrify() : postCheckPhone();
}

void mxAccountWnd::onPhoneBack() {
  // An upgrade wasn't begun from a login or registration panel, so there is none to return to. The
  // other flows choose their panel first and only then reset the flow, which the choice still
  // reads.
  if (isFlow(E_AccountCheckType::E_MOBILE_UP)) return hide();
  isFlow(E_AccountCheckType::E_MOBILE_REG) ? showReg(false) : showNormalLogin();
  g_Login->accountCheckType = E_AccountCheckType::E_NONE;
}

// ---- The code ----
void mxAccountWnd::showInputVrify() {
  Node& form = showPanel(Panel::InputVery);
  form.at<EditBox>("inputVery").setText("");
  form.at<Button>("btnNext").setTitle(text(isFlow(E_AccountCheckType::E_NORMAL_BIND) ? 10584
                                           : isUpgradingName()                       ? 10585
                                                                                     : 10586));
  // Opening the panel counts as asking for a code, so the countdown starts here as well as on a
  // tap.
  onGetVrify();
}

void mxAccountWnd::onGetVrify() {
  if (g_Login->phoneregAc.empty()) return;
  // The wait starts whether or not the code could be sent. The button is disabled here because
  // onSecond would do it only at its next call.
  cdCount_ = 60;
  at<Button>("btngetvrify").setEnabled(false);
  const bool isSent = g_ChannelSdk->getVrify(g_Login->phoneregAc);
  at<Label>("lbl_desc").setText(isSent ? text(10422, g_Login->phoneregAc) : text(12902));
}

void mxAccountWnd::onSecond() {
  // The title shows the count before it is lowered: 60 at the first call, 1 at the sixtieth, and
  // at the sixty-first the count is 0 and the button opens again.
  auto& again = at<Button>("btngetvrify");
  again.setEnabled(cdCount_ == 0);
  again.setTitle(cdCount_ == 0 ? text(10424) : text(10426, cdCount_--));
}

void mxAccountWnd::onCheckCodeAck() {
  // With no flow set, as after onPhoneBack, a late reply is dropped. A bind posts at once, an
  // upgrade of a named account closes the window and posts, and the rest still need a password.
  if (isFlow(E_AccountCheckType::E_NONE)) return;
  if (isFlow(E_AccountCheckType::E_NORMAL_BIND)) return postBindPhone(EAccountPost::E_MX_MSG_BINDPHONE);
  if (!isUpgradingName()) return showSetPwd();
  hide();
  postBindPhone(EAccountPost::E_MX_MSG_AC_UP);
}

// ---- The password ----
void mxAccountWnd::showSetPwd() {
  const int title = isRegistering() ? 10587 : isFlow(E_AccountCheckType::E_FINDBACK_PWD) ? 10588 : 10585;
  showPanel(Panel::SetPwd).at<Button>("btnComplete").setTitle(text(title));
}

void mxAccountWnd::completeSetPwd() {
  const auto password = typed("inputPwd", 10775);
  if (!password) return;
  // An upgrade hands its values over as arguments and leaves the login data in g_Login alone. The
  // others store them there first, because postRegister and postResetPassword take none. With the
  // type set to phone, onRegisterAck logs in without showing the success panel.
  if (isFlow(E_AccountCheckType::E_MOBILE_UP))
    return postUpgradeGuest(g_Login->phoneregAc, E_AccountType::E_PHONE, *password);
  g_Login->account = g_Login->phoneregAc;
  g_Login->pwd = *password;
  g_Login->account_type = E_AccountType::E_PHONE;
  isRegistering() ? postRegister() : postResetPassword();
}
