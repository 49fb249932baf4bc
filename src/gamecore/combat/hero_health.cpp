// A hero's HP, MP, shields, marks and modifiers.
#include "gamecore/combat/battle.h"
#include "gamecore/combat/hook.h"
#include "gamecore/combat/skill.h"

namespace {
// Rounded up, so 1 of 1000 HP still shows as 1.
int percentOf(double value, double whole) {
  return whole > 0 ? static_cast<int>(std::clamp(std::ceil(value * 100 / whole), 0.0, 100.0)) : 0;
}
// Values from records can be absurd, and what is made of them no number at all.
double sane(double value) { return std::isnan(value) ? 0 : std::clamp(value, -1e15, 1e15); }
}  // namespace

int mxHero::getHpPercent() const { return percentOf(curHp, maxHp); }
int mxHero::getMpPercent() const { return percentOf(curMp, maxMp); }

// All pools count as one: 100 of 300 and 50 of 100 make 150 of 400, shown as 38.
int mxHero::getMsPercent() const {
  double total = 0, left = 0;
  for (const ShieldPool& pool : pools) {
    total += pool.total;
    left += pool.left;
  }
  return total > 1 ? percentOf(left, total) : 0;
}

int mxHero::getZcPercent() const { return bar ? bar->percent() : 0; }

// Damage comes in as a negative value from which the shields' part is already gone; that part is
// `absorbed`. For -70 with 30 absorbed, curHp loses 70, while statistics, hook, view and the
// returned change count 100.
double mxHero::addHp(mxHero* by, double value, bool violent, Floating floating, double absorbed) {
  value = sane(value);
  absorbed = sane(absorbed);
  if (value == 0 || isGone) return 0;
  const bool heals = value > 0;
  ECombatBubble kind = ECombatBubble::AddHp;
  if (!heals) {
    const bool weaked = by && battle.tables.isWeaked(by->armsType(), armsType());
    if (by && violent)
      kind = weaked ? ECombatBubble::WeakedViolentDecHp : ECombatBubble::NormalViolentDecHp;
    else
      kind = weaked ? ECombatBubble::WeakedDecHp : ECombatBubble::NormalDecHp;
  }
  if (heals) {
    if (cureExtraPercent > 0) value = sane(value + value * cureExtraPercent);
    // This can precede the checks below, as addMp itself refuses a gain to the fallen and under
    // Canfei.
    if (cureExtraMp > 0) addMp(cureExtraMp);
    if (is(EBuff::Canfei)) {
      battle.view.hpChanged(*this, by, 0, kind, {.delay = 0});
      return 0;
    }
    if (isDie() && (jingxiangL == 2 || jingxiangR == 2)) return 0;
    // Has to come before curHp rises. Leaving Die counts a death that was cut short only while HP
    // is 0, and it resets maxHp, which limits the heal further down.
    if (isDie()) setCurrState(HeroState::Revive);
    value = std::ceil(value);
    if (by && by->is(EBuff::Mowen40007)) {
      battle.view.mowen(*by, EBuff::Mowen40007);
      value = std::ceil(value * 1.2);
    }
    if (by) by->cureStat += value;
  } else {
    if (is(EBuff::ZhangchunhuaDark) || is(EBuff::Yikong)) return 0;
    if (isBigBoss()) value = std::max(value, -0.05 * maxHp);
    // Rounds away from zero: -10.2 costs 11 HP.
    value = std::floor(value);
    const double whole = std::floor(absorbed - value);
    if (by) by->damageStat += whole;
    behitStat += whole;
    // The statistics above keep the hit even when this call takes it over and 0 is returned.
    if (triggerFirstDeathAttack(value)) return 0;
  }

  if (heals || !is(EBuff::ZuociSoul)) {
    curHp = std::clamp(curHp + value, 0.0, maxHp);
    // Written directly, since addMp refuses a fallen hero.
    if (isDie()) curMp = 0;
  }
  if (!heals) tell(*this, &Hook::loses, absorbed - value);
  // A killing hit leaves the mark unused. The percentage is rounded up, so 29.5% still counts as
  // 30 and does not set it off.
  if (!isDie() && is(EBuff::Mowen40012) && getHpPercent() < 30) {
    battle.view.mowen(*this, EBuff::Mowen40012);
    mark(EBuff::Mowen40012, false);
    battle.buffs.give(EBuff::ImmuneAll, this, *this);
  }
  if (!heals) value = std::floor(value - absorbed);
  battle.view.hpChanged(*this, by, value, kind, floating);
  return value;
}

void mxHero::addMp(double n, bool shown) {
  n = sane(n);
  if (isDie() || isGone || n == 0 || is(EBuff::Yikong)) return;
  if (n > 0 && (is(EBuff::Canfei) || is(EBuff::ZuociSoul))) return;
  // Rounds away from zero: 0.2 becomes 1 and -0.2 becomes -1. The view gets this amount even if
  // the bar has less room, as with 10 MP added at 95.
  n = n > 0 ? std::ceil(n) : std::floor(n);
  curMp = std::clamp(curMp + n, 0.0, maxMp);
  battle.view.mpChanged(*this, n, shown);
}

// ---- Maximum HP ----

void mxHero::refreshMaxHp() {
  // Ratios add up on the base and do not compound: 1000 with 0.2 and 0.3 gives 1500. Reductions
  // stop at a tenth of the base.
  maxHp = std::max({1.0, std::floor(baseMaxHp * 0.1), sane(baseMaxHp + baseMaxHp * buffMaxHpAdd_)});
}

void mxHero::addBuffMaxHp(double ratio, bool shown) {
  // This form turns away NaN as well as negative ratios.
  if (!(ratio >= 0)) return;
  const double before = maxHp;
  buffMaxHpAdd_ += ratio;
  refreshMaxHp();
  // The gain goes through the rules of addHp, so extra healing raises it and Canfei refuses it.
  addHp(nullptr, maxHp - before, false, {.count = shown, .delay = 0});
}

// Never kills, and never brings a fallen hero back.
void mxHero::reduceBuffMaxHp(double ratio) {
  if (!(ratio >= 0)) return;
  buffMaxHpAdd_ -= ratio;
  refreshMaxHp();
  // HP that came with a bonus stay as far as they fit: 600 of 1000 raised by 0.2 becomes 800 of
  // 1200, and 800 of 1000 when the bonus goes.
  if (!isDie()) curHp = std::max(1.0, std::min(curHp, maxHp));
}

// ---- Marks with layers ----

int mxHero::layers(EBuff buff) const {
  switch (buff) {
    case EBuff::Guwu:
      return guwu_;
    case EBuff::Baonu:
      return baonu_;
    case EBuff::RendeShield:
      return rende_;
    case EBuff::YunlvShield:
      return yunlv_;
    default:
      return 0;
  }
}

void mxHero::setLayers(EBuff buff, int layers) {
  layers = std::clamp(layers, 0, buff == EBuff::YunlvShield ? 10 : 1'000'000);
  switch (buff) {
    case EBuff::Guwu:
      guwu_ = layers;
      break;
    case EBuff::Baonu:
      baonu_ = layers;
      break;
    case EBuff::RendeShield:
      rende_ = layers;
      break;
    case EBuff::YunlvShield:
      yunlv_ = layers;
      break;
    default:
      break;
  }
}

void mxHero::decBaonuLayer(int n) {
  baonu_ = std::max(baonu_ - n, 0);
  if (baonu_ == 0) battle.buffs.removeHeroBuffById(*this, EBuff::Baonu);
}

// ---- Damage dealt and taken ----

// A factor of 0 could not be taken back.
void mxHero::addTaken(Scope scope, double x) {
  // Reductions multiply: 0.3 and then 0.5 leave a factor of 0.35.
  if (x <= 0.99) taken[scope] *= 1 - x;
}
void mxHero::removeTaken(Scope scope, double x) {
  // The limit has to match addTaken, or a share refused there would be divided out here.
  if (x <= 0.99) taken[scope] /= 1 - x;
}

void mxHero::addDealt(std::initializer_list<Scope> kinds, Terms terms) {
  for (const Scope kind : kinds) {
    dealt[kind] += terms.ratio;
    dealtAbs[kind == Scope::Magic] += terms.abs;
  }
}
void mxHero::addDefend(std::initializer_list<Scope> kinds, Terms terms) {
  for (const Scope kind : kinds) {
    addTaken(kind, terms.ratio);
    takenAbs[kind == Scope::Magic] += terms.abs;
  }
}

// ---- Shields ----

bool mxHero::topUpPool(Pool pool, double value) {
  if (pools[pool].left <= 0) return false;
  pools[pool].total += value;
  pools[pool].left += value;
  return true;
}

void mxHero::clearPools() {
  for (ShieldPool& pool : pools)
    if (&pool != &pools[Pool::Huoyanlongzhao]) pool = {};
}

// Each pool passes on what it cannot take. A physical hit of 100 against 30 in Physic and 50 in
// Value leaves 20; a magical one skips Physic and leaves 50.
double mxHero::useDamageShield(double damage, int attackType) {
  for (size_t i = 0; i < static_cast<size_t>(Pool::Count); ++i) {
    const Pool kind = static_cast<Pool>(i);
    if (kind == Pool::Physic && attackType != EAttackType::Physic) continue;
    if (kind == Pool::Magic && attackType != EAttackType::Magic) continue;
    ShieldPool& pool = pools[kind];
    const double spent = std::min(damage, std::max(pool.left, 0.0));
    pool.left -= spent;
    damage -= spent;
    if (kind == Pool::Sunshangxiang && spent > 0) addHp(this, spent);
  }
  return damage;
}
