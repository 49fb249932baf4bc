/*
 * Sends two kinds of requests to the account service and hands on their replies. packMsg makes a
 * query of a packed message, and handlerMsg runs the reply's row from accountServiceAnswers;
 * sendPostMsg posts a form, and handlerPostMsg passes the reply to onAccountPost. What a reply
 * needs travels in its callback, so requests may overlap, but they share one waiting circle.
 */
#include "gamelogic/messages/http_handler.h"

#include "engine/log.h"
#include "gamebase/message_table.h"
#include "gamebase/text.h"
#include "gamelogic/messages/account_posts.h"
#include "gamelogic/messages/answer_table.h"
#include "gamelogic/messages/effects.h"

std::unique_ptr<mxHttpMsgHandler> g_HttpMsgHandler;

mxHttpMsgHandler::mxHttpMsgHandler(std::unique_ptr<HttpClient> client) : wndCircle(10662), client_(std::move(client)) {}

void mxHttpMsgHandler::packMsg(std::string_view message, json::object record, json::object kept,
                               const std::string& address, bool waits) {
  if (address.empty()) return warn("invalid http url");
  const int id = MSG_ID(message);
  if (!id) return;
  const Json packet = packets_.pack(id, std::move(record), PacketFor::Query);
  std::string request = address;
  char lead = 0;
  for (const auto& [name, value] : packet.get_object()) {
    // The first field gets no '&', as lead is still 0: {a: 1, b: 2} adds "a=1&b=2". So the address
    // must already end where the first field can follow.
    if (std::exchange(lead, '&')) request += '&';
    (request += std::string_view(name)) += '=' + textOf(value);
  }
  if (isLogEnabled()) echo("........", maskSecrets(request));
  client_->get(request,
               [this, kept = Json(std::move(kept)), waits](std::string_view reply) { handlerMsg(reply, kept, waits); });
  if (waits) wndCircle.show();
}

void mxHttpMsgHandler::endWait() {
  wndCircle.setResponsed(true);
  wndCircle.hide();
}

void mxHttpMsgHandler::handlerMsg(std::string_view reply, const Json& kept, bool waited) {
  if (isLogEnabled()) echo("http recvmsg: " + maskSecrets(reply));
  // This comes before the check for failure, so the circle goes away whatever came. A request that
  // didn't wait fails without a toast.
  if (waited) endWait();
  if (reply == httpFailed) return waited ? g_Effects->toast(text(10664)) : void();
  const auto message = packets_.unpack(reply);
  if (!message) return;
  if (const AnswerRow* row = accountServiceAnswers().find(message->MsgID)) runAnswer(*row, message->Msg, kept);
}

void mxHttpMsgHandler::sendPostMsg(const std::string& address, std::string body, EAccountPost type) {
  // The next post overwrites this; a reply goes by the type that its callback captured.
  lastPostMsgType = type;
  echo(numText(type) + ".........sendPostMsg.......");
  client_->post(address, std::move(body), [this, type](std::string_view reply) { handlerPostMsg(reply, type); });
  if (type != EAccountPost::E_MX_REPORT) wndCircle.show();
}

void mxHttpMsgHandler::handlerPostMsg(std::string_view reply, EAccountPost type) {
  // A report never showed the circle, so its reply must not close one that belongs to another
  // request.
  if (type == EAccountPost::E_MX_REPORT) return;
  endWait();
  if (reply == httpFailed) return g_Effects->toast(text(10664));
  const auto record = parseJson(reply);
  if (record && record->is_object())
    onAccountPost(type, fromJson<PostReply>(*record));
  else
    echoInfo("faild return value");
}
