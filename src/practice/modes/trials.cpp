// The four trials, open every day. Each rises with every win; only victories and sweeps take attempts.
#include "engine/lists.h"
#include "gamecore/modes/trial_handler.h"
#include "gamecore/modes/trial_tables.h"
#include "practice/events/trades.h"
#include "practice/modes/fight_mode.h"
#include "practice/teams.h"

namespace {
constexpr int kTrialAttempts = 2;
constexpr int kLvBu = 4001, kWoodenOx = 17;

// A fifth more with every level, and with every ten once the levels have no end.
std::vector<Award> trialAward(int type, int level) {
  constexpr int kSteep = 32;
  // The second division is of integers, so past level 32 only full tens count. Level 1 gives the
  // base count, level 2 gives 1.2 times it, level 32 gives 7.2 times; 41 still gives 7.2 and 42
  // gives 7.4.
  const double steps = std::min(level, kSteep) + std::max(level - kSteep, 0) / 10;
  Award award = needRow(mxTrailCsvTable.getRecord(type)).award;
  award.count = std::floor(award.count * (steps + 4) / 5);
  return {award};
}

// Finds the trial by its TrialType and refuses it while its own function is locked, as each type
// has one. The result refers into the player's list, so changes to it are kept.
TrialState& askedTrial(Player& player, const Json& request) {
  std::vector<TrialState>& trials = player.data.TrialInfo.edit().TrialList;
  const auto found = std::ranges::find(trials, fromJson<int>(at(request, "TrialType")), &TrialState::TrialType);
  refuseIf(found == trials.end(), ERefusal::IllegalRequest);
  needOpen(player, EFuncType(getFuncTypeByTrialType(found->TrialType)));
  return *found;
}

// His own team, which grows with the level to a little more than its strength.
BattleTeam shadowsOf(const Player& player, int level) {
  BattleTeam shadows = makePlayerTeam(player.data);
  refuseIf(shadows.HeroList.empty(), ERefusal::NoTeam);
  // Level 1 gives 0.948 and level 10 gives 1.02; from level 20 on it stays at 1.1. `Factor` takes
  // the inverse, while the FV shown is multiplied by it.
  const double strength = std::min(0.94 + 0.008 * level, 1.1);
  shadows.Factor = 1 / strength;
  shadows.RoleBaseInfo = BattleRole{.Level = player.level(), .FV = std::floor(player.data.RoleBaseInfo->FV * strength)};
  // A shadow of Index 3 gets HeroId -3, in place of the id of the hero it was copied from.
  for (BattleHeroDetail& shadow : shadows.HeroList) shadow.HeroId = -shadow.Index;
  return shadows;
}

// What his team was worth when he won the level before: who is held up by one grows out of it.
struct TrialPace {
  static constexpr std::string_view kName = "trialPace";
  std::map<int, double> power;  // by type
  FIELDS(power)
};

// Each five levels rise from less than that to more.
double powerAgainst(const Player& player, const TrialState& trial) {
  // Holds the player's FV at his last win in each type, written by settleTrial. Before the first
  // win there is no entry, and his present FV stands in.
  const auto& reached = player.state<TrialPace>().power;
  const auto found = reached.find(trial.TrialType);
  // Levels 1 to 5 give 0.76, 0.84, 0.92, 1.00 and 1.08 of it, and level 6 begins again at 0.76.
  return (found == reached.end() ? player.data.RoleBaseInfo->FV : found->second) *
         (0.76 + 0.08 * ((trial.Level - 1) % 5));
}

Challenge trialOf(Player& player, const Json& request) {
  const TrialState& trial = askedTrial(player, request);
  // Type 2 at level 15 gives 802015. Numbers of different types stay apart as long as levels are
  // below 1000.
  const int number = 800'000 + trial.TrialType * 1000 + trial.Level;
  // The higher of two floors, cut to the highest role level. The second is reckoned in integers:
  // trial level 3 gives 24 + 4 = 28, and level 10 gives 40.
  const int level =
      std::min(std::max(opensAt(mxTrailUnlockCsvTable, trial.Level) + 1, 24 + trial.Level * 8 / 5), MAX_ROLE_LEVEL);
  const double power = powerAgainst(player, trial);
  // Ten rounds unless a case below sets its own number. Each case adds exactly one wave.
  Challenge challenge{{{"TrialType", trial.TrialType}, {"Level", trial.Level}}, {}, {.rounds = 10}};
  const auto meet = [&](BattleTeam team) { challenge.waves.push_back(std::move(team)); };
  switch (trial.TrialType) {
    case ETrialType::RoundKill:
      meet(makeTeamOfPower({.id = number, .p5 = kLvBu, .boss = 5, .lv = level}, 1.05 * power, true));
      break;
    case ETrialType::RoundLive:  // they come again and again, every day others
      // The number changes with the day, and levels below 200 never share one with the day after.
      // Strength is given as a ratio: twice the usual power of that level is 2.
      meet(makeGuards(200 * today() + trial.Level, level, power / usualPower(level)));
      challenge.options.rounds = 6;
      break;
    case ETrialType::ImageFight:
      // The one case that leaves `power` aside: the shadows are measured by the team as it is now.
      meet(shadowsOf(player, trial.Level));
      challenge.options.rounds = 20;
      break;
    default:
      // This row is filled by position, the id first, then one fighter in five places, and the
      // level last, so it depends on the order of the row's fields.
      meet(makeTeamOfPower({number, kWoodenOx, kWoodenOx, kWoodenOx, kWoodenOx, kWoodenOx, 0, 0, level}, 1.2 * power,
                           false));
  }
  return challenge;
}

// Checks without taking: the attempt goes in settleTrial, and only after a win.
void needTrialMeans(Player& player, const Json& request) {
  const TrialState& trial = askedTrial(player, request);
  refuseIf(!mxTrailUnlockCsvTable.allows(trial.Level + 1, player.level()), ERefusal::LevelTooLow);
  needAttempt(trial);
}

// Counts a fight twice, once for tasks about trials at large and once under its type. Lost fights
// and sweeps count too.
void countTrialFight(Player& player, int type) {
  player.did(ETaskType::TrialFight);
  player.did(ETaskType::TrialTypeFightCount, 1, type);
}

void settleTrial(Player& player, const Json& report, bool won) {
  TrialState& trial = askedTrial(player, report);
  countTrialFight(player, trial.TrialType);
  if (!won) return;
  takeAttempt(trial);
  // Only a win moves the measure. After a defeat the enemy's power stays where it was while the
  // player may grow.
  player.state<TrialPace>().power[trial.TrialType] = player.data.RoleBaseInfo->FV;
  player.award(withEventDrops(player, EFuncType::Trial, trialAward(trial.TrialType, trial.Level)));
  // The award above was for the level just won, so the level must rise only here. A win at 4 pays
  // for 4, makes the level 5 and lists what 5 will give.
  trial.AwardList = trialAward(trial.TrialType, ++trial.Level);
}

constexpr FightMode kTrials{EFuncType::Trial, trialOf, needTrialMeans, settleTrial};

// `Level` is the next one to fight, so the sweep pays for the one below it, and at level 1 there
// is nothing won to sweep. Neither the level nor the pace changes.
void sweepTrial(Player& player, const Json& request) {
  TrialState& trial = askedTrial(player, request);
  refuseIf(trial.Level <= 1, ERefusal::NotReached);
  takeAttempt(trial);
  countTrialFight(player, trial.TrialType);
  player.award(withEventDrops(player, EFuncType::Trial, trialAward(trial.TrialType, trial.Level - 1)));
}

// The attempts go to the one trial the request names; the others keep theirs.
void buyTrialAttempts(Player& player, const Json& request) {
  buyAttempts(player, askedTrial(player, request), fromJson<BuyFightsReq>(request).Count, vipOf(player).trialBuy,
              kTrialBaseTable->combat.buyCost);
}

// Missing trials are added first, so that the second loop gives them their times and attempts as
// well. Levels already reached are kept.
void renewTrials(Player& player) {
  std::vector<TrialState>& trials = player.data.TrialInfo.edit().TrialList;
  for (const TrialRow& row : mxTrailCsvTable.records)
    if (!contains(trials, row.id, &TrialState::TrialType))
      trials.push_back({.TrialType = row.id, .Level = 1, .AwardList = trialAward(row.id, 1)});
  for (TrialState& trial : trials) {
    trial.StartTm = startOf(today());
    trial.EndTm = nextRefresh();
    renewAttempts(trial, kTrialAttempts);
  }
}
}  // namespace

extern const Feature trialFeature{.rules = {{"GS_Trial_Data_Req", {}, {"TrialInfo"}},
                                            {"GS_Trial_FightPreview_Req", toPreview(kTrials), {"EnemyTeam"}},
                                            {"GS_Trial_FightStart_Req", toStart(kTrials)},
                                            {"GS_Trial_FightResult_Req", toSettle(kTrials), {"TrialInfo"}},
                                            {"GS_Trial_SaoDang_Req", rule(sweepTrial), {"TrialInfo"}},
                                            {"GS_Trial_BuyCombat_Req", rule(buyTrialAttempts), {"TrialInfo"}}},
                                  .func = EFuncType::Trial,
                                  .begin = renewTrials,
                                  .newDay = renewTrials};
