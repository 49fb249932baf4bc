// Stuns, silences and the like, and three helpful effects of their kind.
#include "gamecore/combat/buff_kit.h"

namespace {
// A fifth of the maximum HP of the moment it began, at each of the holder's turns.
void burn(Buff& b) {
  // With 1234 maximum HP this is 246, rounded down. It is stored because maximum HP may change
  // while the fire burns, and the end must give back exactly what was taken.
  b.number = std::floor(b.hero.maxHp * 0.2);
  // Added to a running sum rather than set, so several fires, or other effects on the same sum,
  // add up and can end in any order.
  b.hero.buffRoundHpAdd -= b.number;
}
void stopBurning(Buff& b) { b.hero.buffRoundHpAdd += b.number; }

// When one Tiaoxin replaces another, createBuff() ends the old one first, so its nullptr does not
// wipe out the new source. Guwu passes its layer count as P1, which give() raises to 5 at most.
constexpr BuffDef rows[] = {
    {.id = Hunmi, .nature = Nature::Debuff, .terms = {mark(Hunmi)}},
    {.id = Chenmo, .nature = Nature::Debuff, .terms = {mark(Chenmo)}},
    {.id = Tiaoxin,
     .nature = Nature::Debuff,
     .terms = {mark(Tiaoxin)},
     .begin = [](Buff& b) { b.hero.tiaoxinSrc = b.attacker; },
     .end = [](Buff& b) { b.hero.tiaoxinSrc = nullptr; }},
    {.id = Canfei, .nature = Nature::Debuff, .terms = {mark(Canfei)}},
    {.id = Guwu, .terms = {mark(Guwu), layers(Guwu)}, .maxLayers = 5},
    {.id = Dianran, .nature = Nature::Debuff, .terms = {mark(Dianran)}, .begin = burn, .end = stopBurning},
    {.id = Xuruo, .nature = Nature::Debuff, .terms = {mark(Xuruo), taken(-0.25)}},
    {.id = Zhanli, .nature = Nature::Debuff, .terms = {mark(Zhanli), taken(Scope::Physic, -0.5)}},
    {.id = Suoding,
     .nature = Nature::Debuff,
     .terms = {taken(Scope::Physic, -0.5), shows(ECombatBubble::PhysicDefendDown), mark(Suoding)}},
    {.id = Hunluan, .nature = Nature::Debuff, .terms = {mark(Hunluan)}},
    {.id = Jiaoxie, .nature = Nature::Debuff, .terms = {mark(Jiaoxie)}},
    {.id = Tianming, .terms = {mark(Tianming), taken(0.3), shows(ECombatBubble::PhysicMagicDefendUp)}},
    {.id = Xuesha, .terms = {taken(0.25), shows(ECombatBubble::PhysicMagicDefendUp), mark(Xuesha)}},
    {.id = Fengyin, .nature = Nature::Debuff, .terms = {mark(Fengyin)}},
    {.id = Zuzhou, .nature = Nature::Debuff, .terms = {mark(Zuzhou), taken(Scope::Magic, -0.5)}},
};
}  // namespace

BuffRows controlBuffs() { return rows; }
