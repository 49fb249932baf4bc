#include "strengths.h"

#include <cstdio>
#include <set>

#include "gamecore/combat/battle.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/combat/game_rows.h"
#include "gamecore/modes/force_elite_tables.h"
#include "gamecore/modes/force_tables.h"
#include "practice/teams.h"
#include "sensible_player.h"

namespace {
constexpr int kFights = 24;
// The stars that a fight should bring on average, on the day on which he is to pass: against a general and a boss.
constexpr double kAims[]{2, 1.6};
// Plain stages are to go briskly, but no general is a cliff after them.
constexpr double kTroops = 0.93;
// By which day he is to be through with a chapter. He tries before, and so is some days ahead.
constexpr int kFirstChapter = 3;
constexpr std::pair<int, double> kPace[]{{6, 1.5}, {8, 2.5}, {10, 4},  {12, 6},  {14, 8},  {16, 10.5},
                                         {18, 13}, {20, 16}, {22, 20}, {24, 25}, {26, 31}, {28, 39},
                                         {30, 49}, {32, 61}, {34, 75}, {36, 90}};
constexpr int kMeasuredDays = 32, kMeasuredEvery = 8;
constexpr double kFivesAim = 2;

double meanStars(BattleInfo info, int level) {
  double stars = 0;
  for (int fight = 1; fight <= kFights; ++fight) {
    info.RandomSeed = fight;
    Battle battle({.CombatType = COMBAT_TYPE_FORCE, .PlayerLevel = level, .Auto = true, .Info = info}, gameRows());
    battle.fight();
    stars += SensiblePlayer::starsOf(battle.result());
  }
  return stars / kFights;
}

// At which the fight brings so many stars.
double strengthFor(double aim, const BattleInfo& info, int level, const std::function<void(double)>& set) {
  double low = 0.3, high = 12;
  for (int step = 0; step < 8; ++step) {
    const double middle = std::sqrt(low * high);
    set(middle);
    (meanStars(info, level) > aim ? low : high) = middle;
  }
  return low;
}

// His own team on each day, in its first fight, and his level.
struct Evening {
  BattleInfo info;
  int level{};
};
std::vector<Evening> eveningsOf(int seed, int days) {
  SensiblePlayer he(seed);
  std::vector<Evening> evenings;
  he.beforeBattle = [&](const std::string& mode, int, const BattleInfo& info) {
    if (mode != "Bloody" && mode != "Mirage") evenings.back() = {info, he.self().level()};
  };
  for (int day = 1; day <= days; ++day, he.sleep()) {
    evenings.push_back(evenings.empty() ? Evening() : evenings.back());
    he.playDay();
  }
  return evenings;
}

double dayOf(const ForceLevelRow& stage) {
  const double chapters =
      stage.fid - 1 + double(stage.id % 10'000) / double(mxForceLevelTable.getRecordsByFid(stage.fid).size());
  const auto next = std::ranges::lower_bound(kPace, chapters, {}, [](const auto& pace) { return double(pace.first); });
  if (next == std::begin(kPace)) return next->second;
  const auto& [from, early] = *std::prev(next);
  return early + (next->second - early) * (chapters - from) / (next->first - from);
}

// Whoever comes before the last wave only wears him down: see `strength` in tools/data/campaign.py.
double strengthOf(const ForceLevelRow& stage, const Evening& evening) {
  BattleInfo info = evening.info;
  info.Enemy = makeWaves(stage);
  std::vector<double> before;
  for (const BattleTeam& wave : info.Enemy) before.push_back(wave.Factor / info.Enemy.back().Factor);
  return strengthFor(kAims[stage.symbol - 1], info, evening.level, [&](double strength) {
    for (size_t wave = 0; wave < before.size(); ++wave) info.Enemy[wave].Factor = before[wave] / strength;
  });
}
}  // namespace

void measureStrengths(int days, int firstSeed, int seeds) {
  std::vector<std::vector<Evening>> players;
  for (int seed = firstSeed; seed < firstSeed + seeds; ++seed) players.push_back(eveningsOf(seed, days));
  std::vector<double> leaders;
  for (const ForceLevelRow& stage : mxForceLevelTable.records) {
    if (stage.symbol == 0 || stage.fid < kFirstChapter) continue;
    double sum = 0;
    for (const std::vector<Evening>& evenings : players)
      sum += std::log(strengthOf(stage, evenings[size_t(std::clamp(int(dayOf(stage)), 1, days)) - 1]));
    leaders.push_back(std::exp(sum / double(players.size())));
    if (stage.symbol != 2) continue;
    std::printf("    (%.2f", std::ranges::max(leaders) * kTroops);
    for (const double strength : std::exchange(leaders, {})) std::printf(", %.2f", strength);
    std::printf("),  # %d\n", stage.fid);
    std::fflush(stdout);
  }
}

void measureFives(int seed) {
  const std::vector<Evening> evenings = eveningsOf(seed, kMeasuredDays);
  std::set<int> heroes;
  for (const NpcTeamRow& team : mxForceEliteNpcTable.records) heroes.insert(team.p5);
  for (const int hero : heroes) {
    double sum = 0;
    for (int day = kMeasuredEvery; day <= kMeasuredDays; day += kMeasuredEvery) {
      auto [info, level] = evenings[size_t(day) - 1];
      const double own = info.Self.back().RoleBaseInfo->FV;
      info.Enemy = {makeTeamOfPower({hero, hero, hero, hero, hero, hero, 5, 0, level}, own, true)};
      const double equal = info.Enemy.back().Factor;
      sum += std::log(
          strengthFor(kFivesAim, info, level, [&](double strength) { info.Enemy.back().Factor = equal / strength; }));
    }
    std::printf("%d: %.2f, ", hero, std::exp(sum * kMeasuredEvery / kMeasuredDays));
    std::fflush(stdout);
  }
  std::printf("\n");
}
