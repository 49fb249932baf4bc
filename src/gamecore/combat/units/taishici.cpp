#include "gamecore/combat/skill_kit.h"

// Every kill heals him and sends another great shot at the weakest. The `count` of skill 2 says that he has taken aim.
namespace {
bool hasTakenAim(const Skill& s, const mxHero&) { return s.hero.skill(2) && s.hero.skill(2)->count; }
void losesAim(Cast& c) {
  if (c.has(2)) c.hero.skill(2)->count = 0;
}

void attack(Cast& c) { c.melee(18_f, gives<Suoding, 300>).call(losesAim).finish(onKill<3>); }

void greatShot(Cast& c) {
  const Strike arrives = [](Hit& h) {
    losesAim(h.cast);
    if (h.target.is(Zuzhou)) h.give(Dianran);
  };
  c.chain(4);
  c.opening().shoot(26_f, {.each = arrives}).retreat().undim();
  c.finishInAir(onKill<3>);
}

void takeAim(Cast& c) {
  const Act ready = [](Cast& c) {
    c.skill.count = 1;
    c.hero.nextMustViolent = true;
  };
  c.start().at(15_f).call(ready).sound(SOUND_RISE).recover().retreat().finish();
}

// After a great shot the field is still dim.
bool shootsAgain(Cast& c) {
  if (c.chain(1)) return true;
  c.battle.hideDark(c.hero);
  return false;
}
void triumph(Cast& c) { c.start().at(15_f).call(healsSelf).recover().finish(shootsAgain); }

void gatherStrength(Cast& c) {
  showsIcon(c);
  takesFor<PhysicDamageUp, 2>(c);
  c.playSound(SOUND_RISE);
}

constexpr SkillDef taishici[] = {
    {.aim = front, .timeout = 12, .raisedBy = 2, .raisedWhen = hasTakenAim, .clearsShields = true, .act = attack},
    {.aim = weakest, .timeout = 12, .raisedBy = 2, .raisedWhen = hasTakenAim, .clearsShields = true, .act = greatShot},
    {.act = takeAim},
    {.sequence = ANIMATION_SEQUENCE_WIN, .rises = false, .act = triumph},
    {.act = gatherStrength},
};
constexpr Unit units[] = {{3007, taishici, {150}}};
}  // namespace

UnitRows taishiciUnits() { return units; }
