// What the kit of a phone's store does for the client: signing in, text messages, statistics. A build for a store puts
// its own in place of this one, which answers "not here".
#pragma once
#include <string>
#include <string_view>

class ChannelSdk {
 public:
  virtual ~ChannelSdk() = default;
  virtual std::string_view getChannelType() const { return "mx"; }  // a member name of EChannelType
  virtual int getPlatformType() const { return 1; }
  virtual bool isCloudGame() const { return false; }  // played on somebody else's machine: guests only
  // "1": the platform's own sign-in, "2": the store's, or "logout". It ends in g_NativeLogin, or with a note under
  // "LOGIN_ERROR". False: not here.
  virtual bool loginGame(std::string_view /*type*/) { return false; }
  virtual bool getVrify(const std::string& /*phone*/) { return false; }  // has a code sent to that phone
  virtual void appReview() {}                                            // the store's own dialog for rating the game
  virtual void openStorePage() {}
  // "req_permmisions", answered by a note under "permmision_ret"; or "gotoappsetting".
  virtual void gameOption(std::string_view /*option*/) {}
  virtual void submitRoleData(const std::string& /*event*/, const std::string& /*value*/) {}
};
inline ChannelSdk g_NoChannelSdk;
inline ChannelSdk* g_ChannelSdk = &g_NoChannelSdk;
