// What a hero says, in a bubble beside his head.
#pragma once
#include "engine/box.h"

class qnTipTalk : public Node {
 public:
  qnTipTalk(const Node& speaker, Vec2 mouth);
  // A hero who is still speaking is not interrupted.
  void refresh(int heroTid, int talkType);
  void hush();

  void update(float seconds) override;

 private:
  const Node& speaker_;
  const Vec2 mouth_;
  Box &bubble_, &paper_;
};

// Above everything else in `layer`, which lives no longer than the speaker. The bubble keeps to his mouth, a place seen
// from him, and opens towards the middle of the screen: so it stays there.
qnTipTalk& createTipTalk(Node& layer, const Node& speaker, Vec2 mouth = {0, 140});
