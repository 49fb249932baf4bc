// What a change of the data does to the game.
//   build/balance [--days 30] [--seed 1] [--fights]   a sensible player, day by day; with every fight, and all that he
//                                                     has got and spent, if asked
//   build/balance ... --later                         the same with the content of later releases
//   build/balance --placements FIGHTS [--seed 1]      whether it matters who stands where
//   build/balance --seasons [--seed 1]                where the holders of arena ranks end in the grade race
//   build/balance --stages                            how strong the stages of the campaign are
//   build/balance --strengths SEEDS [--seed 1]        how strong the teams of the campaign should be
//   build/balance --fives [--seed 1]                  how strong the elite stages should be: five of each hero
//   build/balance --teams LEVEL [--rarity 3]          random teams: how the heroes compare
#include <cstdio>
#include <map>
#include <set>

#include "engine/lists.h"
#include "engine/options.h"
#include "gamebase/resource_view.h"
#include "gamebase/version.h"
#include "gamecore/contests/arena_handler.h"
#include "gamecore/contests/grade_handler.h"
#include "gamecore/contests/grade_tables.h"
#include "gamecore/data_config.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/modes/force_elite_handler.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/player/function_unlock.h"
#include "placements.h"
#include "practice/teams.h"
#include "random_teams.h"
#include "resistance.h"
#include "seasons.h"
#include "sensible_player.h"
#include "strengths.h"

namespace {
using Flows = decltype(SensiblePlayer::flows);

// `before` is what he had got until this morning.
void printFights(const SensiblePlayer& he, Flows before) {
  std::printf("    arena %d  grade %d\n", he.data().ArenaInfo->Rank, he.data().GradeRaceInfo->AchieveInfo.GradeId);
  for (const SensiblePlayer::Fight& fight : he.fights)
    std::printf("    %-10s %6d  level %2d  %7.0f against %7.0f  %2d rounds  %s\n", fight.mode.c_str(), fight.number,
                fight.level, fight.ownValue, fight.enemyValue, fight.rounds,
                fight.stars == 0 ? "lost" : std::string(size_t(fight.stars), '*').c_str());
  for (const int id : he.data().BattleLayout->Layout)
    if (const HeroInfo* hero = findByKey(he.data().HeroList, id))
      std::printf("    hero %d  level %d  quality %d  %d stars  %zu pieces  %.0f\n", id, hero->HeroBaseInfo.Level,
                  hero->HeroBaseInfo.QualityLevel, hero->HeroBaseInfo.Star, hero->EquipList.size(),
                  hero->HeroBaseInfo.FV);
  std::printf("    purse");
  for (const ResourceStack& purse : he.data().MoneyList)
    if (const auto flow = he.flows.find({EResourceType::Money, purse.Id}); purse.Count > 0 && flow != he.flows.end())
      std::printf("  %s %lld (+%.0f)", std::string(enumName<EMoneyType>(purse.Id)).c_str(), purse.Count,
                  flow->second.got - before[flow->first].got);
  std::printf("\n");
}

// How the generals and bosses of the campaign were met: their stars are to be earned.
void printFirstTries(const std::map<int, int>& stars) {
  std::map<int, int> counts;
  for (const auto& [stage, earned] : stars) ++counts[earned];
  std::printf("Generals and bosses at the first try: %d lost, %d with one star, %d with two, %d with three.\n",
              counts[0], counts[1], counts[2], counts[3]);
}

// Of the campaign's fights: those won with all heroes standing, those won with losses, and defeats.
void printDay(int day, const SensiblePlayer& he) {
  int clean = 0, close = 0, lost = 0;
  for (const SensiblePlayer::Fight& fight : he.fights)
    if (fight.mode == "Force") ++(fight.stars == 3 ? clean : fight.stars > 0 ? close : lost);
  const GameData& data = he.data();
  const int stage = data.ForceInfo->LevelId, idle = data.IdleInfo->LevelId, elite = data.ForceEliteInfo->LevelId;
  std::printf("%3d %5d %4d-%d %8.0f %5d %5d %4d %3d-%d %3d-%d %5d %7.0f ", day, he.self().level(), stage / 10'000,
              stage % 10'000, data.RoleBaseInfo->FV, clean, close, lost, idle / 1000, idle % 1000, elite / 1000,
              elite % 1000, data.PataInfo->Level, he.fightSeconds / 60);
}

void printSeason(const SensiblePlayer& he) {
  const int grade = he.data().GradeRaceInfo->AchieveInfo.GradeId;
  std::printf("A season ends. Arena: rank %d. Grade race: %s (%d)\n", he.data().ArenaInfo->Rank,
              mxGradeTable.getNameById(grade).c_str(), grade);
}

void printOpened(const SensiblePlayer& he, std::set<int>& closed) {
  std::erase_if(closed, [&](int func) {
    return he.isOpen(EFuncType(func)) && std::printf(" %s", std::string(enumName<EFuncType>(func)).c_str()) > 0;
  });
  std::printf("\n");
}

constexpr int kLately = 10;

// Of a money or material that piles up, what is left would take him many days to gain again.
void printFlows(const SensiblePlayer& he, Flows before) {
  std::printf("\n%14s %14s %14s %12s   of\n", "got", "spent", "left", "days' gains");
  for (const auto& [what, flow] : he.flows) {
    const auto left = double(he.self().count({EResourceType(what.first), what.second}));
    std::printf("%14.0f %14.0f %14.0f %12.1f   %s (%d)\n", flow.got, flow.spent, left,
                left * kLately / std::max(flow.got - before[what].got, 1.),
                resourceView(what.first, what.second).name.c_str(), what.second);
  }
}

// The power of each stage, and against the one before.
void printStages() {
  double before = 0;
  for (const ForceLevelRow& stage : mxForceLevelTable.records) {
    const double value = makeWaves(stage).back().RoleBaseInfo->FV;
    std::printf("%d %8.0f %5.2f\n", stage.id, value, before > 0 ? value / before : 1);
    before = value;
  }
}

void playDays(int days, int seed, bool withFights) {
  SensiblePlayer he(seed);
  std::set<int> closed;
  for (const FunctionRow& row : mxFunctionUnlockTable.records)
    if (!he.isOpen(EFuncType(row.id))) closed.insert(row.id);
  std::map<int, int> firstTries;
  std::vector<SensiblePlayer::Fight> fights;  // this month's
  std::vector<int> longestStuck;
  Flows flows;
  int stuck = 0;
  std::printf("day level  stage    value clean close lost  idle elite tower minutes  opened\n");
  for (int day = 1; day <= days; ++day, he.sleep()) {
    const int before = he.data().ForceInfo->LevelId;
    Flows morning = he.flows;
    if (day == days - kLately + 1) flows = morning;
    he.playDay();
    printDay(day, he);
    printOpened(he, closed);
    if (withFights) printFights(he, std::move(morning));
    std::fflush(stdout);
    append(fights, he.fights);
    for (const SensiblePlayer::Fight& fight : he.fights)
      if (fight.mode == "Force" && mxForceLevelTable.getRecord(fight.number)->symbol != 0)
        firstTries.emplace(fight.number, fight.stars);
    const bool isThrough = before == mxForceLevelTable.records.back().id;
    stuck = isThrough || he.data().ForceInfo->LevelId > before ? 0 : stuck + 1;
    if (day % 30 == 1) longestStuck.push_back(0);
    longestStuck.back() = std::max(longestStuck.back(), stuck);
    if (monthOf(today() + 1) != monthOf(today())) printSeason(he);
    if (day % 30 == 0 || day == days) {
      std::printf("\nDays %d to %d\n", day - (day - 1) % 30, day);
      printResistance(std::exchange(fights, {}));
    }
  }
  std::printf("Most days in a row without a new stage, month by month:");
  for (const int most : longestStuck) std::printf(" %d", most);
  std::printf(". Functions still closed: %zu.\n", closed.size());
  printFirstTries(firstTries);
  if (withFights) printFlows(he, std::move(flows));
}

std::map<std::string_view, int> readOptions(const std::vector<std::string_view>& words) {
  constexpr std::string_view plain[] = {"--fights", "--later", "--seasons", "--stages", "--fives"};
  constexpr std::string_view numbered[] = {"--days", "--seed", "--placements", "--strengths", "--teams", "--rarity"};
  std::map<std::string_view, int> options;
  for (size_t i = 0; i < words.size(); ++i) {
    const std::string_view option = words[i];
    if (contains(plain, option))
      options[option] = 1;
    else if (contains(numbered, option))
      options[option] = optionNumber(option, ++i < words.size() ? words[i] : "");
    else
      refuseOption("there is no option " + std::string(option));
  }
  return options;
}
}  // namespace

int main(int argc, char** argv) {
  const auto options = readOptions({argv + 1, argv + argc});
  const auto number = [&](std::string_view option, int otherwise) {
    const auto found = options.find(option);
    return found == options.end() ? otherwise : found->second;
  };
  if (options.contains("--later")) g_VersionMgr = mxVersionMgr("v3.0");
  g_DataConfig.init();
  if (const int level = number("--teams", 0))
    compareHeroes(level, number("--rarity", 0));
  else if (options.contains("--stages"))
    printStages();
  else if (options.contains("--fives"))
    measureFives(number("--seed", 1));
  else if (options.contains("--seasons"))
    compareSeasons(number("--seed", 1));
  else if (const int fights = number("--placements", 0))
    comparePlacements(fights, number("--seed", 1));
  else if (const int seeds = number("--strengths", 0))
    measureStrengths(number("--days", 90), number("--seed", 1), seeds);
  else
    playDays(number("--days", 30), number("--seed", 1), options.contains("--fights"));
}
