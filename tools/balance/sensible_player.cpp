#include "sensible_player.h"

#include "engine/random.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/game_rows.h"

namespace {
constexpr int kServer = 12, kEveningHour = 19;
constexpr double kFightSecondsADay = 22 * 60;  // the rest of his half hour goes to the menus
constexpr double kBattleSpeed = 2, kSecondsAroundBattle = 6;
constexpr double kStrongerBy = 1.03;
}  // namespace

SensiblePlayer::SensiblePlayer(int seed) {
  commonRandom().seed(std::uint64_t(seed));
  clock_.advance(startOf(today() + seed, kEveningHour) - calendarTime());
  world_.transact([&] {
    player_ = &world_.addPlayer("sensible", kServer, {.RoleName = "Xuande", .AvatarId = 1, .HeadId = 2105});
    passPlayerTime(world_, *player_);
  });
}

void SensiblePlayer::playDay() {
  const auto grow = [this] {
    claimAll(*this);
    shopAndDraw(*this);
    raiseTeam(*this);
  };
  doDailyRound(*this);
  do {
    do grow();
    while (pushOn(*this));
    useAttempts(*this);
  } while (sweep(*this));
  if (std::exchange(isNew_, false)) doDailyRound(*this);  // little of it was open when he came
  claimAll(*this);
  refineTeam(*this);
}

void SensiblePlayer::sleep() {
  clock_.skipDays(1);
  fights.clear();
  lostWith_.clear();
  fightSeconds = 0;
}

bool SensiblePlayer::ask(const std::string& request, json::object record) {
  try {
    answer_ = followRule(world_, player_, "GS_" + request + "_Req", record).record;
    return true;
  } catch (const Refusal& refusal) {
    if (refusal.why == ERefusal::NotSupported || refusal.why == ERefusal::BadBattle)
      warnOnce(request + " is refused: " + std::string(enumName<ERefusal>(refusal.why)));
    return false;
  }
}

int SensiblePlayer::fight(const std::string& mode, int combatType, json::object terms) {
  if (fightSeconds >= kFightSecondsADay || !ask(mode + "_FightStart", std::move(terms))) return NotFought;
  const auto info = fromJson<BattleInfo>(answer("BattleInfo"));
  Battle battle({.CombatType = combatType,
                 .TrialType = fromJson<int>(answer("TrialType")),
                 .PlayerId = player_->id(),
                 .PlayerLevel = player_->level(),
                 .Auto = true,
                 .Info = info},
                gameRows());
  battle.fight();
  const BattleResult result = battle.result();
  const int stars = result.Result == EBattleResult::Fail ? Lost : result.Result - EBattleResult::Win1 + 1;
  fightSeconds += double(battle.now()) / TICKS_PER_SECOND / kBattleSpeed + kSecondsAroundBattle;
  fights.push_back({mode, fromJson<int>(answer("LevelId")) + fromJson<int>(answer("Level")), stars, result.Round,
                    player_->level(), data().RoleBaseInfo->FV, info.Enemy.back().RoleBaseInfo->FV});

  json::object report = answer_.as_object();  // it repeats the terms
  report["BattleResult"] = toJson(result);
  report["Hurt"] = battle.left.getBigBossHitHpStat();
  return ask(mode + "_FightResult", std::move(report)) ? stars : NotFought;
}

bool SensiblePlayer::wins(const std::string& mode, int combatType, json::object terms) {
  const std::string place = mode + toText(terms);
  if (data().RoleBaseInfo->FV <= lostWith_[place] * kStrongerBy) return false;
  int outcome = fight(mode, combatType, terms);
  if (outcome == Lost && mode == "Force") outcome = fight(mode, combatType, terms);  // it may have been bad luck
  if (outcome == Lost) lostWith_[place] = data().RoleBaseInfo->FV;
  return outcome > Lost;
}
