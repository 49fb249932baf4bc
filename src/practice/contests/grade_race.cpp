// The grade race, a season a month. Points lead to the next grade's threshold, and a series of up to five fights over
// it. A lost series costs points for each defeat more than wins, and a grade when too few are left.
#include <algorithm>
#include <cmath>

#include "engine/lists.h"
#include "engine/random.h"
#include "gamebase/award.h"
#include "gamecore/contests/grade_handler.h"
#include "gamecore/contests/grade_tables.h"
#include "practice/contests/contest.h"
#include "practice/fellows.h"
#include "practice/fights.h"
#include "practice/owned.h"
#include "practice/rules.h"
#include "practice/servers.h"
#include "practice/teams.h"

namespace {
constexpr double kSeasonBreak = 2 * kSecondsPerHour;
constexpr int kFirstGold = 16, kHistoryGrade = kFirstGold;
constexpr double kAskedAgainFor = 15;  // a client that waits for its opponent asks again: that is the same fight
const Award kHistoryAward = diamonds(500);
const Award kPointKeepCard = coins(EMoneyType::GradeRaceScore, 1);

struct RaceLogLine {
  double time{};
  std::string battle;
  int result{};
  RoleBaseInfo opponent;
  FIELDS(time, battle, result, opponent)
};
struct RaceNotes {
  static constexpr std::string_view kName = "raceNotes";
  std::vector<long long> offered;
  int fightKind{};  // EGradeFightType of the fight that has been given out, in this season; 0 once it is settled
  long long rival{};
  double startedAt{};
  GradeFightResult lastResult;
  std::vector<RaceLogLine> log;
  FIELDS(offered, fightKind, rival, startedAt, lastResult, log)
};

GradeRaceInfo& raceOf(Player& player) {
  needOpen(player, EFuncType::CrossGradeRace);
  return player.data.GradeRaceInfo.edit();
}

GradeRaceInfo& runningRace(Player& player) {
  GradeRaceInfo& race = raceOf(player);
  refuseIf(calendarTime() >= race.OpenInfo->EndTm, ERefusal::NotOpenNow);
  return race;
}
GradeRaceInfo& runningRace(Player& player, EGradeRaceState state) {
  GradeRaceInfo& race = runningRace(player);
  refuseIf(race.FightInfo->RaceState != state, ERefusal::IllegalRequest);
  return race;
}

// ---- Opponents ----
// A fellow is taken to have about the player's grade.
GradeOpponent raceOpponent(const Player& who, int gradeId) {
  if (!who.isFellow()) return {*who.data.RoleBaseInfo, who.data.GradeRaceInfo->AchieveInfo};
  return {*who.data.RoleBaseInfo,
          {.GradeId = std::clamp(gradeId + int(who.id() % 3) - 1, 1, int(mxGradeTable.records.size()))}};
}

// Somebody of any server who is in this season's race and about as strong; 0 when there is none.
long long realRaceOpponent(World& world, const Player& player) {
  const double own = player.data.RoleBaseInfo->FV;
  long long found = 0;
  int count = 0;
  for (const Server& server : servers)
    for (const Player* other : world.players(server.id)) {
      const GradeRaceInfo& race = *other->data.GradeRaceInfo;
      const bool fits = other != &player && race.AchieveInfo.FightCount > 0 &&
                        race.season().RaceYm == monthOf(today()) &&
                        std::abs(other->data.RoleBaseInfo->FV - own) <= own / 4;
      if (fits && commonRandom().range(1, ++count) == 1) found = other->id();
    }
  return found;
}

// The number of the fellows who have a grade. The higher it is, the stronger they are, whoever meets them: the first is
// for the best two hundred of a server, gold for its first hundred, the last for its champions.
double fellowOfGrade(int grade) {
  static constexpr std::pair<int, double> known[]{{1, 210}, {kFirstGold, 95}, {31, 2}};
  const auto& [from, low] = known[grade >= kFirstGold];
  const auto& [to, high] = known[1 + (grade >= kFirstGold)];
  return low * std::pow(high / low, std::clamp(double(grade - from) / (to - from), 0., 1.));
}

double powerOfGrade(World& world, const Player& player, int grade) {
  return world.get(fellowId(player.serverId, int(fellowOfGrade(grade)))).data.RoleBaseInfo->FV;
}

// The first grade from this one on whose fellows are a match for him: with nine tenths of his power at least.
int gradeOfMatch(World& world, const Player& player, int grade) {
  const double enough = 0.9 * player.data.RoleBaseInfo->FV;
  while (grade < std::ssize(mxGradeTable.records) && powerOfGrade(world, player, grade) < enough) ++grade;
  return grade;
}

// His own; while the season is young and he is far above it, the first one that resists him.
int gradeToMeet(World& world, const Player& player) {
  return gradeOfMatch(world, player, player.data.GradeRaceInfo->AchieveInfo.GradeId);
}

// A promotion leads past those who are no match for him: who comes seldom gets to his place too.
int promotedTo(World& world, const Player& player) {
  const int next = player.data.GradeRaceInfo->AchieveInfo.GradeId + 1;
  return std::min(std::max(gradeOfMatch(world, player, next + 1) - 1, next), int(mxGradeTable.records.size()));
}

// Somebody as strong as that on his own server, of any where there is one: a young server's best may be too weak.
long long rivalOfGrade(World& world, const Player& player, int grade, const std::vector<long long>& others = {}) {
  const double power = powerOfGrade(world, player, grade) * commonRandom().range(90, 110) / 100;
  std::vector<int> able;
  for (const Server& server : servers)
    if (server.id == player.serverId || world.get(fellowId(server.id, 1)).data.RoleBaseInfo->FV >= power)
      able.push_back(server.id);
  return rivalOfPower(world, oneOf(able), power, others);
}

void needRaceAttempt(Player& player) {
  const GradeSelfInfo& self = runningRace(player, EGradeRaceState::Grade).SelfInfo;
  refuseIf(self.SelectNum >= self.SelectMax, ERefusal::NoAttempts);
}

json::object offerRaceOpponents(World& world, Player& player) {
  needRaceAttempt(player);
  const int grade = gradeToMeet(world, player);
  std::vector<long long> offered;
  for (const int above : {-1, 0, 1, 2}) offered.push_back(rivalOfGrade(world, player, grade + above, offered));
  if (const long long real = realRaceOpponent(world, player)) offered[2] = real;
  std::vector<GradeOpponent> list;
  for (const long long id : offered) list.push_back(raceOpponent(world.get(id), grade));
  player.state<RaceNotes>().offered = std::move(offered);
  return {{"CombatList", toJson(list)}};
}

// ---- The end of a fight ----
// No ordinary defeat takes a grade.
void scoreRaceFight(Player& player, bool won, GradeFightResult& result) {
  GradeRaceInfo& race = player.data.GradeRaceInfo.edit();
  const GradeBase::Score& points = kGradeBaseTable->score;
  int &score = race.AchieveInfo.Score, &streak = race.FightInfo->VictoryCount;
  const int afterLoss = std::max(score + points.gradeFail, mxGradeTable.getScoreById(race.AchieveInfo.GradeId));
  ++race.SelfInfo.SelectNum;
  if (won) {
    score += points.gradeWin;
    ++streak;
  } else if (afterLoss < score && player.canPay({kPointKeepCard})) {
    player.pay({kPointKeepCard});
    result.ScoreProtect = 1;
  } else {
    score = afterLoss;
    streak = 0;
  }
  result.ScoreChange.after = score;
  result.VictoryChange.after = streak;
  // The bonus is told beside the score that the fight itself has brought.
  if (streak == kGradeStreak) score += points.victory3;
  streak %= kGradeStreak;
  const GradeRow* const next = mxGradeTable.getRecord(race.AchieveInfo.GradeId + 1);
  if (next && score >= next->score) race.FightInfo->RaceState = EGradeRaceState::Upgrading;
}

void scoreSeriesFight(GradeFightInfo& series, bool won) {
  const EUpgradeRaceState outcome = won ? EUpgradeRaceState::Win : EUpgradeRaceState::Fail;
  series.UpgradeBuffId = 0;
  series.UpgradeRecord.push_back(outcome);
  if (series.count(outcome) == kGradeSeriesWins)
    series.RaceState = won ? EGradeRaceState::UpgradSucess : EGradeRaceState::UpgradFail;
}

// One of a season that is past counts for nothing.
void settleRaceFight(World& world, Player& player, int result, std::string battle) {
  auto& notes = player.state<RaceNotes>();
  GradeRaceInfo& race = player.data.GradeRaceInfo.edit();
  const int kind = std::exchange(notes.fightKind, 0), score = race.AchieveInfo.Score;
  const int streak = race.FightInfo->VictoryCount;
  const bool won = result >= EBattleResult::Win1;
  notes.lastResult = {{score, score}, {streak, streak}};
  if (kind == 0) return;
  ++race.AchieveInfo.FightCount;
  race.AchieveInfo.WinCount += won;
  noteDown(notes.log,
           {std::floor(calendarTime()), std::move(battle), result, *world.get(notes.rival).data.RoleBaseInfo});
  kind == EGradeFightType::Upgrade ? scoreSeriesFight(*race.FightInfo, won)
                                   : scoreRaceFight(player, won, notes.lastResult);
}

json::object endRaceFight(World& world, Player& player, const Json& report) {
  json::object answer = closeFight(player, EFuncType::CrossGradeRace, report, [&](int result) {
    settleRaceFight(world, player, result, openedFightId(player));
    player.state<RaceNotes>().offered.clear();
  });
  answer["FightInfo"] = toJson(player.state<RaceNotes>().lastResult);
  return answer;
}

// Who has gone from a fight without a report has lost it.
void loseLeftFight(World& world, Player& player, double since = 0) {
  const auto& notes = std::as_const(player).state<RaceNotes>();
  const bool isLeft = notes.fightKind != 0 && notes.rival != 0;  // an older saved game doesn't tell the second
  if (isLeft && calendarTime() >= notes.startedAt + since) settleRaceFight(world, player, EBattleResult::Fail, {});
}

// ---- The start of a fight ----
json::object startRaceFight(World& world, Player& player, EGradeFightType kind, long long opponentId) {
  const GradeRaceInfo& race = *player.data.GradeRaceInfo;
  const Player& opponent = world.get(opponentId);
  FightOptions options;
  if (race.FightInfo->UpgradeBuffId != 0) options.buffs.push_back({race.FightInfo->UpgradeBuffId, 0, 0, 3});
  auto& notes = player.state<RaceNotes>();
  notes.fightKind = kind;
  notes.rival = opponentId;
  notes.startedAt = calendarTime();
  json::object answer = openFight(player, EFuncType::CrossGradeRace, {{"PlayerId", std::int64_t(opponentId)}},
                                  {teamOfRival(opponent)}, std::move(options));
  answer["EnemyInfo"] = toJson(raceOpponent(opponent, gradeToMeet(world, player)));
  return answer;
}

// A promotion is won against those who have it.
json::object startMatchedFight(World& world, Player& player, EGradeFightType kind) {
  const int grade = kind == EGradeFightType::Upgrade ? promotedTo(world, player) : gradeToMeet(world, player);
  return startRaceFight(world, player, kind, rivalOfGrade(world, player, grade));
}

json::object startChosenFight(World& world, Player& player, const Json& request) {
  loseLeftFight(world, player, kAskedAgainFor);
  needRaceAttempt(player);
  const auto chosen = fromJson<long long>(at(request, "PlayerId"));
  refuseIf(!contains(player.state<RaceNotes>().offered, chosen), ERefusal::NoSuchPlayer);
  return startRaceFight(world, player, EGradeFightType::Select, chosen);
}

json::object startRandomFight(World& world, Player& player) {
  loseLeftFight(world, player, kAskedAgainFor);
  needRaceAttempt(player);
  return startMatchedFight(world, player, EGradeFightType::Random);
}

json::object startSeriesFight(World& world, Player& player) {
  loseLeftFight(world, player, kAskedAgainFor);
  runningRace(player, EGradeRaceState::Upgrading);
  return startMatchedFight(world, player, EGradeFightType::Upgrade);
}

// ---- The series ----
void drawSeriesBuff(Player& player) {
  GradeFightInfo& series = *runningRace(player, EGradeRaceState::Upgrading).FightInfo;
  const GradeBase::Upgrade& terms = kGradeBaseTable->upgrade;
  player.pay({diamonds(terms.buffCost)});
  series.UpgradeBuffId = oneOf(terms.buffList);
}

UpgradeInfo closeSeries(GradeRaceInfo& race, int promotedTo) {
  const GradeFightInfo series = std::exchange(*race.FightInfo, {.RaceState = EGradeRaceState::Grade});
  GradeAchieveInfo& own = race.AchieveInfo;
  const GradeAchieveInfo before = own;
  if (series.RaceState == EGradeRaceState::UpgradSucess) {
    own.GradeId = promotedTo;
    own.Score = std::max(own.Score + kGradeBaseTable->score.upgradeWin, mxGradeTable.getScoreById(own.GradeId));
    own.HistoryBest = std::max(own.HistoryBest, own.GradeId);
  } else {
    const int behind = kGradeSeriesWins - series.count(EUpgradeRaceState::Win);
    own.Score = std::max(0, own.Score + behind * kGradeBaseTable->score.upgradeFail);
    if (own.Score < mxGradeTable.getScoreById(own.GradeId)) --own.GradeId;
  }
  GradeAwardState& history = *race.SelfInfo.HistoryAward;
  if (history.State == EGradeAwardState::NotReached && own.HistoryBest >= history.GradeId)
    history.State = EGradeAwardState::Waiting;
  return {{before.GradeId, own.GradeId}, {before.Score, own.Score}};
}

// A client that has lost the answer asks again, and learns how the race stands.
json::object confirmSeries(World& world, Player& player) {
  GradeRaceInfo& race = raceOf(player);
  if (!race.FightInfo->isSeriesOver()) return {};
  return {{"UpgradeInfo", toJson(closeSeries(race, promotedTo(world, player)))}};
}

// ---- Awards ----
std::vector<Award> takeOpenTargets(GradeRaceInfo& race) {
  std::vector<Award> awards;
  for (int& taken = race.SelfInfo.TargetAward.GradeId; taken < race.AchieveInfo.GradeId;)
    std::ranges::copy(mxGradeTargetAwardTable.getAwardList(++taken, race.OpenInfo->month()),
                      std::back_inserter(awards));
  return mergeAwards(awards);
}

void takeRaceTargets(Player& player) {
  const std::vector<Award> awards = takeOpenTargets(raceOf(player));
  refuseIf(awards.empty(), ERefusal::NotReached);
  player.award(awards);
}

void takeRaceAward(Player& player, GradeAwardState& award) {
  refuseIf(award.State == EGradeAwardState::Taken, ERefusal::AlreadyTaken);
  refuseIf(!award.waits(), ERefusal::NotReached);
  award.State = EGradeAwardState::Taken;
  player.award(award.AwardList);
}
void takeSeasonAward(Player& player) { takeRaceAward(player, raceOf(player).SelfInfo.SeasonAward); }
void takeHistoryAward(Player& player) { takeRaceAward(player, *raceOf(player).SelfInfo.HistoryAward); }

// ---- The rest ----
void visitRace(World& world, Player& player) {
  raceOf(player);
  loseLeftFight(world, player);
}

void buyRaceFights(Player& player, const BuyFightsReq& request) {
  GradeSelfInfo& self = runningRace(player).SelfInfo;
  payForAttempts(player, request.Count, vipOf(player).gradeSelectBuy - self.SelectBuy, self.SelectCost);
  self.SelectBuy += request.Count;
  self.SelectMax += request.Count;
}

// A battle's report knows less of a player than the row shows, and may have gone altogether.
json::object listRaceLog(World& world, Player& player) {
  std::vector<GradeLogEntry> log;
  for (const RaceLogLine& line : player.state<RaceNotes>().log) {
    auto report = fromJson<ResultInfo>(keptReport(world, line.battle));
    report.Result = line.result;
    report.Enemy.resize(1);
    report.Enemy.front().RoleBaseInfo = line.opponent;
    log.push_back({line.time, std::move(report)});
  }
  return {{"LogList", toJson(log)}};
}

// ---- Time ----
void newRaceDay(Player& player) {
  GradeSelfInfo& self = player.data.GradeRaceInfo.edit().SelfInfo;
  self.SelectMax = kGradeBaseTable->select.initNum;
  self.SelectCost = kGradeBaseTable->select.buyCost;
  self.SelectNum = self.SelectBuy = 0;
}

// Nothing that he has earned is lost: a series that he has won, targets and an earlier award that he has not taken.
void closeRaceSeason(World& world, Player& player) {
  GradeRaceInfo& race = player.data.GradeRaceInfo.edit();
  if (race.FightInfo->isSeriesOver()) closeSeries(race, promotedTo(world, player));
  GradeAwardState& left = race.SelfInfo.SeasonAward;
  std::vector<Award> awards = needRow(mxGradeTable.getRecord(race.AchieveInfo.GradeId)).settleAward;
  std::ranges::copy(takeOpenTargets(race), std::back_inserter(awards));
  if (left.waits()) std::ranges::copy(left.AwardList, std::back_inserter(awards));
  left = {race.AchieveInfo.GradeId, EGradeAwardState::Waiting, mergeAwards(awards)};
}

void beginRaceSeason(World& world, Player& player) {
  const auto months = [](int yearMonth) { return yearMonth / 100 * 12 + yearMonth % 100; };
  const ServerSeason season = seasonOf(today());
  const int number = std::max(1, 1 + months(season.RaceYm) - months(monthOf(world.openingDay(player.serverId))));
  GradeRaceInfo& race = player.data.GradeRaceInfo.edit();
  if (race.AchieveInfo.FightCount > 0) closeRaceSeason(world, player);
  race.OpenInfo = {season.StartTm, season.EndTm - kSeasonBreak, season.RaceYm, number};
  race.FightInfo = {.RaceState = EGradeRaceState::Grade};
  race.AchieveInfo = {.HistoryBest = race.AchieveInfo.HistoryBest};
  race.SelfInfo.TargetAward = {};
  if (!race.SelfInfo.HistoryAward)
    race.SelfInfo.HistoryAward = {kHistoryGrade, EGradeAwardState::NotReached, {kHistoryAward}};
  player.state<RaceNotes>() = {};
}

void beginRace(World& world, Player& player) {
  beginRaceSeason(world, player);
  newRaceDay(player);
}

bool passRaceTime(World& world, Player& player) {
  if (player.data.GradeRaceInfo->season().RaceYm == monthOf(today())) return false;
  beginRaceSeason(world, player);
  return true;
}
}  // namespace

extern const Feature gradeRaceFeature{
    .rules = {{"GS_GradeRace_Data_Req", rule(visitRace), {"GradeRaceInfo"}},
              {"GS_GradeRace_SeasonInit_Req", rule(takeSeasonAward), {"GradeRaceInfo"}},
              {"GS_GradeRace_TargetAward_Req", rule(takeRaceTargets), {"GradeRaceInfo"}},
              {"GS_GradeRace_HistoryAward_Req", rule(takeHistoryAward), {"GradeRaceInfo"}},
              {"GS_GradeRace_LogList_Req", rule(listRaceLog)},
              {"GS_GradeRace_RandomFightStart_Req", rule(startRandomFight)},
              {"GS_GradeRace_RandomFightResult_Req", endRaceFight, {"GradeRaceInfo"}},
              {"GS_GradeRace_SelectCombatList_Req", rule(offerRaceOpponents)},
              {"GS_GradeRace_SelectFightStart_Req", startChosenFight},
              {"GS_GradeRace_SelectFightResult_Req", endRaceFight, {"GradeRaceInfo"}},
              {"GS_GradeRace_SelectBuyCombat_Req", rule(buyRaceFights), {"GradeRaceInfo"}},
              {"GS_GradeRace_UpgradeBuff_Req", rule(drawSeriesBuff), {"GradeRaceInfo"}},
              {"GS_GradeRace_UpgradeFightStart_Req", rule(startSeriesFight)},
              {"GS_GradeRace_UpgradeFightResult_Req", endRaceFight, {"GradeRaceInfo"}},
              {"GS_GradeRace_UpgradeConfirm_Req", rule(confirmSeries), {"GradeRaceInfo"}}},
    .begin = beginRace,
    .newDay = newRaceDay,
    .passTime = passRaceTime};
