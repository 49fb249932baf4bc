/*
 * Shows a hero's animation above his shadow and times his spoken line to it. An id is resolved to
 * an avatar and then to its skeleton. Starting an animation first stops the actions of voice_, so
 * a line still waiting is dropped together with the performance it belonged to.
 */
#include "gamecore/hero/hero_avatar.h"

#include "engine/random.h"
#include "engine/sprite.h"
#include "gamebase/audio_system.h"
#include "gamecore/hero/look_tables.h"

namespace {
constexpr float kShortest = 0.5f;  // what is over sooner is no performance
}  // namespace

bool mxUIAnimation::refreshAvatarId(int avatarId) {
  avatarId_ = avatarId;
  const HeroAvatarRow* avatar = mxHeroAvatarTable.getRecord(avatarId);
  if (!avatar) warn("can not find avatarId: " + numText(avatarId));
  return avatar && refreshBone(avatar->bone);
}

bool mxUIAnimation::refreshHeroTemplateId(int heroId) { return refreshAvatarId(avatarOf(heroId)); }

mxHeroAvatar::mxHeroAvatar() : anim_(add(make<mxUIAnimation>())), voice_(add(make<Node>())) {
  addChild(make<Sprite>("image/qn_combat/yingzi.png"), -1);
}

void mxHeroAvatar::refresh(int heroOrAvatarId) {
  heroTemplateId_ = heroOrAvatarId;
  anim_.refreshHeroTemplateId(heroOrAvatarId);
  playIdleAnimation();
}

void mxHeroAvatar::free() {
  // Without this a line still waiting would sound after the animation has been freed.
  voice_.stopActions();
  anim_.free();
}

mxUIAnimation::Played mxHeroAvatar::playAnimationOnce(std::string_view first, std::string_view then) {
  voice_.stopActions();
  return anim_.playAnimationOnce(first, then);
}

mxUIAnimation::Entry mxHeroAvatar::setAnimation(std::string_view name, bool loop) {
  voice_.stopActions();
  return anim_.setAnimation(name, loop);
}

void mxHeroAvatar::playShowOrWinAnimation() { playAnimationOnce(commonRandom().range(0, 1) ? "win" : "show", "idle"); }

void mxHeroAvatar::playRandomAnimation() {
  std::vector<std::string_view> performances;
  for (const char* sequence : {"show", "win"})
    if (anim_.getAnimDuration(sequence) > kShortest) performances.push_back(sequence);
  // With no sequence long enough, he goes on with what he is doing.
  if (performances.empty()) return;
  const std::string_view sequence = oneOf(performances);
  playAnimationOnce(sequence, "idle");
  // Speaking has to come last: playAnimationOnce stops the actions of voice_ and would drop the
  // line.
  say(sequence);
}

void mxHeroAvatar::say(std::string_view sequence) {
  const DelayedSound line = mxHeroAvatarSoundTable.getSound(avatarOf(heroTemplateId_), sequence);
  // The action holds its own copy of the line, since the local one is gone when the delay ends.
  if (!line.sound.empty()) voice_.after(float(line.delay), [line] { g_Audio.playSound(line.sound); });
}
