#include "gamelogic/messages/ws_handler.h"

#include <algorithm>

#include "engine/log.h"
#include "gamebase/guide.h"
#include "gamebase/message_table.h"
#include "gamebase/text.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/login/msg_login.h"
#include "gamelogic/messages/answer_table.h"
#include "gamelogic/messages/effects.h"
#include "gamelogic/messages/send.h"

std::unique_ptr<mxWsMsgHandler> g_WsMsgHandler;

mxWsMsgHandler::mxWsMsgHandler(std::unique_ptr<WebSocket> socket) : wndCircle(10663), socket_(std::move(socket)) {
  socket_->on = {.open = [this] { wsOnOpen(); },
                 .close = [this] { wsOnClose(); },
                 .message = [this](std::string_view text) { wsOnMessage(text); },
                 .error = [](std::string_view text) { echo("websocket error:" + std::string(text)); }};
}

// ---- Messages ----
void mxWsMsgHandler::wsPackMsg(std::string_view message, json::object record, json::object kept, Wait wait) {
  const int id = MSG_ID(message);
  if (!id) return;
  while (!asked_.empty() && getGlobalTime() - asked_.front().time > NET_TIMEOUT) asked_.pop_front();
  asked_.push_back({answerTo(message), std::move(kept), getGlobalTime(), wait});
  std::string text = toText(packets_.pack(id, std::move(record)));
  if (isLogEnabled()) echo("websocket sendMsg: " + maskSecrets(text));
  socket_->send(std::move(text));
  if (wait == withCircle) wndCircle.show();
}

void mxWsMsgHandler::wsOnMessage(std::string_view text) {
  wndCircle.setResponsed(true);
  wndCircle.hide();
  if (isLogEnabled()) echo("websocket recvmsg: " + maskSecrets(text));
  const auto message = packets_.unpack(text);
  if (!message) return;

  lastRecvMsgId = message->MsgID;
  const AnswerRow* row = gameServerAnswers().find(message->MsgID);
  if (!row) return echo("unregisted msg:" + numText(message->MsgID), " msg:" + maskSecrets(toText(message->Msg)));
  // A refusal doesn't say what it refuses: answers come in order, so it is the oldest request.
  const bool refuses = row->message == "ErrorCode_Ack" && !asked_.empty();
  const std::string refused = refuses ? asked_.front().answer : "";
  const Asked asked = takeAsked(row->message);
  const Unasked unasked(asked.wait == quietly || row->message.ends_with("_Ntf"));
  runAnswer(*row, message->Msg, asked.kept);
  if (refuses) takeAsked(refused);
}

mxWsMsgHandler::Asked mxWsMsgHandler::takeAsked(std::string_view answer) {
  const auto found = std::ranges::find(asked_, answer, &Asked::answer);
  if (found == asked_.end()) return {};
  Asked asked = std::move(*found);
  // Some requests get an answer of another name, or none.
  const auto keptNothing = [](const Asked& earlier) { return isEmptyList(earlier.kept); };
  asked_.erase(std::remove_if(asked_.begin(), found, keptNothing), found + 1);
  return asked;
}

bool mxWsMsgHandler::isWaitingFor(std::string_view request, double seconds) const {
  return std::ranges::any_of(asked_, [&, answer = answerTo(request)](const Asked& asked) {
    return asked.answer == answer && getGlobalTime() - asked.time < seconds;
  });
}

bool mxWsMsgHandler::isWaitingQuietly() const {
  return std::ranges::any_of(
      asked_, [](const Asked& asked) { return asked.wait == quietly && getGlobalTime() - asked.time < NET_TIMEOUT; });
}

// ---- The connection ----
void mxWsMsgHandler::wsConnect() {
  echo("call webSocketUtil connect wsConnect:" + wsUrl);
  socket_->free();
  if (std::exchange(connectedBefore_, true))
    connectAt_ = os_timenow() + (g_GameStateMachine->getCurrStateId() == GameState_Login ? 0.5 : 1);
  else
    socket_->connect(wsUrl);
}

void mxWsMsgHandler::wsOnOpen() {
  echo("websocket：" + wsUrl + " is Open");
  asked_.clear();
  g_Effects->hide("qnWsConnectWait");
  heartbeat_.reset();
  reconnectStateInit(false);
  wndCircle.setResponsed(true);
  wndCircle.hide();
  if (std::exchange(needLoginReq, false)) GL_Game_Login_Req();
}

void mxWsMsgHandler::wsOnClose() {
  echo("websocket：" + wsUrl + " is close");
  heartbeat_.reset();
  // In the game it is rebuilt. At the login the player is told, and tries again when he likes.
  if (g_GameStateMachine->getCurrStateId() != GameState_Login || !wndCircle.isShow()) return;
  wndCircle.setResponsed(true);
  wndCircle.hide();
  g_Effects->toast(text(10664));
}

void mxWsMsgHandler::update() {
  wndCircle.update();
  if (connectAt_) {
    if (os_timenow() <= *connectAt_) return;
    connectAt_.reset();
    socket_->connect(wsUrl);
    return echo("mxWsMsgHandler::needCreateAndConnectSocket execed");
  }
  if (g_GameStateMachine->getCurrStateId() != GameState_Main || g_Effects->isShown("qnWsConnectWait")) return;
  if (wsUrl.empty()) return;  // the training ground by itself has no server

  if (g_Guide->isGuiding() && g_GameStateMachine->isFighting()) return;

  if (!isConnected()) {
    reconnect_.showCircle = true;
    wsReconnect();
  } else if (!g_Effects->isShown("qnLoadingWnd")) {
    keepAlive();
  }
}

void mxWsMsgHandler::keepAlive() {
  switch (const Heartbeat::Step step = heartbeat_.next()) {
    case Heartbeat::Heart:
    case Heartbeat::Retry:
      echo(step == Heartbeat::Heart ? "heart req start" : "heart req retry");
      HB_HeartBeat_Req();
      heartbeat_.sent();
      break;
    case Heartbeat::Reconnect:
      wsReconnect();
      break;
    case Heartbeat::Wait:
      break;
  }
}

void mxWsMsgHandler::wsReconnect() {
  switch (reconnect_.advance()) {
    case Reconnect::Free:
      echo("wsReconnectState: free");
      if (reconnect_.showCircle) wndCircle.show();
      socket_->free();
      break;
    case Reconnect::Connect:
      echo("wsReconnectState: connect" + numText(reconnect_.tries()));
      needLoginReq = true;
      wsConnect();
      break;
    case Reconnect::GaveUp:
      echo("wsReconnectState: wait");
      wndCircle.hide();
      SHOW(showWsConnectWaitWnd);
      break;
    default:
      break;
  }
}
