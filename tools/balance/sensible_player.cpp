/*
 * Simulates a player's evenings against a server in memory: playDay alternates growing and
 * fighting until the time for fights is spent, and sleep begins the next day. Requests go through
 * ask, which keeps the last answer and books what was gained or spent. fight starts a battle with
 * one request, runs it here and reports the result with another, while wins adds the memory of
 * defeats.
 */
#include "sensible_player.h"

#include "engine/random.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/game_rows.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/modes/mirage_map.h"
#include "practice/fellows.h"

namespace {
constexpr int kServer = 12, kEveningHour = 19;
constexpr double kFightSecondsADay = 22 * 60;  // the rest of his half hour goes to the menus
constexpr double kBattleSpeed = 2, kSecondsAroundBattle = 6;
constexpr double kStrongerBy = 1.03;

// What the answer to a start says beside the battle. The mirage is drawn anew for each layer and week.
std::string placeOf(const Json& answer, const std::string& mode, const MirageBaseInfo& mirage) {
  json::object terms = answer.as_object();
  if (mode == "Mirage") terms["map"] = mirage.RestTm + mirage.Layer;
  // With these left in, a second try at the same stage could pass for a new place.
  for (const char* other : {"BattleInfo", "EnemyInfo"}) terms.erase(other);
  return toText(terms);
}
}  // namespace

// The seed sets both the dice and the day: 9 % 7 = 2 means the third of the month. The clock moves
// before he is added, so he is new on that day.
SensiblePlayer::SensiblePlayer(int seed) {
  commonRandom().seed(std::uint64_t(seed));
  // In the first week of a month: the season is nearly whole.
  clock_.advance(startOf(firstOfNextMonth(today()) + seed % 7, kEveningHour) - calendarTime());
  world_.transact(
      [&] { player_ = &world_.addPlayer("sensible", kServer, {.RoleName = "Xuande", .AvatarId = 1, .HeadId = 2105}); });
  world_.transact([&] { passPlayerTime(world_, *player_); });
}

void SensiblePlayer::playDay() {
  const auto grow = [this] {
    claimAll(*this);
    shopAndDraw(*this);
    raiseTeam(*this);
  };
  doDailyRound(*this);
  const auto push = [&](double until) {
    do grow();
    while (fightSeconds < until && pushOn(*this));
  };
  // Stopping at 660 of the 1320 seconds leaves time for useAttempts. fightSeconds runs on through
  // the repeats, so they bring no new time.
  do {
    push(kFightSecondsADay / 2);
    useAttempts(*this);
    push(kFightSecondsADay);
  } while (sweep(*this));
  if (std::exchange(isNew_, false)) doDailyRound(*this);  // little of it was open when he came
  claimAll(*this);
  refineTeam(*this);
  goShopping(*this, true);
}

void SensiblePlayer::sleep() {
  clock_.skipDays(1);
  fights.clear();
  lostWith_.clear();
  fightSeconds = 0;
}

// Heroes, layout, formation, level and fight value come from the fellow; moneys and items stay his
// own.
void SensiblePlayer::becomeLike(int arenaRank) {
  const GameData& fellow = world_.get(fellowId(kServer, arenaRank)).data;
  GameData& own = player_->data;
  own.HeroList = fellow.HeroList;
  own.BattleLayout.set(*fellow.BattleLayout);
  own.FormationInfo.set(*fellow.FormationInfo);
  own.RoleBaseInfo.edit().Level = fellow.RoleBaseInfo->Level;
  own.RoleBaseInfo.edit().FV = fellow.RoleBaseInfo->FV;
  own.ForceInfo.edit().LevelId = mxForceLevelTable.records.back().id;  // everything is open to him
}

bool SensiblePlayer::ask(const std::string& request, json::object record) {
  // Copies from before the request, to compare with afterwards. When it is refused, flows and the
  // last answer stay as they were.
  const std::vector<ResourceStack> moneys = data().MoneyList, items = data().ItemList;
  try {
    answer_ = followRule(world_, player_, "GS_" + request + "_Req", record).record;
    noteChange(EResourceType::Money, moneys, data().MoneyList);
    noteChange(EResourceType::Item, items, data().ItemList);
    return true;
  } catch (const Refusal& refusal) {
    if (refusal.why == ERefusal::NotSupported || refusal.why == ERefusal::BadBattle)
      warnOnce(request + " is refused: " + std::string(enumName<ERefusal>(refusal.why)));
    return false;
  }
}

void SensiblePlayer::noteChange(int type, const std::vector<ResourceStack>& before,
                                const std::vector<ResourceStack>& after) {
  // Net change of an id over all its stacks: 100 before and 70 after book 30 as spent. An id
  // missing on one side counts as 0 there.
  std::map<int, long long> changes;
  for (const ResourceStack& stack : after) changes[stack.Id] += stack.Count;
  for (const ResourceStack& stack : before) changes[stack.Id] -= stack.Count;
  for (const auto& [id, change] : changes)
    (change > 0 ? flows[{type, id}].got : flows[{type, id}].spent) += double(std::abs(change));
}

int SensiblePlayer::fight(const std::string& mode, int combatType, json::object terms) {
  const std::string fight = mode + (mode.find('_') == mode.npos ? "_Fight" : "Fight");
  // The time is checked before the start, so the last fight may run past the limit.
  if (fightSeconds >= kFightSecondsADay || !ask(fight + "Start", std::move(terms))) return NotFought;
  auto info = fromJson<BattleInfo>(answer("BattleInfo"));
  const int number = fromJson<int>(answer("LevelId")) + fromJson<int>(answer("Level"));
  if (beforeBattle) beforeBattle(mode, number, info);
  Battle battle({.CombatType = combatType,
                 .TrialType = fromJson<int>(answer("TrialType")),
                 .PlayerId = player_->id(),
                 .PlayerLevel = player_->level(),
                 .Auto = true,
                 .Info = info},
                gameRows());
  int strikes = 0;
  while (!battle.isFinished()) {
    const bool isReady = battle.left.legend.isCanExec();
    if (isReady) battle.touch(TouchKind::Legend);
    battle.advance(FRAME_TICKS);
    // The formation has struck if it was ready before the frame and no longer is after it.
    strikes += isReady && !battle.left.legend.isCanExec();
  }
  const BattleResult result = battle.result();
  const int stars = starsOf(result);
  // A battle of 90 seconds costs him 90 / 2 + 6 = 51.
  fightSeconds += double(battle.now()) / TICKS_PER_SECOND / kBattleSpeed + kSecondsAroundBattle;
  fights.push_back({mode, mode + placeOf(answer_, mode, *data().MirageBaseInfo), number, stars, result.Round,
                    player_->level(), data().RoleBaseInfo->FV, info.Enemy.back().RoleBaseInfo->FV, strikes,
                    battle.left.legend.damageStat / std::max(battle.left.getBigBossHitHpStat(), 1.)});

  json::object report = answer_.as_object();  // it repeats the terms
  report["BattleResult"] = toJson(result);
  report["Hurt"] = battle.left.getBigBossHitHpStat();
  return ask(fight + "Result", std::move(report)) ? stars : NotFought;
}

// A defeat at a fight value of 10000 keeps him away until he has more than 10300. A place without
// a defeat stands at 0, which holds nobody back.
bool SensiblePlayer::wins(const std::string& mode, int combatType, json::object terms) {
  const std::string place = mode + toText(terms);
  if (data().RoleBaseInfo->FV <= lostWith_[place] * kStrongerBy) return false;
  int outcome = fight(mode, combatType, terms);
  if (outcome == Lost && mode == "Force") outcome = fight(mode, combatType, terms);  // it may have been bad luck
  // If the time ran out before the second try, the outcome is NotFought by now, and no defeat is
  // remembered.
  if (outcome == Lost) lostWith_[place] = data().RoleBaseInfo->FV;
  return outcome > Lost;
}
