/*
 * Four acts are bound to unit 10191 through the skill table below. Attack and spring both send
 * each ally through `overflows` before the ordinary care, so the full-HP test sees the HP from
 * before it. The fourth table entry is empty and serves as a passive that other acts look up with
 * `has(3)`.
 */
#include "gamecore/combat/skill_kit.h"

// With skill 3 a heal on somebody who needs none makes him stronger and becomes a shield.
namespace {
void overflows(Cast& c, mxHero& ally, double amount) {
  if (c.repeat || !c.has(3) || ally.getHpPercent() < 100 || amount <= 0) return;
  c.iconOf(3);
  c.giveFor(ally, PhysicMagicDamageUp, c.skill.of(3, c.hero), 2);
  c.playSound("audio/sound/qn_skill_buff1.mp3");
  c.give(ally, ValueShield, amount);
}

void attack(Cast& c) {
  const auto guard = [](Cast& c, mxHero& ally) {
    // The HP test has to come before `tends`, or HP restored there could bring the ally to 100
    // percent and earn the shield as well.
    overflows(c, ally, c.amount(c.hero.getAttack()));
    c.give(ally, RoundShield);
    tends(c, ally);
  };
  c.start().at(12_f).each(guard).recover().finish();
}

// Every debuff that she sheds is five MP for all.
void spring(Cast& c) {
  // `count` holds the number of debuffs removed until the later step reads it: three removed give
  // every ally 15 MP, none give 0.
  const Act cleanse = [](Cast& c) { c.count = c.battle.buffs.removeHeroAllDebuff(c.hero); };
  const auto soothe = [](Cast& c, mxHero& ally) {
    const double amount = c.amount(c.hero.attr(EAttrType::MagicAttack));
    overflows(c, ally, amount);
    c.heal(ally, amount, c.skill.row.targetEffectId);
  };
  c.opening().start().at(13_f).call(cleanse).each(soothe).sound(SOUND_RISE);
  c.at(33_f).each([](Cast& c, mxHero& ally) { ally.addMp(5 * c.count); }).recover().undim().finish();
}

void siphon(Cast& c) {
  const Strike thud = [](Hit& h) { h.cast.playSound("audio/sound/dw_attack_quantou.mp3"); };
  c.shoot(12_f, {steals<30>, thud}).finishInAir();
}

// One of the other fallen rises with her.
void rise(Cast& c) {
  const Act raiseOne = [](Cast& c) {
    Heroes fallen = c.battle.getHeros(c.hero.forceType);
    // She is filtered out because `healsSelf` covers her; with nobody else fallen the list is
    // empty and only she rises.
    std::erase_if(fallen, [&c](const mxHero* ally) { return ally == &c.hero || !ally->isDie(); });
    c.battle.randomTargetList(fallen);
    if (!fallen.empty()) c.heal(*fallen.front(), c.amount(c.hero.getAttack()));
  };
  c.startFallen().call(healsSelf).call(raiseOne).recover().finish();
}

constexpr SkillDef zhenji2[] = {
    {.aim = weakestAlly, .act = attack},
    {.aim = allies, .act = spring},
    {.aim = mostMp, .act = siphon},
    {},
    {.trigger = Trigger::DeathAttack, .once = true, .act = rise},
};
constexpr Unit units[] = {{10191, zhenji2}};
}  // namespace

UnitRows zhenji2Units() { return units; }
