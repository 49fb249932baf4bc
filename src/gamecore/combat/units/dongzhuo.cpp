/*
 * Sets up unit 4011, who hands out Tiaoxin with both of his attacks and tends his own HP with the
 * rest. Attack brings in parts 3 and 4, feast only part 4. Part 4 runs once and asks for HP of at
 * most 50 percent.
 */
#include "gamecore/combat/skill_kit.h"

// He taunts all whom he hits, and grows once when half of his HP is gone.
namespace {
void attack(Cast& c) { c.part(3).part(4).melee(8_f, gives<Tiaoxin>).finish(); }

void stomp(Cast& c) {
  // Shared by the blows at 35, 43 and 53, so each of them can give both states.
  const Strike daunt = all<gives<Tiaoxin>, gives<Zhanli, 200>>;
  c.opening().start().at(32_f).sound(SOUND_STOMP).sound("audio/sound/dw_sunquan_skill1.mp3");
  c.hits({35_f, 43_f}, daunt).undim().at(53_f).hit(daunt).recover().retreat().finish();
}

void feast(Cast& c) { c.part(4).start().at(21_f).call(healsSelfByMaxHp).recover().retreat().finish(); }

void swagger(Cast& c) {
  c.start().at(10_f).call(showsBubble<ECombatBubble::PhysicMagicDamageUp>).sound(SOUND_RISE).recover();
}

// Has no finish, like swagger: both are entered as .part, within the cast of another skill.
void swell(Cast& c) { c.start().at(17_f).call(growsMaxHp).sound(SOUND_RISE).recover(); }

constexpr SkillDef dongzhuo[] = {
    {.aim = front, .riseAfter = 0.1_s, .raisedBy = 3, .act = attack},
    {.aim = enemies, .spread = true, .act = stomp},
    {.act = feast},
    {.part = swagger},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .once = true, .when = isHpAtMost<50>, .part = swell},
};
constexpr Unit units[] = {{4011, dongzhuo, {120}}};
}  // namespace

UnitRows dongzhuoUnits() { return units; }
