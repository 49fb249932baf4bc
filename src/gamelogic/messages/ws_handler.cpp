#include "gamelogic/messages/ws_handler.h"

#include <algorithm>

#include "engine/lists.h"
#include "engine/log.h"
#include "gamebase/guide.h"
#include "gamebase/message_table.h"
#include "gamebase/text.h"
#include "gamecore/combat_system.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/login/msg_login.h"
#include "gamelogic/messages/answer_table.h"
#include "gamelogic/messages/effects.h"
#include "gamelogic/messages/send.h"

std::unique_ptr<mxWsMsgHandler> g_WsMsgHandler;

namespace {
constexpr double kLongestSleep = 60;  // seconds
// They are about the connection itself: of no use to the next one, and heard before the player is let in.
constexpr std::string_view kOfTheConnection[] = {"GL_Game_Login_Req", "GL_Game_Kick_Req", "HB_HeartBeat_Req"};

// It needs no server until it is over: the player goes on, and is asked nothing.
bool isBattleFought() {
  const Battle* const battle = g_CombatSystem ? g_CombatSystem->battle() : nullptr;
  return battle && !battle->isFinished();
}
}  // namespace

mxWsMsgHandler::mxWsMsgHandler(std::unique_ptr<WebSocket> socket) : wndCircle(10663), socket_(std::move(socket)) {
  socket_->on = {.open = [this] { wsOnOpen(); },
                 .close = [this] { wsOnClose(); },
                 .message = [this](std::string_view text) { wsOnMessage(text); },
                 .error = [](std::string_view text) { echo("websocket error:" + std::string(text)); }};
}

// ---- Messages ----
void mxWsMsgHandler::wsPackMsg(std::string_view message, json::object record, json::object kept,
                               AskedRequest::Wait wait) {
  const int id = MSG_ID(message);
  if (!id) return;
  std::string answer = answerTo(message);
  if (!gameServerAnswers().find(answer)) answer.clear();
  if (asked_.isGivenUp(answer)) {
    if (wait == AskedRequest::withCircle) g_Effects->toast(text(10663));
    return;
  }
  std::string packet = toText(packets_.pack(id, std::move(record)));
  const bool canAskAgain = keepsAnswers_ && !contains(kOfTheConnection, message);
  ask({.answer = std::move(answer),
       .kept = std::move(kept),
       .wait = wait,
       .packet = canAskAgain ? packet : "",
       .lost = canAskAgain && !isLetIn()},
      packet);
}

void mxWsMsgHandler::ask(AskedRequest request, std::string packet) {
  if (request.wait == AskedRequest::withCircle) wndCircle.show();
  const bool isHeard = !request.lost;
  asked_.add(std::move(request));
  if (!isHeard) return;
  if (isLogEnabled()) echo("websocket sendMsg: " + maskSecrets(packet));
  socket_->send(std::move(packet));
}

void mxWsMsgHandler::askAgain(std::span<const std::string_view> butNot) {
  for (AskedRequest& lost : asked_.takeLost()) {
    const bool isAskedAnew = contains(butNot, lost.answer, answerTo) && lost.kept.get_object().empty();
    if (isAskedAnew) continue;
    std::string packet = lost.packet;
    ask({.answer = std::move(lost.answer),
         .kept = std::move(lost.kept),
         .wait = lost.wait,
         .packet = packet,
         .isRepeated = true},
        packet);
  }
}

void mxWsMsgHandler::wsOnMessage(std::string_view text) {
  if (isLogEnabled()) echo("websocket recvmsg: " + maskSecrets(text));
  const auto message = packets_.unpack(text);
  if (!message) return;

  lastRecvMsgId = message->MsgID;
  const AnswerRow* row = gameServerAnswers().find(message->MsgID);
  if (!row) return echo("unregisted msg:" + numText(message->MsgID), " msg:" + maskSecrets(toText(message->Msg)));
  const bool refuses = row->message == "ErrorCode_Ack";
  const AskedRequest asked = refuses ? asked_.refuseOldest() : asked_.take(row->message);
  asked_.forgetUnanswerable();
  endWait();
  const Unasked unasked(asked.wait == AskedRequest::quietly || row->message.ends_with("_Ntf"));
  refusing_ = refuses ? asked.answer : "";
  runAnswer(*row, message->Msg, asked.kept);
  refusing_.clear();
}

// While the player is owed an answer, nothing else that the server says gives him his finger back: he would ask, and
// pay, twice.
void mxWsMsgHandler::endWait() {
  if (asked_.owes(AskedRequest::withCircle)) return;
  wndCircle.setResponsed(true);
  wndCircle.hide();
}

bool mxWsMsgHandler::isWaitingFor(std::string_view request) const { return asked_.owes(answerTo(request)); }
bool mxWsMsgHandler::isWaitingQuietly() const { return asked_.owes(AskedRequest::quietly); }
bool mxWsMsgHandler::isRefusing(std::string_view request) const { return refusing_ == answerTo(request); }

// ---- The connection ----
void mxWsMsgHandler::wsConnect() {
  echo("call webSocketUtil connect wsConnect:" + wsUrl);
  socket_->free();
  if (std::exchange(connectedBefore_, true))
    connectAt_ = os_timenow() + (g_GameStateMachine->getCurrStateId() == GameState_Login ? 0.5 : 1);
  else
    socket_->connect(wsUrl);
}

void mxWsMsgHandler::hangUp() {
  socket_->free();
  connectAt_.reset();
  needLoginReq = isLetIn_ = keepsAnswers_ = false;
  asked_ = {};
  endWait();
}

void mxWsMsgHandler::wsOnOpen() {
  echo("websocket：" + wsUrl + " is Open");
  asked_.lose();
  isLetIn_ = false;
  g_Effects->hide("qnWsConnectWait");
  heartbeat_.reset();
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

// Who has waited in vain is told so, and may have gone on when the answer comes: he would see it in another place, or
// has paid again. With a new connection none comes late, but the player's state, whatever the server has done.
void mxWsMsgHandler::updateWait() {
  const bool waited = wndCircle.isShow();
  wndCircle.update();
  if (!waited || wndCircle.isShow() || !isConnected()) return;
  asked_.forgetLeftOut();
  dropConnection();
}

// What went out quietly has nobody who would wait for it, and may be a purchase.
void mxWsMsgHandler::updateAsked() {
  if (isConnected() && (asked_.isLineSilent() || asked_.takeRested())) dropConnection();
  if (isConnected()) return asked_.forgetOld();
  if (std::exchange(isLetIn_, false) && asked_.blameOldest()) g_Effects->toast(text(10663));
  asked_.lose();
}

void mxWsMsgHandler::update() {
  updateWait();
  updateAsked();
  // Who no longer waits to be let in may be typing another name by now.
  if (g_GameStateMachine->getCurrStateId() == GameState_Login && !wndCircle.isShow() &&
      (connectAt_ || keepsAnswers_ || socket_->state() != WS_STATE_CLOSED))
    hangUp();
  if (connectAt_) {
    if (os_timenow() <= *connectAt_) return;
    connectAt_.reset();
    socket_->connect(wsUrl);
    return echo("mxWsMsgHandler::needCreateAndConnectSocket execed");
  }
  // Whoever sleeps, or shows something else, doesn't hear that the line has died meanwhile.
  if (getGlobalTime() - std::exchange(updatedAt_, getGlobalTime()) > kLongestSleep) dropConnection();
  if (g_GameStateMachine->getCurrStateId() != GameState_Main || g_Effects->isShown("qnWsConnectWait")) return;
  if (wsUrl.empty()) return;  // the training ground by itself has no server

  if (!isConnected()) {
    reconnect_.showCircle = !isBattleFought();
    wsReconnect();
  } else if (!g_Effects->isShown("qnLoadingWnd") && !(g_Guide->isGuiding() && g_GameStateMachine->isFighting())) {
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
      if (isBattleFought()) return reconnectStateInit(false);
      echo("wsReconnectState: wait");
      wndCircle.hide();
      SHOW(showWsConnectWaitWnd);
      break;
    default:
      break;
  }
}
