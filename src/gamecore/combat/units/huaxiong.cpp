/*
 * Builds three melee skills and two passives. The passives' acts at InitShow only show them; what
 * they change about damage comes from the hook in each row, one for damage taken and one for
 * damage dealt.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void sweep(Cast& c) { c.opening().melee(31_f, gives<Zhanli, 500>).undim().finish(); }
// The icon is held back at first, then shown by hand at half a second.
void swagger(Cast& c) { c.withoutIcon().start().at(0.5_s).call(showsIcon).recover().finish(); }

constexpr Hook huaxiongSkill3{.takes = {.place = 210, .when = byPhysic}};
constexpr Hook huaxiongSkill4{
    .deals = {.place = 40, .when = [](const Damage& d) { return d.target.isType(EHeroType::INT); }}};
constexpr SkillDef huaxiong[] = {
    {.aim = front, .riseAfter = 5_f, .act = melee<7_f, gives<Suoding, 300>>},
    {.aim = enemyBy(ETargetType::Default, ESubTargetType::Column), .act = sweep},
    {.aim = front, .act = melee<17_f, gives<Suoding, 500>>},
    {.trigger = Trigger::InitShow, .hook = &huaxiongSkill3, .act = showsIcon},
    {.trigger = Trigger::InitShow, .hook = &huaxiongSkill4, .sequence = ANIMATION_SEQUENCE_SHOW, .act = swagger},
};
constexpr Unit units[] = {{4018, huaxiong, {80, 150, 70}}};
}  // namespace

UnitRows huaxiongUnits() { return units; }
