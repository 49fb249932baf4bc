// Which rows belong to which ids. A file in units/ defines `UnitRows <file>Units()`, a file in buffs/
// `BuffRows <file>Buffs()`; the build lists them.
#include <algorithm>

#include "engine/guard.h"
#include "gamecore/combat/buff.h"
#include "gamecore/combat/skill_kit.h"

#define COMBAT_FILE(name) UnitRows name##Units();
#include "gamecore/combat/units.inc"
#undef COMBAT_FILE
#define COMBAT_FILE(name) BuffRows name##Buffs();
#include "gamecore/combat/buffs.inc"
#undef COMBAT_FILE

namespace {
using Units = std::map<int, const Unit*>;

// Two at one place would come in an order that nobody has chosen.
void reportEqualPlaces(const Units& units) {
  std::map<int, std::pair<const DamageChange*, std::string>> known;
  const auto add = [&known](const DamageChange& change, const std::string& whose) {
    const auto& [first, owner] = known.try_emplace(change.place, &change, whose).first->second;
    if (change.place != 0 && first != &change)
      reportFault(whose + " changes damage at place " + numText(change.place) + ", as " + owner + " does");
  };
  for (const DamageChange& change : changesOfStates()) add(change, "a state");
  for (const auto& [id, unit] : units)
    for (size_t index = 0; index < unit->skills.size(); ++index)
      if (const Hook* const hook = unit->skills[index].hook)
        for (const DamageChange* const change : {&hook->deals, &hook->takes})
          add(*change, "skill " + numText(id * 10 + int(index)));
}

Units readUnits() {
  Units units;
  for (UnitRows rows : {
#define COMBAT_FILE(name) name##Units(),
#include "gamecore/combat/units.inc"
#undef COMBAT_FILE
       })
    for (const Unit& unit : rows) units.emplace(unit.id, &unit);
  reportEqualPlaces(units);
  return units;
}

const Units& allUnits() {
  static const Units units = readUnits();
  return units;
}

std::unordered_map<int, const BuffDef*> readBuffs() {
  std::unordered_map<int, const BuffDef*> buffs;
  for (BuffRows rows : {
#define COMBAT_FILE(name) name##Buffs(),
#include "gamecore/combat/buffs.inc"
#undef COMBAT_FILE
       })
    for (const BuffDef& row : rows) buffs.emplace(row.id, &row);
  return buffs;
}

constexpr int FIRST_COSTUME = 10000;  // its hero's id and one more digit

// A costume without a file fights as its hero does.
const Unit* unitOrHero(int id) {
  auto found = allUnits().find(id);
  if (found == allUnits().end() && id >= FIRST_COSTUME) found = allUnits().find(id / 10);
  return found == allUnits().end() ? nullptr : found->second;
}

// For units that have no file: a strike, a heavier one on full energy, a third one between them.
constexpr SkillDef plain[] = {{.aim = front, .act = melee<8_f>},
                              {.aim = front, .act = [](Cast& c) { c.opening().melee(45_f).undim().finish(); }},
                              {.aim = front, .act = melee<16_f>},
                              {},
                              {},
                              {}};
}  // namespace

const SkillDef* findSkillDef(int skillId) {
  if (skillId <= 0) return nullptr;
  const Unit* const unit = unitOrHero(skillId / 10);
  const std::span<const SkillDef> skills = unit ? unit->skills : plain;
  const auto index = static_cast<size_t>(skillId % 10);
  return index < skills.size() ? &skills[index] : nullptr;
}

const Unit& unitOf(int id) {
  static constexpr Unit none{};
  const auto found = allUnits().find(id);
  return found == allUnits().end() ? none : *found->second;
}
const Pips& pipsOf(int avatarId) {
  const Unit* const unit = unitOrHero(avatarId);
  return unit ? unit->pips : unitOf(0).pips;
}
int getBeattackOffset(int avatarId, int skillSeqIndex) {
  return skillSeqIndex >= 0 && skillSeqIndex < 5 ? unitOf(avatarId).distances[static_cast<size_t>(skillSeqIndex)] : 0;
}

std::vector<int> unitsWithSkills() {
  std::vector<int> ids;
  for (const auto& [id, unit] : allUnits()) ids.push_back(id);
  return ids;
}

const BuffDef* findBuffDef(int buffId) {
  static const auto buffs = readBuffs();
  const auto found = buffs.find(buffId);
  return found == buffs.end() ? nullptr : found->second;
}
