/*
 * Brings the player's slots and an enemy team into one form, so that both sides can be drawn and
 * compared alike. The other functions judge a team, by its troops row by row or by the tags of its
 * heroes.
 */
#include "gamelogic/team/lineup.h"

#include <algorithm>

#include "gamecore/combat/combat_define.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/hero/arms_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/self_role.h"

// The result is in the order of the slots but has no gaps: a place in the list is not a slot, so
// use the slot that each entry carries.
Lineup lineupOf(const FormationSlots& team) {
  Lineup lineup;
  for (int slot = 1; isGridSlot(slot); ++slot) {
    const HeroInfo* const owned = ownHero(team[slot]);
    if (!owned || !mxHeroTable.getRecord(team[slot])) continue;
    const HeroBaseInfo& hero = owned->HeroBaseInfo;
    lineup.push_back(
        {slot, hero.TemplateId, hero.AvatarId, hero.Level, hero.QualityLevel, hero.Arms.Type, hero.Arms.Level});
  }
  return lineup;
}

Lineup lineupOf(const EnemyTeam& team) {
  Lineup lineup;
  for (const EnemyHero& hero : team.HeroList) {
    if (!isGridSlot(hero.Index) || !mxHeroTable.getRecord(hero.TemplateId)) continue;
    lineup.push_back({hero.Index, hero.TemplateId, hero.AvatarId, hero.Level, hero.QualityLevel, hero.Arms.Type,
                      hero.Arms.Level, hero.State == EBattleHeroState::Boss});
  }
  return lineup;
}

// The other's troops go first in isWeaked(), so swapping the arguments would ask the opposite
// question. With no others the answer is false.
bool isCountered(const PlacedHero& hero, const Lineup& others) {
  return std::ranges::any_of(others, [&](const PlacedHero& other) {
    return getTargetFormationRow(other.slot) == getTargetFormationRow(hero.slot) &&
           mxArmsTable.isWeaked(other.armsType, hero.armsType);
  });
}

TeamStrengths strengthsOf(const FormationSlots& team) {
  TeamStrengths sums{};
  for (const int heroTid : team) {
    const std::vector<int> tags = mxHeroIntroTable.getHeroTag(heroTid);
    // The smaller size guards against rows with fewer or more than five tags. A tag of 3 adds 2,
    // so five such heroes reach 10.
    for (size_t i = 0; i < std::min(tags.size(), sums.size()); ++i) sums[i] += tags[i] * 2.0 / 3;
  }
  return sums;
}
