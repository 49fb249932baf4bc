/*
 * Plays table effects at a hero's bone and takes them away when their time is up. Each effect is
 * both a child of the field and an entry in the list, and drop ends both together. The time runs
 * only through update.
 */
#include "gamecore/idle/idle_effects.h"

#include <limits>

#include "gamebase/audio_system.h"
#include "gamebase/ui_animation.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/idle/idle_hero.h"

// Effects are drawn for a blow that comes from the left, as all blows here do.
Node* qnIdleEffectSystem::createInstantEffect(const qnIdleHero& hero, int effectId, float scale) {
  if (effectId == 0) return nullptr;
  const HeroEffectRow* const row = mxHeroEffectTable.getRecord(effectId);
  if (!row) warnOnce("invalid createInstantEffect, can not find effectId=" + numText(effectId));
  const Ref<Skeleton> drawing = row ? createSpineAnimation(row->effectPath) : nullptr;
  // Covers the missing row too, as the drawing is then null; below here both can be used.
  if (!drawing) return nullptr;

  const Vec2 offset{towardsEnemy(hero.forceType) * float(row->attackEffectPosX), float(row->attackEffectPosY)};
  drawing->position = hero.bonePlace(row->dummy) + offset * IDLE_HERO_SCALE;
  drawing->scale = Vec2{1, 1} * (float(row->scale) * scale);
  drawing->timeScale = float(row->timeScale);
  drawing->setAnimation(row->sequenceName, row->isLoop);
  field_.addChild(drawing, row->heroBehide ? 0 : kIdleAboveAll);
  g_Audio.playSound(row->sound);
  // Playing speed shortens the stay: a sequence of 1 second at a time scale of 2 is gone after
  // 0.5.
  const float length = drawing->data().duration(row->sequenceName) / drawing->timeScale;
  // Infinity less any frame time is still infinity, so update never ends a loop.
  effectList_.push_back({effectId, hero.gid, row->isLoop ? std::numeric_limits<float>::infinity() : length, drawing});
  return drawing.get();
}

template <class Test>
void qnIdleEffectSystem::drop(Test test) {
  // The drawing leaves the field within the test itself, and only if the test has matched; the
  // comma then yields true to erase the entry.
  std::erase_if(effectList_,
                [&test](const Effect& effect) { return test(effect) && (effect.drawing->remove(), true); });
}

void qnIdleEffectSystem::update(float seconds) {
  for (Effect& effect : effectList_) effect.timeLeft -= seconds;
  drop([](const Effect& effect) { return effect.timeLeft <= 0; });
}

// Has to be called before a hero goes for good, or his looping effects would stay in the field.
void qnIdleEffectSystem::removeByHero(const qnIdleHero& hero) {
  drop([&](const Effect& effect) { return effect.heroGid == hero.gid; });
}

void qnIdleEffectSystem::removeByEffectId(const qnIdleHero& hero, int effectId) {
  drop([&](const Effect& effect) { return effect.heroGid == hero.gid && effect.id == effectId; });
}
