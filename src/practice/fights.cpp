#include "practice/fights.h"

#include <algorithm>
#include <cmath>

#include "engine/lists.h"
#include "engine/random.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/battle_result.h"
#include "gamecore/combat/game_rows.h"
#include "gamecore/combat/hero.h"
#include "gamecore/formation/formation_handler.h"
#include "practice/rules.h"
#include "practice/teams.h"

namespace {
// The player's last fight. It is saved with him: a lost connection does not cost a victory.
struct Fight {
  Json terms;
  BattleInfo info;
  Json answer;  // once it is settled
  FIELDS(terms, info, answer)
};

Fight lastFight(const Player& player) {
  const auto found = player.own.find("fight");
  return found == player.own.end() ? Fight{} : fromJson<Fight>(found->second);
}

// What his formation has gathered by the end of a fight serves the next. Between players it always begins half full.
struct FormationEnergy {
  static constexpr std::string_view kName = "formationEnergy";
  double energy{};
  FIELDS(energy)
};

// One for all battles of a mode: their kinds differ in nothing that matters here.
int combatTypeOf(int mode) {
  static constexpr std::pair<EFuncType, CombatType> known[] = {
      {EFuncType::Force, COMBAT_TYPE_FORCE},         {EFuncType::Idle, COMBAT_TYPE_IDLE},
      {EFuncType::Trial, COMBAT_TYPE_TRIAL1},        {EFuncType::TrialBoss, COMBAT_TYPE_TRIALBOSS1},
      {EFuncType::WorldBoss, COMBAT_TYPE_WORLDBOSS}, {EFuncType::LegionBoss, COMBAT_TYPE_LEGIONBOSS},
      {EFuncType::Arena, COMBAT_TYPE_ARENA},         {EFuncType::FriendsCombat, COMBAT_TYPE_FRIEND},
      {EFuncType::Bloody, COMBAT_TYPE_BLOODY},       {EFuncType::CrossGradeRace, COMBAT_TYPE_GRADERACERANDOM}};
  const auto found = findIf(known, [mode](const auto& kind) { return kind.first == mode; });
  return found ? found->second : COMBAT_TYPE_UNKNOWN;
}

// ---- Reports are kept in a ring of records, so that a new one is all that is written ----
constexpr size_t kReportsKept = 500;
struct ReportRing {
  static constexpr std::string_view kName = "reportRing";
  std::vector<std::string> uuids;
  int next{};
  FIELDS(uuids, next)
};
struct RingReport {
  static constexpr std::string_view kName = "report";
  std::string text;
  FIELDS(text)
};

void fileReport(World& world, Player& player) {
  const auto unfiled = player.own.extract("unfiledReport");
  if (!unfiled) return;
  ReportRing& ring = world.shared<ReportRing>(0);
  const size_t place = static_cast<size_t>(ring.next) % kReportsKept;
  ring.uuids.resize(std::max(ring.uuids.size(), place + 1));
  ring.uuids[place] = textOf(at(unfiled.mapped(), "UUID"));
  ring.next = static_cast<int>(place) + 1;
  world.shared<RingReport>(static_cast<long long>(place)).text = toText(unfiled.mapped());
}

// ---- What a report says ----
// The columns of a hero's row in a report.
enum Column : size_t { Id, Damage, Cure, Behit, Fallen = 6 };
double valueOf(const Json& row, Column column) {
  return row.is_array() && column < row.get_array().size() ? fromJson<double>(row.get_array()[column]) : 0;
}
const Json* rowOf(const std::vector<Json>& rows, const BattleHeroDetail& hero) {
  return findIn(rows, double(hero.HeroId), [](const Json& r) { return valueOf(r, Id); });
}
// Sums of them must stay numbers that count.
bool isFit(const Json& row) {
  return std::ranges::all_of(std::array{Damage, Cure, Behit},
                             [&](Column column) { return std::abs(valueOf(row, column)) < 1e14; });
}
int countStanding(const BattleTeam& team, const std::vector<Json>& rows) {
  return static_cast<int>(std::ranges::count_if(team.HeroList, [&](const BattleHeroDetail& hero) {
    const Json* row = rowOf(rows, hero);
    return row && valueOf(*row, Fallen) == 0;
  }));
}

// A guard or a phantom who was never called by his boss.
bool isReserve(const BattleHeroDetail& hero) { return hero.TemplateId == 404 || hero.TemplateId == 406; }

bool isPossible(const BattleInfo& info, const BattleResult& result) {
  if (result.UUID != info.UUID || result.RandomSeed != info.RandomSeed || result.BattleType != info.BattleType)
    return false;
  if (!std::ranges::all_of(result.Self, isFit) || !std::ranges::all_of(result.Enemy, isFit)) return false;
  if (result.Result == EBattleResult::Fail) return true;
  const BattleTeam& team = info.Self.back();
  const int alive = countStanding(team, result.Self), lost = static_cast<int>(team.HeroList.size()) - alive;
  const int best = std::max<int>(EBattleResult::Win3 - lost, EBattleResult::Win1);
  if (alive == 0 || result.Result < EBattleResult::Win1 || result.Result > best) return false;
  // There is a trial that is won by lasting.
  if (info.BattleType == EFuncType::Trial) return true;
  return std::ranges::all_of(info.Enemy.back().HeroList, [&](const BattleHeroDetail& enemy) {
    const Json* row = rowOf(result.Enemy, enemy);
    return row ? valueOf(*row, Fallen) != 0 : isReserve(enemy);
  });
}

// As strong as the battle had him.
BattleHeroDetail asFought(BattleHeroDetail hero, double factor, int mode, ForceType side) {
  for (BattleTriple& attr : hero.AttrList) {
    attr.B /= factor > 0 ? factor : 1;
    if (attr.Type == EAttrType::HP)
      attr.B = hpInBattle(attr.B, combatTypeOf(mode), side, hero.State == EBattleHeroState::Boss);
  }
  return hero;
}

// One that was given out, to be fought out here by itself.
Battle battleOf(const Player& player, const BattleInfo& info) {
  return {{.CombatType = combatTypeOf(info.BattleType),
           .PlayerId = player.id(),
           .PlayerLevel = player.level(),
           .Auto = true,
           .Info = info},
          gameRows()};
}

// What a team deals to a boss depends on who is in it as much as on its power: so it is tried, until it does well
// enough. In thousands of battles neither a skilful hand nor luck has dealt twice as much as the best of ten.
bool canDeal(const Player& player, double hurt) {
  constexpr int kTries = 10;
  constexpr double kSkillAndLuck = 3;
  BattleInfo info = lastFight(player).info;
  for (int tries = 0; tries < kTries; ++tries, ++info.RandomSeed) {
    Battle battle = battleOf(player, info);
    battle.record.CanReborn = true;
    while (!battle.isFinished()) {
      battle.advance(FRAME_TICKS);
      if (battle.isRebornOffered()) battle.touch(TouchKind::Reborn, 1);
    }
    if (hurt <= kSkillAndLuck * battle.left.getBigBossHitHpStat()) return true;
  }
  return false;
}

// The teams that the report tells of, each hero with what he did.
json::array statistics(const BattleInfo& info, ForceType side, const std::vector<Json>& rows) {
  const std::vector<BattleTeam>& teams = side == ForceType::Left ? info.Self : info.Enemy;
  json::array told;
  for (const BattleTeam& team : teams) {
    json::array heroes;
    for (const BattleHeroDetail& hero : team.HeroList)
      if (const Json* row = rowOf(rows, hero))
        heroes.push_back(json::object{{"HeroDetail", toJson(asFought(hero, team.Factor, info.BattleType, side))},
                                      {"HurtData", json::object{{"Damage", valueOf(*row, Damage)},
                                                                {"Behit", valueOf(*row, Behit)},
                                                                {"Cure", valueOf(*row, Cure)},
                                                                {"IsDie", int(valueOf(*row, Fallen) != 0)}}}});
    if (!heroes.empty())
      told.push_back(json::object{{"RoleBaseInfo", toJson(team.RoleBaseInfo)}, {"HeroList", std::move(heroes)}});
  }
  return told;
}
}  // namespace

void previewFight(Player& player, const BattleTeam& enemies) {
  player.data.EnemyTeam.set(fromJson<EnemyTeam>(toJson(enemies)));
}

json::object openFight(Player& player, EFuncType mode, json::object terms, std::vector<BattleTeam> waves,
                       FightOptions options) {
  BattleTeam team = options.team ? std::move(*options.team) : makePlayerTeam(player.data);
  refuseIf(team.HeroList.empty(), ERefusal::NoTeam);
  if (team.Formation) team.Formation->Energy = std::as_const(player).state<FormationEnergy>().energy;
  if (!team.BuffList) team.BuffList.emplace();
  team.BuffList->insert(team.BuffList->end(), options.buffs.begin(), options.buffs.end());
  const Fight fight{.terms = terms,
                    .info = {.UUID = Json(randomHex(8)),
                             .BattleType = mode,
                             .RandomSeed = commonRandom().range(1, 999'999'999),
                             .MaxRound = options.rounds,
                             .EndTm = options.endTm,
                             .Self = {std::move(team)},
                             .Enemy = std::move(waves)},
                    .answer = {}};
  player.own["fight"] = toJson(fight);
  terms["BattleInfo"] = toJson(fight.info);
  return terms;
}

json::object closeFight(Player& player, EFuncType mode, const Json& report, const std::function<void(int)>& settle) {
  Fight fight = lastFight(player);
  const auto result = fromJson<BattleResult>(at(report, "BattleResult"));
  refuseIf(fight.info.BattleType != mode || !isPossible(fight.info, result), ERefusal::BadBattle);
  // As they are written: an empty list comes back as an empty record.
  for (const auto& [name, value] : fight.terms.as_object())
    refuseIf(toText(at(report, name)) != toText(value), ERefusal::BadBattle);
  if (fight.answer.is_null()) {
    if (!isPvPCombatType(combatTypeOf(mode))) player.state<FormationEnergy>().energy = result.Energy;
    settle(result.Result);
    fight.answer =
        json::object{{"AwardList", toJson(player.awards())},
                     {"ResultInfo", json::object{{"UUID", result.UUID},
                                                 {"BattleType", result.BattleType},
                                                 {"Result", result.Result},
                                                 {"Self", statistics(fight.info, ForceType::Left, result.Self)},
                                                 {"Enemy", statistics(fight.info, ForceType::Right, result.Enemy)}}}};
    player.own["fight"] = toJson(fight);
    player.own["unfiledReport"] = at(fight.answer, "ResultInfo");
  }
  return fight.answer.as_object();
}

BattleInfo openedFight(const Player& player) { return lastFight(player).info; }
std::string openedFightId(const Player& player) { return textOf(lastFight(player).info.UUID); }

double damageDealt(const Player& player, const Json& report) {
  const auto result = fromJson<BattleResult>(at(report, "BattleResult"));
  double sum = 0;
  for (const BattleTeam& team : openedFight(player).Self)
    for (const BattleHeroDetail& hero : team.HeroList)
      if (const Json* row = rowOf(result.Self, hero)) sum += std::max(valueOf(*row, Damage), 0.0);
  return std::floor(sum);
}

// The report's own sum counts the formation's blows too, which no hero's row has.
double claimedHurt(const Player& player, const Json& report) {
  const double hurt = std::floor(std::max(fromJson<double>(at(report, "Hurt")), 0.0));
  const double byHeroes = damageDealt(player, report);
  refuseIf(!(hurt <= 2 * byHeroes + player.data.RoleBaseInfo->FV), ERefusal::BadBattle);
  refuseIf(!canDeal(player, std::max(hurt, byHeroes)), ERefusal::BadBattle);
  return hurt;
}

Json keptReport(World& world, std::string_view uuid) {
  const std::vector<std::string>& uuids = world.peek<ReportRing>(0).uuids;
  const auto found = std::ranges::find(uuids, uuid);
  if (found == uuids.end()) return {};
  return parseJson(world.peek<RingReport>(found - uuids.begin()).text).value_or(Json());
}

FellowFight fightAsFellow(World& world, long long fellowId, EFuncType mode, BattleTeam enemies, int rounds) {
  Player& fellow = world.edit(fellowId);
  openFight(fellow, mode, {}, {std::move(enemies)}, {.rounds = rounds});
  Battle battle = battleOf(fellow, openedFight(fellow));
  battle.fight();
  const Json report = json::object{{"BattleResult", toJson(battle.result())}};
  closeFight(fellow, mode, report, [](int) {});
  fileReport(world, fellow);
  return {damageDealt(fellow, report), openedFightId(fellow)};
}

extern const Feature fightFeature{.review = fileReport};
