// A hero on his shadow, with his voice.
#pragma once

#include "gamebase/ui_animation.h"

class mxHeroAvatar : public Node {
 public:
  mxHeroAvatar();

  // A hero's own looks, or those of an avatar. He stands idle.
  void refresh(int heroOrAvatarId);
  int heroTemplateId() const { return heroTemplateId_; }
  mxUIAnimation& anim() { return anim_; }
  void free();

  // Each of these cuts off what the hero was about to say.
  void playIdleAnimation() { setAnimation("idle", true); }
  void playMoveAnimation() { setAnimation("run", true); }
  void playWinAnimation() { playAnimationOnce("win", "idle"); }
  void playShowOrWinAnimation();  // by chance
  void playRandomAnimation();     // the same, with his voice
  mxUIAnimation::Played playAnimationOnce(std::string_view first, std::string_view then);
  mxUIAnimation::Entry setAnimation(std::string_view name, bool loop);

 private:
  void say(std::string_view sequence);

  mxUIAnimation& anim_;
  Node& voice_;  // its actions carry the line that he is about to say
  int heroTemplateId_ = -1;
};

inline Ref<mxHeroAvatar> createHeroAvatar() { return make<mxHeroAvatar>(); }
