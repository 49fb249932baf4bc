/*
 * Turns rows of the hero-effect table into skeleton drawings and carries each from its delay to
 * its removal. The three public creators go through create(), which appends an entry whose age
 * starts at minus its delay. step() adds time, calls start() once the age reaches 0 and moves
 * missiles along their path; update() steps all entries and then drops those that have run out.
 * Entries hold plain pointers to figures, so removeByHero() has to run before a figure is
 * destroyed.
 */
#include "gamelogic/combat/field/effects.h"

#include <limits>
#include <numbers>

#include "gamebase/audio_system.h"
#include "gamebase/screen_fit.h"
#include "gamelogic/combat/field/field_places.h"

namespace {
constexpr float kFresh = 0.45f;  // the share of its time for which an effect keeps another of its kind away
constexpr float kForever = std::numeric_limits<float>::infinity();

Vec2 emitOffset(const HeroFigure& figure, const HeroEffectRow& row) {
  // Subtracting the doll's position leaves the table's offset as the doll's own scale and
  // mirroring turn it, without where the doll stands.
  return figure.anim.toParent() * Vec2{float(row.attackEffectPosX), float(row.attackEffectPosY)} - figure.anim.position;
}

// What comes, stays and goes does all three when it is not asked to loop.
float playOn(Skeleton& drawing, const HeroEffectRow& row) {
  drawing.timeScale = float(row.timeScale);
  drawing.setAnimation(row.sequenceName, row.isLoop);
  float length = drawing.data().duration(row.sequenceName);
  // The parts are chained and their lengths added: 0.5 s, 1 s and 0.5 s at a timeScale of 2 last 1
  // s.
  if (row.sequenceName == "enter")
    for (const char* next : {"loop", "exit"})
      if (const auto entry = drawing.addAnimation(next, false)) length += entry->endTime();
  return row.isLoop ? kForever : length / drawing.timeScale;
}

// Near the screen's edge an effect is smaller and leans inwards, so that it is seen whole.
void keepInside(Node& effect) {
  constexpr float middle = mxLayout::DESIGN_WIDTH / 2, usualReach = 130, smallest = 0.72f;
  const float aside = effect.position.x - middle, room = middle - kFieldMargin - std::abs(aside);
  // With a scale of 1 the reach is 130. A room of 100 gives a share of 0.77, and shrinking is
  // enough; a room of 50 stops at 0.72, a reach of 93.6, so the effect also moves 43.6 towards the
  // middle. The height gives the scale because the width may be negative on a mirrored drawing.
  const float reach = usualReach * effect.scale.y, share = std::clamp(room / reach, smallest, 1.f);
  if (room < 0) return;  // it is meant to come from outside
  effect.scale = effect.scale * share;
  effect.position.x -= std::copysign(std::max(0.f, reach * share - room), aside);
}

// Missiles are drawn flying to the right, or `towards` the left.
void point(Node& missile, float towards, Vec2 way) {
  missile.rotation = -std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
  // A flight to the left is turned by more than 90 degrees, so the height is flipped to keep the
  // drawing upright. copysign replaces the old signs, so calling this at every step does not flip
  // it back and forth.
  missile.scale = {std::copysign(missile.scale.x, towards), std::copysign(missile.scale.y, way.x)};
}
}  // namespace

Vec2 MissilePath::at(float share) const {
  // The rise is greatest halfway, at a quarter of the distance across: 100 for a throw over 400.
  const float rise = type == EPathType::Bezier ? std::abs(to.x - from.x) * share * (1 - share) : 0;
  return from + (to - from) * share + Vec2{0, rise};
}

// Effects are drawn for a blow that comes from the left.
mxEffectSystem::Effect* mxEffectSystem::create(Sort sort, HeroFigure& figure, int effectId, ForceType struck,
                                               float delay) {
  // An id of 0 stands for no effect and passes silently, while an unknown id is warned about.
  // Callers have to expect null in both cases, and also when the drawing can't be made.
  if (effectId == 0) return nullptr;
  const HeroEffectRow* row = mxHeroEffectTable.getRecord(effectId);
  if (!row) warnOnce("can not find effectId=" + numText(effectId));
  const Ref<Skeleton> drawing = row ? createSpineAnimation(row->effectPath) : nullptr;
  if (!drawing) return nullptr;
  const float size = float(row->scale) * (sort == Sort::Instant ? figure.largeness() : 1);
  drawing->scale = {row->rotateY ? -towardsEnemy(struck) * size : size, size};
  // The pointer leads into the vector and holds only until the next effect is added or removed.
  return &effects_.emplace_back(sort, &figure, row, drawing, -delay);
}

void mxEffectSystem::createInstantEffect(HeroFigure& at, int effectId, float delay) {
  // Ages are compared for the moment at which the new effect would start. One that lasts 2 s
  // blocks its like up to an age of 0.9 s, so at an age of 0.5 s it still turns away one with a
  // delay of 0.3 s. A loop has an endless duration and blocks for as long as it is there; one that
  // is still waiting does not block.
  const bool isThere = std::ranges::any_of(effects_, [&](const Effect& other) {
    return other.sort == Sort::Instant && other.figure == &at && other.row->id == effectId && other.started &&
           other.age + delay < other.duration * kFresh;
  });
  if (Effect* effect = isThere ? nullptr : create(Sort::Instant, at, effectId, at.hero.forceType, delay))
    step(*effect, 0);
}

void mxEffectSystem::createBombEffect(HeroFigure& by, ForceType side, Vec2 at, int effectId, float delay) {
  Effect* effect = create(Sort::Bomb, by, effectId, side, delay);
  if (!effect) return;
  // Points lie on the ground.
  effect->drawing->position = at + Vec2{0, effect->row->dummy == "root" ? 0.f : 80.f};
  // A step of no time starts an effect without delay at once. The position has to be set before,
  // since start() fits it to the screen's edge.
  step(*effect, 0);
}

void mxEffectSystem::createMissileEffect(HeroFigure& from, Vec2 to, int effectId, EPathType type, float flight) {
  // The flight time becomes the divisor in step(), so a flight of 0 makes no missile.
  Effect* effect = flight > 0 ? create(Sort::Missile, from, effectId, from.hero.forceType, 0) : nullptr;
  if (!effect) return;
  effect->path = {from.standsAt() + Vec2{from.anim.position.x, 0} + emitOffset(from, *effect->row), to, type};
  start(*effect);
  // start() has just set the length of the drawing's motion; the flight time must replace it
  // afterwards, or the missile would arrive at the wrong moment.
  effect->duration = flight;
  step(*effect, 0);
}

void mxEffectSystem::start(Effect& effect) {
  const HeroEffectRow& row = *effect.row;
  HeroFigure& figure = *effect.figure;
  // A worn effect becomes a child of the figure and moves with it, so its position is taken
  // relative to where the figure stands. The others are placed on the field and stay there.
  const bool worn = effect.sort == Sort::Instant && (row.parentNode || row.isLoop);
  if (effect.sort == Sort::Instant)
    effect.drawing->position =
        figure.placeOf(row.dummy) + emitOffset(figure, row) - (worn ? figure.standsAt() : Vec2());
  if (!worn && effect.sort != Sort::Missile) keepInside(*effect.drawing);
  (worn ? figure : field_).addChild(effect.drawing, row.heroBehide ? ZORDER_BOTTOM + 100 : ZORDER_TOP + 100'000);
  effect.duration = playOn(*effect.drawing, row);
  effect.started = true;
  g_Audio.playSound(row.sound);
}

void mxEffectSystem::step(Effect& effect, float seconds) {
  effect.age += seconds;
  if (!effect.started && effect.age >= 0) start(effect);
  if (effect.sort != Sort::Missile) return;
  const float share = effect.age / effect.duration;
  // The share may pass 1 in the last step, but update() removes the missile before that step ends.
  effect.drawing->position = effect.path.at(share);
  const float towards = effect.row->rotateY && effect.drawing->data().looksLeft ? -1.f : 1.f;
  // The direction comes from a point slightly further along the path, so that a missile on an arc
  // tips over as it falls.
  point(*effect.drawing, towards, effect.path.at(share + 0.01f) - effect.drawing->position);
}

void mxEffectSystem::update(float seconds) {
  for (Effect& effect : effects_) step(effect, seconds);
  // The comma takes the drawing off its parent only for entries that are about to be erased. Loops
  // never reach their endless duration and leave through removeByHero().
  std::erase_if(effects_, [](const Effect& effect) {
    return effect.started && effect.age >= effect.duration && (effect.drawing->remove(), true);
  });
}

void mxEffectSystem::removeByHero(const HeroFigure& figure) {
  // This also takes the bombs and missiles that this hero sent out, but not those of others that
  // fly towards him.
  std::erase_if(effects_, [&figure](const Effect& effect) {
    return effect.figure == &figure && (effect.drawing->remove(), true);
  });
}
