// The requests that the game server still owes an answer, in their order.
#pragma once
#include <map>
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
  double sentAt = getGlobalTime();
  bool refused = false;
  bool passedOver = false;  // the server has answered a later one
  bool lost = false;        // there is no connection that could bring the answer
  bool isRepeated = false;

  bool isOverdue() const;
  bool isOwed() const { return !refused && !lost && !isOverdue(); }
};

class AskedRequests {
 public:
  void add(AskedRequest request) { list_.push_back(std::move(request)); }
  AskedRequest take(std::string_view answer);
  AskedRequest refuseOldest();
  void forgetUnanswerable();  // those without an answer of their own
  void forgetOld();           // those whose time is up
  void forgetLeftOut();       // those that were asked again, and the server answers only others
  // Somebody has waited in vain, and nothing was answered since: the line is dead, though nobody has said so.
  bool isLineSilent() const;

  // The line has broken. Most servers answer in order: if a request has done it, it was the oldest. True when it is
  // given up with this, and the player has waited for it.
  bool blameOldest();
  // It has broken one line after the other. For a minute it is not asked for again, or nobody could play any more.
  bool isGivenUp(std::string_view answer) const;
  // Nobody was told that a quiet one is given up, and it may have been a bad line that broke. Once it has rested, and
  // nothing else is under way, it is worth a new connection: with that, all that is due is asked for.
  bool takeRested();
  // Their connection is gone. Those that can be asked again stay for it.
  void lose();
  std::vector<AskedRequest> takeLost();

  bool owes(std::string_view answer) const;  // also one that will be asked for again
  bool owes(AskedRequest::Wait wait) const;

 private:
  struct Breaks {
    int blame = 0;
    double lastAt = 0;
    bool wasQuiet = false;
    int rests = 1;  // each is longer, lest a true culprit spoils the evening
  };

  std::vector<AskedRequest> list_;
  std::map<std::string, Breaks, std::less<>> breaks_;  // by the answer that was due; until it comes
};
