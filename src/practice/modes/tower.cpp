// The tower. A floor that is won is passed, and counts once the player has stepped onto it. Only victories and sweeps
// take attempts.
#include "engine/lists.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/modes/pata_tables.h"
#include "practice/fellows.h"
#include "practice/modes/fight_mode.h"

namespace {
constexpr int kTowerAttempts = 10, kFloorsInSight = 40;

// Who comes every day climbs ten floors at most. Each ten rise towards the power that he has by then: there he stops
// until he is stronger. Every day others stand guard, so that no team that his can't beat holds him for long.
BattleTeam guardsOfFloor(int floor) {
  constexpr int kRise = 10;
  const int late = std::max(floor - 80, 0);  // he gains no levels there, but power
  // Whole numbers throughout. The first line is the lower one up to floor 53, the flatter one
  // after that: floor 50 gives min(62, 64) = 62, floor 100 gives min(102, 74) + 400 / 325 = 75.
  const int usual = std::min(22 + floor * 4 / 5, 54 + floor / 5) + late * late / 325;
  // Guards are at least one level above the one that opens the floor, until makeGuards caps them
  // at the highest level.
  const int level = std::max(opensAt(mxPataUnlockTable, floor) + 1, usual);
  const double least = floor <= kRise ? 0.58 : floor <= 60 ? 0.68 : floor <= 140 ? 0.78 : 0.84;
  // Within each ten the share climbs by 0.027 a floor and then falls back: floor 11 has 0.68,
  // floor 20 has 0.923, floor 21 has 0.68 again.
  const double share = least + 0.027 * ((floor - 1) % kRise);
  // Day and floor together make the number, so preview and start agree within a day; up to floor
  // 200 no two days share one.
  BattleTeam guards = makeGuards(200 * today() + floor, level, share, true);
  guards.Factor *= 1.1;  // at equal power he wins more often than not
  return guards;
}

json::object tellOfGuard(World&, Player& player) {
  const BattleTeam guards = guardsOfFloor(player.data.PataInfo->Level + 1);
  // The guards are made with a boss, and the line below relies on finding him.
  const auto chief = findIn(guards.HeroList, int(EBattleHeroState::Boss), &BattleHeroDetail::State);
  return {{"NpcInfo", toJson(PataGuard{chief->TemplateId, guards.RoleBaseInfo->FV})}};
}

// Finds the floor after the last one stepped onto, or refuses. isChest tells which kind the caller
// can handle, so chest floors can't be fought for and others can't be opened. A floor that is won
// but not yet stepped onto blocks both.
int nextFloor(const Player& player, bool isChest) {
  needOpen(player, EFuncType::Pata);
  const int floor = player.data.PataInfo->Level + 1;
  refuseIf(floor > std::ssize(mxPataPassAwardTable.records), ERefusal::AtTheTop);
  refuseIf(!mxPataUnlockTable.allows(floor, player.level()), ERefusal::LevelTooLow);
  refuseIf(player.data.PataInfo->Pass == ECommonState::YES || PataFloors::isBoxLayer(floor) != isChest,
           ERefusal::NotAllowed);
  return floor;
}

Challenge nextGuards(Player& player, const Json&) {
  const int floor = nextFloor(player, false);
  return {{{"Level", floor}}, {guardsOfFloor(floor)}};
}

// Shared by victories and sweeps, which is why both cost an attempt. The attempt is taken before
// the award is given.
void takeFloorAward(Player& player, int floor) {
  takeAttempt(player.data.PataInfo.edit());
  player.award(needRow(mxPataPassAwardTable.getRecord(floor)).awardList);
}

void settleFloor(Player& player, const Json& report, bool won) {
  player.did(ETaskType::PataFight);
  if (!won) return;
  takeFloorAward(player, fromJson<int>(at(report, "Level")));
  // Level stays as it is until stepOntoFloor, and meanwhile nextFloor refuses another fight.
  player.data.PataInfo.edit().Pass = ECommonState::YES;
}

// Having an attempt left is checked at the start and not in the preview. Nothing is taken yet:
// settleFloor does that after a win.
constexpr FightMode kTower{EFuncType::Pata, nextGuards,
                           [](Player& player, const Json&) { needAttempt(*player.data.PataInfo); }, settleFloor};

void stepOntoFloor(Player& player) {
  PataInfo& tower = player.data.PataInfo.edit();
  // The exchange clears the mark while testing it, so one victory raises Level once.
  refuseIf(std::exchange(tower.Pass, ECommonState::NO) != ECommonState::YES, ERefusal::NotReached);
  ++tower.Level;
}

void openFloorChest(Player& player) {
  const int floor = nextFloor(player, true);
  // A chest floor has no battle, so Level moves at once, without an attempt or a Pass mark.
  player.data.PataInfo.edit().Level = floor;
  player.award(needRow(mxPataPassAwardTable.getRecord(floor)).awardBox);
}

void sweepFloor(Player& player) {
  // A sweep repeats the award of the floor he stands on, and at 0 there is none.
  refuseIf(player.data.PataInfo->Level == 0, ERefusal::NotReached);
  takeFloorAward(player, player.data.PataInfo->Level);
  player.did(ETaskType::PataFight);
}

void buyTowerAttempts(Player& player, const BuyFightsReq& request) {
  needOpen(player, EFuncType::Pata);
  buyAttempts(player, player.data.PataInfo.edit(), request.Count, vipOf(player).pataBuy,
              kPataBaseTable->combat.buyCost);
}

json::object towerCompany(World& world, Player& player) {
  std::vector<StagePlayer> climbers;
  for (const Player* const other : world.everybody(player.serverId)) {
    const int floor = other->data.PataInfo->Level, ahead = floor - player.data.PataInfo->Level;
    // From one floor below the player to 39 above: on floor 20 he sees those on 19 to 59. Whoever
    // has not climbed yet is left out.
    if (floor > 0 && ahead >= -1 && ahead < kFloorsInSight) climbers.push_back({floor, *other->data.RoleBaseInfo});
  }
  return {{"PlayerList", toJson(climbers)}};
}

void renewTower(Player& player) { renewAttempts(player.data.PataInfo.edit(), kTowerAttempts); }

void makeUpTower(World&, Player& fellow) {
  // Twice the level less a draw: level 30 with a draw of 20 stands on floor 40, while level 8 with
  // the same draw stays at 0.
  fellow.data.PataInfo.edit().Level = std::max(0, 2 * fellow.level() - fellowLuck(fellow.id(), "tower").range(10, 30));
}
}  // namespace

// Where tellOfGuard wraps a rule, it runs last, so after a step or a chest it tells of the guard
// above the new floor. A sweep leaves Level alone and goes without it.
extern const Feature towerFeature{
    .rules = {{"GS_Pata_Data_Req", telling(tellOfGuard), {"PataInfo"}},
              {"GS_Pata_PlayerList_Req", rule(towerCompany)},
              {"GS_Pata_FightPreview_Req", toPreview(kTower), {"EnemyTeam"}},
              {"GS_Pata_FightStart_Req", toStart(kTower)},
              {"GS_Pata_FightResult_Req", telling(tellOfGuard, toSettle(kTower)), {"PataInfo"}},
              {"GS_Pata_Forward_Req", telling(tellOfGuard, rule(stepOntoFloor)), {"PataInfo"}},
              {"GS_Pata_AwardLevel_Req", telling(tellOfGuard, rule(openFloorChest)), {"PataInfo"}},
              {"GS_Pata_SaoDang_Req", rule(sweepFloor), {"PataInfo"}},
              {"GS_Pata_BuyCombat_Req", rule(buyTowerAttempts), {"PataInfo"}}},
    .func = EFuncType::Pata,
    .begin = renewTower,
    .newDay = renewTower,
    .makeUp = makeUpTower};
