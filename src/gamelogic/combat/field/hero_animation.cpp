#include "gamelogic/combat/field/hero_animation.h"

#include "gamebase/audio_system.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/hero/look_tables.h"
#include "gamelogic/combat/field/field_time.h"

namespace {
constexpr float kHitStop = 0.07f, kFlush = 0.22f;
constexpr float kWindUp = 0.16f;        // of a motion before its stroke: the least that is repeated for a further blow
constexpr float kFollowThrough = 0.4f;  // the share of the time between two blows that belongs to the first
constexpr float kShortestGap = 0.08f;   // blows closer than this are one stroke
constexpr float kSlowest = 0.7f;        // the pace below which nobody turns or leaps
constexpr float kSlowestBlow = 0.5f;    // the same for a plain blow
constexpr float kBrisk = 0.28f;         // of a motion before its stroke: never held back, or a turn would stand edge-on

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

// A plain blow that comes late is a sweep.
void mxHeroAnimation::sweepUntil(float blow) {
  if (!playing_ || playing_->name != ANIMATION_SEQUENCE_PHYATTACK) return;
  const Sequence* const sweep = skeleton()->data().find(ANIMATION_SEQUENCE_SKILL2);
  const std::vector<float> plain = strokesOf(*playing_->sequence);
  if (plain.empty() || plain.front() >= blow * kSlowestBlow || !sweep || strokesOf(*sweep).size() != 1) return;
  playing_ = skeleton()->setAnimation(ANIMATION_SEQUENCE_SKILL2, false);
  skeleton()->addAnimation(next_, true);
}

void mxHeroAnimation::strikeAt(std::span<const Ticks> blows) {
  if (!blows.empty()) sweepUntil(seconds(blows.front()));
  const std::vector<float> strokes = playing_ ? strokesOf(*playing_->sequence) : std::vector<float>();
  if (strokes.empty()) return;
  size_t done = 0;
  float last = 0;
  for (const Ticks blow : blows) {
    const float gap = seconds(blow) - last, stroke = strokes[std::min(done, strokes.size() - 1)];
    if (gap < kShortestGap) continue;
    if (done == 0) {
      turnUntil(gap, stroke);
    } else {
      const float rest = std::max(std::min(gap * kFollowThrough, kWindUp), gap - std::max(stroke, kWindUp));
      after(last + rest, [=, this] { swing(stroke, gap - rest); });
    }
    last += gap;
    after(last, [this] { playing_->timeScale = 1; });
    ++done;
  }
}

void mxHeroAnimation::again(float from) {
  playing_ = skeleton()->setAnimation(std::string(playing_->name), false);
  playing_->time = from;
  skeleton()->addAnimation(next_, true);
}

// Whoever has to hold back does so before the stroke, which is as quick as ever.
void mxHeroAnimation::swing(float stroke, float within) {
  if (playing_->time >= stroke) again(std::max(0.f, stroke - std::max(within, kWindUp)));
  const float way = stroke - playing_->time, quick = std::min(way / 2, kBrisk);
  if (within <= way) {
    playing_->timeScale = way / within;
    return;
  }
  playing_->timeScale = (way - quick) / (within - quick);
  after(within - quick, [this] { playing_->timeScale = 1; });
}

// A turn or a leap as slow as that would be one under water: he makes several. A stroke that comes at once has no turn.
void mxHeroAnimation::turnUntil(float blow, float stroke) {
  const bool turns = playing_->name != ANIMATION_SEQUENCE_PHYATTACK && stroke >= kWindUp && stroke < blow * kSlowest;
  const float count = turns ? std::round(blow / stroke) : 1, each = blow / count;
  swing(stroke, each);
  for (float turn = 1; turn < count; ++turn)
    after(turn * each, [=, this] {
      again(0);
      swing(stroke, each);
    });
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
