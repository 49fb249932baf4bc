#include "bad_line.h"

#include "engine/clock.h"
#include "gamebase/message_table.h"
#include "gamebase/packet.h"
#include "gamebase/record.h"
#include "gamebase/services.h"
#include "gamebase/types.h"

namespace {
Json messageIn(std::string_view packet) {
  return parseJson(textOf(at(parseJson(packet).value_or(Json()), "data"))).value_or(Json());
}
}  // namespace

BadLine::BadLine(unsigned seed) : random_(seed) {
  real_->on.open = [this] { on.open(); };
  real_->on.close = [this] { on.close(); };
  real_->on.error = [this](std::string_view text) { on.error(text); };
  real_->on.message = [this](std::string_view text) {
    if (const Json message = messageIn(text); fromJson<int>(at(message, "MsgID")) == MSG_ID("GS_Game_SyncMsg_Ntf"))
      for (const int request : fromJson<std::vector<int>>(at(at(message, "Msg"), "IdList"))) wanted_.insert(request);
    isSilent_ = breaks_ || isHolding() || os_timenow() < heldUntil_;
    if (isSilent_)
      held_.emplace_back(text);
    else
      on.message(text);
  };
}

void BadLine::update() {
  if (breaks_ && isHolding()) return free();
  while (isHolding() && os_timenow() >= heldUntil_) {
    const std::string text = std::move(held_.front());
    held_.pop_front();
    isSilent_ = false;
    on.message(text);
  }
}

void BadLine::connect(const std::string& url) {
  free();
  isSilent_ = false;
  real_->connect(url);
}

void BadLine::free() {
  real_->free();
  held_.clear();
  heldUntil_ = 0;
  breaks_ = false;
  isSilent_ = true;
}

void BadLine::send(std::string text) {
  if (state() != WS_STATE_OPEN) return;
  const int request = fromJson<int>(at(messageIn(text), "MsgID"));
  const bool arrives =
      wanted_.erase(request) > 0 || request == MSG_ID("GS_Game_Data_Req") || request == MSG_ID("GL_Game_Login_Req");
  const int luck = isCalm ? 100 : random_.range(arrives ? 6 : 1, 100);
  isSilent_ = false;
  if (luck == 1) {
    ++mishaps["lost"];
    isSilent_ = true;
    return;
  }
  if (luck <= 5) {
    ++mishaps["refused"];
    // Something that the server has no rule for takes its place, so that the refusal comes in its turn.
    text = toText(makePacket(MSG_ID("ErrorCode_Ack"), json::object(), 0, getGlobalTime(), g_Services.appsecret));
  } else if (luck <= 9) {
    ++mishaps["late"];
    heldUntil_ = os_timenow() + (luck == 9 ? NET_TIMEOUT : 0) + random_.range(1, 40) / 10.0;
  } else if (luck == 10) {
    ++mishaps["cut off"];
    breaks_ = true;
  }
  real_->send(std::move(text));
}
