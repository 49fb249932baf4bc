// Where he meets other players.
#include "engine/lists.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/contests/arena_handler.h"
#include "gamecore/contests/bgz_handler.h"
#include "gamecore/contests/bloody_tables.h"
#include "gamecore/contests/grade_handler.h"
#include "practice/contests/bloody_run.h"
#include "sensible_player.h"

namespace {
// One challenge, of the best who is weaker than he and has not beaten him lately; the other attempts are swept.
void enterArena(SensiblePlayer& he) {
  // Reads the records at each call, so the sweeping below stops when the attempts are used up, or
  // earlier at a refusal.
  const auto hasAttempts = [&] { return he.data().ArenaInfo->CombatCount < he.data().ArenaInfo->DailyCount; };
  if (!hasAttempts() || !he.ask("Arena_RecordList")) return;
  const auto fights = fromJson<std::vector<ArenaRecord>>(he.answer("RecordList"));
  const auto hasBeatenHim = [&](long long rival) {
    return std::ranges::any_of(
        fights, [&](const ArenaRecord& fight) { return fight.RoleBaseInfo.RoleId == rival && fight.Result == 0; });
  };
  if (!he.ask("Arena_CombatList")) return;
  const auto rivals = fromJson<std::vector<ArenaOpponent>>(he.answer("PlayerList"));
  // Takes the first who fits, so the order of the list decides who is the best. At a strength of
  // 100,000 the rival must be below 97,000, which leaves a margin.
  const auto weaker = findIf(rivals, [&](const ArenaOpponent& rival) {
    return rival.RoleBaseInfo.FV < 0.97 * he.data().RoleBaseInfo->FV && !hasBeatenHim(rival.RoleBaseInfo.RoleId);
  });
  if (weaker) he.fight("Arena", COMBAT_TYPE_ARENA, {{"PlayerId", weaker->RoleBaseInfo.RoleId}, {"Rank", weaker->Rank}});
  while (hasAttempts() && he.ask("Arena_SaoDang")) {}
}

void tryDoors(SensiblePlayer& he) {
  // At most five fights, and the first defeat ends the visit. A waiting box is taken before each
  // fight.
  for (int fights = 0; fights < 5 && he.isOpen(EFuncType::Bgz); ++fights) {
    if (he.data().BgzInfo->MapBox == ECommonState::YES) he.ask("Bgz_PassAward");
    // Looks for the first open door; if no earlier one is open, the last is tried.
    int door = 1;
    while (door < kBgzDoors && !he.data().BgzInfo->isDoorOpen(door)) ++door;
    if (!he.wins("Bgz", COMBAT_TYPE_BGZ, {{"Road", door}})) return;
  }
}

// ---- The last stand: before a fight all food goes into heroes ----
int placeFor(const BloodyTeamInfo& team, int hero) {
  // A hero he already has goes to his own place to gain a star, unless he is at the top. A new one
  // gets the first free place of the five. 0 means that there is none.
  if (const BloodyHero* own = team.find(hero)) return own->Star < kBloodyTopStar ? own->Index : 0;
  for (const int slot : {1, 3, 5, 7, 9})
    if (!team.at(slot)) return slot;
  return 0;
}

void buy(SensiblePlayer& he, const BloodyTeamInfo& team, const BloodyGood& good) {
  if (good.Active == ETrueORFalse::False || good.Tid == 0) return;
  // Stays 0 for anything but a hero. A hero without a place is therefore not bought, as he fails
  // the test for an ability too.
  const int slot = good.Type == EBloodyShopSlotType::Hero ? placeFor(team, good.Tid) : 0;
  if (slot != 0)
    he.ask("Bloody_ShopHeroBuy", {{"Index", good.Index}, {"LayoutIndex", slot}});
  else if (good.Type == EBloodyShopSlotType::Ability && !team.HeroList.empty())
    he.ask("Bloody_ShopAbilityBuy", {{"Index", good.Index}, {"HeroTid", team.HeroList.front().TemplateId}});
}

void buyTeam(SensiblePlayer& he) {
  // The run is read anew each time. The goods are walked as a copy, but the team is built again
  // for each, so that placeFor knows the hero bought just before. A refused refresh ends the
  // shopping.
  const auto run = [&]() -> const BloodyRun& { return he.self().state<BloodyRun>(); };
  do
    for (const BloodyGood& good : std::vector(run().shop.SlotList)) buy(he, BloodyTeamInfo(run().team), good);
  while (he.ask("Bloody_ShopRefresh"));
}

void makeLastStand(SensiblePlayer& he) {
  // Comes first, since the lines below read the state that it asks for.
  he.ask("Bloody_Data");
  for (int level = 1; level <= he.data().BloodyBaseInfo->PassLevelId; ++level)
    he.ask("Bloody_PassLevelAward", {{"LevelId", level}});
  // Starts a run only when none is under way.
  if (he.data().BloodyBaseInfo->AttackLevelId == 0) he.ask("Bloody_LevelStart");
  for (int fights = 0; fights < 3; ++fights) {
    buyTeam(he);
    he.fight("Bloody", COMBAT_TYPE_BLOODY);
  }
}
}  // namespace

// The weakest of those who are offered, until there is a grade to win.
void runGradeRace(SensiblePlayer& he) {
  for (const char* request : {"Data", "SeasonInit", "TargetAward", "HistoryAward"})
    he.ask("GradeRace_" + std::string(request));
  for (int fights = 0; fights < 8; ++fights) {
    // Before the state is read, because a confirmed upgrade can change which kind of fight is
    // next.
    he.ask("GradeRace_UpgradeConfirm");
    if (he.data().GradeRaceInfo->fight().RaceState == EGradeRaceState::Upgrading) {
      he.fight("GradeRace_Upgrade", COMBAT_TYPE_GRADERACEUPGRADE);
    } else {
      if (!he.ask("GradeRace_SelectCombatList")) return;
      const auto rivals = fromJson<std::vector<GradeOpponent>>(he.answer("CombatList"));
      // Compares by strength alone. The list is asked for anew before each such fight.
      const auto weakest =
          std::ranges::min_element(rivals, {}, [](const GradeOpponent& rival) { return rival.RoleBaseInfo.FV; });
      he.fight("GradeRace_Select", COMBAT_TYPE_GRADERACESELECT, {{"PlayerId", weakest->RoleBaseInfo.RoleId}});
    }
  }
}

// The arena looks after its own attempts; the other three are entered only when they are due.
void meetOthers(SensiblePlayer& he) {
  enterArena(he);
  if (he.isDue(EFuncType::CrossGradeRace, "GradeRace_Select")) runGradeRace(he);
  if (he.isDue(EFuncType::Bgz, "Bgz")) tryDoors(he);
  if (he.isDue(EFuncType::Bloody, "Bloody")) makeLastStand(he);
}
