#include <ranges>

#include "gamecore/combat/skill_kit.h"

// He hunts the enemies with the most MP, and once a round whoever has struck him.
namespace {
constexpr Strike maim = against<Suoding, gives<Canfei>>;

// Where there are fewer than three enemies, some get more than one. What a lance brings goes by when it tells.
void threeLances(Cast& c) {
  const Strike mark = [](Hit& h) { h.give(h.cast.count == 1 ? Suoding : h.cast.count == 2 ? Zhanli : Canfei); };
  for (int i = 0; i < 2 && c.targets.size() < 3; ++i)
    for (mxHero* target : c.select(anyEnemy)) c.targets.push_back(target);
  std::ranges::stable_sort(c.targets, std::greater{}, &mxHero::curMp);
  c.opening().start();
  Ticks time = 27_f;
  for (mxHero* target : c.targets | std::views::take(3)) {
    c.at(time).call([target](Cast& c) { c.targets = {target}; }).launch({mark, counts});
    time += 5_f;
  }
  c.recover().retreat().undim().finishInAir();
}

void hunt(Cast& c) {
  if (c.from) turnsOnAttacker(c);
  if (!c.first()) return;
  c.melee(14_f, all<steals<20>, gives<Zhanli>, maim>);
  if (c.from) c.part(4);
  c.finish();
}

bool answers(Cast& c) { return !c.chance(500) && c.attacker() && c.firstOfRound(); }
void bristle(Cast& c) {
  c.start()
      .at(14_f)
      .sound(SOUND_RISE)
      .call(showsBubble<ECombatBubble::PhysicMagicDamageUp>)
      .recover()
      .finish(chains<2>);
}

void guard(Cast& c) { c.start().at(22_f).sound(SOUND_RISE).call(takes<RoundShield>).call(healsSelf).recover(); }

constexpr SkillDef machao[] = {
    {.aim = front, .act = melee<13_f, maim>},
    {.aim = enemies, .spread = true, .act = threeLances},
    {.aim = mostMp, .raisedBy = 3, .raisedWhen = forAnother, .act = hunt},
    {.trigger = Trigger::Beattacked, .when = answers, .act = bristle},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .part = guard},
};
constexpr Unit units[] = {{2007, machao, {100, 0, 100}}};
}  // namespace

UnitRows machaoUnits() { return units; }
