// The heroes of a won battle in a row, the best one cheering in the middle: `<victors/>` in a layout.
#pragma once
#include <vector>

class Node;
class qnTipTalk;

class Victors {
 public:
  struct Hero {
    int heroTid, avatarId;
  };
  explicit Victors(Node& row);

  void refresh();  // the player's side of the battle at hand, by what they did in it
  void refresh(const std::vector<Hero>& bestFirst);

 private:
  Node& row_;
  qnTipTalk& talk_;
};
