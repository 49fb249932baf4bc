// The requests that the game server still owes an answer, in their order.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/clock.h"
#include "engine/json.h"

struct AskedRequest {
  enum Wait { withCircle, quietly };

  std::string answer;  // the message that answers it: "" for one that has none of its own
  Json kept;
  Wait wait = withCircle;
  std::string packet;  // to ask again with when the line breaks; "" where that could do it twice
  double askedAt = getGlobalTime(), sentAt = askedAt;
  bool refused = false, lost = false;

  bool isOwed() const;
  bool isWanted() const;
};

class AskedRequests {
 public:
  void add(AskedRequest request) { list_.push_back(std::move(request)); }
  AskedRequest take(std::string_view answer);
  AskedRequest refuseOldest();
  void forgetUnanswerable();  // those without an answer of their own
  void forgetOld();           // those whose time is up
  void forgetRepeated();      // those that were asked again, in vain

  // Their connection is gone. Those that can be asked again stay for it.
  void lose();
  std::vector<AskedRequest> takeLost();

  bool owes(std::string_view answer) const;
  bool owes(AskedRequest::Wait wait) const;
  bool willRepeat(std::string_view answer) const;  // if there is no connection now

 private:
  std::vector<AskedRequest> list_;
};
