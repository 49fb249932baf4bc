/*
 * Builds three units from the same templates: attack, roll and fury take their extra strike or
 * buff as an argument, and the tables choose these along with the mustKill condition. The round
 * counter drives the last row of each table. It decides when fury may run, doubles its terms for
 * ice and fire, and sets how much the plain panda steals.
 */
#include "gamecore/combat/skill_kit.h"

// The three pandas. Their attacks prepare what their big skill kills outright, and from the fifth round of a wave on a
// blow at all comes before each of them.
namespace {
template <Strike extra>
void attack(Cast& c) {
  // The fury row is taken in before the charge, so its blows land first; while its condition
  // fails, the attack goes on alone.
  c.part(4).charge().start().at(20_f).hit(extra).sound(SOUND_RISE).recover().retreat().finish();
}

// The field does not dim for it.
template <EBuff buff>
void roll(Cast& c) {
  c.charge().start().at(19_f).hit(gives<buff>).sound(SOUND_BOMB).recover().retreat().finish();
}

// Zero in round 4 and one in round 5, so the fury begins with the fifth.
int roundsOfFury(const Battle& battle) { return battle.round.getCurRound() - 4; }
bool isFurious(Cast& c) { return roundsOfFury(c.battle) > 0; }
Terms doubling(const Skill& s, const mxHero&) {
  // Round 5 gives the plain record, round 6 twice and round 8 eight times as much. The clamp keeps
  // the shift from going negative or past 30, the last that fits a signed 32-bit int.
  return s.record * (1 << std::clamp(roundsOfFury(s.hero.battle) - 1, 0, 30));
}
template <Strike extra>
void fury(Cast& c) {
  c.start().at(20_f).targetBomb().sound(SOUND_BOMB);
  // These three hits match the sections = 3 in furious; change both together.
  for (const Ticks time : {25_f, 30_f, 37_f}) c.at(time).hit(extra).sound(SOUND_RISE);
  // No finish, since fury runs inside attack, which has its own.
  c.recover(17_f);
}
constexpr SkillDef furious(void (*part)(Cast&), Terms (*terms)(const Skill&, const mxHero&), bool clearsShields) {
  return {.aim = enemies,
          .onRepeat = true,
          .spread = true,
          .sections = 3,
          .terms = terms,
          .clearsShields = clearsShields,
          .when = isFurious,
          .part = part};
}

constexpr SkillDef ice[] = {
    {.aim = front, .act = attack<gives<Hunluan>>},
    {.aim = enemies, .mustKill = targetIs<Hunmi>, .act = roll<Zhanli>},
    {.aim = frontRow, .act = attack<gives<Hunluan>>},
    marker,
    furious(fury<nullptr>, doubling, true),
};

constexpr SkillDef fire[] = {
    {.aim = front, .act = attack<gives<Dianran>>},
    {.aim = enemies, .mustKill = targetIs<Dianran>, .act = roll<Zuzhou>},
    {.aim = frontRow, .act = attack<gives<Dianran>>},
    marker,
    furious(fury<gives<Dianran>>, doubling, false),
};

void robsTheRich(Hit& h) {
  // A target with exactly 50 MP keeps it.
  if (h.target.curMp > 50) steals<100>(h);
}
// 20 in round 5, 40 in round 6, and so on.
void robsMoreEachRound(Hit& h) { h.cast.steal(h.target, roundsOfFury(h.cast.battle) * 20); }
// The thefts of the other rows bring targets to this point, where roll kills them outright.
bool isSpent(const Skill&, const mxHero& target) { return target.curMp <= 0; }

constexpr SkillDef plain[] = {
    {.aim = front, .clearsShields = true, .act = attack<robsTheRich>},
    {.aim = enemies, .mustKill = isSpent, .act = roll<Zuzhou>},
    {.aim = frontRow, .clearsShields = true, .act = attack<steals<100>>},
    marker,
    furious(fury<robsMoreEachRound>, nullptr, false),
};
constexpr Unit pandaOf(int id, std::span<const SkillDef> skills) {
  return {.id = id, .skills = skills, .distances = {300, 300, 450}, .worthAlone = 5};
}
constexpr Unit units[] = {pandaOf(301, ice), pandaOf(302, fire), pandaOf(303, plain)};
}  // namespace

UnitRows xiongmaoUnits() { return units; }
