/*
 * Builds attacks, healing and support that turn on two shared things, the energy pips and the
 * state Zhongyi. With skill 4 the attack gains pips while he is not in Zhongyi. Full energy opens
 * the last skill, which spends it, sheds his debuffs and chains to skill 3, and that gives Zhongyi
 * to allies of Shu again.
 */
#include "gamecore/combat/skill_kit.h"

// He holds his side together. Above half HP he strikes harder (`count`); below, his strikes heal him.
namespace {
// count is 0 or 1, so the raise is 0 or 0.5.
Terms byHealth(const Skill& s, const mxHero&) { return s.record.raised({s.count * 0.5}); }
void gathersKindness(Hit& h) {
  if (h.cast.has(4) && !h.cast.hero.is(Zhongyi)) gainsPip(h);
}
void attack(Cast& c) {
  // Set before the strike, because byHealth reads it for the damage. Exactly 50 percent counts as
  // low and heals.
  c.skill.count = c.hero.getHpPercent() > 50;
  c.melee(7_f, all<gives<Tiaoxin>, gathersKindness>);
  if (!c.skill.count) c.call(healsByDealt<50>);
  c.finish(chains<4>);
}

void oath(Cast& c) {
  const auto bind = [](Cast& c, mxHero& ally) {
    c.heal(ally, c.amount(c.hero.maxHp));
    c.give(ally, Zhongyi);
  };
  c.opening().start().at(25_f).each(bind).undim().recover(19_f).retreat().undim().finish();
}

// With the weakest while he is well, otherwise with the sturdiest.
void shareHp(Cast& c) {
  const auto share = [](Cast& c, mxHero& partner) {
    // Taken before either changes, so both end level: 300 and 801 give 551, which is +251 for the
    // partner and -250 for him.
    const double average = std::ceil((partner.curHp + c.hero.curHp) / 2);
    partner.addHp(nullptr, average - partner.curHp);
    c.hero.addHp(nullptr, average - c.hero.curHp);
    c.heal(partner, c.amount(c.hero.maxHp));
  };
  Heroes others = c.friends();
  // He must not be his own partner.
  std::erase(others, &c.hero);
  if (!others.empty())
    c.targets = {c.hero.getHpPercent() > 50 ? *std::ranges::min_element(others, {}, &mxHero::getHpPercent)
                                            : *std::ranges::max_element(others, {}, &mxHero::curHp)};
  c.start().at(20_f).each(share).call(healsSelfByMaxHp).recover().finish();
}

void reign(Cast& c) {
  const Act rally = [](Cast& c) {
    for (mxHero* ally : c.select(allies)) {
      if (!ally->isCountry(ECountryType::Shu)) continue;
      c.giveFor(*ally, ViolentRate, c.terms(), 3);
      c.give(*ally, Zhongyi);
    }
  };
  c.start().at(15_f).call(spendsEnergy).call(rally).sound(SOUND_RISE).recover().retreat().finish();
}

void cleanse(Cast& c) {
  spendsEnergy(c);
  c.battle.buffs.removeHeroAllDebuff(c.hero);
  // Runs skill 3 again, which by its own trigger comes at InitShow.
  c.chain(3);
}

constexpr Hook liubeiSkill4{.takes = {.place = 200, .when = byAnybody}};
constexpr SkillDef liubei[] = {
    {.aim = front, .riseAfter = 0.1_s, .showsEnergy = true, .terms = byHealth, .act = attack},
    {.aim = allies, .act = oath},
    {.act = shareHp},
    {.trigger = Trigger::InitShow, .sequence = ANIMATION_SEQUENCE_SHOW, .rises = false, .act = reign},
    {.hook = &liubeiSkill4, .when = hasFullEnergy, .act = cleanse},
};
constexpr Unit units[] = {{2001, liubei, {100}, {3, "energy_liubei"}}};
}  // namespace

UnitRows liubeiUnits() { return units; }
