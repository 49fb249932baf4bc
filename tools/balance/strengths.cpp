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
constexpr int kFights = 24, kFirstChapter = 3;
// The stars that a fight should bring on average: against troops, a general and a boss. Late chapters open a week
// apart, and are to last for some days.
constexpr double kAims[]{2.85, 2.3, 1.9}, kLateAims[]{2.85, 1.9, 1.3};
constexpr int kFirstLateChapter = 29;
constexpr int kMeasuredDays = 32, kMeasuredEvery = 8;
constexpr double kFivesAim = 2;
// Plain stages are to go briskly, and the vanguard of others only wears the heroes down.
constexpr double kTroops = 0.7, kVanguard = 0.75;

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

// He meets every stage as strong as it should be for him. What that was is kept by chapter, and there by place; troops
// are at place 0.
class Strengths {
 public:
  void arrange(const ForceLevelRow& stage, int level, BattleInfo& info) {
    if (stage.fid < kFirstChapter) return;
    std::vector<double>& troops = found_[stage.fid][0];
    const int place = stage.symbol == 0 ? 0 : stage.id % 10'000;
    const auto vanguard = [&] { return troops.empty() ? 1 : mean(troops) * kVanguard; };
    for (BattleTeam& wave : info.Enemy) wave.Factor = 1 / vanguard();
    double& last = info.Enemy.back().Factor;
    if (!known_.contains(stage.id)) {
      const double aim = (stage.fid < kFirstLateChapter ? kAims : kLateAims)[stage.symbol];
      const double found = strengthFor(aim, info, level, [&](double strength) { last = 1 / strength; });
      known_[stage.id] = found * (stage.symbol == 0 ? kTroops : 1);
      found_[stage.fid][place].push_back(known_[stage.id]);
    }
    last = 1 / known_[stage.id];
  }
  void beginAnew() { known_.clear(); }

  void print() const {
    for (const auto& [chapter, places] : found_) {
      std::printf("    (");
      for (const auto& [place, strengths] : places) std::printf("%s%.2f", place == 0 ? "" : ", ", mean(strengths));
      std::printf("),  # %d\n", chapter);
    }
  }

 private:
  static double mean(const std::vector<double>& strengths) {
    double sum = 0;
    for (const double strength : strengths) sum += std::log(strength);
    return std::exp(sum / double(strengths.size()));
  }

  std::map<int, std::map<int, std::vector<double>>> found_;
  std::map<int, double> known_;  // by stage, of this player
};
}  // namespace

void measureStrengths(int days, int firstSeed, int seeds) {
  Strengths strengths;
  for (int seed = firstSeed; seed < firstSeed + seeds; ++seed, strengths.beginAnew()) {
    SensiblePlayer he(seed);
    he.beforeBattle = [&](const std::string& mode, int number, BattleInfo& info) {
      if (mode == "Force") strengths.arrange(*mxForceLevelTable.getRecord(number), he.self().level(), info);
    };
    for (int day = 1; day <= days; ++day, he.sleep()) he.playDay();
  }
  strengths.print();
}

void measureFives(int seed) {
  SensiblePlayer he(seed);
  std::vector<std::pair<BattleInfo, int>> teams;  // his own on some days, and his level
  bool isAsked = false;
  he.beforeBattle = [&](const std::string&, int, const BattleInfo& info) {
    if (std::exchange(isAsked, false)) teams.emplace_back(info, he.self().level());
  };
  for (int day = 1; day <= kMeasuredDays; ++day, he.sleep()) {
    isAsked = day % kMeasuredEvery == 0;
    he.playDay();
  }
  std::set<int> heroes;
  for (const NpcTeamRow& team : mxForceEliteNpcTable.records) heroes.insert(team.p5);
  for (const int hero : heroes) {
    double sum = 0;
    for (auto& [info, level] : teams) {
      const double own = info.Self.back().RoleBaseInfo->FV;
      info.Enemy = {makeTeamOfPower({hero, hero, hero, hero, hero, hero, 5, 0, level}, own, true)};
      const double equal = info.Enemy.back().Factor;
      sum += std::log(
          strengthFor(kFivesAim, info, level, [&](double strength) { info.Enemy.back().Factor = equal / strength; }));
    }
    std::printf("%d: %.2f, ", hero, std::exp(sum / double(teams.size())));
    std::fflush(stdout);
  }
  std::printf("\n");
}
