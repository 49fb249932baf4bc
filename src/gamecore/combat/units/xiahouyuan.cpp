/*
 * Shoots with three skills that share one bonus: each names skill 3, a bare marker row, in
 * raisedBy and isPrey as the condition. The buffs they give feed one another, as Xuruo makes a
 * target prey and lets pierce silence it, and Chenmo lets snipe stun it. The last skill gets him
 * up again, once.
 */
#include "gamecore/combat/skill_kit.h"

// His arrows break every shield, and hit the wounded and the weakened harder.
namespace {
bool isPrey(const Skill&, const mxHero& target) { return target.getHpPercent() < 50 || target.is(Xuruo); }

void threeArrows(Cast& c) {
  const Strike taint = [](Hit& h) {
    // The first roll decides whether the arrow taints at all, the second which of the two buffs it
    // gives, so one hit never gives both.
    if (h.chance(200)) h.give(h.chance(500) ? Zuzhou : Xuruo);
  };
  c.start();
  for (const Ticks time : {14_f, 19_f, 24_f}) c.at(time).launch({taint});
  c.recover().retreat().finishInAir();
}

void pierce(Cast& c) {
  c.opening().start().at(32_f).targetEffect().sound(SOUND_RISE).at(36_f).hit(against<Xuruo, gives<Chenmo>>);
  c.recover().retreat().undim().finish();
}

// It stuns whoever was above half HP, or silenced, as the arrow left.
void snipe(Cast& c) {
  const auto sight = [](Cast& c, mxHero& target) {
    // Marking comes before the launch, so the arrow's own damage cannot change who is stunned. At
    // exactly 50% a target is neither marked for its HP nor prey.
    if (target.getHpPercent() > 50 || target.is(Chenmo)) c.marked.push_back(&target);
  };
  c.start().at(25_f).each(sight).launch({ifMarked<gives<Hunmi>>}).recover().finishInAir();
}

void rise(Cast& c) {
  c.startFallen().call(healsSelf).call(gainsMp<50>).call(takes<ImmuneAll>).sound(SOUND_RISE);
  c.recover().retreat().finish();
}

constexpr SkillDef xiahouyuan[] = {
    {.aim = front,
     .rises = false,
     .spread = true,
     .arc = true,
     .raisedBy = 3,
     .raisedWhen = isPrey,
     .clearsShields = true,
     .act = threeArrows},
    {.aim = weakest, .raisedBy = 3, .raisedWhen = isPrey, .clearsShields = true, .act = pierce},
    {.aim = weakest,
     .spread = true,
     .arc = true,
     .raisedBy = 3,
     .raisedWhen = isPrey,
     .clearsShields = true,
     .act = snipe},
    marker,
    {.trigger = Trigger::DeathAttack, .once = true, .act = rise},
};
constexpr Unit units[] = {{1006, xiahouyuan}};
}  // namespace

UnitRows xiahouyuanUnits() { return units; }
