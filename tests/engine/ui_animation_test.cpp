// Figures as screens use them.
#include "gamebase/ui_animation.h"

#include <gmock/gmock.h>

#include "engine/clock.h"
#include "engine/scheduler.h"
#include "gamebase/audio_system.h"
#include "gamebase/doudong_effect.h"
#include "gamecore/data_config.h"
#include "gamecore/hero/hero_avatar.h"
#include "gamecore/hero/look_tables.h"

namespace {
constexpr const char* kCaocao = "animation/hero/caocao/caocao";
}

TEST(SpinePool, GivesFiguresThatNobodyShowsAsNew) {
  Node scene;
  // The raw pointer outlives the figure's place in the scene: after removeChildren it is the pool
  // that keeps the skeleton alive.
  Skeleton* const first = &scene.add(createSpineAnimation(kCaocao));
  EXPECT_NE(createSpineAnimation(kCaocao).get(), first);
  first->opacity = 0.2f;
  first->timeScale = 3;
  first->setAnimation("run", true);
  scene.removeChildren();
  const Ref<Skeleton> again = createSpineAnimation(kCaocao);
  EXPECT_EQ(again.get(), first);
  // A reused figure must not carry over the opacity, speed or animation that its last user set.
  EXPECT_EQ(again->opacity, 1);
  EXPECT_EQ(again->timeScale, 1);
  EXPECT_FALSE(again->current());
  EXPECT_NE(createSpineAnimation(kCaocao), again);  // held here, though it stands nowhere
  clearSpinePoolAnimation();
}

TEST(UIAnimation, PlaysOnceAndThenOnAndOn) {
  const auto anim = make<mxUIAnimation>(kCaocao);
  // Asking for the figure that is already loaded changes nothing and says so with false.
  EXPECT_FALSE(anim->refreshBone(kCaocao));
  const auto [then, duration] = anim->playAnimationOnce("win", "run");
  EXPECT_FLOAT_EQ(duration, anim->getAnimDuration("win"));
  EXPECT_EQ(anim->skeleton()->current()->name, "win");  // measuring plays nothing
  // Stepping just past the end of "win" makes the queued "run" current; it is the very entry that
  // playAnimationOnce returned.
  scheduler().step(duration + 0.1f);
  EXPECT_EQ(anim->skeleton()->current(), then.get());
  EXPECT_TRUE(then->loop);

  LogCapture log;
  // An unknown first animation lasts 0 seconds, so the one that should follow starts at once.
  EXPECT_EQ(anim->playAnimationOnce("dance", "idle").duration, 0);
  EXPECT_EQ(anim->skeleton()->current()->name, "idle");
  EXPECT_TRUE(log.contains("setAnimation failed: dance"));
}

TEST(UIAnimation, WithoutADrawingNothingPlays) {
  LogCapture log;
  const auto anim = make<mxUIAnimation>("animation/hero/nobody/nobody", "idle");
  EXPECT_FALSE(anim->skeleton());
  EXPECT_FALSE(anim->playAnimationOnce("win", "idle").then);
  EXPECT_FALSE(anim->isComplete());
  EXPECT_TRUE(log.contains("no figure animation/hero/nobody/nobody"));
}

TEST(HeroAvatar, SaysHisLineUnlessSomethingElseComes) {
  g_DataConfig.init();
  // Both animations have the same sound at the same frame, so the outcome doesn't hang on which
  // one is picked at random.
  mxHeroAvatarSoundTable.read(*parseJson(R"([
    {"avatarId": 1001, "sequenceName": "show", "sound": "audio/sound/dw_vo_male.mp3", "soundFrame": 45},
    {"avatarId": 1001, "sequenceName": "win", "sound": "audio/sound/dw_vo_male.mp3", "soundFrame": 45}])"));
  ManualClock clock;
  const auto hero = createHeroAvatar();
  // Whether the line has been said: the same sound can't start again at once.
  const auto said = [&] {
    g_Audio.update(true);
    // Asking is not free of effect: if the line has not been said, this call starts the sound
    // itself.
    return g_Audio.playSound("audio/sound/dw_vo_male.mp3") < 0;
  };
  hero->refresh(1001);
  hero->playRandomAnimation();
  scheduler().step(1);
  // Going idle after 1 second calls the line off. By the check 2 seconds have passed, more than
  // the 1.6 that suffice below.
  hero->playIdleAnimation();
  scheduler().step(1);
  EXPECT_FALSE(said());
  // Without this second the sound started by the first check would still block a repeat, and the
  // second check would pass even if the hero stayed silent.
  clock.advance(1);
  updateGlobalTime();
  hero->playRandomAnimation();
  scheduler().step(1.6f);
  EXPECT_TRUE(said());
  g_DataConfig.init();
}

TEST(Doudong, SwingsANodeAboutItsRest) {
  Node scene;
  Node& badge = scene.add(make<Node>());
  // A rest other than 0 shows that the swing is added to the node's own rotation and ends there.
  badge.rotation = 10;
  qnDoudongEffect& effect = createDoudongEffect(badge);
  effect.playOnceAnimation();
  float least = 10, most = 10;
  // Two seconds in 120 frames: long enough to swing more than 4 degrees to each side and come back
  // to rest.
  for (int i = 0; i < 120; ++i) {
    scheduler().step(1 / 60.f);
    least = std::min(least, badge.rotation);
    most = std::max(most, badge.rotation);
  }
  EXPECT_LT(least, 6);
  EXPECT_GT(most, 14);
  EXPECT_NEAR(badge.rotation, 10, 0.01f);
}
