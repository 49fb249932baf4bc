// The hero whose fragments are to be won: `<prize_hero scene="battle/maple"/>` in a layout. He answers a touch, and a
// button introduces him.
#pragma once

class Node;
class mxHeroAvatar;

class PrizeHero {
 public:
  explicit PrizeHero(Node& banner);
  PrizeHero(const PrizeHero&) = delete;

  // Also again, for the count of his fragments. False when there is no such hero.
  bool show(int heroTid);
  void cheer();

 private:
  Node& banner_;
  mxHeroAvatar& figure_;
  int heroTid_ = 0;
};
