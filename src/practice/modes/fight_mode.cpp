/*
 * Builds request handlers out of a FightMode: preview and start both ask the mode for its
 * challenge, and settle turns the report into won or lost and hands it back. The handlers keep a
 * reference to the mode, so it must outlive them. The helpers below supply what modes share:
 * guards that a number determines, the level at which a floor opens, and paid sweeps.
 */
#include "practice/modes/fight_mode.h"

#include "engine/lists.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/formation/auto_formation.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/modes/stages.h"
#include "practice/teams.h"

Work toPreview(const FightMode& mode) {
  return [&mode](World&, Player& player, const Json& request) {
    needOpen(player, mode.func);
    Challenge challenge = mode.challenge(player, request);
    // Only the last wave is shown, so a challenge must hold at least one.
    previewFight(player, challenge.waves.back());
    return std::move(challenge.terms);
  };
}

Work toStart(const FightMode& mode) {
  return [&mode](World&, Player& player, const Json& request) {
    needOpen(player, mode.func);
    Challenge challenge = mode.challenge(player, request);
    // Comes after the challenge, so a fight that the mode refuses costs nothing.
    mode.payStart(player, request);
    return openFight(player, mode.func, std::move(challenge.terms), std::move(challenge.waves),
                     std::move(challenge.options));
  };
}

Work toSettle(const FightMode& mode) {
  return [&mode](World&, Player& player, const Json& report) {
    return closeFight(player, mode.func, report,
                      [&](int result) { mode.settle(player, report, result != EBattleResult::Fail); });
  };
}

Work telling(json::object (*more)(World&, Player&), Work work) {
  return [more, work = std::move(work)](World& world, Player& player, const Json& request) {
    json::object answer = work ? work(world, player, request) : json::object();
    // Runs after the work and so sees what it changed; where both give the same name, this value
    // wins.
    for (const auto& [name, value] : more(world, player)) answer[name] = value;
    return answer;
  };
}

BattleTeam makeGuards(int number, int level, double share, bool withBoss) {
  const std::vector<const HeroRow*> heroes = mxHeroTable.getNeedShowList();
  Random random{std::uint64_t(number)};
  std::vector<int> chosen;
  // The drawn numbers count from 1, hence the step back.
  for (const int drawn : getRandomIndex(int(heroes.size()), 5, random)) chosen.push_back(heroes[size_t(drawn) - 1]->id);
  // Whoever finds his places taken gets one that is left.
  FormationSlots slots = autoFormation(chosen);
  for (const int hero : chosen)
    for (int slot = 1; isGridSlot(slot) && !contains(slots, hero); slot += 2)
      if (slots[slot] == 0) slots[slot] = hero;
  level = std::clamp(level, 1, int(MAX_ROLE_LEVEL));
  const NpcTeamRow guards{number, slots[1], slots[3], slots[5], slots[7], slots[9], 5, 0, level};
  return makeTeamOfPower(guards, share * usualPower(level), withBoss);
}

int opensAt(const UnlockSteps& steps, int floorOrLevel) {
  // Takes the first step at or above the floor, so the records must be sorted by lvl. With steps
  // at 10 and 20, floor 11 opens with step 20.
  const auto step = std::ranges::lower_bound(steps.records, floorOrLevel, {}, &UnlockStepRow::lvl);
  return step == steps.records.end() ? int(MAX_ROLE_LEVEL) : step->roleLvl;
}

json::object sweepRuns(Player& player, const Json& request, int vigor, const std::function<std::vector<Award>()>& run,
                       int most) {
  const int count = fromJson<int>(at(request, "Count"));
  // Checked before paying, so a count below 1 never becomes a price.
  refuseIf(count < 1 || count > most, ERefusal::IllegalRequest);
  player.pay({coins(EMoneyType::Tili, vigor * count)});
  json::array runs;
  std::vector<Award> all;
  for (int i = 0; i < count; ++i) {
    const std::vector<Award> drops = run();
    append(all, drops);
    runs.push_back(toJson(drops));
  }
  player.award(mergeAwards(all));
  return {{"SaoDangList", std::move(runs)}};
}
