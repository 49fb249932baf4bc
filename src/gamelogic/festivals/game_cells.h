// Cells for the windows of the lanterns and the scratch card.
#pragma once
#include <string>

class Node;
struct ScratchTarget;

// <tb_operate_praylantern/>: a prize of the lantern table, under its cover until it is drawn.
class qnOperateLanternItem {
 public:
  explicit qnOperateLanternItem(Node& cell) : cell_(cell) {}
  void refresh(int prizeId, bool isRevealed, bool isLit, bool isGray);
  void playEffect();  // the light passes
  void playResult();  // and stays

 private:
  Node& cell_;
};

// <tb_operate_scratch/>: three cards in a line, and what they win.
void showScratchTarget(Node& row, const ScratchTarget& target, const std::string& uuid);
std::string scratchCardPicture(int card);  // 0: covered
