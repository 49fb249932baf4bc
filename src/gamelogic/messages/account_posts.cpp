/*
 * Turns the reply to an account request into login data, toasts and events. onAccountPost drops a
 * reply without a status, hands a refused one to onRefused and looks up a success in posts, whose
 * row says which steps follow. The event goes out last, so that its listeners find g_Login already
 * up to date.
 */
#include "gamelogic/messages/account_posts.h"

#include <algorithm>

#include "gamebase/events.h"
#include "gamebase/text.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/native_login.h"
#include "gamelogic/messages/effects.h"

namespace {
// What a success brings, in this order.
struct PostRow {
  EAccountPost type;
  // A text id; 0 means that the success is not announced.
  int toast;
  bool loginData, bindInfo;
  GameEvent event;
};
constexpr PostRow posts[] = {
    {EAccountPost::E_MX_MSG_REG, 10665, true, true, Event_Account_Register},
    {EAccountPost::E_MX_MSG_LOGIN, 10671, true, true, Event_Account_Login},
    {EAccountPost::E_MX_MSG_VISITOR, 0, false, false, Event_Account_VisitorReg_Ack},
    {EAccountPost::E_MX_MSG_AC_CHECK, 10666, false, false, Event_Account_Check},
    {EAccountPost::E_MX_MSG_VERIFY, 10667, false, false, Event_Account_CheckCode},
    {EAccountPost::E_MX_MSG_BINDPHONE, 10668, false, true, Event_Account_BindPhone},
    {EAccountPost::E_MX_MSG_REFRESH_TOKEN, 0, true, true, Event_Account_RefreshToken},
    {EAccountPost::E_MX_MSG_AC_UP, 10668, false, true, Event_Account_Up},
    {EAccountPost::E_MX_MSG_CHANGEPWD, 10669, false, false, Event_Account_ChangePwd},
};

void onRefused(EAccountPost type, const std::string& why) {
  if (why.empty()) return;
  // A refused refresh sends the same event as a successful one. tokenRefresh_ret tells them apart,
  // 0 here and 1 there, so it is set before the event.
  if (type == EAccountPost::E_MX_MSG_REFRESH_TOKEN) {
    g_Login->tokenRefresh_ret = 0;
    g_GameEventMgr.sendEvent(Event_Account_RefreshToken);
  }
  if (type == EAccountPost::E_MX_MSG_VISITOR) g_Login->visitor_use = false;
  g_Effects->toast(getContentString({why, {}}));  // a text, or its key
}
}  // namespace

void onAccountPost(EAccountPost type, const PostReply& reply) {
  if (!reply.status) return;
  if (*reply.status != 0) return onRefused(type, reply.message);
  // This type has no row in posts and would be dropped by the lookup, so it is sent on to the
  // login before that.
  if (type == EAccountPost::E_MX_MSG_FINDBACKPWD) return g_Login->login();
  const PostRow* row = std::ranges::find(posts, type, &PostRow::type);
  if (row == std::end(posts)) return;

  if (row->toast) g_Effects->toast(text(row->toast));
  if (row->loginData) setLoginUserData(textOf(at(reply.data, "token")), textOf(at(reply.data, "userid")), "mx");
  if (type == EAccountPost::E_MX_MSG_REFRESH_TOKEN) g_Login->tokenRefresh_ret = 1;
  if (type == EAccountPost::E_MX_MSG_VISITOR) {
    g_Login->userId = textOf(at(reply.data, "userid"));
    g_Login->account = textOf(at(reply.data, "fast_name"));
  }
  if (row->bindInfo) g_Login->setBindInfo(reply.data);
  g_GameEventMgr.sendEvent(row->event);
}
