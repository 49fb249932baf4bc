// The connection to the game server: it is opened when a player enters the game, asked once a minute whether it still
// lives, and rebuilt when it does not.
#pragma once
#include <memory>
#include <optional>
#include <span>
#include <string>

#include "engine/net/web_socket.h"
#include "gamelogic/messages/asked_requests.h"
#include "gamelogic/messages/heartbeat.h"
#include "gamelogic/messages/packet_channel.h"
#include "gamelogic/messages/reconnect.h"
#include "gamelogic/messages/waiting_circle.h"

class mxWsMsgHandler {
 public:
  explicit mxWsMsgHandler(std::unique_ptr<WebSocket> socket = createWebSocket());

  std::string wsUrl;
  bool needLoginReq = false;  // the game login goes out as soon as the connection opens
  int lastRecvMsgId = 0;
  mxNetTipConnecting wndCircle;

  // At once the first time; later after a moment, so that the old connection has ended on the server.
  void wsConnect();
  void dropConnection() { socket_->free(); }  // in the game, it is then rebuilt
  // For good, also one that is still being made. Nobody is owed an answer any more.
  void hangUp();
  void update();  // every frame
  bool isConnected() const { return socket_->state() == WS_STATE_OPEN; }
  bool isConnecting() const { return socket_->state() == WS_STATE_CONNECTING; }
  // The server has taken this connection for the player's: only then does it answer requests of the game.
  bool isLetIn() const { return isConnected() && isLetIn_; }
  // Such a server answers a packet that comes again as it did the first time, and does nothing more. Only then can a
  // request be repeated whose answer was lost with the line: any other server would do it twice.
  void letIn(bool keepsAnswers) {
    isLetIn_ = true;
    keepsAnswers_ = keepsAnswers;
    if (!keepsAnswers) asked_.takeLost();
    reconnectStateInit(false);
  }

  void wsPackMsg(std::string_view message, json::object record, json::object kept,
                 AskedRequest::Wait wait = AskedRequest::withCircle);
  // What the connections before this one have left without an answer. Not those that are asked anew in any case.
  void askAgain(std::span<const std::string_view> butNot = {});
  void wsOnMessage(std::string_view text);
  bool isWaitingFor(std::string_view request) const;  // isInFlight in send.h
  bool isWaitingQuietly() const;                      // for an answer that the player doesn't wait for
  // While a refusal is dealt with: it is that request's.
  bool isRefusing(std::string_view request) const;
  bool isRefusingFight() const { return refusing_.ends_with("FightStart_Ack"); }

  void heartReqEnd() { heartbeat_.reset(); }
  void reconnectStateInit(bool showCircle) { reconnect_ = Reconnect(showCircle); }

 private:
  void wsOnOpen();
  void wsOnClose();
  void keepAlive();
  void wsReconnect();
  void ask(AskedRequest request, std::string packet);
  void endWait();
  void updateWait();
  void updateAsked();

  const std::unique_ptr<WebSocket> socket_;
  PacketChannel packets_{"websocket"};
  AskedRequests asked_;
  std::string refusing_;  // the answer that will not come
  bool connectedBefore_ = false, isLetIn_ = false, keepsAnswers_ = false;
  double updatedAt_ = getGlobalTime();
  std::optional<double> connectAt_;  // live clock
  Heartbeat heartbeat_;
  Reconnect reconnect_;
};

extern std::unique_ptr<mxWsMsgHandler> g_WsMsgHandler;
