/*
 * The attack and the big skill work as a pair: the first may give Xuruo, and the second gives
 * Chenmo only to targets that have it. Attack and snare also call part(4), which brings in the
 * cheer; silence does not.
 */
#include "gamecore/combat/skill_kit.h"

// He weakens among heroes of Wei and locks among those of Shu. After acting he cheers a companion on.
namespace {
void byCompany(Hit& h) {
  // Only the living on his own side are counted, and anew at each hit, so a death can change the
  // result.
  const auto count = [&h](int country) { return h.cast.battle.getLiveCountryCount(h.cast.hero.forceType, country); };
  // Wei needs strictly more: two against one gives Xuruo, while two of each, or none at all, gives
  // Suoding.
  h.give(count(ECountryType::Wei) > count(ECountryType::Shu) ? Xuruo : Suoding);
}

void silence(Cast& c) {
  c.opening().start().at(25_f).targetEffect().at(30_f).hit(against<Xuruo, gives<Chenmo>>).recover().undim().finish();
}

void snare(Cast& c) { c.start().at(27_f).hit(gives<Suoding, 500>).recover().part(4).finish(); }

void cheer(Cast& c) { c.start().at(15_f).call(healsTargets).each(gets<Guwu>).sound(SOUND_RISE).recover(); }

constexpr SkillDef xushu[] = {
    {.aim = front, .raisedBy = 3, .act = [](Cast& c) { c.shoot(6_f, {with<3, byCompany>}).part(4).finishJoined(); }},
    {.aim = mostMp, .sequence = ANIMATION_SEQUENCE_SKILL3, .act = silence},
    {.aim = mostMp, .act = snare},
    {.trigger = Trigger::InitShow, .act = [](Cast& c) { c.start().at(18_f).sound(SOUND_RISE).recover().finish(); }},
    {.aim = allyBy(ETargetType::Random_1), .sequence = ANIMATION_SEQUENCE_SHOW, .rises = false, .part = cheer},
};
constexpr Unit units[] = {{2003, xushu}};
}  // namespace

UnitRows xushuUnits() { return units; }
