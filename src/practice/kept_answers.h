// The last answers that have left. One may be lost with its connection: whoever then asks again, with the same packet,
// gets the same answer, and nothing is done twice.
#pragma once
#include <deque>
#include <string>

#include "engine/clock.h"
#include "engine/json.h"
#include "engine/lists.h"

class Player;

class KeptAnswers {
 public:
  struct Asked {
    const Player* by{};
    std::string sign;  // of the request's packet
    bool operator==(const Asked&) const = default;
  };
  void keep(Asked asked, Json packet) {
    const double now = os_timenow();
    while (!kept_.empty() && (now - kept_.front().since > kWantedFor || kept_.size() >= kMost)) kept_.pop_front();
    kept_.push_back({std::move(asked), std::move(packet), now});
  }
  Json* find(const Asked& asked) {
    const auto found = findIn(kept_, asked, &Kept::asked);
    return found ? &found->packet : nullptr;
  }

 private:
  static constexpr double kWantedFor = 90;  // seconds: no client asks again later
  static constexpr size_t kMost = 500;
  struct Kept {
    Asked asked;
    Json packet;
    double since{};
  };
  std::deque<Kept> kept_;
};
