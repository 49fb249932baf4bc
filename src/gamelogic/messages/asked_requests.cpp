#include "gamelogic/messages/asked_requests.h"

#include <algorithm>

#include "gamebase/types.h"

bool AskedRequest::isOwed() const { return !refused && !lost && getGlobalTime() - sentAt <= NET_TIMEOUT; }
// After a minute the player has given up, and does something else.
bool AskedRequest::isWanted() const { return !refused && !packet.empty() && getGlobalTime() - askedAt <= 60; }

AskedRequest AskedRequests::take(std::string_view answer) {
  const auto answers = [answer](const AskedRequest& request) { return request.answer == answer && !request.lost; };
  auto found =
      std::ranges::find_if(list_, [&](const AskedRequest& request) { return answers(request) && request.isOwed(); });
  if (found == list_.end()) found = std::ranges::find_if(list_, answers);
  if (found == list_.end()) return {};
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
  return {.answer = oldest->answer, .kept = {}, .wait = oldest->wait, .packet = {}};
}

void AskedRequests::forgetUnanswerable() {
  std::erase_if(list_, [](const AskedRequest& request) { return request.answer.empty(); });
}

void AskedRequests::forgetOld() {
  std::erase_if(list_, [](const AskedRequest& one) { return !one.lost && getGlobalTime() - one.sentAt > NET_TIMEOUT; });
}

void AskedRequests::forgetRepeated() {
  std::erase_if(list_, [](const AskedRequest& request) { return request.sentAt > request.askedAt; });
}

void AskedRequests::lose() {
  std::erase_if(list_, [](const AskedRequest& request) { return !request.isWanted(); });
  for (AskedRequest& request : list_) request.lost = true;
}

std::vector<AskedRequest> AskedRequests::takeLost() {
  const auto lost = std::ranges::stable_partition(list_, std::logical_not(), &AskedRequest::lost);
  std::vector<AskedRequest> taken(std::move_iterator(lost.begin()), std::move_iterator(lost.end()));
  list_.erase(lost.begin(), lost.end());
  return taken;
}

bool AskedRequests::owes(std::string_view answer) const {
  return std::ranges::any_of(list_, [&](const AskedRequest& one) { return one.answer == answer && one.isOwed(); });
}
bool AskedRequests::owes(AskedRequest::Wait wait) const {
  return std::ranges::any_of(list_, [&](const AskedRequest& one) { return one.wait == wait && one.isOwed(); });
}
bool AskedRequests::willRepeat(std::string_view answer) const {
  return std::ranges::any_of(list_, [&](const AskedRequest& one) { return one.answer == answer && one.isWanted(); });
}
