// What states and passives change in a damage on its way to a hero.
#include "gamecore/combat/battle.h"
#include "gamecore/combat/formula.h"

using enum EBuffMembers::EBuff;

namespace {
template <EBuff state>
bool holds(const Damage& d) {
  return d.target.is(state);
}
// Three layers leave 70 percent. From ten on nothing would be left, and pass() raises that to 1.
template <EBuff shield>
double tenthLessPerLayer(const Damage& d) {
  return d.value * (1 - d.target.layers(shield) * 0.1);
}
// The cap of 30 percent of maxHp is shared out among the sections: with 10000 maxHp and three
// sections each hit keeps at most 1000.
double darkCap(const Damage& d) { return d.target.maxHp * 0.3 / d.sections; }

// Those of single heroes stand between them: see hook.h.
constexpr DamageChange ofStates[] = {
    {.place = 100,
     .when = holds<Mowen40006>,
     .chance = 250,
     .leaves = share<50>,
     .bubble = false,
     .also = [](const Damage& d) { d.target.battle.view.mowen(d.target, Mowen40006); }},
    {.place = 110, .when = holds<RoundShield>, .leaves = share<75>},
    {.place = 140,
     .when = [](const Damage& d) { return d.attacker && d.target.is(DaqiaoShield); },
     .leaves = share<100>,
     .bubble = false,
     .also = [](const Damage& d) { d.attacker->addMp(-20.0 / d.sections); }},
    {.place = 170,
     .when = [](const Damage& d) { return byOneIn<Zuzhou>(d) && d.target.is(SunquanShield); },
     .leaves = share<50>},
    {.place = 220, .when = holds<RendeShield>, .leaves = tenthLessPerLayer<RendeShield>},
    {.place = 300,
     .when = [](const Damage& d) { return d.target.is(Heihua) && d.value > darkCap(d); },
     .leaves = darkCap},
    // Each hit under this shield makes the next one weaker, until the hero's own turn.
    {.place = 370, .when = holds<YunlvShield>, .leaves = tenthLessPerLayer<YunlvShield>, .also = [](const Damage& d) {
       // Runs after the damage has been worked out, so a hit meets only the layers of those before
       // it: at two layers it keeps 80 percent, and the next one 70.
       d.target.setLayers(YunlvShield, d.target.layers(YunlvShield) + 1);
     }}};

// Owns nothing: the change lies in ofStates or in the hook of a skill.
struct Step {
  const DamageChange* change;
  Skill* skill;  // whose it is, if any
  int place() const { return change->place; }
};

// ofStates has to stay sorted by place, since the search for each hook's position relies on it. A
// hook at 200 lands between 170 and 220.
std::vector<Step> stepsOf(const Damage& damage) {
  std::vector<Step> steps;
  steps.reserve(std::size(ofStates) + 8);
  for (const DamageChange& change : ofStates) steps.push_back({&change, nullptr});
  const auto add = [&steps](const mxHero& hero, DamageChange Hook::*part) {
    for (Skill* skill : hero.hooked)
      if (const DamageChange& change = skill->def.hook->*part; change.place)
        steps.insert(std::ranges::upper_bound(steps, change.place, {}, &Step::place), {&change, skill});
  };
  // A strike must have an attacker, as the pointer is followed without a test.
  if (damage.isStrike) add(*damage.attacker, &Hook::deals);
  add(damage.target, &Hook::takes);
  return steps;
}

void pass(Damage& d, const Step& step) {
  const DamageChange& change = *step.change;
  Battle& battle = d.target.battle;
  d.asked = step.skill;
  // The condition comes before the chance, so a change that does not apply draws nothing from the
  // battle's sequence.
  if ((change.when && !change.when(d)) || !battle.isSucceedRate(change.chance)) return;
  // Both changes of a hook have the same type, so the address tells which of them this is.
  const bool deals = step.skill && &change == &step.skill->def.hook->deals;
  const auto byTerms = [&] {
    const Terms terms = step.skill->terms(d.target);
    return deals ? terms.heighten(d.value, d.sections) : terms.lessen(d.value, d.sections);
  };
  // The terms need a skill, so a state's change must bring its own `leaves`.
  const double left = change.leaves ? change.leaves(d) : byTerms();
  if (change.bubble && !deals && left < d.value) battle.view.bubble(d.target, ECombatBubble::JianMian, 0);
  if (change.also) change.also(d);
  // Set only now, so that `also` has seen the damage as it came. No step can bring it below 1.
  d.value = std::max(left, 1.0);
}
}  // namespace

std::span<const DamageChange> changesOfStates() { return ofStates; }

// Each step works on what the one before has left: 1000 becomes 500 by Mowen40006 and then 375 by
// RoundShield. The damage is a copy, so the caller reads the result from the return value.
double calcAllReduce(Damage damage) {
  damage.value = std::max(damage.value, 1.0);
  for (const Step& step : stepsOf(damage)) pass(damage, step);
  return damage.value;
}
