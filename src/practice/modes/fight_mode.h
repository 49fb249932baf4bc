// The modes that are fought against the game go the same road: a preview, a start, a report. A mode says who meets the
// player and what a battle settles; its rules are made from that.
//
//   constexpr FightMode kTower{EFuncType::Pata, guardsOfNextFloor, needTowerAttempt, settleFloor};
//   {"GS_Pata_FightStart_Req", toStart(kTower)}
#pragma once
#include <algorithm>

#include "engine/random.h"
#include "gamecore/trade/vip_tables.h"
#include "practice/fights.h"
#include "practice/rules.h"

struct Challenge {
  json::object terms;  // what is fought for: answers carry them, and the report repeats them
  std::vector<BattleTeam> waves;
  FightOptions options{};
};

struct FightMode {
  EFuncType func;
  Challenge (*challenge)(Player& player, const Json& request);  // refuses what is not his to fight
  void (*needMeans)(Player& player, const Json& request);       // refuses when he can't now, though he may look
  void (*settle)(Player& player, const Json& report, bool won);
};

Work toPreview(const FightMode& mode);  // its answer carries the part "EnemyTeam"
Work toStart(const FightMode& mode);
Work toSettle(const FightMode& mode);
// The answer also tells what `more` finds when the work, if any, is done.
Work telling(json::object (*more)(World& world, Player& player), Work work = {});

bool isModeOpen(const Player& player, int func);
inline void needMode(const Player& player, int func) { refuseIf(!isModeOpen(player, func), ERefusal::Locked); }

// Five of the heroes, the same for the same number, each on a place that suits him.
BattleTeam makeGuards(int number, int level, double strength, bool withBoss = false);

// ---- Attempts: `Info` has DailyCount, CombatCount and BuyCombat ----

const VipRow& vipRowOf(const Player& player);

template <class Info>
void renewAttempts(Info& info, int daily) {
  info.DailyCount = daily;
  info.CombatCount = info.BuyCombat = 0;
}

template <class Info>
void needAttempt(const Info& info) {
  refuseIf(info.CombatCount >= info.DailyCount, ERefusal::NoAttempts);
}

template <class Info>
void buyAttempts(Player& player, Info& info, const Json& request, int limit, int price) {
  const int count = fromJson<int>(at(request, "Count"));
  refuseIf(count < 1, ERefusal::IllegalRequest);
  refuseIf(count > limit - info.BuyCombat, ERefusal::SoldOut);
  player.pay({{EResourceType::Money, EMoneyType::Diamond, double(price * count)}});
  info.BuyCombat += count;
  info.DailyCount += count;
}

// ---- Drops ----

inline Award vigorCost(int count) { return {EResourceType::Money, EMoneyType::Tili, double(count)}; }
// Pays for the runs that the request asks for and gives what each brings; the answer lists them.
json::object sweepRuns(Player& player, const Json& request, int vigor, const std::function<std::vector<Award>()>& run);

// One of the rows by their `weight`; nothing when there is none.
template <class Rows>
const auto* drawByWeight(const Rows& rows, Random& random) {
  int sum = 0;
  for (const auto& row : rows) sum += row.weight;
  int left = random.range(1, sum);
  const auto drawn = std::ranges::find_if(rows, [&](const auto& row) { return (left -= row.weight) <= 0; });
  return drawn == rows.end() ? nullptr : &*drawn;
}
std::vector<Award> openRandBox(int group);
