/*
 * Fills the login state from the settings and secrets of the device, writes it back after a login,
 * and chooses how a later start gets in with what was kept. A kept ticket leads straight to the
 * server list; a kept token with its user id goes through the native login or a refresh first. The
 * save methods therefore have to run after g_NativeLogin and the guid hold the new player's
 * values. The read marks of the notices are loaded under the id of the device, not under an
 * account.
 */
#include "gamelogic/login/login.h"

#include <openssl/rand.h>

#include <algorithm>

#include "engine/settings.h"
#include "gamebase/native.h"
#include "gamelogic/login/account_forms.h"
#include "gamelogic/login/channel.h"
#include "gamelogic/login/login_scene.h"
#include "gamelogic/login/msg_login_server.h"
#include "gamelogic/login/native_login.h"
#include "gamelogic/login/saved_accounts.h"

std::unique_ptr<mxLogin> g_Login;

namespace {
std::string randomUuid() {
  unsigned char random[16];
  RAND_bytes(random, sizeof random);
  // Byte 6 keeps its low half and gets 4 as its high half, so 0xe7 becomes 0x47. Byte 8 gets the
  // top bits 10, so 0xff becomes 0xbf. These bits mark a random (version 4) UUID.
  random[6] = (random[6] & 0x0f) | 0x40;
  random[8] = (random[8] & 0x3f) | 0x80;
  std::string out;
  for (size_t i = 0; i < sizeof random; ++i) {
    // Dashes before bytes 4, 6, 8 and 10 give groups of 8, 4, 4, 4 and 12 digits, 36 characters in
    // all.
    if (i == 4 || i == 6 || i == 8 || i == 10) out += '-';
    ((out += "0123456789abcdef"[random[i] >> 4]) += "0123456789abcdef"[random[i] & 15]);
  }
  return out;
}

std::string deviceUuid() {
  // Drawn once and then kept: with another key or value the device would count as a new one, and
  // the read marks would be looked for under another id.
  if (getConfigValue("deviced_uuid").empty()) setConfigValue("deviced_uuid", randomUuid());
  return getConfigValue("deviced_uuid");
}

int savedChannel() {
  if (const std::string saved = getConfigValue("channel"); !saved.empty()) return toInt(saved);
  return isPhone() ? EChannelType::visitor : EChannelType::mx;
}
}  // namespace

mxLogin::mxLogin()
    : device_uuid(deviceUuid()),
      account(getConfigValue("account")),
      pwd(getSecret("passworld")),
      username(getConfigValue("username")),
      sms_appkey(getStringValueByKey("SMS_APPKEY")),
      loginChannel(savedChannel()),
      lastServerId(toInt(getConfigValue("lastServerId"))) {
  if (getTargetPlatform() == TARGET_PLATFORM_ANDROID) os = "Android";
  if (getTargetPlatform() == TARGET_PLATFORM_IOS) os = "IOS";
  checkNoticeIdListTag();
}

// ---- Servers ----
void mxLogin::reqAreaList() {
  // While the list is gone, getServerById gives null and the login window leaves the server it
  // shows as it is.
  areaInfo.reset();
  AS_Server_List_Req();
}

// ---- The account ----
void mxLogin::login() { postLogin(); }

void mxLogin::setBindInfo(const Json& data) {
  if (!data.is_object()) return;
  bind_name = textOf(at(data, "bind_name"));
  bind_email = textOf(at(data, "bind_email"));
  bind_phone = textOf(at(data, "bind_phone"));
  username = g_NativeLogin.userId;
  // The last name that is not empty wins: bind_name before bind_phone before bind_email, and the
  // user id if all three are empty.
  for (const std::string* name : {&bind_email, &bind_phone, &bind_name})
    if (!name->empty()) username = *name;
  setConfigValue("username", username);
}

void mxLogin::saveMXAccountInfo() {
  token = g_NativeLogin.token;
  userId = g_NativeLogin.userId;
  setConfigValue("userid", userId);
  setConfigValue("account", account);
  setConfigValue("lastServerId", lastServerId);
  setSecret("login_token", token);
  setSecret("passworld", pwd);
  if (!bind_name.empty() || !bind_phone.empty()) saveLocalAccount({account, pwd, token});
}

// Only the token and the user id come from g_NativeLogin. The guid is this object's own, so
// takeUser has to run before.
void mxLogin::saveSdkLocalAccountInfo(int fromChannel) {
  setConfigValue("guid", guid);
  setConfigValue("userid", g_NativeLogin.userId);
  setSecret("login_token", g_NativeLogin.token);
  setConfigValue("channel", fromChannel);
}

void mxLogin::saveLoginAckInfo() {
  setConfigValue("account", account);
  setSecret("ticket", ticket);
  setConfigValue("guid", guid);
  setConfigValue("channel", loginChannel);
}

// ---- Logging in with what is kept ----
bool mxLogin::setAccountInfo2Local() {
  const std::string saved = getConfigValue("channel");
  if (saved.empty()) return false;
  setLoginUserData(getSecret("login_token"), getConfigValue("userid"), std::string(getChannelKeyById(toInt(saved))));
  return true;
}

bool mxLogin::sdkLocalTicketLogin() {
  const std::string saved = getSecret("ticket");
  if (saved.empty()) return false;
  account = getConfigValue("account");
  ticket = saved;
  guid = getConfigValue("guid");
  loginChannel = toInt(getConfigValue("channel"));
  setLoginState(true);
  // With this and the login state set, the login window shows the account when it opens and does
  // not start another SDK login.
  bSendLoginServer = true;
  initSdkLoginState();
  reqAreaList();
  return true;
}

void mxLogin::sdkLocalTokenLogin() {
  // The login state is set only once the kept token has been handed over; if either part is
  // missing, the player is asked to choose an account.
  if (getSecret("login_token").empty() || !setAccountInfo2Local()) return SHOW_AT_LOGIN(showSdkAccount);
  setLoginState(true);
}

bool mxLogin::isLocalLogin() {
  const std::string savedToken = getSecret("login_token"), savedId = getConfigValue("userid");
  // True means that a refresh is under way, not that it worked. The result comes later with
  // Event_Account_RefreshToken.
  return !savedToken.empty() && !savedId.empty() && g_LoginScene->acLoginLoadRefreshToken(savedToken, savedId);
}

// ---- Notices ----
std::vector<std::string> mxLogin::noticeIds() const {
  std::vector<std::string> ids;
  for (const Json& notice : fromJson<std::vector<Json>>(noticeData)) ids.push_back(textOf(at(notice, "Id")));
  std::erase(ids, "");
  ids.push_back("0");  // the mark of having opened the notices at all
  return ids;
}

void mxLogin::checkNoticeIdListTag() {
  readNotices_.load(device_uuid, noticeData.is_structured() ? noticeIds() : std::vector<std::string>());
}

bool mxLogin::hasNoticeNewTag() const {
  // Since "0" is among the ids, a list with 7 and 9 keeps the tag until 0, 7 and 9 are all read.
  // Before a list has come there is no tag.
  return noticeData.is_structured() &&
         !std::ranges::all_of(noticeIds(), [this](const std::string& id) { return readNotices_.isRead(id); });
}

const std::string& mxLogin::readResVersion() {
  const std::string version = getConfigValue("current-version-code");
  return resVersion = version.size() < 50 ? version : "1.1";
}
