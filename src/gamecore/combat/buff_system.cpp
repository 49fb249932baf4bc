/*
 * Keeps the buffs of all heroes of a battle in one list, from the giving to the end. give()
 * settles the size and length from the code's row and the data's row, and createBuff() then ends
 * what is replaced, begins the new buff and lists it. Taking away happens in two steps: remove()
 * flags a buff and undoes it at once, and sweep() erases it when no walk is open. So the callbacks
 * of a buff may give and remove others in the middle of a walk. Turns are counted as the holder's
 * turn begins and checked as it ends.
 */
#include "engine/log.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/skill.h"

// ---- Walks: they see the buffs that were there when they began, each once, and none that has gone since ----

template <class Visit>
void mxBuffSystem::forEach(Visit visit) {
  // Walks nest, because a visit may remove buffs through a walk of its own. Only the outermost
  // brings the counter back to zero and lets sweep() erase.
  ++walks_;
  // The count is taken once, so a buff that a visit adds waits for the next walk. The list is
  // indexed afresh each time because adding may move its storage.
  for (size_t i = 0, count = buffs_.size(); i < count; ++i)
    if (!buffs_[i]->gone) visit(*buffs_[i]);
  --walks_;
  sweep();
}
template <class Visit>
void mxBuffSystem::forEachFromLast(Visit visit) {
  ++walks_;
  // Buffs added meanwhile land behind the index and are not met. The test comes before the
  // decrement, so an empty list ends the loop at once.
  for (size_t i = buffs_.size(); i-- > 0;)
    if (!buffs_[i]->gone) visit(*buffs_[i]);
  --walks_;
  sweep();
}

void mxBuffSystem::sweep() {
  // The order matters: while a walk is open the exchange is not reached, and dirty_ stays set for
  // the walk that ends last.
  if (walks_ > 0 || !std::exchange(dirty_, false)) return;
  std::erase_if(buffs_, [](const auto& buff) { return buff->gone; });
}

void mxBuffSystem::remove(Buff& buff) {
  // The flag is set before end() runs, so whatever end() calls no longer finds this buff. The
  // object stays in memory only while a walk is open, which is why callers remove from inside one.
  buff.gone = dirty_ = true;
  buff.end();
}

// ---- Giving ----

Buff* mxBuffSystem::give(EBuff buff, mxHero* attacker, mxHero& hero, double value, double second) {
  const BuffDef* def = findBuffDef(buff);
  const auto* row = BattleTables::find(battle_.tables.buffs, buff);
  if (!row) warnOnce("buffid is not exist: " + numText(static_cast<int>(buff)));
  if (!def || !row) return nullptr;
  const bool given = value != USUAL;
  // A usual size is reckoned from the giver; without a giver it is 0.
  if (!given && def->usual) value = attacker ? def->usual(*attacker) : 0;
  // A shield that was filled up needs no second buff, so nullptr here does not mean that nothing
  // happened.
  if (def->topsUp != Pool::Count && hero.topUpPool(def->topsUp, value)) return nullptr;
  if (def->restarts && hero.is(buff)) {
    if (Buff* running = getHeroHasBuff(hero, buff)) running->curRound = 0;
    return nullptr;
  }
  double param1 = given || def->usual ? value : row->param1;
  // With a maximum of 5, a hero at 2 layers goes to 3 when no value is named, and one at 5 stays
  // at 5. The layers are read here because createBuff() may end the running buff that carries
  // them.
  if (def->maxLayers) param1 = std::min<double>(hero.layers(buff) + (given ? value : 1), def->maxLayers);
  return createBuff(attacker, hero, buff, param1, second != USUAL ? second : row->param2,
                    def->turns ? def->turns : row->round);
}

Buff* mxBuffSystem::createBuff(mxHero* attacker, mxHero& hero, int buffId, double param1, double param2, int turns) {
  if (!hero.unit.takesBuffs || hero.isGone) return nullptr;
  const auto* row = BattleTables::find(battle_.tables.buffs, buffId);
  if (!row) warnOnce("buffid is not exist: " + numText(buffId));
  if (!row || (row->bossImmune == 1 && hero.isBigBoss())) return nullptr;
  const BuffDef* def = findBuffDef(buffId);
  if (!def) return nullptr;
  // The old buff must end before the new one begins; otherwise its end would undo what the new one
  // has just set.
  removeReplaced(attacker, hero, buffId);

  // Extreme amounts are cut to a thousand million either way. A buff given before the first round
  // counts as started in round 1.
  auto made = std::make_unique<Buff>(Buff{.def = *def,
                                          .record = *row,
                                          .attacker = attacker,
                                          .hero = hero,
                                          .battle = battle_,
                                          .param1 = std::clamp(param1, -1e9, 1e9),
                                          .param2 = std::clamp(param2, -1e9, 1e9),
                                          .startRound = std::max(battle_.round.getCurRound(), 1),
                                          .endRound = turns,
                                          .removeWhenDied = row->removeWhenDied == 1,
                                          .isShield = def->shield});
  Buff& buff = *made;
  ++walks_;  // what it does as it begins may add and remove others
  // The buff is not in the list yet, so a search made while it begins does not find it, and buffs
  // given by it are listed before it.
  buff.begin();
  buffs_.push_back(std::move(made));
  const bool refuses =
      hero.is(EBuff::ImmuneDebuff) || (hero.firstDefendBuff == buffId && battle_.round.getAccumRound() == 1);
  // Refusal comes after the buff has begun, so it goes through remove(), which takes its changes
  // back. The ward of firstDefendBuff holds only while getAccumRound() is 1.
  const bool refused = refuses && buff.isDebuff();
  if (refused) remove(buff);
  --walks_;
  sweep();
  // The list keeps ownership: the pointer is good only until the buff has ended and been swept.
  return refused ? nullptr : &buff;
}

void mxBuffSystem::removeReplaced(const mxHero* attacker, const mxHero& hero, int buffId) {
  // With replaceadd at 1 a new buff ousts every one of its id on the hero. Otherwise it ousts only
  // those of the same giver, so the buffs of two attackers stand side by side.
  forEachFromLast([&](Buff& buff) {
    if (buff.def.id == buffId && hero.isSame(&buff.hero) &&
        (buff.record.replaceadd == 1 || (buff.attacker && buff.attacker->isSame(attacker))))
      remove(buff);
  });
}

// ---- Asking ----

Buff* mxBuffSystem::getHeroHasBuff(const mxHero& hero, int buffId) const {
  for (const auto& buff : buffs_)
    if (!buff->gone && buff->def.id == buffId && hero.isSame(&buff->hero)) return buff.get();
  return nullptr;
}

template <class Test>
bool mxBuffSystem::any(const mxHero& hero, Test test) const {
  // Ended buffs can linger until the next sweep, so gone has to be asked here too.
  return std::ranges::any_of(buffs_,
                             [&](const auto& buff) { return !buff->gone && hero.isSame(&buff->hero) && test(*buff); });
}
bool mxBuffSystem::heroHasDebuff(const mxHero& hero) const {
  return any(hero, [](const Buff& buff) { return buff.isDebuff(); });
}
bool mxBuffSystem::heroHasDebuffThisRound(const mxHero& hero) const {
  return any(hero,
             [this](const Buff& buff) { return buff.isDebuff() && buff.startRound == battle_.round.getCurRound(); });
}
bool mxBuffSystem::heroHasShield(const mxHero& hero) const {
  return any(hero, [](const Buff& buff) { return buff.isShield; });
}

// ---- Taking away ----

void mxBuffSystem::removeHeroBuffById(const mxHero& hero, int buffId) {
  forEachFromLast([&](Buff& buff) {
    if (buff.def.id == buffId && hero.isSame(&buff.hero)) remove(buff);
  });
}
void mxBuffSystem::removeHeroAllBuff(const mxHero& hero) {
  forEachFromLast([&](Buff& buff) {
    if (&buff.hero == &hero) remove(buff);
  });
}

namespace {
bool isClearable(const Buff& buff, const mxHero& hero) {
  // A debuff whose data row does not set canClear to 1 outlasts any cleansing.
  return buff.isDebuff() && buff.record.canClear == 1 && hero.isSame(&buff.hero);
}
}  // namespace

int mxBuffSystem::removeHeroAllDebuff(const mxHero& hero) {
  int count = 0;
  forEachFromLast([&](Buff& buff) {
    if (!isClearable(buff, hero)) return;
    remove(buff);
    ++count;
  });
  return count;
}
void mxBuffSystem::removeHeroOneDebuff(const mxHero& hero) {
  // A walk cannot be broken off, so the flag idles the remaining visits. As the walk starts from
  // the last, the clearable debuff listed latest goes.
  bool done = false;
  forEachFromLast([&](Buff& buff) {
    if (done || !isClearable(buff, hero)) return;
    remove(buff);
    done = true;
  });
}
void mxBuffSystem::resetHeroAllDebuff(const mxHero& hero) {
  forEachFromLast([&](Buff& buff) {
    if (buff.isDebuff() && hero.isSame(&buff.hero)) buff.curRound = 0;
  });
}
void mxBuffSystem::clearHeroShield(mxHero& hero) {
  forEachFromLast([&](Buff& buff) {
    if (!buff.isShield || !hero.isSame(&buff.hero)) return;
    remove(buff);
    battle_.view.bubble(hero, ECombatBubble::ClearShield, 0);
  });
  // Runs even when no shield buff was found, and after the ends of those that were.
  hero.clearPools();
}

// ---- Time ----

void mxBuffSystem::update() {
  forEachFromLast([this](Buff& buff) {
    if (buff.def.frame) buff.def.frame(buff);
    // The frame callback may have removed this very buff; without asking gone again its end would
    // run twice.
    if (!buff.gone && buff.isEnd()) remove(buff);
  });
}
void mxBuffSystem::newRound(int round) {
  forEach([round](Buff& buff) {
    if (buff.def.newRound) buff.def.newRound(buff, round);
  });
}
void mxBuffSystem::roundOver() {
  forEach([](Buff& buff) {
    if (buff.def.roundOver) buff.def.roundOver(buff);
  });
}
void mxBuffSystem::newHeroRoundBegin(const mxHero& hero) {
  forEachFromLast([&hero](Buff& buff) {
    if (!hero.isSame(&buff.hero)) return;
    // Counted before the callback, so turn sees 1 at the holder's first turn. The mirror image in
    // immune.cpp relies on this when it waits for 2.
    ++buff.curRound;
    if (buff.def.turn) buff.def.turn(buff);
  });
}
void mxBuffSystem::newHeroRoundEnd(const mxHero& hero) {
  forEachFromLast([this, &hero](Buff& buff) {
    if (hero.isSame(&buff.hero) && buff.isAllEnd()) remove(buff);
  });
}
