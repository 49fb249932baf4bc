/*
 * Builds the account window and runs its login and name registration. The constructor ties
 * buttons, boxes and events to their handlers, then shows the login panel. From there showPanel
 * swaps panels, while the handlers read the boxes of the shown one, put the values into g_Login
 * and start a login or post a form. Answers arrive as events that open the next panel or, after a
 * login, hide the window. shown_ ties this together: typed and onBackspace both depend on it.
 */
#include "gamelogic/login/account_wnd.h"

#include "engine/stage.h"
#include "engine/strings.h"
#include "gamebase/bubble.h"
#include "gamebase/layout.h"
#include "gamebase/native.h"
#include "gamebase/text.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/login/account_forms.h"
#include "gamelogic/login/channel.h"
#include "gamelogic/login/login_scene.h"
#include "gamelogic/login/msg_login_server.h"
#include "gamelogic/login/native_login.h"
#include "gamelogic/login/saved_accounts.h"

using Panel = ELoginmoudle;

mxAccountWnd::mxAccountWnd() {
  setUpLogin();
  setUpRegistration();
  setUpPhone();
  setUpCenter();
  showNormalLogin();
}

// ---- What panels are made with ----
Node& mxAccountWnd::showPanel(Panel which) {
  // Null only before the first panel is shown. The old panel is hidden before the new one appears,
  // so that showing the same panel twice leaves it visible.
  if (shown_) shown_->visible = false;
  shown_ = &panel(which);
  shown_->visible = true;
  return *shown_;
}

void mxAccountWnd::onBackspace() {
  // Panels are looked up by address. One without a way back offers to leave the game instead.
  const auto way = waysBack_.find(shown_);
  way == waysBack_.end() ? showExitGameWnd() : way->second();
}

Button& mxAccountWnd::on(Panel which, std::string_view button, std::function<void()> tapped) {
  auto& found = panel(which).at<Button>(button);
  // The name of the button alone makes its action the panel's way back, so a back button named
  // otherwise would not answer onBackspace. The copy has to be taken here, before the next
  // statement moves the action away.
  if (button == "btnback" || button == "btnCancle" || button == "btnNotnow") waysBack_[&panel(which)] = tapped;
  found.onTap(std::move(tapped));
  return found;
}

void mxAccountWnd::setUpBox(Panel which, std::string_view box, int placeholder, std::function<void()> done) {
  auto& edit = panel(which).at<EditBox>(box);
  edit.setPlaceholder(text(placeholder));
  edit.onChange([&edit] { edit.setError(false); });
  edit.onDone([done = std::move(done)] {
    if (stage().isTouchEnabled()) done();  // not while a form is under way
  });
  // A box without such a button yields null and stays as it is.
  if (auto* eye = dynamic_cast<Button*>(edit.find("btneye")))
    eye->onTap([&edit, eye] {
      // The state is switched first, and the picture then follows the new state.
      edit.setPassword(!edit.isPassword());
      eye->at<Sprite>("eye").swapPicture(edit.isPassword() ? "image/qn_login/login/lg_eye.png"
                                                           : "image/qn_login/login/lg_eye1.png");
    });
}

// Spaces around the text are cut off, in passwords too: " bob " gives "bob", and a box with
// nothing but spaces counts as empty. The error mark is set or cleared at each call. The box must
// belong to the shown panel.
std::optional<std::string> mxAccountWnd::typed(std::string_view box, int whenEmpty) {
  auto& edit = shown_->at<EditBox>(box);
  const std::string_view content = trim(edit.text());
  edit.setError(content.empty());
  if (!content.empty()) return std::string(content);
  g_Bubble.bubbleInfo(text(whenEmpty));
  return {};
}

bool mxAccountWnd::takeCredentials() {
  const auto account = typed("inputName", 10774);
  // The password is read only when there is a name, so the player gets one message at a time.
  // g_Login changes only when both are there.
  const auto password = account ? typed("inputPwd", 10775) : std::nullopt;
  if (!password) return false;
  g_Login->account = *account;
  g_Login->pwd = *password;
  return true;
}

// ---- Logging in ----
void mxAccountWnd::setUpLogin() {
  const auto logIn = [this] {
    if (!takeCredentials()) return;
    savedAccounts_.visible = false;
    g_Login->login();
  };
  setUpBox(Panel::Login, "inputName", 10778, [this] { stage().setFocus(&shown_->at("inputPwd")); });
  setUpBox(Panel::Login, "inputPwd", 10776, logIn);
  on(Panel::Login, "btnLogin", logIn);
  on(Panel::Login, "btnfastLogin", [this] {
    savedAccounts_.visible = false;
    // visitor_use records that a name was already proposed. A second tap then reopens the form
    // instead of asking for another name; a login or a finished registration clears it.
    g_Login->visitor_use ? showReg(true) : postProposeName();
  });
  on(Panel::Login, "btn_acPull", [this] {
    savedAccounts_.visible = !savedAccounts_.visible;
    fillSavedAccounts();
  }).visible = !g_IOSTSCheck;
  // The layout keeps these three out of sight.
  on(Panel::Login, "btnGuest", [this] {
    hide();
    US_User_VisitorInit_Req();
  });
  on(Panel::Login, "btnFindBackPwd", [this] { beginFlow(E_AccountCheckType::E_FINDBACK_PWD); });
  on(Panel::Login, "btnMobileReg", [this] { beginFlow(E_AccountCheckType::E_NORMAL_MOB_REG); });

  on(Panel::MsgPop, "btnCancle", [this] { showNormalLogin(); });
  on(Panel::MsgPop, "btnSure", [this] {
    // confirm_ runs while the question still shows; after that the login panel returns in either
    // case.
    confirm_();
    showNormalLogin();
  });
  registerEvent(Event_Account_Login, [this] { onLoginSuc(); });
}

void mxAccountWnd::showNormalLogin() { showPanel(Panel::Login).at<EditBox>("inputName").setText(g_Login->username); }

void mxAccountWnd::fillSavedAccounts() {
  const std::vector<SavedAccount> accounts = getLocalAccount();
  savedAccounts_.at("lbNone").visible = accounts.empty();
  // The layout sets how many rows there are: the loop counts from "saved1" until a name isn't
  // found. With two accounts and five rows, rows 3 to 5 are hidden; accounts beyond the last row
  // are not listed.
  for (size_t i = 0; Node* row = savedAccounts_.find("saved" + numText(int(i) + 1)); ++i) {
    row->visible = i < accounts.size();
    if (!row->visible) continue;
    row->at<Label>("lbAccount").setText(accounts[i].account);
    // The handlers keep copies, because the list is gone once this method returns.
    row->at<Button>("btnSelect").onTap([this, saved = accounts[i]] {
      shown_->at<EditBox>("inputName").setText(saved.account);
      shown_->at<EditBox>("inputPwd").setText(saved.pwd);
      savedAccounts_.visible = false;
    });
    row->at<Button>("btnDelete").onTap([this, account = accounts[i].account] {
      showMsgPop(text(10846), [this, account] {
        delLocalAccount(account);
        fillSavedAccounts();
      });
    });
  }
}

void mxAccountWnd::showMsgPop(const std::string& question, std::function<void()> confirm) {
  showPanel(Panel::MsgPop).at<Label>("lbMsg").setText(question);
  confirm_ = std::move(confirm);
}

// The order matters: logOut clears the login state and the mark that it was passed on. Only when
// the state is set again after that does sendNativeLogin see a fresh login.
void mxAccountWnd::onLoginSuc() {
  // It may be another account than the one that the account service knows, or proposed.
  logOut();
  g_Login->visitor_use = false;
  g_Login->saveMXAccountInfo();
  setLoginState(true);
  hide();
}

// ---- Registering a name ----
void mxAccountWnd::setUpRegistration() {
  const auto registerName = [this] {
    if (!takeCredentials()) return;
    g_Login->account_type = E_AccountType::E_USER_NAME;
    // The flag comes from the last showReg: true for a proposed name, false when the player came
    // back from the phone form.
    isNameProposed_ ? postRegisterProposed() : postRegister();
  };
  setUpBox(Panel::NormalReg, "inputName", 10777, [this] { stage().setFocus(&shown_->at("inputPwd")); });
  setUpBox(Panel::NormalReg, "inputPwd", 10776, registerName);
  on(Panel::NormalReg, "btnReg", registerName);
  on(Panel::NormalReg, "btnMobileReg", [this] { beginFlow(E_AccountCheckType::E_MOBILE_REG); });
  on(Panel::NormalReg, "btnback", [this] { showNormalLogin(); });
  on(Panel::RegSuc, "btnLoginGame", [] { g_Login->login(); });
  registerEvent(Event_Account_VisitorReg_Ack, [this] { showReg(true); });
  registerEvent(Event_Account_Register, [this] { onRegisterAck(); });
}

void mxAccountWnd::showReg(bool proposedName) {
  Node& form = showPanel(Panel::NormalReg);
  isNameProposed_ = proposedName;
  if (!proposedName) return;
  g_Login->visitor_use = true;
  form.at<EditBox>("inputName").setText(g_Login->account);
}

void mxAccountWnd::onRegisterAck() {
  g_Login->visitor_use = false;
  // A phone account goes straight into the login. A named one first gets a panel with its name and
  // a fixed row of dots in place of the password.
  if (g_Login->account_type != E_AccountType::E_USER_NAME) return g_Login->login();
  Node& form = showPanel(Panel::RegSuc);
  form.at<Label>("lbaccount").setText(text(10433) + g_Login->account);
  form.at<Label>("lbpwd").setText(text(10432) + "••••••");
}

// ---- Openers ----
void mxLoginScene::showAccount() {
  // An open window is destroyed first, so the new one starts at the login panel with no flow's
  // leftovers in its boxes.
  if (auto* old = findWnd<mxAccountWnd>()) old->freeDestroy();
  showWnd<mxAccountWnd>();
}

void mxLoginScene::showAcCenter() {
  showAccount();
  findWnd<mxAccountWnd>()->showAcCenter();
}
