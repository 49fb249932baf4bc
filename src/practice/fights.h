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
#include "practice/player.h"

// Whom the team setup shows. The answer of such a rule carries the part "EnemyTeam".
void previewFight(Player& player, const BattleTeam& enemies);

// The answer that lets a battle of the player's team start; one that he has not finished is forgotten. `terms` say what
// is fought for: the answer carries them, and the report must repeat them.
json::object openFight(Player& player, EFuncType mode, json::object terms, std::vector<BattleTeam> waves);

// The answer to a report. `settle` learns the EBattleResult, once: a client that sends its report again gets the same
// answer, and nothing more.
json::object closeFight(Player& player, EFuncType mode, const Json& report, const std::function<void(int)>& settle);
