// The account service: messages in signed packets, and the forms of accounts. Each request knows what to do with its
// own reply, whatever else is under way.
#pragma once
#include <memory>
#include <string>

#include "engine/net/http.h"
#include "gamebase/types.h"
#include "gamelogic/messages/account_posts.h"
#include "gamelogic/messages/packet_channel.h"
#include "gamelogic/messages/waiting_circle.h"

class mxHttpMsgHandler {
 public:
  explicit mxHttpMsgHandler(std::unique_ptr<HttpClient> client = createHttpClient());

  mxNetTipConnecting wndCircle;
  int lastPostMsgType = 0;

  void update() { wndCircle.update(); }  // every frame
  void packMsg(std::string_view message, json::object record, json::object kept, const std::string& address,
               bool waits = true);
  // A form, ready and signed. It carries passwords, and its reply names and phones: neither is logged.
  void sendPostMsg(const std::string& address, std::string body, EAccountPost type);

 private:
  void handlerMsg(std::string_view text, const Json& kept, bool waited);
  void handlerPostMsg(std::string_view text, EAccountPost type);
  void endWait();

  const std::unique_ptr<HttpClient> client_;
  PacketChannel packets_{"http"};
};

extern std::unique_ptr<mxHttpMsgHandler> g_HttpMsgHandler;
