/*
 * Stands between the client and a real web socket and spoils the traffic as it is told to.
 * Requests go through send, which asks fateOf what becomes of each; what the server says comes to
 * receive, which hands it on at once or puts it into held_ under the time at which it is due.
 * update gives out what has come due, so it must be called as time passes. free forgets what
 * belongs to one connection, while brokenUntil_ outlasts it and decides whether connect gets
 * through.
 */
#include "bad_line.h"

#include <algorithm>

#include "engine/clock.h"
#include "gamebase/message_table.h"
#include "gamebase/packet.h"
#include "gamebase/record.h"
#include "gamebase/services.h"
#include "gamebase/types.h"
#include "gamecore/social/chat_record.h"
#include "server_fields.h"

namespace {
Json messageIn(std::string_view packet) {
  return parseJson(textOf(at(parseJson(packet).value_or(Json()), "data"))).value_or(Json());
}
std::string packetOf(std::string_view message, json::object record, double time) {
  return toText(makePacket(MSG_ID(message), std::move(record), 0, time, g_Services.appsecret));
}
}  // namespace

BadLine::BadLine() {
  // The handlers in on are looked up when something happens, so those assigned after this
  // constructor are reached too.
  real_->on.open = [this] { on.open(); };
  real_->on.close = [this] { on.close(); };
  real_->on.error = [this](std::string_view text) { on.error(text); };
  real_->on.message = [this](std::string_view text) { receive(text); };
}

std::string BadLine::asOthersSay(std::string_view text, Json& message) const {
  const std::string& name = messageName(fromJson<int>(at(message, "MsgID")));
  Json& record = message.get_object()["Msg"];
  // Erased in a statement of its own, so that it happens even where the test below stops early.
  // Both cuts change message in place.
  const bool isCut = !keepsAnswers && record.is_object() && record.get_object().erase("KeepsAnswers") > 0;
  if ((hasOwnFields || !leaveOutOwnFields(name, record)) && !isCut) return std::string(text);
  Json packet = parseJson(text).value();
  packet.get_object()["data"] = toText(message);
  // Signed after data has changed, since the old sign was made for the old text.
  packet.get_object()["sign"] = packetSign(packet, g_Services.appsecret);
  return toText(packet);
}

void BadLine::receive(std::string_view told) {
  if (isDead_) return;
  Json message = messageIn(told);
  const std::string text = asOthersSay(told, message);
  const int id = fromJson<int>(at(message, "MsgID"));
  if (id == MSG_ID("GS_Game_SyncMsg_Ntf"))
    for (const int request : fromJson<std::vector<int>>(at(at(message, "Msg"), "IdList")))
      wanted_.insert(messageName(request));
  const bool isAnswer = !messageName(id).ends_with("_Ntf");
  underway_ -= isAnswer;
  const double now = os_timenow(), due = std::max(now + delay, notBefore_);
  // With breaksNext_ set even a message that is due gets held, so that update breaks the line
  // before the client hears it.
  if (!breaksNext_ && held_.empty() && due <= now) return on.message(text);
  if (chats && isAnswer && delay > 0) chat(now + delay / 2);
  // Nothing overtakes: if a text is held for 12.0, a later one that is due at 10.8 goes to 12.0 as
  // well, and equal times keep their order of arrival.
  held_.emplace(held_.empty() ? due : std::max(due, held_.rbegin()->first), text);
}

void BadLine::chat(double at) {
  const ChatRecord line = textLine(EChatType::EWorld, {.RoleId = 1, .RoleName = "Somebody"}, "Hello!", calendarTime());
  held_.emplace(at, packetOf("CS_Chat_Receive_Ntf", {{"ReceiveList", json::array{toJson(line)}}}, calendarTime()));
}

void BadLine::update() {
  if (breaksNext_ && isHolding()) breakFor(breaksLast);
  while (isHolding() && os_timenow() >= held_.begin()->first) {
    // Taken out before the handler runs, because that may call free, which clears held_.
    const std::string text = held_.extract(held_.begin()).mapped();
    on.message(text);
  }
}

void BadLine::breakFor(double seconds) {
  const bool wasOpen = state() == WS_STATE_OPEN;
  free();
  brokenUntil_ = os_timenow() + seconds;
  if (wasOpen) on.close();
}

void BadLine::connect(const std::string& url) {
  free();
  // Time alone does not mend the line: after an attempt that came too early it stays closed until
  // connect is called again.
  isBroken_ = os_timenow() < brokenUntil_;
  if (!isBroken_) real_->connect(url);
}

void BadLine::free() {
  real_->free();
  held_.clear();
  underway_ = 0;
  notBefore_ = 0;
  breaksNext_ = isDead_ = false;
}

void BadLine::send(std::string text) {
  if (state() != WS_STATE_OPEN || isDead_) return;
  switch (fateOf(messageName(fromJson<int>(at(messageIn(text), "MsgID"))))) {
    case Fate::Arrives:
      break;
    case Fate::Lost:
      return;
    case Fate::BreaksFirst:
      return breakFor(breaksLast);
    case Fate::DiesFirst:
      isDead_ = true;
      return held_.clear();
    case Fate::Refused:
      // Something that the server has no rule for takes its place, so that the refusal comes in its turn.
      text = packetOf("ErrorCode_Ack", {}, getGlobalTime());
      break;
    case Fate::Late:
      notBefore_ = os_timenow() + NET_TIMEOUT + 2;
      break;
    case Fate::BreaksAfter:
      breaksNext_ = true;
      break;
    case Fate::DiesAfter:
      isDead_ = true;
      held_.clear();
      break;
  }
  // Requests that returned above are not counted, so isSilent does not tell the driver to expect
  // an answer to them.
  ++underway_;
  real_->send(std::move(text));
}

void BadLine::goWrong(unsigned seed) {
  constexpr double deathsApart = 60;  // seconds: several in a row look like a game that is stuck
  fateOf = [this, luck = Random(seed), diesNext = 0.0](std::string_view request) mutable {
    const bool arrives =
        wanted_.erase(std::string(request)) > 0 || request == "GS_Game_Data_Req" || request == "GL_Game_Login_Req";
    // Of 100 numbers, 1 is lost, 2 to 5 are refused, 6 to 8 slow, 9 late, 10 cut off and 11 dead;
    // the rest arrive. What the server has called for starts at 6 and so is neither lost nor
    // refused.
    const int drawn = isCalm ? 100 : luck.range(arrives ? 6 : 1, 100);
    if (drawn > 11 || (drawn == 11 && os_timenow() < diesNext)) return Fate::Arrives;
    if (drawn == 11) diesNext = os_timenow() + deathsApart;
    if (drawn > 5 && drawn < 9) {
      ++mishaps["slow"];
      notBefore_ = os_timenow() + luck.range(1, 40) / 10.0;
      return Fate::Arrives;
    }
    const auto [name, fate] = drawn == 1    ? std::pair("lost", Fate::Lost)
                              : drawn <= 5  ? std::pair("refused", Fate::Refused)
                              : drawn == 9  ? std::pair("late", Fate::Late)
                              : drawn == 10 ? std::pair("cut off", Fate::BreaksAfter)
                                            : std::pair("dead", Fate::DiesAfter);
    ++mishaps[name];
    return fate;
  };
}
