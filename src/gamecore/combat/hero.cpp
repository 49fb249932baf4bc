/*
 * Builds a fighter out of its battle record. The constructor settles avatar, place, attributes, HP
 * and MP; loadSkill is a second step that turns the skill entries into Skill objects, each tied to
 * the finished hero. Attributes live in three arrays: the values as read, the amounts added since,
 * and the result that attr() returns. HP runs apart from them, since the kind of battle can scale
 * it.
 */
#include "gamecore/combat/hero.h"

#include "engine/lists.h"
#include "engine/log.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/skill.h"

namespace {
constexpr double ATTR_LIMIT = 1e12;  // what a record may claim

bool isBossOfLegion(int combatType, bool isBoss) { return isBoss && combatType == COMBAT_TYPE_LEGIONBOSS; }
bool isBossOfWorld(int combatType, ForceType side) {
  return side == ForceType::Right && combatType == COMBAT_TYPE_WORLDBOSS;
}
}  // namespace

int HeroEnergyCaopi::count() const {
  return static_cast<int>(std::ranges::count_if(slots, [](EQiziType stone) { return stone != EQiziType::None; }));
}
void HeroEnergyCaopi::add(EQiziType stone) {
  // This counts on filled slots having no gaps: the number of stones is then the next free index,
  // and after two stones the third goes to slots[2].
  if (const int used = count(); used < 5) slots[static_cast<size_t>(used)] = stone;
}
int DamageStore::percent() const {
  return max > 0 ? static_cast<int>(std::min(std::ceil(value * 100 / max), 100.0)) : 0;
}

mxHero::mxHero(Battle& battle, ForceType side, const BattleHeroDetail& detail, double factor)
    : battle(battle),
      forceType(side),
      detail(detail),
      attrFactor(factor > 0 ? factor : 1),
      record(*BattleTables::find(battle.tables.heroes, detail.TemplateId)),
      unit(unitOf(detail.TemplateId)) {
  avatarId_ = detail.AvatarId > 0 ? detail.AvatarId : record.avatarId > 0 ? record.avatarId : detail.TemplateId;
  position = fixPosition = getCombatHeroPos(side, slot());
  isHaveDamageStat = !unit.serves;
  canExecQte = unit.opensRing;
  energy.maxCount = pipsOf(avatarId_).most;
  // These are factors, so 1 is neutral; the shares in `dealt` start at 0.
  taken.fill(1);
  if (battle.combatType() == COMBAT_TYPE_LOCALTEST)
    readNpcAttributes();
  else
    readAttributes();
}
mxHero::~mxHero() = default;

double mxHero::armsSuppress() const { return detail.Arms ? battle.tables.suppressOf(detail.Arms->Level) : 0; }
bool mxHero::isBigBoss() const {
  return hasBossState() &&
         (battle.combatType() == COMBAT_TYPE_LEGIONBOSS || battle.combatType() == COMBAT_TYPE_WORLDBOSS);
}
bool mxHero::isLegionBoss() const { return isBossOfLegion(battle.combatType(), hasBossState()); }
bool mxHero::isWorldBoss() const { return isBossOfWorld(battle.combatType(), forceType); }

// ---- Attributes ----

// Attributes that the record does not name are 0; a hero has at least 1 HP.
void mxHero::readAttributes() {
  for (const BattleTriple& entry : detail.AttrList) {
    // Type becomes an index below, so entries out of range are dropped. Of two entries with the
    // same type the later one wins.
    if (entry.Type < EAttrType::MinNum || entry.Type > EAttrType::MaxNum) continue;
    const double value = std::clamp(entry.B / attrFactor, 0.0, ATTR_LIMIT);
    // A tells how B is rounded: 10.2 becomes 10 when fixed and 11 otherwise.
    attrs_[static_cast<size_t>(entry.Type)] =
        roundToInt(entry.A) == EAttrAdditionType::Fixed ? std::floor(value + 0.5) : std::ceil(value);
  }
  curMp = std::clamp(detail.MagicPct.value_or(battle.isPvP() ? 20 : forceType == ForceType::Left ? 50 : 0), 0., maxMp);
  // Only curHp and maxHp get the scaled figure; attr(EAttrType::HP) keeps the unscaled one.
  curHp = hpInBattle(std::max(attr(EAttrType::HP), 1.0), battle.combatType(), forceType, hasBossState());
  maxHp = baseMaxHp = curHp;
  // The share is rounded up to at least 1, so nobody enters dead: 0.1% of 250 gives 1.
  if (detail.HPPct) curHp = std::max(std::ceil(maxHp * std::min(*detail.HPPct, 100.) / 100), 1.);
  baseAttrs_ = attrs_;
}

// The first rule that fits decides, so PvP doubles a boss like anyone else. An ordinary 1000 HP
// become 2000 in PvP; elsewhere a trial boss gets 3000, and a boss in force, idle or trial battles
// 2000.
double hpInBattle(double hp, int combatType, ForceType side, bool isBoss) {
  if (isBossOfLegion(combatType, isBoss) || isBossOfWorld(combatType, side)) return BOSS_HP;
  if (isPvPCombatType(combatType)) return 2 * hp;
  if (!isBoss) return hp;
  if (isCombatTypeTrialBoss(combatType)) return 3 * hp;
  const bool isDoubled =
      combatType == COMBAT_TYPE_FORCE || combatType == COMBAT_TYPE_IDLE || isCombatTypeTrial(combatType);
  return isDoubled ? 2 * hp : hp;
}

// Battles built on the device: the rows of soldiers of that level and type.
void mxHero::readNpcAttributes() {
  // The order is that of the values in a row: values[0] is STR, values[3] is HP. A row may be
  // shorter, and what it lacks stays 0.
  static constexpr int columns[] = {EAttrType::STR,          EAttrType::INT,          EAttrType::VIT,
                                    EAttrType::HP,           EAttrType::PhysicAttack, EAttrType::PhysicDefend,
                                    EAttrType::MagicAttack,  EAttrType::MagicDefend,  EAttrType::Violent,
                                    EAttrType::Tough,        EAttrType::Hit,          EAttrType::Dodge,
                                    EAttrType::PierceDamage, EAttrType::Block,        EAttrType::Speed};
  const auto& rows = battle.tables.npcAttrs;
  // Without a matching row the attributes stay 0 and the hero gets 1 HP.
  const auto row =
      findIf(rows, [this](const auto& r) { return r.heroType == record.heroType && r.level == detail.Level; });
  if (row)
    for (size_t i = 0; i < std::min(std::size(columns), row->values.size()); ++i)
      attrs_[static_cast<size_t>(columns[i])] = std::clamp(row->values[i], 0.0, ATTR_LIMIT);
  maxHp = baseMaxHp = curHp = std::max(attr(EAttrType::HP), 1.0);
  baseAttrs_ = attrs_;
}

void mxHero::addAttr(int type, double n) {
  double& added = addedAttrs_[static_cast<size_t>(type)];
  added += n;
  if (type == EAttrType::Block) added = std::max(added, 0.0);
  updateFightProperty();
}

// Only the result is cut at 0: a base attack of 50 with -80 added reads 0, and giving 80 back
// makes it 50 again.
void mxHero::updateFightProperty() {
  for (size_t i = EAttrType::PhysicAttack; i <= EAttrType::Block; ++i)
    attrs_[i] = std::max(0.0, baseAttrs_[i] + addedAttrs_[i]);
}

// ---- Skills ----

void mxHero::loadSkill() {
  const auto levelOf = [this](int skillId) {
    const auto found = findIn(detail.SkillList, skillId, &BattleSkill::SkillId);
    const bool local = battle.combatType() == COMBAT_TYPE_LOCALTEST;
    return !found ? 0 : local ? level() : found->Level;
  };
  // The record counts skills from 0 and the list from 1, so index 1 looks for Index 2.
  const auto idOf = [this](int index) {
    const auto found = findIn(detail.SkillList, index + 1, &BattleSkill::Index);
    return found ? found->SkillId : 0;
  };
  for (int index : record.skillSequence)
    if (levelOf(idOf(index)) > 0) mySkillSequence_.push_back(idOf(index));
  constexpr size_t most = 12;
  for (const BattleSkill& entry : detail.SkillList) {
    // The first 12 usable ids are taken; a repeated id is skipped.
    if (entry.Level <= 0 || skillList.size() == most ||
        std::ranges::any_of(skillList, [&](const auto& skill) { return skill->skillId == entry.SkillId; }))
      continue;
    const SkillDef* def = findSkillDef(entry.SkillId);
    if (def)
      learn(std::make_unique<Skill>(*this, *def, entry.SkillId, levelOf(entry.SkillId)));
    else if (entry.SkillId > 0)
      warnOnce("invalid skillId = " + numText(entry.SkillId));
  }
  // A second pass, so that an init finds all skills of the list already learned. bigSkill is set
  // when the loop gets to it and may still be null for an init that runs earlier.
  for (const auto& skill : skillList) {
    if (skill->skillId == idOf(1)) bigSkill = skill.get();
    energy.visible |= skill->def.showsEnergy;
    if (skill->def.init) skill->def.init(*skill);
  }
}

Skill* mxHero::skill(int index) const {
  for (const auto& skill : skillList)
    if (skill->index == index) return skill.get();
  return nullptr;
}

// A strange record can give it the same skill under two numbers: the rules ask only one of them.
Skill& mxHero::learn(std::unique_ptr<Skill> skill) {
  const Hook* const hook = skill->def.hook;
  // The raw pointer stays valid when skillList grows, since the Skill itself does not move. It has
  // to be taken before the move below empties `skill`.
  if (hook && !findIn(hooked, hook, [](const Skill* known) { return known->def.hook; })) hooked.push_back(skill.get());
  return *skillList.emplace_back(std::move(skill));
}
