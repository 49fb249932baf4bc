// The game's own accounts: twelve panels, of which one shows at a time. Where a flow stands is kept in g_Login.
#pragma once
#include <map>
#include <optional>

#include "engine/edit_box.h"
#include "gamebase/base_wnd.h"
#include "gamelogic/login/login.h"

// Each is called the same in the layout.
ENUM(ELoginmoudle, Login, NormalReg, RegSuc, BindMobile, FindbackPwd, SetPwd, InputVery, AcUp, AcUpNormal, AcCenter,
     ChangePwd, MsgPop);

class mxAccountWnd : public Wnd<mxAccountWnd> {
 public:
  static constexpr WndTraits traits{.layout = "account"};
  mxAccountWnd();

  void showAcCenter();
  void showBindMobile() { showPanel(ELoginmoudle::BindMobile); }
  void onSecond() override;
  void onBackspace() override;

 private:
  // ---- account_wnd.cpp: what panels are made with, logging in, registering a name
  Node& panel(ELoginmoudle which) { return at(enumName<ELoginmoudle>(which)); }
  Node& showPanel(ELoginmoudle which);
  Button& on(ELoginmoudle which, std::string_view button, std::function<void()> tapped);
  // Enter in it does what `done` does; a box with an eye hides what it holds.
  void setUpBox(ELoginmoudle which, std::string_view box, int placeholder, std::function<void()> done);
  // What a box of the shown panel holds. Nothing when it is empty: the player is then told so.
  std::optional<std::string> typed(std::string_view box, int whenEmpty);
  bool takeCredentials();

  void setUpLogin();
  void showNormalLogin();
  void fillSavedAccounts();
  void showMsgPop(const std::string& question, std::function<void()> confirm);
  void onLoginSuc();

  void setUpRegistration();
  void showReg(bool proposedName);
  void onRegisterAck();

  // ---- account_phone.cpp: a number, its code, a password
  void setUpPhone();
  void beginFlow(E_AccountCheckType flow);
  void showFindbackPwd();
  void onPhoneNext();
  void onPhoneBack();
  void showInputVrify();
  void onGetVrify();
  void onCheckCodeAck();
  void showSetPwd();
  void completeSetPwd();

  // ---- account_center.cpp: an account that is logged in
  void setUpCenter();
  void showAcChangePwd();
  void onAcUp();
  void upgradeWithPhone(E_AccountUpPhone from);

  Node* shown_ = nullptr;
  std::map<const Node*, std::function<void()>> waysBack_;  // of the panels that have one
  Node& savedAccounts_ = at("accountPullPanel");
  std::function<void()> confirm_;
  bool isNameProposed_ = true;
  int cdCount_ = 0;  // seconds until another code may be asked for
};
