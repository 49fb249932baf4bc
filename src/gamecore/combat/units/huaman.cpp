/*
 * Gives unit 2106 a missile at the front that skill 2 raises, and a snare on whoever has the most
 * MP, which may give Suoding.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void snare(Cast& c) {
  c.opening().start().at(18_f).targetEffect().sound(SOUND_RISE).at(35_f).hit(gives<Suoding, 500>);
  c.recover().undim().finish();
}

constexpr SkillDef huaman[] = {
    {.aim = front, .sequence = ANIMATION_SEQUENCE_SKILL2, .raisedBy = 2, .act = missile<14_f>},
    {.aim = mostMp, .act = snare},
    marker,
};
constexpr Unit units[] = {{2106, huaman}};
}  // namespace

UnitRows huamanUnits() { return units; }
