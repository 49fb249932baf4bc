// The last answers to what each player has done. One may be lost with its connection: whoever then asks again, with the
// same packet, gets the same answer, however long the line was down. That nothing is done twice is the affair of the
// player's own record (Player::hasDone), which outlives the server.
#pragma once
#include <deque>
#include <map>
#include <string>

#include "engine/lists.h"
#include "practice/player.h"

class KeptAnswers {
 public:
  void keep(const Player& player, std::string sign, std::string packet) {
    std::deque<Kept>& kept = kept_[player.id()];
    if (kept.size() == Player::kRequestsKept) kept.pop_front();
    kept.push_back({std::move(sign), std::move(packet)});
  }
  const std::string* find(const Player& player, std::string_view sign) {
    const Kept* const found = findIn(kept_[player.id()], sign, &Kept::sign);
    return found ? &found->packet : nullptr;
  }

 private:
  struct Kept {
    std::string sign, packet;  // the request's sign, and its answer
  };
  std::map<long long, std::deque<Kept>> kept_;
};
