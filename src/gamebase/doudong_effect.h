// Shakes a node so that the player notices it: it swings about its own rest as the bone of a small figure does.
#pragma once
#include "gamebase/ui_animation.h"

class qnDoudongEffect : public Node {
 public:
  explicit qnDoudongEffect(Node& shaken);

  void playOnceAnimation();
  // Twice, then a pause, again and again. A node that is doing something else is left in peace.
  void playAnimation();
  void stopAnimation();

  void update(float seconds) override;

 private:
  Node& shaken_;  // its parent
  const float rest_;
  mxUIAnimation& swing_;
};

// Lives as long as the node.
qnDoudongEffect& createDoudongEffect(Node& node);
