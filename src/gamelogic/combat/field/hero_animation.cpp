#include "gamelogic/combat/field/hero_animation.h"

#include "gamebase/audio_system.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/hero/look_tables.h"
#include "gamelogic/combat/field/field_time.h"

namespace {
constexpr float kHitStop = 0.07f, kFlush = 0.22f;
constexpr float kWindUp = 0.16f;        // of a motion before its stroke: what is repeated for a further blow
constexpr float kFollowThrough = 0.4f;  // the share of the time between two blows that belongs to the first
constexpr float kShortestGap = 0.08f;   // blows closer than this are one stroke

std::vector<float> strokesOf(const Sequence& motion) {
  std::vector<float> strokes;
  for (const Sequence::Event& event : motion.events)
    if (event.name == "hit") strokes.push_back(event.time);
  return strokes;
}

// Whoever lurks in the dark crouches: the figures have no loop of their own for it, only the big skill's motion.
std::string_view loopOf(std::string_view name) {
  return name == ANIMATION_SEQUENCE_SKILL1_2 ? ANIMATION_SEQUENCE_WEAK : name;
}
}  // namespace

mxHeroAnimation::mxHeroAnimation(int avatarId) { refreshAvatarId(avatarId); }

void mxHeroAnimation::play(std::string_view name, std::string_view next, float into) {
  stopActions();
  next_ = loopOf(next);
  playing_ = setAnimation(next.empty() ? loopOf(name) : name, next.empty());
  if (!playing_) setAnimation(ANIMATION_SEQUENCE_IDLE, next.empty());
  if (!skeleton()) return;
  if (!next.empty() && name != ANIMATION_SEQUENCE_DIE && !skeleton()->addAnimation(next_, true))
    skeleton()->addAnimation(ANIMATION_SEQUENCE_IDLE, true);
  if (into <= 0)
    playAnimSound(name);
  else if (playing_)
    playing_->time = into;
}

void mxHeroAnimation::playAnimSound(std::string_view name) {
  const DelayedSound line = mxHeroAvatarSoundTable.getSound(getAvatarId(), name);
  if (!line.sound.empty()) after(float(line.delay), [line] { g_Audio.playSound(line.sound); });
}

void mxHeroAnimation::strikeAt(std::span<const Ticks> blows) {
  const std::vector<float> strokes = playing_ ? strokesOf(*playing_->sequence) : std::vector<float>();
  if (strokes.empty()) return;
  size_t done = 0;
  float last = 0;
  for (const Ticks blow : blows) {
    const float gap = seconds(blow) - last, stroke = strokes[std::min(done, strokes.size() - 1)];
    if (gap < kShortestGap) continue;
    if (done == 0) {
      swing(stroke, gap);
    } else {
      const float rest = std::min(gap * kFollowThrough, kWindUp);
      after(last + rest, [=, this] { swing(stroke, gap - rest); });
    }
    last += gap;
    after(last, [this] { playing_->timeScale = 1; });
    ++done;
  }
}

void mxHeroAnimation::swing(float stroke, float within) {
  if (playing_->time >= stroke) {
    playing_ = skeleton()->setAnimation(std::string(playing_->name), false);
    playing_->time = stroke - kWindUp;
    skeleton()->addAnimation(next_, true);
  }
  playing_->timeScale = (stroke - playing_->time) / within;
}

void mxHeroAnimation::hitStop() {
  if (!skeleton()) return;
  setTimeScale(0);
  skeleton()->after(kHitStop, [this] { setTimeScale(1); });
}

void mxHeroAnimation::flush(Color tint) {
  if (!skeleton()) return;
  skeleton()->run(tween(
      kFlush,
      [tint](Node& doll, float t) {
        const auto part = [t](int from) { return std::uint8_t(std::lerp(float(from), 255.f, t)); };
        doll.color = {part(tint.r), part(tint.g), part(tint.b)};
      },
      easeIn));
}

Vec2 mxHeroAnimation::findBonePosition(std::string_view bone) const {
  const auto place = skeleton() ? skeleton()->findBone(bone) : std::nullopt;
  return toParent() * (place ? place->position : Vec2{0, 60});
}
