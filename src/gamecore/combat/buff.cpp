// What a buff does to its holder as it begins, and takes back as it ends.
#include "gamecore/combat/buff.h"

#include "gamecore/combat/battle.h"
#include "gamecore/combat/hook.h"

namespace {
// Works out a term's number from the state of this moment. Buff::begin calls it once per term and
// keeps the answer for the end.
double amountOf(const Amount& amount, const Buff& buff) {
  switch (amount.kind) {
    case Amount::Constant:
      return amount.a;
    case Amount::Param1:
      return amount.a * buff.param1;
    case Amount::Param2:
      return amount.a * buff.param2;
    case Amount::ByLevel:
      // A level other than 1, 2 or 3 gives 0, so the term then changes nothing by its amount.
      return buff.param1 == 1 ? amount.a : buff.param1 == 2 ? amount.b : buff.param1 == 3 ? amount.c : 0;
    case Amount::OwnCountry:
      return amount.a * buff.battle.getLiveCountryCount(buff.hero.forceType, buff.hero.record.country);
  }
  return 0;
}

// What a term changes, by `n` when it begins and by the same when it ends.
void change(const Term& term, Buff& buff, double n, bool begins) {
  mxHero& hero = buff.hero;
  const double signedN = begins ? n : -n;
  // `term.what` means something else for each kind; only Dealt and Taken use it as a scope.
  const auto scope = static_cast<Scope>(term.what);
  switch (term.kind) {
    case Term::Nothing:
      break;
    case Term::Mark:
      hero.mark(static_cast<EBuff>(term.what), begins);
      break;
    case Term::Layers:
      // Layers are set, not added: the end clears them to 0 whatever their number is by then.
      hero.setLayers(static_cast<EBuff>(term.what), begins ? static_cast<int>(n) : 0);
      break;
    case Term::Dealt:
      hero.dealt[scope] += signedN;
      break;
    case Term::DealtBoth:
      for (Scope kind : {Scope::Physic, Scope::Magic}) hero.dealt[kind] += signedN;
      break;
    case Term::DealtAbs:
      hero.dealtAbs[term.what] += signedN;
      break;
    case Term::Taken:
      // Goes through a pair of methods instead of a signed sum, so the end has to pass the very
      // number that was added.
      if (begins)
        hero.addTaken(scope, n);
      else
        hero.removeTaken(scope, n);
      break;
    case Term::TakenBoth:
      for (Scope kind : {Scope::Physic, Scope::Magic})
        if (begins)
          hero.addTaken(kind, n);
        else
          hero.removeTaken(kind, n);
      break;
    case Term::TakenAbs:
      hero.takenAbs[term.what] += signedN;
      break;
    case Term::Rate:
      // `what` packs two choices into one number: the half is the side, the remainder the kind. So
      // 3 means side 1 and kind 1, and 2 means side 1 and kind 0. `more` holds the scope.
      hero.rates[static_cast<RateSide>(term.what / 2)][static_cast<RateKind>(term.what % 2)]
                [static_cast<RateScope>(term.more)] += signedN;
      break;
    case Term::ViolentPercent:
      hero.violentPercent += signedN;
      break;
    case Term::ViolentAbs:
      hero.violentAbs += signedN;
      break;
    case Term::MaxHp:
      if (begins)
        hero.addBuffMaxHp(n);
      else
        hero.reduceBuffMaxHp(n);
      break;
    case Term::CureExtra:
      hero.cureExtraPercent += signedN;
      break;
    case Term::CureMp:
      hero.cureExtraMp += signedN;
      break;
    case Term::KillMp:
      hero.killExtraMp += signedN;
      break;
    case Term::FillPool:
      // The pool is set to the amount, and the end empties it however much is left.
      hero.setPool(static_cast<Pool>(term.what), begins ? n : 0);
      break;
    case Term::Skill0Target:
      // The target type is overwritten and goes back to -1, which stands for none set, while the
      // ratio is a sum that several buffs can share.
      hero.skill0TargetType = begins ? term.what : -1;
      hero.skill0DamageRatio += signedN;
      break;
    case Term::Skill0SelfTarget:
      hero.skill0TargetSelfType = begins ? term.what : -1;
      hero.skill0SelfDamageRatio += signedN;
      break;
    case Term::Skill0Mp:
      hero.skill0AddMp += signedN;
      break;
    case Term::FirstDamage:
      hero.firstDamageBuff = roundToInt(n);
      break;
    case Term::FirstDefend:
      hero.firstDefendBuff = roundToInt(n);
      break;
    case Term::DeathSave:
      hero.firstDeathSaves[term.what] = begins;
      break;
    case Term::GainMp:
      hero.addMp(n);
      break;
    case Term::Show:
      buff.battle.view.bubble(hero, static_cast<ECombatBubble>(term.what), 0);
      break;
  }
}

// What floats over a hero when one of these begins.
ECombatBubble bubbleOf(int buffId) {
  static constexpr struct {
    int buff;
    ECombatBubble bubble;
  } bubbles[] = {{EBuff::PhysicDamageUp, ECombatBubble::PhysicDamageUp},
                 {EBuff::MagicDamageUp, ECombatBubble::MagicDamageUp},
                 {EBuff::PhysicMagicDamageUp, ECombatBubble::PhysicMagicDamageUp},
                 {EBuff::PhysicDefendUp, ECombatBubble::PhysicDefendUp},
                 {EBuff::MagicDefendUp, ECombatBubble::MagicDefendUp},
                 {EBuff::PhysicMagicDefendUp, ECombatBubble::PhysicMagicDefendUp},
                 {EBuff::MaxHpUp, ECombatBubble::MaxHpUp},
                 {EBuff::PhysicDamageDown, ECombatBubble::PhysicDamageDown},
                 {EBuff::MagicDamageDown, ECombatBubble::MagicDamageDown},
                 {EBuff::PhysicMagicDamageDown, ECombatBubble::PhysicMagicDamageDown},
                 {EBuff::PhysicDefendDown, ECombatBubble::PhysicDefendDown},
                 {EBuff::MagicDefendDown, ECombatBubble::MagicDefendDown},
                 {EBuff::PhysicMagicDefendDown, ECombatBubble::PhysicMagicDefendDown},
                 {EBuff::MaxHpDown, ECombatBubble::MaxHpDown},
                 {EBuff::ViolentRate, ECombatBubble::ViolentUp},
                 {EBuff::XushengGuard, ECombatBubble::PhysicMagicDefendUp}};
  for (const auto& row : bubbles)
    if (row.buff == buffId) return row.bubble;
  // Unknown is 0, which Buff::begin reads as nothing to show.
  return ECombatBubble::Unknown;
}

}  // namespace

// Tells the view first, then asks the condition, then applies the terms in the order of the row.
// The row's own `begin` and the hooks come last, so they find the hero already changed.
void Buff::begin() {
  // A debuff shows no bubble on a holder that is immune to debuffs.
  if (const ECombatBubble bubble = bubbleOf(def.id); bubble && !(isDebuff() && hero.is(EBuff::ImmuneDebuff)))
    battle.view.bubble(hero, bubble, 0);
  battle.view.buff(hero, *this, true);
  // The answer is kept in `acts`, because `end` must not take back terms that were never applied.
  acts = !def.when || def.when(*this);
  if (!acts) return;
  for (size_t i = 0; i < def.terms.size(); ++i) {
    // Kept because the source may change meanwhile. With a factor of 5 and three living heroes of
    // the country, 15 is added; if one falls, working it out again would take back only 10 and
    // leave 5 behind.
    applied[i] = amountOf(def.terms[i].amount, *this);
    change(def.terms[i], *this, applied[i], true);
  }
  if (def.begin) def.begin(*this);
  tell(hero, &Hook::buff, *this, true);
}

void Buff::end() {
  // Told even for a buff that did not act, so that the view sees an end for the start it was told
  // of.
  battle.view.buff(hero, *this, false);
  if (!acts) return;
  for (size_t i = 0; i < def.terms.size(); ++i) {
    const Term& term = def.terms[i];
    // GainMp and Show happen once and pay no heed to `begins`: run again here, they would give the
    // MP or show the bubble a second time. Terms marked `keep` stay on the hero on purpose.
    if (!term.keep && term.kind != Term::Show && term.kind != Term::GainMp) change(term, *this, applied[i], false);
  }
  // For a hero that has left, the terms are still taken back, but neither the row's `end` nor the
  // hooks run.
  if (hero.isGone) return;
  if (def.end) def.end(*this);
  tell(hero, &Hook::buff, *this, false);
}

// Tells whether something other than the count of turns ends the buff; isAllEnd adds the turns.
bool Buff::isEnd() const {
  if (battle.isFinished()) return true;
  // Pool::Count means that the buff hangs on no pool. One that does ends with its holder's death
  // whatever `removeWhenDied` says, or as soon as the pool is spent.
  if (def.pool != Pool::Count) return hero.isDie() || hero.pools[def.pool].left <= 0;
  return removeWhenDied && hero.isDie();
}
