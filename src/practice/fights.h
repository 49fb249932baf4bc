// The server's side of a fight, the same in every mode. The client fights the battle; the server says who meets, and
// believes of the report only what fits the battle that it gave out.
//
//   json::object start(Player& player, const StageReq& request) {
//     return openFight(player, EFuncType::Pata, {{"Level", request.Level}}, {guards});
//   }
//   json::object end(Player& player, const Json& report) {
//     return closeFight(player, EFuncType::Pata, report, [&](int result) { ... player.award(...); });
//   }
#pragma once
#include <functional>

#include "gamebase/types.h"
#include "gamecore/combat/battle_info.h"
#include "practice/world.h"

// Whom the team setup shows. The answer of such a rule carries the part "EnemyTeam".
void previewFight(Player& player, const BattleTeam& enemies);

struct FightOptions {
  int rounds = 20;
  std::optional<double> endTm{};      // when the event that it belongs to ends
  std::optional<BattleTeam> team{};   // who fights for him, if not the heroes that he has placed
  std::vector<BattleTriple> buffs{};  // for all of his side: {id, first value, second value, 3}
};

// The answer that lets a battle of the player's team start; one that he has not finished is forgotten. `terms` say what
// is fought for: the answer carries them, and the report must repeat them.
json::object openFight(Player& player, EFuncType mode, json::object terms, std::vector<BattleTeam> waves,
                       FightOptions options = {});

// The answer to a report. `settle` learns the EBattleResult, once: a client that sends its report again gets the same
// answer, and nothing more.
json::object closeFight(Player& player, EFuncType mode, const Json& report, const std::function<void(int)>& settle);

// For `settle`: the battle that was given out, its UUID, and what the report says that his side has dealt.
BattleInfo openedFight(const Player& player);
std::string openedFightId(const Player& player);
double damageDealt(const Player& player, const Json& report);
// The `Hurt` that the report of a fight against a boss claims; refused when his side can't deal so much.
double claimedHurt(const Player& player, const Json& report);

// A made-up fellow's battle, fought out here and kept with its statistics like anybody's.
struct FellowFight {
  double hurt{};
  std::string report;  // its UUID
};
FellowFight fightAsFellow(World& world, long long fellowId, EFuncType mode, BattleTeam enemies, int rounds);

// The `ResultInfo` of a settled fight, whoever fought it: for records and shares. Null once 500 later ones are kept.
Json keptReport(World& world, std::string_view uuid);
