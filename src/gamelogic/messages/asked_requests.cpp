#include "gamelogic/messages/asked_requests.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamebase/types.h"

namespace {
// What breaks a line does so as it arrives: ten lines prove it. One that has lived on for a while was most likely
// broken by something else, as in a train. Then the server may have done what was asked, and who gives it up would pay
// again: that takes four times as many.
constexpr double kAtOnce = 2;  // seconds
constexpr int kQuickBreak = 4, kLateBreak = 1, kPatience = 10 * kQuickBreak;
constexpr double kRest = 60;  // seconds
// Without these nobody plays, whatever they do to the line.
constexpr std::string_view kNeeded[] = {"HB_HeartBeat_Ack", "GS_Game_Data_Ack", "RS_Role_Ready_Ack"};
}  // namespace

bool AskedRequest::isOverdue() const { return getGlobalTime() - sentAt > NET_TIMEOUT; }

AskedRequest AskedRequests::take(std::string_view answer) {
  breaks_.erase(std::string(answer));
  const auto answers = [answer](const AskedRequest& request) { return request.answer == answer && !request.lost; };
  auto found =
      std::ranges::find_if(list_, [&](const AskedRequest& request) { return answers(request) && request.isOwed(); });
  if (found == list_.end()) found = std::ranges::find_if(list_, answers);
  if (found == list_.end()) {
    // Some requests are answered under another name. Whose answer this is can't be told, only that the server lives.
    if (!answer.ends_with("_Ack")) return {};
    for (AskedRequest& request : list_) request.passedOver = true;
    const auto oldest = std::ranges::find_if(list_, &AskedRequest::isOwed);
    if (oldest != list_.end()) breaks_.erase(oldest->answer);
    return {};
  }
  for (auto earlier = list_.begin(); earlier != found; ++earlier) earlier->passedOver = true;
  AskedRequest request = std::move(*found);
  list_.erase(found);
  if (request.refused) refuseOldest();  // the refusal had overtaken this answer: it was for another request
  return request;
}

// A refusal doesn't say what it refuses. Most servers answer in order, so it is the oldest request; where one doesn't,
// that one's answer still comes, and finds here what was kept for it.
AskedRequest AskedRequests::refuseOldest() {
  const auto oldest = std::ranges::find_if(list_, &AskedRequest::isOwed);
  if (oldest == list_.end()) return {};
  oldest->refused = true;
  breaks_.erase(oldest->answer);
  return {.answer = oldest->answer, .kept = {}, .wait = oldest->wait, .packet = {}};
}

void AskedRequests::forgetUnanswerable() {
  if (std::erase_if(list_, [](const AskedRequest& request) { return request.answer.empty() && !request.lost; }) > 0)
    breaks_.erase("");
}

void AskedRequests::forgetOld() {
  std::erase_if(list_, [](const AskedRequest& request) { return !request.lost && request.isOverdue(); });
}

void AskedRequests::forgetLeftOut() {
  std::erase_if(list_, [](const AskedRequest& request) { return request.isRepeated && request.passedOver; });
}

bool AskedRequests::isLineSilent() const {
  return std::ranges::any_of(list_, [](const AskedRequest& request) {
    return request.isOverdue() && !request.answer.empty() && !request.refused && !request.passedOver && !request.lost;
  });
}

bool AskedRequests::blameOldest() {
  const auto oldest = std::ranges::find_if(list_, [](const AskedRequest& request) {
    return !request.refused && !request.lost && !contains(kNeeded, request.answer);
  });
  if (oldest == list_.end()) return false;
  Breaks& breaks = breaks_[oldest->answer];
  const bool isSuspect = oldest->isOverdue() || getGlobalTime() - oldest->sentAt <= kAtOnce;
  breaks.blame += isSuspect ? kQuickBreak : kLateBreak;
  breaks.lastAt = getGlobalTime();
  breaks.wasQuiet = oldest->wait == AskedRequest::quietly;
  return isGivenUp(oldest->answer) && oldest->wait == AskedRequest::withCircle;
}

bool AskedRequests::isGivenUp(std::string_view answer) const {
  const auto broken = breaks_.find(answer);
  return broken != breaks_.end() && broken->second.blame >= kPatience &&
         getGlobalTime() - broken->second.lastAt < kRest;
}

bool AskedRequests::takeRested() {
  if (!list_.empty()) return false;
  const auto rested = std::ranges::find_if(breaks_, [](const auto& broken) {
    const Breaks& breaks = broken.second;
    return breaks.wasQuiet && breaks.blame >= kPatience && getGlobalTime() - breaks.lastAt >= kRest * breaks.rests;
  });
  if (rested == breaks_.end()) return false;
  rested->second.wasQuiet = false;
  rested->second.rests *= 2;
  return true;
}

void AskedRequests::lose() {
  std::erase_if(list_, [this](const AskedRequest& request) {
    return request.refused || request.packet.empty() || isGivenUp(request.answer);
  });
  for (AskedRequest& request : list_) request.lost = true;
}

std::vector<AskedRequest> AskedRequests::takeLost() {
  const auto lost = std::ranges::stable_partition(list_, std::logical_not(), &AskedRequest::lost);
  std::vector<AskedRequest> taken(std::move_iterator(lost.begin()), std::move_iterator(lost.end()));
  list_.erase(lost.begin(), lost.end());
  return taken;
}

bool AskedRequests::owes(std::string_view answer) const {
  return std::ranges::any_of(
      list_, [&](const AskedRequest& one) { return one.answer == answer && (one.isOwed() || one.lost); });
}
bool AskedRequests::owes(AskedRequest::Wait wait) const {
  return std::ranges::any_of(list_, [&](const AskedRequest& one) { return one.wait == wait && one.isOwed(); });
}
