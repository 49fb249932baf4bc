// Inscriptions. Some only leave their mark: the rules that ask for it say what it does.
#include "gamecore/combat/buff_kit.h"

namespace {
void acts(Buff& b) { b.battle.view.mowen(b.hero, b.def.id); }

// Its bearer's companions profit, and keep it.
void inspire(Buff& b) {
  acts(b);
  for (mxHero* hero : b.battle.getHeros(b.hero.forceType))
    if (!hero->isSame(&b.hero))
      for (Scope kind : {Scope::Physic, Scope::Magic}) hero->dealt[kind] += 0.05;
}

constexpr BuffDef rows[] = {
    {.id = Mowen40001, .terms = {dealt(Scope::Physic, 0.2)}, .begin = acts},
    {.id = Mowen40002, .terms = {mark(Mowen40002)}},
    {.id = Mowen40003, .begin = inspire},
    {.id = Mowen40004, .terms = {mark(Mowen40004)}},
    {.id = Mowen40005, .terms = {mark(Mowen40005)}},
    {.id = Mowen40006, .terms = {mark(Mowen40006)}},
    {.id = Mowen40007, .terms = {mark(Mowen40007)}},
    {.id = Mowen40008, .terms = {mark(Mowen40008)}},
    {.id = Mowen40009, .terms = {dealt(Scope::Magic, 0.2)}, .begin = acts},
    {.id = Mowen40010, .terms = {mark(Mowen40010)}},
    {.id = Mowen40011, .terms = {taken(Scope::Magic, 0.2)}, .begin = acts},
    {.id = Mowen40012, .terms = {mark(Mowen40012)}},  // until it has acted
    {.id = Mowen40013, .terms = {rate(RateSide::Attack, RateKind::Violent, RateScope::Any, 50)}, .begin = acts},
    {.id = Mowen40014, .terms = {rate(RateSide::Defend, RateKind::Unhit, RateScope::Any, 50)}, .begin = acts},
    {.id = Mowen40015, .terms = {mark(Mowen40015)}},
};
}  // namespace

BuffRows mowenBuffs() { return rows; }
