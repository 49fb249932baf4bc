/*
 * `start` gathers the effect paths of all skills in the battle, and `update` then loads one at a
 * time to spread the cost over many frames. The loaded data is held in `kept_` until the next
 * `start`, even after `stop`.
 */
#include "gamecore/combat_preload.h"

#include <set>

#include "gamebase/figures.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/skill.h"
#include "gamecore/hero/look_tables.h"

static constexpr float PERIOD = 0.25f, LONGEST = 10;

void mxCombatPreLoad::start(Battle& battle) {
  kept_.clear();
  // A set, so an effect shared by several skills is loaded once.
  std::set<std::string> paths;
  battle.forEachHero([&paths](const mxHero& hero) {
    for (const auto& skill : hero.skillList) {
      const BattleTables::Skill& row = skill->row;
      for (int id : {row.riseEffectId, row.riseAttackEffectId, row.flyEffectId, row.hitEffectId, row.targetEffectId})
        if (const HeroEffectRow* effect = mxHeroEffectTable.getRecord(id)) paths.insert(effect->effectPath);
    }
  });
  paths.erase("");
  paths_.assign(paths.begin(), paths.end());
  sinceStart_ = sinceLast_ = 0;
}

void mxCombatPreLoad::update(float dt) {
  if (paths_.empty()) return;
  sinceStart_ += dt;
  sinceLast_ += dt;
  // Past ten seconds the remaining paths are dropped; with more than 0.25 seconds between loads,
  // fewer than forty get done.
  if (sinceStart_ > LONGEST) return stop();
  if (sinceLast_ <= PERIOD) return;
  sinceLast_ = 0;
  kept_.push_back(figureData(paths_.back()));
  paths_.pop_back();
}
