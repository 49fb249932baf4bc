/*
 * Attack and song open with part(4), so the cleansing of the weakest ally comes before their own
 * work. The heals are measured differently: the attack's by the damage it dealt, those of rain and
 * cleanse by her attack value. The farewell heals on her death, once, and brings 100 MP.
 */
#include "gamecore/combat/skill_kit.h"

// A healer; even her attack heals, by a fifth of its damage.
namespace {
void attack(Cast& c) {
  const Act share = [](Cast& c) {
    // This runs at frame 23, ten after the hit, when dealt is known. A repeat, or a hit without
    // damage, heals nobody; 500 dealt heals 100.
    if (c.repeat || c.dealt <= 0) return;
    for (mxHero* ally : c.select(weakestAlly)) c.heal(*ally, c.dealt * 0.2);
  };
  c.part(4).start().at(8_f).targetEffect().at(13_f).hit().at(23_f).call(share).recover().finish();
}

// For those who live when it falls. The number floats up in five parts.
void rain(Cast& c) {
  // Calls calcCure itself in order to pass the split: five parts, 20 frames apart.
  const auto soothe = [](Cast& c, mxHero& ally) {
    calcCure(c.battle, &c.hero, ally, &c.skill, c.amount(c.hero.getAttack()),
             {.count = 5, .delay = 0, .interval = 20_f});
  };
  // The row has no aim, so the allies are picked at frame 33, before soothe and the target effect
  // use them.
  c.opening().start().at(33_f).call([](Cast& c) { c.repick(allies); }).each(soothe).targetEffect();
  c.recover().undim().finish();
}

void song(Cast& c) { c.part(4).start().at(15_f).each(tends).each(givesMp<10>).recover().finish(); }

void farewell(Cast& c) { c.startFallen().call(healsTargets).each(givesMp<100>).recover().retreat().finish(); }

void cleanse(Cast& c) {
  const auto wash = [](Cast& c, mxHero& ally) {
    // Debuffs go first, so the heal falls on an ally already free of them.
    c.battle.buffs.removeHeroAllDebuff(ally);
    c.heal(ally, c.amount(c.hero.getAttack()), NO_EFFECT);
  };
  c.start().at(6_f).targetEffect().at(12_f).each(wash).recover();
}

constexpr SkillDef zhenji[] = {
    {.aim = front, .act = attack},
    {.act = rain},
    {.aim = allies, .act = song},
    {.aim = allyBy(ETargetType::Condition_MinMp), .trigger = Trigger::DeathAttack, .once = true, .act = farewell},
    {.aim = weakestAlly, .part = cleanse},
};
constexpr Unit units[] = {{1019, zhenji}};
}  // namespace

UnitRows zhenjiUnits() { return units; }
