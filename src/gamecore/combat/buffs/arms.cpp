// What troops bring: small changes by the level of the troop, and other targets for the normal attack.
#include "gamecore/combat/buff_kit.h"

namespace {
// The level in P1 picks the entry: at level 2, tenths is 0.2, a fifth more dealt or a fifth less
// taken. The last two are per mille for the rates, so 150 stands for 15%.
constexpr Amount twentieths = byLevel(0.05, 0.1, 0.15), tenths = byLevel(0.1, 0.2, 0.3), all = byLevel(50, 100, 150),
                 some = byLevel(100, 100, 300);

// A rate for any attack grows evenly, 50, 100, 150, while one bound to a narrower scope stays at
// 100 for two levels and jumps to 300 at the third.
constexpr BuffDef violent(int id, RateSide side, RateScope scope) {
  return {.id = id, .terms = {rate(side, RateKind::Violent, scope, scope == RateScope::Any ? all : some)}};
}
// Uses the same two amounts as violent(), so changing either moves both kinds of rate. Mind the
// sides in the table: violent rows start with Defend at 20030, but unhit rows with Attack at
// 20035.
constexpr BuffDef unhit(int id, RateSide side, RateScope scope) {
  return {.id = id, .terms = {rate(side, RateKind::Unhit, scope, scope == RateScope::Any ? all : some)}};
}
// The ratio is a change, not a factor: -0.2 makes the normal attack a fifth weaker, 0 leaves it
// alone and 0.2 makes it a fifth stronger. Rows and columns start at -0.5 and only lose that
// penalty at level 3.
constexpr BuffDef aims(int id, ETargetType type, Amount ratio) {
  return {.id = id, .terms = {skill0Target(type, ratio)}};
}

// The last digit picks the same scope in 20010 to 20019 (taken) and 20020 to 20029 (dealt), so
// 20013 and 20023 both concern Wei. In the rate rows the scopes repeat every five ids. Here P1 is
// a level and not a size, except that 20601 and 20602 leave it unused and read a buff's id from
// P2.
constexpr BuffDef rows[] = {
    {.id = 20010, .terms = {taken(twentieths)}},
    {.id = 20011, .terms = {taken(Scope::Magic, tenths)}},
    {.id = 20012, .terms = {taken(Scope::Physic, tenths)}},
    {.id = 20013, .terms = {taken(Scope::Wei, tenths)}},
    {.id = 20014, .terms = {taken(Scope::Shu, tenths)}},
    {.id = 20015, .terms = {taken(Scope::Wuu, tenths)}},
    {.id = 20016, .terms = {taken(Scope::Qun, tenths)}},
    {.id = 20017, .terms = {taken(Scope::Li, tenths)}},
    {.id = 20018, .terms = {taken(Scope::Zi, tenths)}},
    {.id = 20019, .terms = {taken(Scope::Ti, tenths)}},
    {.id = 20020, .terms = {dealt(twentieths)}},
    {.id = 20021, .terms = {dealt(Scope::Magic, tenths)}},
    {.id = 20022, .terms = {dealt(Scope::Physic, tenths)}},
    {.id = 20023, .terms = {dealt(Scope::Wei, tenths)}},
    {.id = 20024, .terms = {dealt(Scope::Shu, tenths)}},
    {.id = 20025, .terms = {dealt(Scope::Wuu, tenths)}},
    {.id = 20026, .terms = {dealt(Scope::Qun, tenths)}},
    {.id = 20027, .terms = {dealt(Scope::Li, tenths)}},
    {.id = 20028, .terms = {dealt(Scope::Zi, tenths)}},
    {.id = 20029, .terms = {dealt(Scope::Ti, tenths)}},
    violent(20030, RateSide::Defend, RateScope::Any),
    violent(20031, RateSide::Defend, RateScope::Magic),
    violent(20032, RateSide::Defend, RateScope::Physic),
    violent(20033, RateSide::Defend, RateScope::Skill0),
    violent(20034, RateSide::Defend, RateScope::Skill1),
    unhit(20035, RateSide::Attack, RateScope::Any),
    unhit(20036, RateSide::Attack, RateScope::Magic),
    unhit(20037, RateSide::Attack, RateScope::Physic),
    unhit(20038, RateSide::Attack, RateScope::Skill0),
    unhit(20039, RateSide::Attack, RateScope::Skill1),
    violent(20040, RateSide::Attack, RateScope::Any),
    violent(20041, RateSide::Attack, RateScope::Magic),
    violent(20042, RateSide::Attack, RateScope::Physic),
    violent(20043, RateSide::Attack, RateScope::Skill0),
    violent(20044, RateSide::Attack, RateScope::Skill1),
    unhit(20045, RateSide::Defend, RateScope::Any),
    unhit(20046, RateSide::Defend, RateScope::Magic),
    unhit(20047, RateSide::Defend, RateScope::Physic),
    unhit(20048, RateSide::Defend, RateScope::Skill0),
    unhit(20049, RateSide::Defend, RateScope::Skill1),
    aims(20050, ETargetType::Condition_MinHpPercent, byLevel(-0.2, 0, 0.2)),
    aims(20051, ETargetType::Condition_MinPhyDefend, byLevel(-0.2, 0, 0.2)),
    aims(20052, ETargetType::Condition_MinMagicDefend, byLevel(-0.2, 0, 0.2)),
    aims(20053, ETargetType::Condition_MaxMp, byLevel(-0.2, 0, 0.2)),
    aims(20054, ETargetType::RandomRow, byLevel(-0.5, -0.2, 0)),
    aims(20055, ETargetType::RandomColumn, byLevel(-0.5, -0.2, 0)),
    aims(20056, ETargetType::Random_1, byLevel(0, 0.2, 0.5)),
    aims(20057, ETargetType::Random_1, byLevel(0, 0.2, 0.5)),
    {.id = 20058, .terms = {skill0SelfTarget(ETargetType::Random_5, byLevel(-0.5, -0.3, 0))}},
    {.id = 20059, .terms = {skill0Mp(byLevel(5, 10, 15))}},
    // A buff of that id for whom the holder strikes first, and one that the holder wards off in the first round.
    {.id = 20601, .terms = {firstDamage(P2)}},
    {.id = 20602, .terms = {firstDefend(P2)}},
};
}  // namespace

// A new row in the table needs no change here, but its id must also stand in the game's data:
// without that createBuff() warns and gives nothing.
BuffRows armsBuffs() { return rows; }
