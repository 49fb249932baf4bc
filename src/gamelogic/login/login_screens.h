// The screens of the Login state that others ask for. The login scene answers; without one nothing is shown.
#pragma once
#include <string>

class LoginScreens {
 public:
  virtual ~LoginScreens() = default;
  virtual void showAccount() {}
  virtual void showChangeAccount() {}
  virtual void showSdkAccount() {}
  virtual void showServerNotice() {}
  virtual void refreshAccountInfo() {}
  // The token is refreshed while the player may still choose another account. False when there is no login window.
  virtual bool acLoginLoadRefreshToken(const std::string& /*token*/, const std::string& /*userId*/) { return false; }
};
inline LoginScreens g_NoLoginScene;
inline LoginScreens* g_LoginScene = &g_NoLoginScene;
