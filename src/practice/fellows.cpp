/*
 * Works out whole players from nothing but an id, and the pace at which they keep up with real
 * ones. makeFellow reads server and number from the id, derives the level from the number and the
 * server's age, and draws team and stage from a Random seeded by the id. keepUp then raises the
 * fight value towards a share of the pace that notePace has stored at the close of the day. Every
 * draw has to come from fellowLuck or a Random made by it; otherwise the same fellow would come
 * out different the next time he is made.
 */
#include "practice/fellows.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "engine/lists.h"
#include "gamebase/version.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/hero/hero_soul_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "practice/hero_value.h"
#include "practice/pieces.h"
#include "practice/readers.h"
#include "practice/rules.h"
#include "practice/servers.h"

namespace {
// Number 17 of server 2 is 9,020,017. The base is a multiple of the ids per server, so the
// remainder alone gives the number; kFellows must stay below 10,000, or servers would overlap.
constexpr long long kFellowIdBase = 9'000'000, kFellowIdsPerServer = 10'000;
constexpr int kRegulars = 150;

// The strongest real player of a server, as the last day has left him.
struct ServerPace {
  static constexpr std::string_view kName = "pace";
  double power{};
  FIELDS(power)
};

// How much a fellow has been given of what he lacked.
struct LentPower {
  static constexpr std::string_view kName = "lentPower";
  double share{};
  FIELDS(share)
};

void notePace(World& world, int serverId, Day) {
  // Set to 0 before the search, so the pace can also fall, and is 0 where nobody plays.
  double& power = world.shared<ServerPace>(serverId).power = 0;
  for (const Player* player : world.players(serverId)) power = std::max(power, player->data.RoleBaseInfo->FV);
}

// Where nobody plays, as on the others.
double paceOf(World& world, int serverId) {
  if (!world.players(serverId).empty()) return world.peek<ServerPace>(serverId).power;
  double fastest = 0;
  for (const Server& server : servers) fastest = std::max(fastest, world.peek<ServerPace>(server.id).power);
  return fastest;
}

// What he must have to keep up; every week some have pulled ahead of their neighbours.
double powerInPace(World& world, const Player& fellow) {
  constexpr double kAhead = 1.25, kFall = 0.5;
  // Drawn once for the week, between 0.88 and 1.12, so his aim does not jump each time he is made.
  const double luck = fellowLuck(fellow.id(), "pace", weekOf(today())).range(88, 112) / 100.0;
  // At a pace of 100,000 and a luck of 1, number 1 aims at 125,000. For number 31 the divisor is
  // the root of 4, which leaves 62,500.
  return luck * kAhead * paceOf(world, fellow.serverId) / std::pow((fellowNumber(fellow.id()) + 9) / 10.0, kFall);
}

// His souls lend what he lacks. They raise no skills, which are a part of his power: the rest has to grow by more.
void keepUp(World& world, Player& fellow) {
  const double wanted = powerInPace(world, fellow);
  double share = 0;
  // One who is already within a hundredth of his aim, or whose pace is 0, is lent nothing. Four
  // steps at most, for the aim need not be reached exactly.
  for (int step = 0; step < 4 && fellow.data.RoleBaseInfo->FV < 0.99 * wanted; ++step) {
    // As if power grew in proportion to 1 + share. From 50,000 to a wanted 80,000 the first step
    // gives 0.6; if that brings only 72,000, the next gives 1.6 * 80 / 72 - 1, about 0.78.
    share = (1 + share) * wanted / fellow.data.RoleBaseInfo->FV - 1;
    std::vector<Attr>& lent = fellow.data.HeroSoulInfo.edit().AttrList;
    // The new share is the whole loan and replaces the former one; without this the steps would
    // pile up.
    lent.clear();
    for (int type = EAttrType::HP; type <= EAttrType::MagicDefend; ++type)
      lent.push_back({EAttrType(type), EAttrAdditionType::Percent, share});
    // The next step compares and divides by the FV counted here.
    countPlayer(fellow.data);
  }
  if (share > 0) fellow.state<LentPower>().share = share;
}

// Few are strong, as on any server.
int fellowLevel(int number, int serverAge) {
  // Runs from 1 for number 1 to 0 for the last, falling fast at first because of the logarithm.
  const double standing = 1 - std::log((number + 9) / 10.0) / std::log((kFellows + 9) / 10.0);
  // Nothing on the first day, 6 levels after 30 days, and never quite 12.
  const double growth = 12.0 * serverAge / (serverAge + 30);
  // Rounding may leave the last one's standing just below 0, and pow of a negative number to 1.2
  // is no number; hence the max.
  return std::min(static_cast<int>(6 + 69 * std::pow(std::max(standing, 0.0), 1.2) + growth),
                  g_VersionMgr.getMaxRoleLevel());
}

// For each place a hero who likes it. The stronger fellows have drawn the rarer ones.
const HeroRow* chooseFellowHero(const std::vector<const HeroRow*>& heroes, const Player& fellow, int slot, int number,
                                Random& luck) {
  // The chance falls with the number: at 750 about half the places go to SSR, from 1,500 on none.
  // The second roll shares out the rest in the same way, so the last fellow gets R only.
  const int rarity = luck.range(1, 1500) > number       ? ERarityType::SSR
                     : luck.range(1, kFellows) > number ? ERarityType::SR
                                                        : ERarityType::R;
  const HeroRow* chosen = nullptr;
  double best = -1;
  for (const HeroRow* hero : heroes) {
    const bool likesIt = contains(hero->position | std::views::take(2), slot);
    // Liking the place weighs 2 and the wanted rarity 1, so place goes before rarity, and the
    // fraction decides between equals. Neither is a condition: somebody is found as long as one
    // hero is left.
    const double worth = luck.fraction() + 2 * likesIt + (hero->rarity == rarity);
    // A hero already in the team is passed over; when all are, the result is null and the team
    // stays smaller.
    if (worth <= best || contains(fellow.data.HeroList, hero->id, &HeroInfo::key)) continue;
    best = worth;
    chosen = hero;
  }
  return chosen;
}

// As a player gathers it: more pieces and better ones with the levels.
void dressFellowHero(HeroInfo& hero, const HeroRow& row, Random& luck) {
  const int level = hero.HeroBaseInfo.Level;
  // At level 40 this is quality 4, with slots up to 3 or 4 filled, within the caps.
  const int quality = std::min<int>(2 + level / 18, EQuality::Orange);
  const int pieces = std::min<int>(level / 12 + luck.range(0, 1), EEquipType::Magic);
  for (int slot = EEquipType::Weapon; slot <= pieces; ++slot) {
    const auto found = findIf(mxEquipTable.records, [&](const EquipRow& piece) {
      return piece.quality == quality && fits(&piece, slot, row.heroType);
    });
    if (!found) continue;
    // Distinct within one fellow while slots have a single digit, as he has each hero only once:
    // hero 1023 and slot 2 give 10232.
    EquipInfo equip{.EquipId = numText(row.id * 10 + slot),
                    .TemplateId = found->id,
                    .Quality = quality,
                    .Level = std::max(level / 2, 1)};
    countEquip(equip);
    hero.EquipList.push_back({slot, std::move(equip)});
  }
}

void giveFellowTeam(Player& fellow, int number, Random& luck) {
  BattleLayout& team = fellow.data.BattleLayout.edit();
  team.Layout.assign(9, 0);
  const std::vector<const HeroRow*> heroes = mxHeroTable.getNeedShowList();
  fellow.data.HeroList.reserve(5);
  // The middle place chooses first and so has the widest choice. Places count from 1 and Layout
  // from 0: place 5 is Layout[4].
  for (const int slot : {5, 1, 3, 7, 9}) {
    const HeroRow* row = chooseFellowHero(heroes, fellow, slot, number, luck);
    if (!row) break;
    HeroInfo hero = makeUnit(row->id, std::max(fellow.level() - luck.range(0, 3), 1));
    hero.HeroBaseInfo.HeroId = numText(row->id);
    dressFellowHero(hero, *row, luck);
    fellow.data.HeroList.push_back(std::move(hero));
    team.Layout[static_cast<size_t>(slot - 1)] = row->id;
  }
  if (mxFormationCsvTable.records.empty()) return;
  const FormationRow& formation = mxFormationCsvTable.records.front();
  team.FormationId = formation.id;
  fellow.data.FormationInfo.edit().FormationList.push_back(
      {.FormationId = formation.id, .Level = 1, .Grade = 1, .ActSkill = {formation.actSkill, 1}, .PasSkill = {}});
}

int fellowStage(int level, Random& luck) {
  int chapter = 1;
  // The last row that fits wins, so the rows have to stand in rising order. At level 10 he may be
  // in a chapter that asks for level 8; if none fits, it is chapter 1.
  for (const ForceRow& row : mxForceTable.records)
    if (row.roleLvl <= level - 2 && row.id <= mxForceTable.getVersionMax()) chapter = row.id;
  return luck.range(mxForceLevelTable.getFirstId(chapter), mxForceLevelTable.getLastId(chapter));
}
}  // namespace

long long fellowId(int serverId, int number) { return kFellowIdBase + serverId * kFellowIdsPerServer + number; }
int serverOfFellow(long long roleId) { return static_cast<int>((roleId - kFellowIdBase) / kFellowIdsPerServer); }
int fellowNumber(long long roleId) { return static_cast<int>(roleId % kFellowIdsPerServer); }
// The bounds alone would let through the gaps between servers: 9,015,001 lies within them, but its
// number 5,001 belongs to nobody.
bool isFellowId(long long roleId) {
  return roleId > fellowId(1, 0) && roleId <= fellowId(int(std::size(servers)), kFellows) &&
         fellowNumber(roleId) >= 1 && fellowNumber(roleId) <= kFellows;
}

std::vector<long long> regularFellows(int serverId) {
  std::vector<long long> ids;
  for (int i = 0; i < kRegulars; ++i) {
    // Grows from 0 to 4,840, so the numbers run from 1 to 4,990, close together among the strong
    // and far apart among the weak. Adding i keeps any two of them from being the same.
    const double spread = 10 * (std::pow((kFellows - kRegulars) / 10.0, i / (kRegulars - 1.0)) - 1);
    ids.push_back(fellowId(serverId, 1 + i + static_cast<int>(spread)));
  }
  return ids;
}

int fellowNumberNear(World& world, int serverId, double fightValue) {
  const auto isStronger = [&](int number) {
    return world.get(fellowId(serverId, number)).data.RoleBaseInfo->FV > fightValue;
  };
  // A search by halves, which looks at some thirteen fellows instead of thousands. It needs power
  // to fall with the number; weekly luck blurs that, so the answer is only near. If all looked at
  // are stronger, the result is kFellows.
  const auto numbers = std::views::iota(1, kFellows);
  return 1 + static_cast<int>(std::ranges::partition_point(numbers, isStronger) - numbers.begin());
}

Random fellowLuck(long long roleId, std::string_view matter, long long day) {
  // FNV-1a: the same on every machine, which std::hash is not.
  std::uint64_t seed = 14695981039346656037u;
  // Whether char has a sign depends on the machine; the cast keeps the seed the same for any byte.
  for (const char c : numText(roleId) + std::string(matter) + numText(day))
    seed = (seed ^ static_cast<unsigned char>(c)) * 1099511628211u;
  return Random(seed);
}

Player makeFellow(World& world, long long roleId) {
  Player fellow;
  fellow.serverId = serverOfFellow(roleId);
  fellow.firstDay = world.openingDay(fellow.serverId);
  const int number = fellowNumber(roleId), level = fellowLevel(number, today() - fellow.firstDay);
  // This one sequence serves the team and then the stage, so a draw added in between changes all
  // that follow. The VIP level has a matter of its own and is not touched by that.
  Random luck = fellowLuck(roleId, "team");
  fellow.data.RoleBaseInfo.set({.RoleId = roleId,
                                .RoleName = fellowMark(roleId),
                                .Level = level,
                                .VipLevel = fellowLuck(roleId, "vip").range(0, level / 10),
                                .AvatarId = 1,
                                .StyleId = 1,
                                .PeerageId = 1 + level / 4,
                                .ServerId = fellow.serverId});
  // Needs the level set above, and must leave at least one hero, since the first one gives the
  // portrait.
  giveFellowTeam(fellow, number, luck);
  fellow.data.RoleBaseInfo.edit().HeadId = fellow.data.HeroList.at(0).key();
  fellow.data.ForceInfo.edit().LevelId = fellowStage(level, luck);
  // keepUp starts from the FV counted here and divides by it, so this cannot be left out.
  countPlayer(fellow.data);
  keepUp(world, fellow);
  // Last, so that a feature's makeUp finds level, team and final power in place.
  for (const Feature* feature : playedFeatures())
    if (feature->makeUp) feature->makeUp(world, fellow);
  return fellow;
}

bool keepsUp(const Player& fellow) { return fellow.state<LentPower>().share > 0; }

// In any hour, one in four is there.
double fellowAwayFor(long long roleId) {
  const double now = std::floor(calendarTime());
  const int hour = static_cast<int>(now / kSecondsPerHour);
  // Goes back hour by hour to the latest one in which he was there. Each hour has its own fixed
  // roll, so repeated questions agree.
  int last = hour;
  while (fellowLuck(roleId, "online", last).range(1, 4) != 1) --last;
  // His last second is the one before the following hour began. If he was last there in the hour
  // from 12:00, then at 14:20 he has been away for 4,801 seconds, counted from 12:59:59.
  return last == hour ? 0 : now - (last + 1) * kSecondsPerHour + 1;
}

extern const Feature fellowFeature{.closeDay = notePace};
