// The last answers that have left. One may be lost with its connection: whoever then asks again, with the same packet,
// gets the same answer, and nothing is done twice.
#pragma once
#include <deque>
#include <string>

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
    if (kept_.size() == kMost) kept_.pop_front();
    kept_.push_back({std::move(asked), std::move(packet)});
  }
  Json* find(const Asked& asked) {
    const auto found = findIn(kept_, asked, &Kept::asked);
    return found ? &found->packet : nullptr;
  }

 private:
  static constexpr size_t kMost = 32;
  struct Kept {
    Asked asked;
    Json packet;
  };
  std::deque<Kept> kept_;
};
