// Whom he places, and how he raises them: evenly, with all that he has.
#include "engine/lists.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/mowen_tables.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_soul_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "practice/hero_value.h"
#include "sensible_player.h"

namespace {
// He must own the hero, as the result of the search is dereferenced unchecked. The reference leads
// into HeroList, which answers replace, so the hero is looked up again after a request.
const HeroInfo& heroOf(const SensiblePlayer& he, int id) { return *findByKey(he.data().HeroList, id); }
// In the order of the layout, without the zeros that mark empty places.
std::vector<int> teamOf(const SensiblePlayer& he) {
  std::vector<int> team = he.data().BattleLayout->Layout;
  std::erase(team, 0);
  return team;
}
bool askFor(SensiblePlayer& he, int hero, const std::string& request, int count = 1) {
  return he.ask(request, {{"TemplateId", hero}, {"Count", count}});
}

// What a hero would be worth with his stars, raised like the others. Who is in the team has a head start.
double promiseOf(const SensiblePlayer& he, const HeroInfo& hero) {
  // His present level and gear do not count: a fresh unit is made at the player's level, or at 20
  // if that is lower, and only the stars are taken over. So a hero who was never raised can
  // compete. With the head start a team member worth 1000 counts as 1150, and a newcomer worth
  // 1100 does not replace him.
  HeroInfo raised = makeUnit(hero.key(), std::max(he.self().level(), 20));
  raised.HeroBaseInfo.Star = hero.HeroBaseInfo.Star;
  countHero(raised);
  return raised.HeroBaseInfo.FV * (contains(teamOf(he), hero.key()) ? 1.15 : 1);
}

// The best, but no more than two of a type while there are others: some who stand, some who strike.
void chooseTeam(SensiblePlayer& he) {
  // Sorted from the highest promise down, and a multimap, so that heroes of equal promise are all
  // kept. The first pass over it takes at most two of a type, the second fills what is still empty
  // with up to five. If all his heroes are of one type, the first pass takes two and the second
  // three.
  std::multimap<double, int, std::greater<>> best;
  for (const HeroInfo& hero : he.data().HeroList) best.emplace(promiseOf(he, hero), hero.key());
  std::vector<int> team;
  for (const int most : {2, 5})
    for (const auto& [promise, hero] : best) {
      const auto isAlike = [type = mxHeroTable.getRecord(hero)->heroType](int other) {
        return mxHeroTable.getRecord(other)->heroType == type;
      };
      if (team.size() < 5 && std::ranges::count(team, hero) == 0 && std::ranges::count_if(team, isAlike) < most)
        team.push_back(hero);
    }
  const std::vector<int> before = teamOf(he);
  // The same heroes in another order are no change. Without this return, the layout would be sent
  // again on every call.
  if (std::ranges::is_permutation(team, before)) return;

  std::vector<int> layout(9);
  // Only the slots 1, 3, 5, 7 and 9 are used; slot 1 is entry 0 of the layout.
  const auto isFree = [&](int slot) { return slot % 2 == 1 && layout[size_t(slot - 1)] == 0; };
  // The more promising choose first, each taking the first free slot in the order of his own list
  // of positions. That list must still hold a free odd slot when his turn comes, for the result of
  // the search is used unchecked.
  for (const int hero : team)
    layout[size_t(*std::ranges::find_if(mxHeroTable.getRecord(hero)->position, isFree) - 1)] = hero;
  he.ask("Formation_SetLayout", {{"Layout", toJson(layout)}});
  // Only after the new layout was sent are those who left stripped of their gear and reset. It
  // happens before raiseLevels and raiseHero, which can then use what comes back.
  for (const int hero : before)
    if (!contains(team, hero))
      for (const char* request : {"Hero_EquipTakeoff", "Smelt_HeroResetConfirm"}) askFor(he, hero, request);
}

// The team rises together: to the highest level that all of it can afford. What is left raises some by one more.
void raiseLevels(SensiblePlayer& he) {
  const auto levelOf = [&](int hero) { return heroOf(he, hero).HeroBaseInfo.Level; };
  // What it costs to bring everybody below `level` up to it; those already there add nothing. With
  // heroes on 10, 12 and 12, level 12 costs just the two levels of the first.
  const auto price = [&](int level) {
    double exp = 0;
    for (const int hero : teamOf(he))
      if (levelOf(hero) < level) exp += double(mxHeroLevelUpgradeTable.getExp(levelOf(hero), level - levelOf(hero)));
    return exp;
  };
  // Starts at the player's own level and goes down until the price can be paid. It ends at the
  // lowest level in the team at the latest, where the price is 0.
  int level = he.self().level();
  while (price(level) > double(he.money(EMoneyType::HeroExp))) --level;
  for (const int hero : teamOf(he))
    if (levelOf(hero) < level) askFor(he, hero, "Hero_LevelUpgrade", level - levelOf(hero));
  // What is left is less than one more level for all would cost, so some of these requests may be
  // refused. Each hero is asked for once, and no one goes above the player's level.
  for (const int hero : teamOf(he))
    if (levelOf(hero) == level && level < he.self().level()) askFor(he, hero, "Hero_LevelUpgrade");
}

// The step after the hero's present quality. Its heroLvl is the level he must have reached first,
// which both raiseHero and wantedSpirits check.
const HeroQualityRow& nextQuality(const SensiblePlayer& he, int hero) {
  return mxHeroQualityTable.getRecord(mxHeroTable.getRecord(hero)->qualityId,
                                      heroOf(he, hero).HeroBaseInfo.QualityLevel + 1);
}

void raiseStars(SensiblePlayer& he, int hero) {
  const auto base = [&] { return heroOf(he, hero).HeroBaseInfo; };
  // Star and star level are read again in each round, since the number of fragments needed depends
  // on them. The loop ends when the fragments are too few or the request is refused.
  while (he.self().count({EResourceType::HeroFrag, hero}) >=
             mxHeroStarUpgradeTable.getHeroStarNeed(base().Star, base().StarLevel).frag &&
         askFor(he, hero, "Hero_FastStarUpgrade")) {}
}

// Gear is put on before it is upgraded, so that the upgrade goes into the pieces he will wear. The
// levels must have been raised before, as the quality depends on them.
void raiseHero(SensiblePlayer& he, int hero) {
  while (nextQuality(he, hero).heroLvl <= heroOf(he, hero).HeroBaseInfo.Level &&
         askFor(he, hero, "Hero_QualityUpgrade")) {}
  raiseStars(he, hero);
  askFor(he, hero, "Hero_EquipTakeon");
  askFor(he, hero, "Hero_EquipUpgrade");
  askFor(he, hero, "Hero_SkillFastUpgrade");
}

// Each place takes the best that lies in the bag; their levels rise together.
void engrave(SensiblePlayer& he, int hero) {
  const auto qualityOf = [](const MowenInfo& mowen) { return mxMowenTable.getRecord(mowen.TemplateId)->quality; };
  // A copy, because wearing a piece changes the list that is walked. With the best in front, the
  // first piece that fits a place is the one to stay, and later ones of the same or a lower
  // quality are passed over.
  std::vector<MowenInfo> bag = he.data().MowenList;
  std::ranges::sort(bag, std::greater(), qualityOf);
  const auto wear = [&](const MowenInfo& mowen) {
    he.ask("Hero_MowenWear", {{"SrcSlot", toJson(GearPlace{EEquipSlotType::Bag, 0, "", mowen.MowenId})},
                              {"DstSlot", toJson(GearPlace{EEquipSlotType::Hero, hero, "", ""})}});
  };
  for (const MowenInfo& mowen : bag) {
    const int place = mxMowenTable.getRecord(mowen.TemplateId)->type;
    // Looked up anew for each piece, so that it is compared with what was put on a moment ago.
    const auto& worn = heroOf(he, hero).MowenList;
    const auto there = findIn(worn, place, &WornMowen::MowenType);
    if (!there || qualityOf(there->Mowen) < qualityOf(mowen)) wear(mowen);
  }
  for (const WornMowen& worn : std::vector(heroOf(he, hero).MowenList))
    he.ask("Mowen_LevelUpgrade", {{"SrcSlot", toJson(GearPlace{EEquipSlotType::Hero, hero, "", worn.Mowen.MowenId})}});
}

// With the strongest of those who stay at home, one of each type.
void awaken(SensiblePlayer& he, int hero) {
  // The partners are sought again for each form, because those bound to an earlier one have a
  // master and no longer qualify.
  for (const HeroFashionRow* form : mxHeroFashionTable.getHeroRecord(hero)) {
    // One entry for each hero type, type 1 in entry 0. An entry stays 0 if nobody of that type is
    // free.
    std::vector<int> partners(3);
    double best[3]{};
    for (const HeroInfo& other : he.data().HeroList) {
      const size_t slot = size_t(mxHeroTable.getRecord(other.key())->heroType) - 1;
      if (!contains(teamOf(he), other.key()) && other.FashionAwake.MasterId == 0 &&
          other.HeroBaseInfo.FV > best[slot]) {
        partners[slot] = other.key();
        best[slot] = other.HeroBaseInfo.FV;
      }
    }
    he.ask("Hero_FashionAwake", {{"FashionId", form->id}, {"FollowList", toJson(partners)}});
  }
}

// What changes slowly he looks at once a day.
void refineHero(SensiblePlayer& he, int hero) {
  for (const HeroFateRow& fate : mxFateHeroTable.records)
    if (fate.hid == hero) he.ask("Hero_FateActive", {{"TemplateId", hero}, {"FateId", fate.id}});
  // Asks for 100 steps at once. Only when that is refused does he try Hero_XiulianTupo, and if it
  // succeeds he asks for the steps again.
  if (he.isOpen(EFuncType::HeroXiulian) && !askFor(he, hero, "Hero_XiulianUpgrade", 100) &&
      askFor(he, hero, "Hero_XiulianTupo"))
    askFor(he, hero, "Hero_XiulianUpgrade", 100);
  if (he.isOpen(EFuncType::EquipGem)) {
    // Holes are opened before the gems are set, so that new ones can be filled at once. The list
    // is copied, since the answers may replace it while it is walked.
    for (const WornEquip& worn : std::vector(heroOf(he, hero).EquipList))
      if (worn.Equip.Quality >= EQuality::Purple && he.money(EMoneyType::EquipHole) > 0)
        he.ask("Equip_HoleOpen", {{"SrcSlot", toJson(GearPlace{EEquipSlotType::Hero, hero, worn.Equip.EquipId, ""})}});
    askFor(he, hero, "Hero_EquipGemSet");
  }
  if (he.isOpen(EFuncType::Mowen)) engrave(he, hero);
  if (he.isOpen(EFuncType::HeroFashion)) awaken(he, hero);
}

void raiseFormation(SensiblePlayer& he, int id) {
  const json::object formation{{"FormationId", id}, {"Count", MAX_ROLE_LEVEL}};
  he.ask("Formation_Activate", formation);
  // A refused level may mean that the grade has to rise first; once it has, the levels are asked
  // for again.
  if (!he.ask("Formation_LevelUpgrade", formation) && he.ask("Formation_GradeUpgrade", formation))
    he.ask("Formation_LevelUpgrade", formation);
  while (he.ask("Formation_ActSkillLevel", formation)) {}
}

void raiseSouls(SensiblePlayer& he) {
  if (!he.isOpen(EFuncType::HeroSoul)) return;
  // Raising is tried first and activating only on refusal, so a soul that is already active costs
  // one request. The purse is checked again for each soul.
  for (const HeroSoulRow& soul : mxHeroSoulTable.records)
    if (findByKey(he.data().HeroList, soul.id) && he.money(EMoneyType::HeroHall) > 0 &&
        !askFor(he, soul.id, "HeroSoul_LevelUpgrade"))
      askFor(he, soul.id, "HeroSoul_Activate");
}

// What was spent on gear that nobody wears any more comes back, for the better pieces.
void smeltGear(SensiblePlayer& he) {
  // A piece of purple or better quality is kept only at level 1 and in a bag of at most 60. With
  // 61 pieces all of them go, since the list does not shrink before the request is sent.
  json::array pieces;
  for (const EquipInfo& piece : he.data().EquipList)
    if (piece.Quality < EQuality::Purple || piece.Level > 1 || he.data().EquipList.size() > 60)
      pieces.emplace_back(piece.EquipId);
  if (!pieces.empty()) he.ask("Smelt_EquipMeltConfirm", {{"EquipList", pieces}});
}

// Inscriptions, too; when he is short of souls, the fragments of common heroes who stay at home.
void smeltLeftovers(SensiblePlayer& he) {
  // All inscriptions in the bag go, so this must run after engrave has picked the best. The souls
  // are counted after that request, and either all fragments that qualify are given or none.
  json::array fragments, inscriptions;
  for (const MowenInfo& mowen : he.data().MowenList) inscriptions.emplace_back(mowen.MowenId);
  if (!inscriptions.empty()) he.ask("Bag_MowenDecompose", {{"MowenList", inscriptions}});
  for (const ResourceStack& stack : he.data().HeroFragList)
    if (mxHeroTable.getHeroRarity(stack.Id) < ERarityType::SSR && !contains(teamOf(he), stack.Id) &&
        he.money(EMoneyType::HeroSoul) < 2000)
      fragments.push_back(json::array{stack.Id, stack.Count});
  he.ask("Smelt_HeroFrag", {{"FragList", fragments}});
}
}  // namespace

// The order matters: levels come before quality, which requires them, and gear is smelted last,
// when the heroes have taken what they can wear.
void raiseTeam(SensiblePlayer& he) {
  chooseTeam(he);
  raiseLevels(he);
  std::vector<int> team = teamOf(he);
  // The weakest comes first and has first claim on shared materials, which keeps the team even.
  // The order is settled before the raising starts and does not follow the values as they change.
  std::ranges::sort(team, {}, [&](int hero) { return heroOf(he, hero).HeroBaseInfo.FV; });
  for (const int hero : team) raiseHero(he, hero);
  smeltGear(he);
}

void refineTeam(SensiblePlayer& he) {
  for (const int hero : teamOf(he)) refineHero(he, hero);
  // All heroes, not just the team. The list is copied because raising stars changes it.
  for (const HeroInfo& hero : std::vector(he.data().HeroList))
    raiseStars(he, hero.key());  // the halls of souls ask for them
  // The formation in use comes before the others, so that they cannot use up what it needs.
  raiseFormation(he, he.data().BattleLayout->FormationId);
  for (const FormationRow& other : mxFormationCsvTable.records)
    raiseFormation(he, other.id);  // each makes all stronger
  raiseSouls(he);
  smeltLeftovers(he);
}

// Names the items that hold up a quality upgrade for which the hero's level already suffices;
// stageToSweep picks its stage by them. Each cost is checked alone against the whole stock, and an
// item that two heroes lack is listed twice. The result is empty when no item is lacking.
std::vector<int> wantedSpirits(const SensiblePlayer& he) {
  std::vector<int> spirits;
  for (const int hero : teamOf(he))
    if (const HeroQualityRow& next = nextQuality(he, hero); next.heroLvl <= heroOf(he, hero).HeroBaseInfo.Level)
      for (const Award& cost : next.costList)
        if (cost.type == EResourceType::Item && !he.self().canPay({cost})) spirits.push_back(cost.id);
  return spirits;
}
