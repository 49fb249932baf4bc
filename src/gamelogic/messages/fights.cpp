/*
 * Builds the rows for the start and end of fights, with a guard in front of each, so that no
 * battle starts over another and a repeated report isn't counted twice.
 */
#include "gamelogic/messages/fights.h"

#include "gamecore/combat_system.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"

Steps startFight(int combatType) {
  return {unlessFighting,
          [combatType](const Answer& answer) {
            if (g_CombatSystem) g_CombatSystem->startBattle(answer.record, combatType);
          },
          post(Event_CommFight_Ack)};
}

namespace {
bool unlessBalanceTaken(const Answer& answer) {
  const Json& battle = at(answer["ResultInfo"].value, "UUID");
  // A report without a UUID is never taken for a repeat. The check relies on setBalanceAwards
  // leaving the report in balanceAckData.
  return !g_CombatSystem || battle.is_null() || battle != at(g_CombatSystem->combatData.balanceAckData, "UUID");
}

void takeBalance(const Answer& answer) {
  if (!g_CombatSystem) return;
  const Json& report = answer["ResultInfo"].value;
  g_CombatSystem->combatData.setBalanceAwards(report, fromJson<int>(at(report, "Result")),
                                              g_Self->kDataChange->received(answer["AwardList"]));
}
}  // namespace

// A row of {change} runs as guard, change, takeBalance, event, then. The balance is in place
// before the windows hear of it; a false from the mode's own steps leaves out both.
Steps endFight(Steps steps, GameEvent event, GameEvent then) {
  steps.insert(steps.begin(), unlessBalanceTaken);
  steps.insert(steps.end(), {takeBalance, post(event), post(then)});
  return steps;
}
