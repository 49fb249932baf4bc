// Tactic bags: what the server grants to a whole side. Each hero holds his own and looks once whether it is for him;
// what it changes stays with him.
#include "gamecore/combat/buff_kit.h"

namespace {
// ---- For whom ----

template <int type>
bool isType(Buff& b) {
  // The type is a template argument because a row holds a plain function pointer, which cannot
  // carry a value along.
  return b.hero.isType(type);
}
constexpr auto isStr = isType<EHeroType::STR>, isInt = isType<EHeroType::INT>, isVit = isType<EHeroType::VIT>;

template <int country>
bool isOf(Buff& b) {
  return b.hero.isCountry(country);
}
constexpr auto isWei = isOf<ECountryType::Wei>, isShu = isOf<ECountryType::Shu>, isWu = isOf<ECountryType::Wu>,
               isQun = isOf<ECountryType::Qun>;

// More living heroes of the country than the other side has.
template <int country>
bool leads(Buff& b) {
  const ForceType side = b.hero.forceType;
  // A tie is not enough: three against three fails, three against two passes. Only the living
  // count, so the answer depends on when it is asked.
  return b.battle.getLiveCountryCount(side, country) > b.battle.getLiveCountryCount(getFlipForceType(side), country);
}
template <int country>
bool isOfAndLeads(Buff& b) {
  return isOf<country>(b) && leads<country>(b);
}

// ---- Heals, as long as the bag lasts ----

template <int thousandths>
void countCountry(Buff& b) {
  // Counts the living of the holder's country on its side, itself included: three of them at 50
  // thousandths give 0.15. Taken once at the beginning, so later deaths do not shrink the heals.
  // Dividing by 1000.0 keeps the fraction that whole numbers would drop.
  b.number = thousandths / 1000.0 * b.battle.getLiveCountryCount(b.hero.forceType, b.hero.record.country);
}
// Passes in rounds 3, 6, 9 and so on. The buff system calls the callback of every standing bag,
// also for heroes it is not meant for or who have died, so both are asked here.
bool isHealRound(const Buff& b, int round) { return b.acts && round % 3 == 0 && !b.hero.isDie(); }
void heal(Buff& b, double amount) { calcCure(b.battle, &b.hero, b.hero, nullptr, amount); }

void healByMaxHp(Buff& b, int round) {
  // With 0.15 stored and 10000 maximum HP, 1500 are asked for.
  if (isHealRound(b, round)) heal(b, b.number * b.hero.maxHp);
}
void healTwiceByMaxHp(Buff& b, int round) {
  if (!isHealRound(b, round)) return;
  b.hero.addHp(&b.hero, b.number * b.hero.maxHp);
  heal(b, b.number * b.hero.maxHp);
}
void healByLostHp(Buff& b) {
  // Works at the end of every round, not every third. At 0.1 a hero who lacks 4000 HP is healed
  // for 400, and one at full HP for 0.
  if (b.acts && !b.hero.isDie()) heal(b, b.number * (b.hero.maxHp - b.hero.curHp));
}
void guardAndHeal(Buff& b, int round) {
  if (!isHealRound(b, round)) return;
  // No size is named, so give() takes the shield's usual one or that of its data row.
  b.battle.buffs.give(RoundShield, &b.hero, b.hero);
  heal(b, 0.05 * (b.hero.maxHp - b.hero.curHp));
}

// ---- Curses on the other side, which its first hero lays for all ----

bool isFirstHero(Buff& b) { return b.hero.isSame(b.battle.getHeros(b.hero.forceType).front()); }
template <EBuff buff, int country = 0>
void curse(Buff& b) {
  // Each hero of the side holds this bag, so without isFirstHero the curse would be laid once per
  // hero. Country 0 means every enemy. It goes through give(), so an enemy immune to debuffs still
  // refuses it.
  const Heroes enemies = b.battle.getHeros(getFlipForceType(b.hero.forceType));
  for (mxHero* enemy : enemies)
    if (country == 0 || enemy->isCountry(country)) b.battle.buffs.give(buff, &b.hero, *enemy);
}

using When = bool (*)(Buff&);
// What the term changes outlasts the bag, because keep() exempts it from being taken back. A
// nullptr for the condition, as in 10221, asks nothing of the holder.
constexpr BuffDef bag(int id, When when, Term term) { return {.id = id, .terms = {keep(term)}, .when = when}; }

// Where ids come in pairs ending in 1 and 2, the second has twice the amount. Amounts by
// ownCountry() grow with the side: 10021 with three living Wei heroes gives each of them 0.15 more
// damage. Rows written out in full need callbacks or several terms, which bag() does not take.
constexpr BuffDef rows[] = {
    bag(10001, isStr, dealt(0.1)),
    bag(10002, isStr, dealt(0.2)),
    bag(10011, isInt, dealt(0.1)),
    bag(10012, isInt, dealt(0.2)),
    bag(10021, isWei, dealt(ownCountry(0.05))),
    bag(10022, isWei, dealt(ownCountry(0.1))),
    bag(10031, isShu, dealt(ownCountry(0.05))),
    bag(10032, isShu, dealt(ownCountry(0.1))),
    bag(10041, isWu, dealt(ownCountry(0.05))),
    bag(10042, isWu, dealt(ownCountry(0.1))),
    bag(10051, isQun, dealt(ownCountry(0.05))),
    bag(10052, isQun, dealt(ownCountry(0.1))),
    bag(10061, isStr, maxHp(0.1)),
    bag(10062, isStr, maxHp(0.2)),
    bag(10071, isInt, maxHp(0.1)),
    bag(10072, isInt, maxHp(0.2)),
    bag(10081, isVit, maxHp(0.1)),
    bag(10082, isVit, maxHp(0.2)),
    {.id = 10091, .when = isWei, .begin = countCountry<50>, .newRound = healByMaxHp},
    {.id = 10092, .when = isWei, .begin = countCountry<100>, .newRound = healTwiceByMaxHp},
    bag(10101, isShu, cureExtra(ownCountry(0.1))),
    bag(10102, isShu, cureExtra(ownCountry(0.2))),
    bag(10111, isWu, maxHp(ownCountry(0.07))),
    bag(10112, isWu, maxHp(ownCountry(0.14))),
    {.id = 10121, .when = isQun, .begin = countCountry<50>, .roundOver = healByLostHp},
    {.id = 10122, .when = isQun, .begin = countCountry<100>, .roundOver = healByLostHp},
    {.id = 10131, .terms = {keep(maxHp(0.2)), keep(cureExtra(0.05))}},
    bag(10141, isVit, taken(0.1)),
    bag(10142, isVit, taken(0.2)),
    {.id = 10143, .when = isVit, .newRound = guardAndHeal},
    bag(10151, isOfAndLeads<ECountryType::Wei>, taken(0.07)),
    bag(10152, isOfAndLeads<ECountryType::Wei>, taken(0.14)),
    bag(10161, isOfAndLeads<ECountryType::Shu>, taken(0.07)),
    bag(10162, isOfAndLeads<ECountryType::Shu>, taken(0.14)),
    bag(10171, leads<ECountryType::Wu>, taken(0.07)),
    bag(10172, leads<ECountryType::Wu>, taken(0.14)),
    bag(10181, isOfAndLeads<ECountryType::Qun>, taken(0.07)),
    bag(10182, isOfAndLeads<ECountryType::Qun>, taken(0.14)),
    {.id = 10191,
     .terms = {keep(taken(0.1))},
     .begin = [](Buff& b) { b.battle.buffs.give(ImmuneAll, &b.hero, b.hero); }},
    bag(10201, isStr, killMp(10)),
    bag(10202, isStr, killMp(20)),
    bag(10211, isVit, cureMp(10)),
    bag(10212, isVit, cureMp(20)),
    bag(10221, nullptr, gainMp(90)),
    bag(10231, isStr, deathSave(0)),
    bag(10241, isInt, deathSave(1)),
    bag(10251, isVit, deathSave(2)),
    {.id = 10261, .when = isFirstHero, .begin = curse<Xuruo, ECountryType::Wei>},
    {.id = 10271, .when = isFirstHero, .begin = curse<Suoding, ECountryType::Shu>},
    {.id = 10281, .when = isFirstHero, .begin = curse<Dianran, ECountryType::Wu>},
    {.id = 10291, .when = isFirstHero, .begin = curse<Dianran, ECountryType::Qun>},
    {.id = 10301, .when = isFirstHero, .begin = curse<Dianran>},
};
}  // namespace

// Bags that heal or curse keep nothing by themselves: a callback added to the table has to ask
// acts and isDie() on its own, as the heals above do.
BuffRows jinnangBuffs() { return rows; }
