// The mirage: three layers a week, crossed with heroes who keep their wounds from fight to fight.
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/combat/battle_result.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/hero_table.h"
#include "practice/hero_value.h"
#include "practice/modes/mirage_run.h"
#include "practice/teams.h"

namespace {
using Site = EMirageEventType;
constexpr double kSpringGives = 50;  // percent of health and of energy

int layerOf(const Player& player) { return player.data.MirageBaseInfo->Layer; }
// A number of its own for each cell of a run, used as the seed for guards and recruits. The run's
// seed is a multiple of 1000, so layer and index fit below it: seed 4321000, layer 2, cell 7 give
// 4321207.
int cellNumber(Player& player, const MirageCell& cell) {
  return player.state<MirageRun>().seed + layerOf(player) * 100 + cell.Index;
}

// ---- The team ----

// The heroes of a layout by their slots. Refuses one that no team can have.
std::map<int, int> askedTeam(const Json& request) {
  std::map<int, int> slots;
  // The place in the list is the slot, counted from 1, and 0 leaves it empty: [101, 0, 102] puts
  // hero 101 on slot 1 and 102 on slot 3.
  for (int slot = 1; const int hero : fromJson<std::vector<int>>(at(request, "Layout"))) {
    // The emplace inside the condition is what fills the map, and it fails for a hero named twice.
    // Even slots and those off the grid are refused before it is reached.
    refuseIf(hero != 0 && (slot % 2 == 0 || !isGridSlot(slot) || !slots.emplace(hero, slot).second),
             ERefusal::IllegalRequest);
    ++slot;
  }
  refuseIf(slots.empty(), ERefusal::NoTeam);
  return slots;
}

void chooseMirageHeroes(Player& player, const Json& request) {
  needOpen(player, EFuncType::Mirage);
  MirageRun& run = player.state<MirageRun>();
  // The choice is made once per run; members stay until renewMirage clears them.
  refuseIf(!run.members.empty(), ERefusal::NotAllowed);
  for (const auto& [heroTid, slot] : askedTeam(request)) {
    const auto hero = findIn(player.data.HeroList, heroTid, &HeroInfo::key);
    refuseIf(!hero, ERefusal::NoSuchHero);
    run.join(*hero, slot);
    // The enemies are measured by the highest level and the summed fight value. Heroes who join
    // later at a barrack change neither.
    run.level = std::max(run.level, hero->HeroBaseInfo.Level);
    run.power += hero->HeroBaseInfo.FV;
  }
}

void placeMirageHeroes(Player& player, const Json& request) {
  MirageRun& run = player.state<MirageRun>();
  // Everyone leaves his slot first, so a hero who is missing from the new layout is benched and no
  // slot is held twice.
  for (MirageRun::Member& member : run.members) member.hero.Index = 0;
  for (const auto& [heroTid, slot] : askedTeam(request)) run.member(heroTid).hero.Index = slot;
}

void reviveAll(Player& player) {
  std::vector<MirageRun::Member>& members = player.state<MirageRun>().members;
  // With everybody at full health the item would be spent for nothing. An empty team is refused
  // here too, since all_of holds for no members.
  refuseIf(std::ranges::all_of(members, [](const auto& one) { return one.hero.HPPct >= 100; }), ERefusal::NotAllowed);
  player.pay({{EResourceType::Item, needRow(mxItemTable.getItemRecordByType(EItemType::Revive)).id, 1}});
  // The fallen are healed as well but keep Index 0 and must be placed again before they fight.
  for (MirageRun::Member& member : members) member.hero.HPPct = 100;
}

// ---- Fights ----

BattleTeam mirageTeam(Player& player) {
  // The player's usual team supplies all but the heroes. These are rebuilt from the run: each
  // starts from the copy made when he joined, then gets his present slot, health, energy and
  // ability.
  BattleTeam team = makePlayerTeam(player.data);
  team.HeroList.clear();
  for (const auto& [hero, whole] : player.state<MirageRun>().members) {
    if (hero.Index == 0 || hero.HPPct <= 0) continue;
    BattleHeroDetail& fighter = team.HeroList.emplace_back(whole);
    fighter.Index = hero.Index;
    fighter.HeroId = hero.TemplateId;
    fighter.HPPct = hero.HPPct;
    fighter.MagicPct = hero.MagicPct;
    fighter.Arms = BattleArms{hero.Arms.Type, hero.Arms.Level, hero.Arms.AbilityList};
  }
  return team;
}

// Serves the challenge and the report alike. A won cell is emptied, so a second report for it is
// refused here.
MirageCell& enemyAhead(Player& player, const Json& request) {
  return cellAhead(player, request, {Site::Enemy1, Site::Enemy2, Site::Boss});
}

Challenge mirageEnemies(Player& player, const Json& request) {
  const MirageCell& cell = enemyAhead(player, request);
  const MirageRun& run = player.state<MirageRun>();
  // The plain enemies of layer 1 stand at 0.46 + 0.155 = 0.615 of the team's measure, those of
  // layer 3 at 0.925; other kinds are shifted by their distance from Enemy1.
  const double share = 0.46 + 0.155 * layerOf(player) + 0.05 * (cell.Event - Site::Enemy1);
  // A team of twice the usual power meets guards twice as strong, and a weak one never less than
  // half. run.level is set by now, because enemyAhead refuses a run without heroes.
  const double power = std::max(run.power / usualPower(run.level), 0.5);  // the strong meet the strong
  // The cell's number makes preview and start meet the same guards.
  BattleTeam guards = makeGuards(cellNumber(player, cell), run.level, share * power, cell.Event == Site::Boss);
  guards.Factor *= 1.25;  // he has wounds from the fights before
  return {{{"Index", cell.Index}}, {std::move(guards)}, {.team = mirageTeam(player)}};
}

// The fallen leave their places.
void keepWounds(MirageRun& run, const BattleResult& result) {
  // Positions within a row of the report; position 0 holds the hero. A column that is absent reads
  // as 0.
  constexpr size_t fallen = 6, health = 7, energy = 8;
  for (const Json& row : result.Self) {
    const auto told = [&row](size_t column) {
      return column < listOf(row).size() ? fromJson<double>(listOf(row)[column]) : 0;
    };
    MirageHero& hero = run.member(int(told(0))).hero;
    // Only the fallen mark brings a hero to 0. Without it he keeps at least 1 percent, even if the
    // health told is 0.
    hero.HPPct = told(fallen) != 0 ? 0 : std::clamp(told(health), 1., 100.);
    hero.MagicPct = std::clamp(told(energy), 0., 100.);
    if (hero.HPPct <= 0) hero.Index = 0;
  }
}

void settleMirageFight(Player& player, const Json& report, bool won) {
  MirageCell& cell = enemyAhead(player, report);
  // Wounds count after a defeat as well, so this stands before the return.
  keepWounds(player.state<MirageRun>(), fromJson<BattleResult>(at(report, "BattleResult")));
  player.did(ETaskType::MirageFight);
  if (!won) return;
  // The award depends on cell.Event, which stepOnto wipes, so it has to come first.
  player.award(mxMirageEventAwardTable.getAwardList(layerOf(player), cell.Event));
  stepOnto(player, cell);
}

constexpr FightMode kMirage{EFuncType::Mirage, mirageEnemies, [](Player&, const Json&) {}, settleMirageFight};

// ---- Events ----

// A hero carries one ability: the new one takes the place of the old.
void takePouch(Player& player, const Json& request) {
  MirageCell& cell = cellAhead(player, request, {Site::Buff1, Site::Buff2});
  const std::vector<int> offer = cell.offer();
  const int chosen = fromJson<int>(at(request, "BuffIndex"));
  // BuffIndex counts from 1, up to the size of the offer.
  refuseIf(chosen < 1 || chosen > std::ssize(offer), ERefusal::IllegalRequest);
  // Assigning a list of one is what drops the old ability. An unknown hero is refused here, before
  // the pouch is used up.
  player.state<MirageRun>().member(fromJson<int>(at(request, "HeroTid"))).hero.Arms.AbilityList = {
      offer[size_t(chosen) - 1]};
  stepOnto(player, cell);
}

void refreshPouch(Player& player, const Json& request) {
  MirageCell& cell = cellAhead(player, request, {Site::Buff1, Site::Buff2});
  refuseIf(cell.isRefreshed(), ERefusal::NoAttempts);
  player.pay({diamonds(kMirageBaseTable->refreshAbilityDiamond)});
  // The 1 is stored with the new offer and marks the pouch as refreshed, which allows one refresh
  // per pouch.
  cell.Extra = drawPouch(cell.Event, 1);
}

// The last chest of the last layer ends the mirage.
void openMirageChest(Player& player, const Json& request) {
  MirageCell& cell = cellAhead(player, request, {Site::Box1, Site::Box2, Site::Box3});
  player.award(mxMirageEventAwardTable.getAwardList(layerOf(player), cell.Event));
  stepOnto(player, cell);
  // Compares addresses, not contents. The last cell of an earlier layer is a portal, which the
  // kinds above exclude, so only the closing chest of the last layer gets past.
  if (&cell != &player.state<MirageRun>().map.MapInfo.back()) return;
  player.data.MirageBaseInfo.edit().Pass = ETrueORFalse::True;
  player.did(ETaskType::MirageLayer);
}

void passPortal(Player& player, const Json& request) {
  // Called for its refusals alone. The cell isn't stepped onto, since drawLayer replaces the whole
  // map and would leave a reference to it dangling.
  cellAhead(player, request, {Site::Portal});
  // Layer is raised first, so the new map is drawn for the layer he enters.
  player.state<MirageRun>().drawLayer(++player.data.MirageBaseInfo.edit().Layer);
  player.did(ETaskType::MirageLayer);
}

void drinkAtSpring(Player& player, const Json& request) {
  stepOnto(player, cellAhead(player, request, {Site::Spring}));
  for (auto& [hero, fighter] : player.state<MirageRun>().members) {
    // The spring doesn't raise the fallen. Others gain up to the limit: 30 becomes 80, and 70
    // becomes 100.
    if (hero.HPPct <= 0) continue;
    hero.HPPct = std::min(100., hero.HPPct + kSpringGives);
    hero.MagicPct = std::min(100., hero.MagicPct + kSpringGives);
  }
}

// With nobody fallen, it heals the one who needs it most.
json::object prayAtAltar(Player& player, const Json& request) {
  stepOnto(player, cellAhead(player, request, {Site::Altar}));
  std::vector<MirageRun::Member>& members = player.state<MirageRun>().members;
  // The fallen stand at 0 and are therefore found first; among equals the one who joined earliest
  // is taken. There is always somebody, because cellAhead refuses an empty team. Whoever is raised
  // still needs a slot.
  MirageHero& hero = std::ranges::min_element(members, {}, [](const auto& one) { return one.hero.HPPct; })->hero;
  hero.HPPct = 100;
  return {{"RecoverHero", hero.TemplateId}};
}

// The same four, however often he looks in; none of them is with him already.
std::vector<HeroInfo> recruitsOf(Player& player, const MirageCell& barrack) {
  const MirageRun& run = player.state<MirageRun>();
  std::vector<const HeroRow*> heroes = mxHeroTable.getNeedShowList();
  // The pool leaves out heroes below SR and those in the run, so it changes once somebody joins.
  std::erase_if(heroes, [&](const HeroRow* hero) {
    return hero->rarity < ERarityType::SR ||
           contains(run.members, hero->id, [](const auto& one) { return one.hero.TemplateId; });
  });
  Random random{std::uint64_t(cellNumber(player, barrack))};
  std::vector<HeroInfo> recruits;
  for (const int drawn : getRandomIndex(int(heroes.size()), 4, random))
    recruits.push_back(makeUnit(heroes[size_t(drawn) - 1]->id, run.level));
  return recruits;
}

// Looking doesn't step onto the cell, so the barrack stays open until a hero is chosen.
json::object lookIntoBarrack(Player& player, const Json& request) {
  const MirageCell& cell = cellAhead(player, request, {Site::Barrack});
  json::array offered;
  for (const HeroInfo& recruit : recruitsOf(player, cell)) offered.push_back(toJson(recruit.HeroBaseInfo));
  return {{"Index", cell.Index}, {"BarrackHeroList", std::move(offered)}};
}

void recruitAtBarrack(Player& player, const Json& request) {
  MirageCell& cell = cellAhead(player, request, {Site::Barrack});
  // The offer isn't stored but drawn again from the cell's number, and the choice must be among
  // it.
  const std::vector<HeroInfo> recruits = recruitsOf(player, cell);
  const auto chosen = findIn(recruits, fromJson<int>(at(request, "HeroTid")), &HeroInfo::key);
  refuseIf(!chosen, ERefusal::NoSuchHero);
  // Slot 0 puts him on the bench until a layout names him.
  player.state<MirageRun>().join(*chosen, 0);
  stepOnto(player, cell);
}

// What its two better chests hold.
void takeLayerAward(Player& player, const Json& request) {
  const int layer = fromJson<int>(at(request, "Layer"));
  MirageBaseInfo& info = player.data.MirageBaseInfo.edit();
  // The range is checked first, so isLayerDone never gets a layer that doesn't exist.
  refuseIf(layer < 1 || layer > kMirageLayers || !info.isLayerDone(layer), ERefusal::NotReached);
  refuseIf(info.layerAwardGet(layer), ERefusal::AlreadyTaken);
  info.LayerAward.push_back(layer);
  for (const int chest : {Site::Box2, Site::Box3}) player.award(mxMirageEventAwardTable.getAwardList(layer, chest));
}

double nextMonday() { return startOf(firstOfWeek(today()) + 7); }

// On Mondays; the map is drawn when he first looks at it.
void renewMirage(Player& player) {
  // Called daily, but does nothing until the stored moment has come.
  if (calendarTime() < player.data.MirageBaseInfo->RestTm) return;
  player.data.MirageBaseInfo.set({.Layer = 1, .RestTm = nextMonday(), .LayerAward = {}});
  // An empty run also has an empty map, which is what enterMirage looks for.
  player.state<MirageRun>() = {};
}

bool keepMirageEnd(Player& player) { return mendMoment(player.data.MirageBaseInfo.edit().RestTm, nextMonday()); }

void enterMirage(Player& player) {
  needOpen(player, EFuncType::Mirage);
  MirageRun& run = player.state<MirageRun>();
  // Later visits keep the map and the seed, and with them the guards and recruits.
  if (!run.map.MapInfo.empty()) return;
  run.seed = commonRandom().range(1000, 9999) * 1000;
  run.drawLayer(layerOf(player));
}

// Adds the map, the heroes and the team to the answer, as they are after the work.
Rule mirageRule(std::string_view request, Work work) { return {request, telling(tellOfMirage, std::move(work))}; }
}  // namespace

// No func is set here: enterMirage and chooseMirageHeroes call needOpen themselves, and the cell
// events need a chosen team through cellAhead.
extern const Feature mirageFeature{
    .rules = {mirageRule("GS_Mirage_Data_Req", rule(enterMirage)),
              mirageRule("GS_Mirage_ChooseHero_Req", rule(chooseMirageHeroes)),
              mirageRule("GS_Mirage_SetLayout_Req", rule(placeMirageHeroes)),
              mirageRule("GS_Mirage_Revive_Req", rule(reviveAll)),
              mirageRule("GS_Mirage_LayerAward_Req", rule(takeLayerAward)),
              mirageRule("GS_Mirage_EventBuff_Req", rule(takePouch)),
              mirageRule("GS_Mirage_RefreshBuff_Req", rule(refreshPouch)),
              mirageRule("GS_Mirage_EventBox_Req", rule(openMirageChest)),
              mirageRule("GS_Mirage_EventPortal_Req", rule(passPortal)),
              mirageRule("GS_Mirage_EventSpring_Req", rule(drinkAtSpring)),
              mirageRule("GS_Mirage_EventAltar_Req", rule(prayAtAltar)),
              {"GS_Mirage_EventBarrack_Req", rule(lookIntoBarrack)},
              mirageRule("GS_Mirage_ChooseBarrackHero_Req", rule(recruitAtBarrack)),
              {"GS_Mirage_FightPreview_Req", telling(tellOfMirage, toPreview(kMirage)), {"EnemyTeam"}},
              {"GS_Mirage_FightStart_Req", toStart(kMirage)},
              mirageRule("GS_Mirage_FightResult_Req", toSettle(kMirage))},
    .begin = renewMirage,
    .newDay = renewMirage,
    .passTime = keepMirageEnd};
