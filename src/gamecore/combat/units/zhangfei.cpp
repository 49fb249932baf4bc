#include "gamecore/combat/skill_kit.h"

// He maims the locked. Wounds and taunts drive him into a fury, in which he strikes back.
namespace {
constexpr Strike maim = against<Suoding, gives<Canfei>>;

// The first attack of each life becomes the big skill.
bool firstAttack(Cast& c) { return c.has(1) && c.firstOfLife() && c.chain(1); }

void volley(Cast& c) {
  c.opening().start();
  Ticks time = 50_f;
  for (mxHero* target : c.targets) {
    c.at(time).call([target](Cast& c) { c.targets = {target}; }).launch({all<flinches, maim>});
    time += 0.2_s;
  }
  c.recover().retreat().undim().finishInAir();
}

void hurl(Cast& c) { c.part(3).shoot(22_f, {under<Xuesha, leeches<100>>}).retreat().finishInAir(); }

bool isProvoked(Cast& c) { return isHpBelow<50>(c) || c.hero.is(Tiaoxin); }
void rage(Cast& c) {
  c.start().at(15_f).call(sheds<Tiaoxin>).call(healsSelf).at(30_f).call(takes<Xuesha>).sound(SOUND_RISE).recover();
}

// Each answer counts twice against the limit of a round, so he gives three.
bool isFurious(Cast& c) { return c.attacker() && c.hero.is(Xuesha) && !c.skill.isBeattackMaxLimit(); }
void strikeBack(Cast& c) {
  c.start().at(32_f).call(turnsOnAttacker).hit(gives<Canfei, 100>).recover().retreat().finish();
}

constexpr SkillDef zhangfei[] = {
    {.aim = front, .instead = firstAttack, .act = [](Cast& c) { c.part(3).melee(12_f, maim).finish(); }},
    {.aim = enemies, .act = volley},
    {.aim = front, .act = hurl},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .rises = false, .when = isProvoked, .part = rage},
    {.trigger = Trigger::Beattacked, .when = isFurious, .act = strikeBack},
};
constexpr Unit units[] = {{2004, zhangfei, {100}}};
}  // namespace

UnitRows zhangfeiUnits() { return units; }
