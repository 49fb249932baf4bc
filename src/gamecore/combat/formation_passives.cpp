// What formations do to every hero who enters: shares of his own attributes, and a few other things.
#include "gamecore/combat/formation.h"
#include "gamecore/combat/hero.h"

namespace {
// These share the field `what` with the attribute numbers of EAttrType, so they start at 20 to
// keep apart. An attribute numbered 20 to 31 would be taken for one of them in apply.
enum Other {
  MaxHp = 20,
  RoundHp,
  Favoured,
  Guarded,
  PhysicDealt,
  MagicDealt,
  PhysicTaken,
  MagicTaken,
  PhysicViolent,
  MagicViolent,
  PhysicUnhit,
  MagicUnhit
};

// What `share` means depends on `what`: mostly a fraction such as .1, but a country number for
// Favoured and Guarded, and plain points for the Violent and Unhit rates. A `what` of 0 marks an
// unused slot.
struct Change {
  int what = 0;
  double share = 0;
};
// Friends and enemies are seen from the legend's side. Both arrays need the same length, or the
// choice between them in execPassive would no longer give an array to loop over.
struct Passive {
  int formation, index;
  Change friends[2], enemies[2];
};

using A = EAttrType;
// Losses are written as negative shares. Row {1, 4} gives friends 15 percent more Tough and takes
// a tenth of the enemies' PhysicAttack. Each formation has rows for the indices 2 to 9; another
// index matches nothing and changes nothing.
constexpr Passive passives[] = {{1, 2, {{A::PhysicAttack, .1}, {A::Violent, .15}}, {}},
                                {1, 3, {{A::PhysicDefend, .1}, {A::Block, .15}}, {}},
                                {1, 4, {{A::Tough, .15}}, {{A::PhysicAttack, -.1}}},
                                {1, 5, {{A::Violent, .15}}, {{A::PhysicDefend, -.1}}},
                                {1, 6, {{A::Hit, .15}}, {{MaxHp, -.1}}},
                                {1, 7, {{A::PierceDamage, .15}}, {{RoundHp, -.05}}},
                                {1, 8, {{Favoured, ECountryType::Qun}}, {}},
                                {1, 9, {{Guarded, ECountryType::Qun}}, {}},
                                {2, 2, {{A::PhysicDefend, .1}, {A::Tough, .15}}, {}},
                                {2, 3, {{A::Dodge, .15}}, {{A::PhysicAttack, -.1}}},
                                {2, 4, {{A::Hit, .15}}, {{A::PhysicDefend, -.1}}},
                                {2, 5, {{A::PhysicAttack, .1}, {A::PierceDamage, .15}}, {}},
                                {2, 6, {{MaxHp, .1}, {A::Dodge, .15}}, {}},
                                {2, 7, {{RoundHp, .05}, {A::Block, .15}}, {}},
                                {2, 8, {{Favoured, ECountryType::Wu}}, {}},
                                {2, 9, {{Guarded, ECountryType::Wu}}, {}},
                                {3, 2, {{A::PierceDamage, .15}}, {{A::MagicDefend, -.1}}},
                                {3, 3, {{A::Hit, .15}}, {{A::PhysicDefend, -.1}}},
                                {3, 4, {}, {{MaxHp, -.1}, {A::Block, -.15}}},
                                {3, 5, {{A::MagicAttack, .1}}, {{A::Dodge, -.15}}},
                                {3, 6, {{A::PhysicAttack, .1}, {A::Violent, .15}}, {}},
                                {3, 7, {}, {{RoundHp, -.05}, {A::Tough, -.15}}},
                                {3, 8, {{Favoured, ECountryType::Wei}}, {}},
                                {3, 9, {{Guarded, ECountryType::Wei}}, {}},
                                {4, 2, {{A::MagicAttack, .1}, {A::Hit, .15}}, {}},
                                {4, 3, {{A::Block, .15}}, {{A::MagicAttack, -.1}}},
                                {4, 4, {{A::MagicDefend, .1}, {A::Tough, .15}}, {}},
                                {4, 5, {{A::Hit, .15}}, {{A::MagicDefend, -.1}}},
                                {4, 6, {{A::PierceDamage, .15}}, {{MaxHp, -.1}}},
                                {4, 7, {{A::Violent, .15}}, {{RoundHp, -.05}}},
                                {4, 8, {{Favoured, ECountryType::Shu}}, {}},
                                {4, 9, {{Guarded, ECountryType::Shu}}, {}},
                                {5, 2, {{A::MagicAttack, .1}, {A::Hit, .15}}, {}},
                                {5, 3, {{A::Block, .15}}, {{A::MagicAttack, -.1}}},
                                {5, 4, {{A::MagicDefend, .1}}, {{A::Tough, -.15}}},
                                {5, 5, {}, {{A::MagicDefend, -.1}, {A::Hit, -.15}}},
                                {5, 6, {{MaxHp, .1}, {A::PierceDamage, .15}}, {}},
                                {5, 7, {{RoundHp, .05}, {A::Tough, .15}}, {}},
                                {5, 8, {{MagicDealt, .1}, {MagicViolent, 100}}, {}},
                                {5, 9, {{MagicTaken, .2}, {MagicUnhit, 100}}, {}},
                                {6, 2, {{A::PhysicAttack, .1}, {A::Violent, .15}}, {}},
                                {6, 3, {{A::PhysicDefend, .1}, {A::Block, .15}}, {}},
                                {6, 4, {}, {{A::PhysicAttack, -.1}, {A::Tough, -.15}}},
                                {6, 5, {}, {{A::PhysicDefend, -.1}, {A::Violent, -.15}}},
                                {6, 6, {}, {{MaxHp, -.1}, {A::Block, -.15}}},
                                {6, 7, {{A::Violent, .15}}, {{RoundHp, -.05}}},
                                {6, 8, {{PhysicDealt, .1}, {PhysicViolent, 100}}, {}},
                                {6, 9, {{PhysicTaken, .2}, {PhysicUnhit, 100}}, {}}};

void apply(const Change& change, mxHero& hero) {
  const double x = change.share;
  // It returns a reference, so that += below writes into the hero's own table.
  const auto rate = [&hero](RateSide side, RateKind kind, RateScope scope) -> double& {
    return hero.rates[side][kind][scope];
  };
  switch (change.what) {
    case 0:
      break;
    // A tenth of what it has now, or of what it came with.
    case MaxHp:
      // A gain is scaled to the present maximum: with 1500 max HP now and 1000 at the base, a
      // share of .1 is passed on as .15. The result therefore depends on what has raised maxHp
      // before. A loss is passed on unscaled, with its sign turned, and big bosses are spared it.
      if (x > 0)
        hero.addBuffMaxHp(x * hero.maxHp / hero.baseMaxHp, false);
      else if (!hero.isBigBoss())
        hero.reduceBuffMaxHp(-x);
      break;
    case RoundHp:
      // Big bosses are spared the loss here as well, but not the gain. Shares from several
      // passives add up.
      if (x > 0 || !hero.isBigBoss()) hero.formationRoundHpPoint += x;
      break;
    case Favoured:
      // The share carries a country number counted from 1, while the bits count from 0: country 1
      // sets bit 0. A 0 would wrap round to a huge index.
      hero.formation8.set(static_cast<size_t>(x) - 1);
      break;
    case Guarded:
      hero.formation9.set(static_cast<size_t>(x) - 1);
      break;
    case PhysicDealt:
      // `dealt` is a share on top of the damage, 0 meaning no change, so it can be added to
      // directly. `taken` is read as a factor around 1 in calcExtraDamage, and changes to it go
      // through addTaken.
      hero.dealt[Scope::Physic] += x;
      break;
    case MagicDealt:
      hero.dealt[Scope::Magic] += x;
      break;
    case PhysicTaken:
      hero.addTaken(Scope::Physic, x);
      break;
    case MagicTaken:
      hero.addTaken(Scope::Magic, x);
      break;
    case PhysicViolent:
      // The table gives 100 here, added as it is and not as a share of anything.
      rate(RateSide::Attack, RateKind::Violent, RateScope::Physic) += x;
      break;
    case MagicViolent:
      rate(RateSide::Attack, RateKind::Violent, RateScope::Magic) += x;
      break;
    case PhysicUnhit:
      rate(RateSide::Defend, RateKind::Unhit, RateScope::Physic) += x;
      break;
    case MagicUnhit:
      rate(RateSide::Defend, RateKind::Unhit, RateScope::Magic) += x;
      break;
    default:
      // Any other number is an attribute. The share is of the base value, not the present one, so
      // several changes neither compound nor depend on their order: with a base of 400, -.1 takes
      // 40 each time.
      hero.addAttr(change.what, x * hero.baseAttr(change.what));
      break;
  }
}
}  // namespace

// Goes through the whole table and applies the friends' or the enemies' half of the matching row.
// The changes add to the hero and nothing here takes them back, so a second call for the same hero
// and index counts double.
void Formation::execPassive(mxCombatLegend& legend, int index, mxHero& hero) const {
  for (const Passive& passive : passives)
    if (passive.formation == id && passive.index == index)
      for (const Change& change : hero.forceType == legend.forceType ? passive.friends : passive.enemies)
        apply(change, hero);
}
