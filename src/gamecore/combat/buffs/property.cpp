// More or less damage, dealt and taken, more HP, and critical hits. The sign of what they are given with decides
// whether they help or hinder, and not the number of the row.
#include "gamecore/combat/buff_kit.h"

namespace {
constexpr BuffDef property(int id, std::array<Term, 6> terms) {
  return {.id = id, .nature = Nature::BySign, .terms = terms};
}

constexpr std::array<Term, 6> physicDamage{dealt(Scope::Physic, P1), dealtAbs(Physic, P2)},
    magicDamage{dealt(Scope::Magic, P1), dealtAbs(Magic, P2)},
    damage{dealt(P1), dealtAbs(Physic, P2), dealtAbs(Magic, P2)},
    physicDefend{taken(Scope::Physic, P1), takenAbs(Physic, P2)},
    magicDefend{taken(Scope::Magic, P1), takenAbs(Magic, P2)},
    defend{taken(P1), takenAbs(Physic, P2), takenAbs(Magic, P2)}, hp{maxHp(P1)};

constexpr BuffDef rows[] = {
    property(PhysicDamageUp, physicDamage),
    property(PhysicDamageDown, physicDamage),
    property(MagicDamageUp, magicDamage),
    property(MagicDamageDown, magicDamage),
    property(PhysicMagicDamageUp, damage),
    property(PhysicMagicDamageDown, damage),
    property(PhysicDefendUp, physicDefend),
    property(PhysicDefendDown, physicDefend),
    property(MagicDefendUp, magicDefend),
    property(MagicDefendDown, magicDefend),
    property(PhysicMagicDefendUp, defend),
    property(PhysicMagicDefendDown, defend),
    property(MaxHpUp, hp),
    property(MaxHpDown, hp),
    property(ViolentDamage, {violentPercent(P1), violentAbs(P2)}),
    property(ViolentRate, {rate(RateSide::Attack, RateKind::Violent, RateScope::Any, P1)}),
    // The same for battles between players, side by side with the others.
    property(7001, hp),
    property(7002, physicDamage),
    property(7003, physicDefend),
    property(7004, magicDamage),
    property(7005, magicDefend),
};
}  // namespace

BuffRows propertyBuffs() { return rows; }
