// Figures and effects as screens show them.
#pragma once
#include <string>
#include <string_view>

#include "engine/skeleton.h"

// A figure from the pool of those that nobody shows any longer, reset, or a new one; nothing when there is no such
// drawing. Paths are those of gamebase/figures.h.
Ref<Skeleton> createSpineAnimation(std::string_view path);
// What is still shown lives on; it will not be used again.
void clearSpinePoolAnimation();

// A place for one figure at a time. Without one, or without a sequence of that name, nothing plays.
class mxUIAnimation : public Node {
 public:
  using Entry = Ref<Skeleton::Entry>;

  mxUIAnimation() = default;
  explicit mxUIAnimation(std::string_view path, std::string_view loop = {});

  // True when another figure came, false when it is there already and plays on.
  bool refreshBone(std::string_view path);
  // The figure of an avatar, or of a hero's own avatar. Defined with the heroes' data, in gamecore/hero.
  bool refreshAvatarId(int avatarId);
  bool refreshHeroTemplateId(int heroId);
  int getAvatarId() const { return avatarId_; }
  void free();

  struct Played {
    Entry then;          // the loop, waiting
    float duration = 0;  // of the first
  };
  // Once, then the other in a loop; "idle" stands in for what the figure lacks.
  Played playAnimationOnce(std::string_view first, std::string_view then);
  Entry setAnimation(std::string_view name, bool loop = false);
  Entry setAnimation(std::string_view name, bool loop, float speed);
  const std::string& curSequenceName() const { return curSequenceName_; }
  void clearTracks();
  void setTimeScale(float speed);
  bool isComplete() const;

  float getAnimDuration(std::string_view name) const;
  void setStartTime(float seconds);
  void setRandomStartTime();  // up to a second on

  Skeleton* skeleton() const { return skeleton_.get(); }

 private:
  Ref<Skeleton> skeleton_;
  std::string path_, curSequenceName_;
  int avatarId_ = 0;
};

inline Ref<mxUIAnimation> createUIAnimation() { return make<mxUIAnimation>(); }
