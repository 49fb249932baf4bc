/*
 * Hands requests to the socket or HTTP handler and decides whether the player sees a waiting
 * circle. One flag, held by Unasked, makes every send quiet while it is set.
 */
#include "gamelogic/messages/send.h"

#include <utility>

#include "engine/lists.h"
#include "engine/stage.h"
#include "gamebase/services.h"
#include "gamebase/types.h"
#include "gamelogic/messages/http_handler.h"
#include "gamelogic/messages/strokes.h"
#include "gamelogic/messages/ws_handler.h"

namespace {
bool unasked = false;
}  // namespace

// Saves the old flag and can only switch it on: Unasked(false) inside a holding one stays quiet.
// Each restores what it found, so they must end in reverse order, as locals do.
Unasked::Unasked(bool holds) : before_(std::exchange(unasked, unasked || holds)) {}
Unasked::~Unasked() { unasked = before_; }
bool isUnasked() { return unasked; }

void send(std::string_view message, json::object record, json::object kept) {
  // Strokes are told to the stage before the request is packed, so the next touch needn't wait.
  if (contains(kStrokes, message)) stage().takeStroke();
  g_WsMsgHandler->wsPackMsg(message, std::move(record), std::move(kept),
                            unasked ? AskedRequest::quietly : AskedRequest::withCircle);
}
void sendQuietly(std::string_view message, json::object record) {
  g_WsMsgHandler->wsPackMsg(message, std::move(record), {}, AskedRequest::quietly);
}
// Without a handler nothing counts as in flight.
bool isInFlight(std::string_view request) { return g_WsMsgHandler && g_WsMsgHandler->isWaitingFor(request); }
void sendToAccountService(std::string_view message, json::object record, json::object kept, bool waits) {
  g_HttpMsgHandler->packMsg(message, std::move(record), std::move(kept), g_Services.g_apiServer_url, waits);
}
