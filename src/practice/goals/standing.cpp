/*
 * Measures how far a player has come with a task of a given type, as a pair of what he has and
 * what is wanted. standingOf works out the elite stages itself, then asks amountHeld for a number
 * to set against n, and then isAchieved for a yes or no, which it reports as 1 or 0 out of 1. A
 * type that none of them knows gives an empty result. Everything is read from the player's present
 * data and nothing is changed.
 */
#include "practice/goals/standing.h"

#include "gamecore/contests/arena_handler.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/guild/legion_handler.h"
#include "gamecore/modes/force_elite_handler.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/modes/trial_handler.h"
#include "gamecore/player/owned_list.h"
#include "practice/player.h"

namespace {
// A count may return a number or a yes or no; the latter adds 1 or 0, so the same loop both sums
// and counts. An empty list gives 0.
template <class List, class Count>
double sumOver(const List& list, Count count) {
  double sum = 0;
  for (const auto& entry : list) sum += double(count(entry));
  return sum;
}

// Worn or in the bag.
template <class Count>
double sumOverEquipment(const GameData& data, Count count) {
  return sumOver(data.EquipList, count) + sumOver(data.HeroList, [&](const HeroInfo& hero) {
           return sumOver(hero.EquipList, [&](const WornEquip& worn) { return count(worn.Equip); });
         });
}

double gemsSet(const EquipInfo& equip, int level) {
  return sumOver(equip.GemList, [level](const GemHole& hole) {
    const GemRow* const gem = mxGemTable.getRecord(hole.GemTid);
    // A hole whose GemTid has no row in the table counts as 0, and a gem of a higher type than
    // asked for counts too.
    return gem && gem->type >= level;
  });
}

// As with equipment, both the loose ones and those worn by heroes are counted.
double inscriptionsAt(const GameData& data, int level) {
  return sumOver(data.MowenList, [&](const MowenInfo& mowen) { return mowen.Level >= level; }) +
         sumOver(data.HeroList, [&](const HeroInfo& hero) {
           return sumOver(hero.MowenList, [&](const WornMowen& worn) { return worn.Mowen.Level >= level; });
         });
}

// How many things he has of level `m`, or what he has reached.
std::optional<double> amountHeld(const GameData& data, int type, int m) {
  const auto heroes = [&](auto count) { return sumOver(data.HeroList, count); };
  switch (type) {
    using enum ETaskTypeMembers::ETaskType;
    case RoleLevel:
      return data.RoleBaseInfo->Level;
    case VipLevel:
      return data.RoleBaseInfo->VipLevel;
    case FightValue:
      return data.RoleBaseInfo->FV;
    case PataLevel:
      return data.PataInfo->Level;
    case TrialLevel:
      // The largest element of an empty range is undefined, so a player without trials must get 0
      // before the search.
      return data.TrialInfo->TrialList.empty()
                 ? 0
                 : std::ranges::max(data.TrialInfo->TrialList, {}, &TrialState::Level).Level;
    case HeroCount:
      return double(data.HeroList.size());
    case HeroLevelCount:
      return heroes([m](const HeroInfo& hero) { return hero.HeroBaseInfo.Level >= m; });
    case HeroQualityLevelCount:
      return heroes([m](const HeroInfo& hero) { return hero.HeroBaseInfo.QualityLevel >= m; });
    case HeroStarCount:
      return heroes([m](const HeroInfo& hero) { return hero.HeroBaseInfo.Star >= m; });
    case HeroXiulianCount:
      return heroes([m](const HeroInfo& hero) { return hero.Xiulian.Level >= m; });
    case HeroFateCount:
      // The lengths of all heroes' lists are added up; m plays no part here.
      return heroes([](const HeroInfo& hero) { return hero.FateHeroList.size(); });
    case HeroSkillCount:
      return heroes([m](const HeroInfo& hero) {
        return sumOver(hero.SkillList, [m](const HeroSkillInfo& skill) { return skill.Level >= m; });
      });
    case EquipLevelCount:
      return sumOverEquipment(data, [m](const EquipInfo& equip) { return equip.Level >= m; });
    case EquipStarCount:
      return sumOverEquipment(data, [m](const EquipInfo& equip) { return equip.Star >= m; });
    case GemCount:
      return sumOverEquipment(data, [m](const EquipInfo& equip) { return gemsSet(equip, m); });
    case MowenCount:
      return inscriptionsAt(data, m);
    case FormationCount:
      return sumOver(data.FormationInfo->FormationList, [m](const FormationDetail& own) { return own.Level >= m; });
    default:
      // Empty means that the type is not an amount, and sends standingOf on to isAchieved. A 0
      // would be taken for a real amount.
      return {};
  }
}

// What is either so or not.
std::optional<bool> isAchieved(const GameData& data, int type, int n, int m) {
  switch (type) {
    using enum ETaskTypeMembers::ETaskType;
    case ForcePass:
      // The chapter and the stage are packed into one number, so a single comparison covers both:
      // n = 3 and m = 12 ask for 30012, and 40001 passes. IdlePass below does the same with a
      // factor of 1000.
      return data.ForceInfo->LevelId >= n * 10000 + m;
    case IdlePass:
      return data.IdleInfo->LevelId >= n * 1000 + m;
    case PeerageId:
      return data.RoleBaseInfo->PeerageId >= n;
    case ArenaRank:
      // A smaller rank is better, so the test is "at most n". A rank of 0 is ruled out first, or
      // it would pass as better than the first place.
      return data.ArenaInfo->BestRank > 0 && data.ArenaInfo->BestRank <= n;
    case JoinLegion:
      return data.LegionInfo->LegionId > 0;
    case NewHero:
    case HeroStar: {
      // A hero he does not own gives null and so false. Both types compare the stars with m, so
      // with m = 0 owning the hero is enough.
      const HeroInfo* const hero = findByKey(data.HeroList, n);
      return hero && hero->HeroBaseInfo.Star >= m;
    }
    default:
      return {};
  }
}
}  // namespace

std::optional<Standing> standingOf(const Player& player, int type, int n, int m) {
  if (type == ETaskType::ForceElitePass) {
    constexpr int stagesInChapter = 5;
    const int last = player.data.ForceEliteInfo->LevelId;
    // LevelId holds the chapter in thousands and the stage in the rest. 3004 gives two full
    // chapters of 5 and 4 stages, 14 in all, against 15 for n = 3. At LevelId 0 the chapter term
    // would be -1, and the floor of 0 keeps it from taking 5 stages off.
    return Standing{double(std::max(0, last / 1000 - 1) * stagesInChapter + last % 1000), double(n * stagesInChapter)};
  }
  if (const auto held = amountHeld(player.data, type, m)) return Standing{*held, double(n)};
  // The target is 1 and not n, because isAchieved has already used n and m in its answer.
  if (const auto achieved = isAchieved(player.data, type, n, m)) return Standing{*achieved ? 1.0 : 0.0, 1};
  return {};
}
