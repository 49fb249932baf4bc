/*
 * Builds the forms for the account services and posts them. Small helpers each return fields that
 * belong together, mostly read from g_Login or g_NativeLogin at the moment of the call; a post
 * function picks the groups it needs and an address from g_Services. So the login state has to be
 * filled in before a post is made. Everything goes through post(), which hands the message type to
 * the HTTP handler along with the form.
 */
#include "gamelogic/login/account_forms.h"

#include "gamebase/native.h"
#include "gamebase/packet.h"
#include "gamebase/services.h"
#include "gamelogic/login/native_login.h"
#include "gamelogic/messages/account_posts.h"
#include "gamelogic/messages/http_handler.h"

namespace {
// The app id is added here for every form, and the secret is passed to getPostData rather than put
// among the fields.
void post(EAccountPost type, const std::string& address, std::initializer_list<FormFields> groups) {
  FormFields fields{{"appid", g_Services.appid}};
  for (const FormFields& group : groups) fields.insert(group.begin(), group.end());
  g_HttpMsgHandler->sendPostMsg(address, getPostData(fields, g_Services.appsecret), type);
}

// ---- Fields that go together ----
FormFields device() {
  return {{"device", g_Login->device},
          {"device_uuid", g_Login->device_uuid},
          {"os", g_Login->os},
          {"os_vers", g_Login->os_vers}};
}
FormFields source() { return {{"source", g_Login->source}}; }
// The defaults are evaluated at each call, so they give the current user. postRefreshToken passes
// its own pair instead.
FormFields user(const std::string& userId = g_NativeLogin.userId, const std::string& token = g_NativeLogin.token) {
  return {{"userid", userId}, {"token", token}};
}
FormFields credentials() { return {{"account", g_Login->account}, {"password", g_Login->pwd}}; }
FormFields kind(int accountType) { return {{"account_type", numText(accountType)}}; }
// The account here is the phone number, not g_Login->account, and its type is included, so kind()
// isn't needed beside it.
FormFields phone() { return {{"account", g_Login->phoneregAc}, {"account_type", numText(E_AccountType::E_PHONE)}}; }
FormFields code(const std::string& typed = g_Login->check_code) { return {{"check_code", typed}}; }
}  // namespace

void postLogin() {
  post(EAccountPost::E_MX_MSG_LOGIN, g_Services.loginPost_url, {credentials(), code(), source(), device()});
}
void postRefreshToken(const std::string& token, const std::string& userId) {
  post(EAccountPost::E_MX_MSG_REFRESH_TOKEN, g_Services.refreshTokenPost_url, {user(userId, token), device()});
}

void postProposeName() { post(EAccountPost::E_MX_MSG_VISITOR, g_Services.visitorPost_url, {source(), device()}); }
// The user id comes from g_Login here, not from g_NativeLogin as in user().
void postRegisterProposed() {
  const FormFields proposed{{"userid", g_Login->userId}};
  post(EAccountPost::E_MX_MSG_REG, g_Services.visitorRegPost_url, {proposed, credentials()});
}
void postRegister() {
  post(EAccountPost::E_MX_MSG_REG, g_Services.registerPost_url,
       {credentials(), kind(g_Login->account_type), code(), source(), device()});
}

// The code is sent as an empty field rather than left out.
void postCheckPhone() { post(EAccountPost::E_MX_MSG_AC_CHECK, g_Services.checkAccountPost_url, {phone(), code("")}); }
void postCheckCode() {
  const FormFields message{{"zone", "86"}, {"phone", g_Login->phoneregAc}, {"sms_key", g_Login->sms_appkey}};
  // iOS has a verifying address of its own; the form is the same.
  post(EAccountPost::E_MX_MSG_VERIFY,
       getTargetPlatform() == TARGET_PLATFORM_IOS ? g_Services.verifyPost_url_IOS : g_Services.verifyPost_url,
       {message, code()});
}
void postBindPhone(EAccountPost type) { post(type, g_Services.accountBindPost_url, {user(), phone(), code()}); }
void postUpgradeGuest(const std::string& account, E_AccountType type, const std::string& password) {
  const FormFields upgrade{{"bind_type", "1"}, {"account", account}, {"password", password}};
  // Only an upgrade by phone carries the typed code. With a name the field is blank, so a code
  // left from an earlier flow isn't sent.
  post(EAccountPost::E_MX_MSG_AC_UP, g_Services.visitorBindPost_url,
       {upgrade, user(), kind(type), type == E_AccountType::E_PHONE ? code() : code(""), source(), device()});
}

// The password sent is g_Login->pwd, so it and the code must be stored before this is called.
void postResetPassword() {
  post(EAccountPost::E_MX_MSG_FINDBACKPWD, g_Services.findpwdBackPost_url,
       {credentials(), kind(E_AccountType::E_PHONE), code()});
}
// Both passwords come as arguments and g_Login->pwd is left as it was; the user id and token say
// whose they are.
void postChangePassword(const std::string& old, const std::string& fresh) {
  const FormFields passwords{{"old_pass", old}, {"new_pass", fresh}};
  post(EAccountPost::E_MX_MSG_CHANGEPWD, g_Services.change_pwd, {user(), passwords});
}
