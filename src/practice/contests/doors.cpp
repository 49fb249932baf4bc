// The island doors. At each step one door leads on and pays a small chest; behind the others stand stronger guards and
// nothing else. A defeat costs one of the day's attempts, and so does a level that is finished.
#include <algorithm>

#include "gamebase/award.h"
#include "gamecore/contests/bgz_handler.h"
#include "gamecore/contests/bgz_tables.h"
#include "gamecore/goods/price_list.h"
#include "practice/contests/contest.h"
#include "practice/fights.h"
#include "practice/luck.h"
#include "practice/owned.h"
#include "practice/rules.h"
#include "practice/teams.h"

namespace {
constexpr int kDoorAttempts = 3;

// Kept apart from BgzInfo, which is what the rules name for their answers.
struct DoorSecrets {
  static constexpr std::string_view kName = "doorSecrets";
  std::vector<int> path;          // the door that leads on, step by step
  std::vector<long long> guards;  // of the doors at hand, once he has looked behind one
  FIELDS(path, guards)
};

BgzInfo& doorsOf(Player& player) {
  needOpen(player, EFuncType::Bgz);
  return player.data.BgzInfo.edit();
}

// Steps count from 0, doors from 1.
int rightDoor(const Player& player, int step) { return player.state<DoorSecrets>().path.at(size_t(step)); }

void openDoors(Player& player) {
  std::vector<BgzRoad>& roads = player.data.BgzInfo.edit().MapRoad;
  roads.clear();
  for (int door = 1; door <= kBgzDoors; ++door) roads.push_back({door, ECommonState::NO});
  // The guards belong to the doors of one step, so they go when the doors are closed again.
  player.state<DoorSecrets>().guards.clear();
}

// Draws the whole path in advance, which lets a clue tell of a step that he has not reached yet. A
// 0 in MapClue stands for a door still unknown.
void beginDoorLevel(Player& player) {
  BgzInfo& run = player.data.BgzInfo.edit();
  run.MapStep = 0;
  run.MapBox = ECommonState::NO;
  run.MapClue.assign(kBgzSteps, 0);
  run.TargetAward.Reach = run.Level;
  std::vector<int>& path = player.state<DoorSecrets>().path;
  path.clear();
  for (int step = 0; step < kBgzSteps; ++step) path.push_back(commonRandom().range(1, kBgzDoors));
  openDoors(player);
}

void awardDoorChest(Player& player, EBgzBoxType type) {
  // Level counts the finished ones, so the level being played is one more.
  const std::vector<const BgzBoxRow*> boxes = mxBgzBoxTable.getRecords(type, player.data.BgzInfo->Level + 1);
  player.award(needRow(drawByWeight(boxes, commonRandom(), &BgzBoxRow::weight))->awardList);
}

// ---- Fights ----
struct DoorReq {
  int Road{};
  FIELDS(Road)
};

// Finds the guards for both the look and the fight. They are drawn for all doors at the first call
// and then kept, so he fights those whom he has seen.
BattleTeam guardsOf(World& world, Player& player, int door) {
  const BgzInfo& run = doorsOf(player);
  refuseIf(!run.isDoorOpen(door), ERefusal::IllegalRequest);
  needAttempt(run);
  std::vector<long long>& guards = player.state<DoorSecrets>().guards;
  // At step 3 of level 10 the right door asks for 0.55 + 0.15 + 0.10 = 0.80 of his fight value,
  // and a wrong one for 0.95. Levels beyond 15 add nothing more.
  const double share = 0.55 + 0.05 * run.MapStep + 0.01 * std::min(run.Level, 15);
  for (int next = int(guards.size()) + 1; next <= kBgzDoors; ++next) {
    const double power = player.data.RoleBaseInfo->FV * (next == rightDoor(player, run.MapStep) ? share : share + 0.15);
    // The guards drawn so far are passed along, so that nobody stands behind two doors.
    guards.push_back(rivalOfPower(world, player.serverId, power, guards));
  }
  return teamOfRival(world.get(guards[size_t(door) - 1]));
}

json::object lookBehindDoor(World& world, Player& player, const DoorReq& request) {
  // Looking takes no attempt, but guardsOf refuses it when none is left.
  previewFight(player, guardsOf(world, player, request.Road));
  return {{"Road", request.Road}};
}

// Who leaves a fight has lost it: the attempt is taken now, and a victory gives it back.
json::object enterDoor(World& world, Player& player, const DoorReq& request) {
  const BattleTeam guards = guardsOf(world, player, request.Road);
  BgzInfo& run = player.data.BgzInfo.edit();
  takeAttempt(run);
  return openFight(player, EFuncType::Bgz, {{"Level", run.Level}, {"Step", run.MapStep}, {"Road", request.Road}},
                   {guards});
}

void passDoor(Player& player, int door) {
  BgzInfo& run = player.data.BgzInfo.edit();
  // A win at a wrong door only marks it as opened. The step stays, and so do the guards of the
  // other doors.
  if (door != rightDoor(player, run.MapStep)) {
    run.MapRoad.at(size_t(door) - 1).State = ECommonState::YES;
    return;
  }
  // The door is noted under the step just passed, and only then does the step move on.
  run.MapClue.at(size_t(run.MapStep++)) = door;
  openDoors(player);
  if (run.MapStep < kBgzSteps) return awardDoorChest(player, EBgzBoxType::Small);
  run.MapBox = ECommonState::YES;
  // The victory has given its attempt back, so this one is what the finished level costs: with one
  // used before the last fight, it goes 2, 1, 2.
  takeAttempt(run);
}

json::object leaveDoor(Player& player, const Json& report) {
  return closeFight(player, EFuncType::Bgz, report, [&](int result) {
    // After a defeat the attempt taken at the start simply stays used.
    if (result < EBattleResult::Win1) return;
    int& used = player.data.BgzInfo.edit().CombatCount;
    used = std::max(used - 1, 0);  // the day may have changed meanwhile
    passDoor(player, fromJson<DoorReq>(report).Road);
  });
}

// ---- The rest ----
void openLastChest(Player& player) {
  BgzInfo& run = doorsOf(player);
  refuseIf(run.MapBox != ECommonState::YES, ERefusal::NotReached);
  // The chest must come before the level rises, or it would be drawn from the next level's boxes.
  awardDoorChest(player, EBgzBoxType::Big);
  ++run.Level;
  beginDoorLevel(player);
}

// The first that he lacks: the steps behind him have shown theirs.
void findClue(Player& player) {
  BgzInfo& run = doorsOf(player);
  const auto hidden = std::ranges::find(run.MapClue, 0);
  refuseIf(run.ClueCount >= vipOf(player).bgzClue, ERefusal::NoAttempts);
  refuseIf(hidden == run.MapClue.end(), ERefusal::SoldOut);
  // The price follows the number of clues today, this one included: the first costs step 1.
  player.pay({coins(EMoneyType::Gold, stepPrice(kBgzBaseTable->clue.cost, ++run.ClueCount))});
  *hidden = rightDoor(player, int(hidden - run.MapClue.begin()));
}

void buyDoorFights(Player& player, const BuyFightsReq& request) {
  buyAttempts(player, doorsOf(player), request.Count, vipOf(player).bgzBuy, kBgzBaseTable->combat.buyCost);
}

// Level, step and path outlast the day. The guards don't, so the next look draws new ones,
// measured by his fight value then.
void newDoorDay(Player& player) {
  BgzInfo& run = player.data.BgzInfo.edit();
  renewAttempts(run, kDoorAttempts);
  run.ClueCount = 0;
  player.state<DoorSecrets>().guards.clear();
}

void beginDoors(Player& player) {
  beginDoorLevel(player);
  newDoorDay(player);
}

// Does no more than refuse him while the doors are not open to him.
void visitDoors(Player& player) { doorsOf(player); }
}  // namespace

extern const Feature doorsFeature{.rules = {{"GS_Bgz_Data_Req", rule(visitDoors), {"BgzInfo"}},
                                            {"GS_Bgz_FightPreview_Req", rule(lookBehindDoor), {"EnemyTeam"}},
                                            {"GS_Bgz_FightStart_Req", rule(enterDoor), {"BgzInfo"}},
                                            {"GS_Bgz_FightResult_Req", rule(leaveDoor), {"BgzInfo"}},
                                            {"GS_Bgz_PassAward_Req", rule(openLastChest), {"BgzInfo"}},
                                            {"GS_Bgz_OpenClue_Req", rule(findClue), {"BgzInfo"}},
                                            {"GS_Bgz_BuyCombat_Req", rule(buyDoorFights), {"BgzInfo"}}},
                                  .func = EFuncType::Bgz,
                                  .begin = beginDoors,
                                  .newDay = newDoorDay};
