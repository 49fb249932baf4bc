// What a hero says, in a bubble beside his head.
#pragma once
#include "engine/node.h"

class qnTipTalk : public Node {
 public:
  qnTipTalk();
  // A hero who is still speaking is not interrupted.
  void refresh(int heroTid, int talkType);
  void hush();

 private:
  Node& bubble_;
};

// Above everything else in `parent`; the bubble's tail points at `position`.
qnTipTalk& createTipTalk(Node& parent, Vec2 position = {0, 140});
