#include "gamecore/combat/skill_kit.h"

// She guards her row. Wounds drive her into a fury, in which her big skill heals her.
namespace {
// Which of the locked are maimed is settled before the first strike.
void fourStrikes(Cast& c) {
  for (mxHero* target : c.targets)
    if (target->is(Suoding) && c.chance(200)) c.marked.push_back(target);
  c.opening().start().at(17_f).targetBomb(50).hits({38_f, 47_f, 56_f, 65_f}, ifMarked<gives<Canfei>>);
  c.then(3_f).recover(56_f).retreat().undim().finish(chains<4>);
}

// For herself and those behind her.
void bulwark(Cast& c) {
  const auto shield = [](Cast& c, mxHero& ally) { c.give(ally, ValueShield, c.amount(c.hero.maxHp)); };
  std::erase_if(c.targets, [slot = c.hero.slot()](const mxHero* ally) {
    return ally->slot() < slot || getTargetFormationRow(ally->slot()) != getTargetFormationRow(slot);
  });
  c.part(3).start().at(18_f).targetEffect().each(shield).sound(SOUND_RISE).recover().retreat().finish();
}

void rage(Cast& c) { c.start().at(12_f).call(healsSelfByMaxHp).call(takes<Xuesha>).recover(); }

bool hasDrawnBlood(Cast& c) { return c.from && c.from->dealt >= 1 && c.hero.is(Xuesha); }
void drink(Cast& c) {
  c.start().at(18_f).call([](Cast& c) { c.heal(c.hero, c.amount(c.from->dealt)); }).recover().finish();
}

constexpr SkillDef zhangxingcai[] = {
    {.aim = front, .act = [](Cast& c) { c.part(3).melee(19_f, gives<Tiaoxin>).finish(); }},
    {.aim = enemies, .spread = true, .act = fourStrikes},
    {.aim = allies, .act = bulwark},
    {.sequence = ANIMATION_SEQUENCE_WIN, .when = isHpAtMost<50>, .part = rage},
    {.sequence = ANIMATION_SEQUENCE_SKILL2, .when = hasDrawnBlood, .act = drink},
};
constexpr Unit units[] = {{2017, zhangxingcai, {120}}};
}  // namespace

UnitRows zhangxingcaiUnits() { return units; }
