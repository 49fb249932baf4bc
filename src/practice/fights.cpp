#include "practice/fights.h"

#include <algorithm>

#include "engine/random.h"
#include "gamecore/combat/battle_result.h"
#include "gamecore/formation/formation_handler.h"
#include "practice/accounts.h"
#include "practice/teams.h"

namespace {
// The player's last fight. It is saved with him: a lost connection does not cost a victory.
struct Fight {
  Json terms;
  BattleInfo info;
  Json answer;  // once it is settled
  FIELDS(terms, info, answer)
};

// The columns of a hero's row in a report.
enum Column : size_t { Id, Damage, Cure, Behit, Fallen = 6 };
double valueOf(const Json& row, Column column) {
  return row.is_array() && column < row.get_array().size() ? fromJson<double>(row.get_array()[column]) : 0;
}
const Json* rowOf(const std::vector<Json>& rows, const BattleHeroDetail& hero) {
  const auto row = std::ranges::find(rows, double(hero.HeroId), [](const Json& r) { return valueOf(r, Id); });
  return row == rows.end() ? nullptr : &*row;
}
int countHeroes(const BattleTeam& team, const std::vector<Json>& rows, bool fallen) {
  return static_cast<int>(std::ranges::count_if(team.HeroList, [&](const BattleHeroDetail& hero) {
    const Json* row = rowOf(rows, hero);
    return row && (valueOf(*row, Fallen) != 0) == fallen;
  }));
}

bool isPossible(const BattleInfo& info, const BattleResult& result) {
  if (result.UUID != info.UUID || result.RandomSeed != info.RandomSeed || result.BattleType != info.BattleType)
    return false;
  if (result.Result == EBattleResult::Fail) return true;
  const BattleTeam& team = info.Self.back();
  const int alive = countHeroes(team, result.Self, false), lost = static_cast<int>(team.HeroList.size()) - alive;
  const int best = std::max<int>(EBattleResult::Win3 - lost, EBattleResult::Win1);
  if (alive == 0 || result.Result < EBattleResult::Win1 || result.Result > best) return false;
  // There is a trial that is won by lasting.
  if (info.BattleType == EFuncType::Trial) return true;
  return countHeroes(info.Enemy.back(), result.Enemy, true) == std::ssize(info.Enemy.back().HeroList);
}

// The teams that the report tells of, each hero with what he did.
json::array statistics(const std::vector<BattleTeam>& teams, const std::vector<Json>& rows) {
  json::array told;
  for (const BattleTeam& team : teams) {
    json::array heroes;
    for (const BattleHeroDetail& hero : team.HeroList)
      if (const Json* row = rowOf(rows, hero))
        heroes.push_back(json::object{{"HeroDetail", toJson(hero)},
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

json::object openFight(Player& player, EFuncType mode, json::object terms, std::vector<BattleTeam> waves) {
  BattleTeam team = makePlayerTeam(player.data);
  refuseIf(team.HeroList.empty(), ERefusal::NoTeam);
  const Fight fight{.terms = terms,
                    .info = {.UUID = Json(randomHex(8)),
                             .BattleType = mode,
                             .RandomSeed = commonRandom().range(1, 999'999'999),
                             .Self = {std::move(team)},
                             .Enemy = std::move(waves)},
                    .answer = {}};
  player.own["fight"] = toJson(fight);
  terms["BattleInfo"] = toJson(fight.info);
  return terms;
}

json::object closeFight(Player& player, EFuncType mode, const Json& report, const std::function<void(int)>& settle) {
  auto fight = fromJson<Fight>(player.own["fight"]);
  const auto result = fromJson<BattleResult>(at(report, "BattleResult"));
  refuseIf(fight.info.BattleType != mode || !isPossible(fight.info, result), ERefusal::BadBattle);
  for (const auto& [name, value] : fight.terms.as_object()) refuseIf(at(report, name) != value, ERefusal::BadBattle);
  if (fight.answer.is_null()) {
    settle(result.Result);
    fight.answer = json::object{{"AwardList", toJson(player.awards())},
                                {"ResultInfo", json::object{{"UUID", result.UUID},
                                                            {"BattleType", result.BattleType},
                                                            {"Result", result.Result},
                                                            {"Self", statistics(fight.info.Self, result.Self)},
                                                            {"Enemy", statistics(fight.info.Enemy, result.Enemy)}}}};
    player.own["fight"] = toJson(fight);
  }
  return fight.answer.as_object();
}
