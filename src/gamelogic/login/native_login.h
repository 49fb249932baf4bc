// Who is logged in to the account service or to a store on this device. The login window acts when somebody is.
#pragma once
#include <string>

struct NativeLogin {
  std::string token, userId;
  std::string channelKey;  // a member name of EChannelType: where the login came from
  bool state = false;
};
inline NativeLogin g_NativeLogin;

inline void setLoginUserData(std::string token, std::string userId, std::string channelKey) {
  g_NativeLogin.token = std::move(token);
  g_NativeLogin.userId = std::move(userId);
  g_NativeLogin.channelKey = std::move(channelKey);
}
inline void setLoginState(bool loggedIn) { g_NativeLogin.state = loggedIn; }
inline bool getLoginState() { return g_NativeLogin.state; }
