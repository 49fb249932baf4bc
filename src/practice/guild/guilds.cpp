/*
 * Keeps the guilds' records and the rules for changing them, for real players and made-up fellows
 * alike. A guild is reached through its server's register: reading goes through `peek`, while
 * whatever changes a record first gets it from `world.shared`. `admit` and `dismiss` keep three
 * things in step: the member list, the player's own `LegionId` and the applications waiting
 * elsewhere. Donations, meals and strikes add to a member's activity and to the log. The functions
 * at the end turn a record into what clients are shown, and change nothing.
 */
#include "practice/guild/guilds.h"

#include "engine/lists.h"
#include "gamecore/guild/legion_handler.h"
#include "gamecore/player/function_unlock.h"
#include "practice/fellows.h"
#include "practice/luck.h"

namespace {
constexpr long long kGuildIdBase = 1000;
constexpr size_t kLogKept = 50, kStrikesKept = 20;
constexpr int kActiveForMeal = 10, kActiveForStrike = 20;

// Keeps a list latest first even when an entry comes with a past time, as fellows' visits do. Into
// times 30, 20, 10 a new 20 goes before the old 20, and a 5 goes to the end. Past `kept` the
// oldest drops out, which may be the new entry itself.
template <class Entry>
void putFirst(std::vector<Entry>& entries, Entry entry, size_t kept) {
  entries.insert(std::ranges::find_if(entries, [&](const Entry& other) { return other.time <= entry.time; }), entry);
  if (entries.size() > kept) entries.pop_back();
}

// Fellows have no `LegionId` to keep: they are members only through the guild's list, so `guildOf`
// has to search the lists for them.
void setGuildOf(World& world, long long roleId, long long legionId) {
  if (isFellowId(roleId)) return;
  world.edit(roleId).data.LegionInfo.edit().LegionId = legionId;
}

// Null for a guild that is gone and for one of another server, since only the asker's own register
// is looked through.
const Guild* listedGuild(World& world, const Player& asker, long long id) {
  const std::vector<const Guild*> listed = guildsOf(world, asker.serverId);
  const auto found = std::ranges::find(listed, id, &Guild::id);
  return found == listed.end() ? nullptr : *found;
}

// A chest holds the same for all members of a guild, all day.
Award chestOf(const BossHurtAwardRow& row, const Guild& guild) {
  // Guild, chest and day make the seed, so nothing has to be stored: each call on the same day
  // draws the same again.
  Random luck = fellowLuck(guild.id, "chest" + numText(row.pid), today());
  return needRow(drawByWeight(mxRandBoxTable.getRecord(row.pid), luck)).award();
}
}  // namespace

bool Guild::isOpen(ElegionFuncType func) const {
  return level >= needRow(mxLegionUnlockTable.getRecord(func)).legionLvl;
}

// Changes a copy, so the made-up notice never gets into the record. For `nameText` 12910 it is
// text 12940. A notice that officers have written goes before it.
LegionSetInfo Guild::shownSet() const {
  constexpr int kNoticesAfterNames = 30;
  LegionSetInfo shown = set;
  if (shown.LegionSign.empty() && nameText) shown.LegionSign = textMark(nameText + kNoticesAfterNames);
  return shown;
}

// The reference points into `members`; don't keep it across anything that adds or removes a
// member.
Guild::Member& Guild::member(long long roleId) {
  const auto found = std::ranges::find(members, roleId, &Member::id);
  if (found == members.end()) throw Refusal{ERefusal::NoSuchPlayer, "GS_Legion_Data_Req"};
  return *found;
}

void Guild::note(Event event) { putFirst(log, std::move(event), kLogKept); }

// ---- Finding them ----
std::vector<const Guild*> guildsOf(World& world, int serverId) {
  std::vector<const Guild*> guilds;
  for (const long long id : world.peek<GuildRegister>(serverId).ids)
    if (const Guild& guild = world.peek<Guild>(id); guild.id == id) guilds.push_back(&guild);  // else it was damaged
  return guilds;
}

const Guild* guildOf(World& world, const Player& who) {
  if (!who.isFellow()) return listedGuild(world, who, who.data.LegionInfo->LegionId);
  for (const Guild* guild : guildsOf(world, who.serverId))
    if (guild->has(who.id())) return guild;
  return nullptr;
}

// The id is looked up before `world.shared` is asked, so a wrong one from a client doesn't open a
// record for writing.
Guild& guildById(World& world, const Player& asker, long long legionId) {
  refuseIf(!listedGuild(world, asker, legionId), ERefusal::NoSuchLegion);
  return world.shared<Guild>(legionId);
}

Guild& ownGuild(World& world, const Player& player) {
  const long long id = player.data.LegionInfo->LegionId;
  if (id == 0) throw Refusal{ERefusal::NoLegion, "GS_Legion_Data_Req"};
  return guildById(world, player, id);
}

Guild& ownGuild(World& world, const Player& player, ElegionFuncType open) {
  Guild& guild = ownGuild(world, player);
  refuseIf(!guild.isOpen(open), ERefusal::Locked);
  return guild;
}

// ---- Coming and going ----
Guild& foundGuild(World& world, int serverId, long long leaderId) {
  const long long id = kGuildIdBase + world.nextId("guild");
  world.shared<GuildRegister>(serverId).ids.push_back(id);
  Guild& guild = world.shared<Guild>(id);
  // Has to be set before `admit`, which copies it into the leader's own record; `guildsOf` also
  // skips a record whose id differs from the registered one.
  guild.id = id;
  guild.serverId = serverId;
  guild.set.LeaderId = leaderId;
  // Visits count only after this moment, so none are made up for the hours before the founding.
  guild.livedUntil = calendarTime();
  admit(world, guild, leaderId, calendarTime());
  // Drops the note of the leader's joining, which `admit` has just written.
  guild.log.clear();
  return guild;
}

// Expects one who is in no guild. It refuses before anything is changed, and leaves it to the
// caller to tell the members.
void admit(World& world, Guild& guild, long long roleId, double time) {
  refuseIf(guild.room() <= 0, ERefusal::LegionFull);
  guild.members.push_back({.id = roleId});
  guild.note({time, GuildLog_Joined, roleId});
  setGuildOf(world, roleId, guild.id);
  // Whoever else he has asked can't take him any more.
  for (const Guild* asked : guildsOf(world, guild.serverId)) {
    // This guild's own list is gone through too. The loops that admit the first applicant until
    // none is left rely on his entry vanishing here.
    if (!contains(asked->applications, roleId, &Guild::Application::id)) continue;
    std::erase_if(world.shared<Guild>(asked->id).applications, [&](const auto& entry) { return entry.id == roleId; });
    syncApplications(world, *asked);
  }
}

void dismiss(World& world, Guild& guild, long long roleId, double time) {
  std::erase_if(guild.members, [roleId](const Guild::Member& member) { return member.id == roleId; });
  std::erase(guild.set.Adviser, roleId);
  guild.note({time, GuildLog_Left, roleId});
  setGuildOf(world, roleId, 0);
  // The leader's office is not passed on here, so callers must not let him go while others remain.
  // An emptied record has id 0 and no members, and a later `syncGuild` on it reaches nobody.
  if (!guild.members.empty()) return;
  std::erase(world.shared<GuildRegister>(guild.serverId).ids, guild.id);
  guild = {};
}

void syncGuild(World& world, const Guild& guild, long long except) {
  for (const Guild::Member& member : guild.members)
    if (member.id != except) world.sync(member.id, "GS_Legion_Data_Req");
}

void syncApplications(World& world, const Guild& guild) {
  world.sync(guild.set.LeaderId, "GS_Legion_ApplyList_Req");
  for (const long long adviser : guild.set.Adviser) world.sync(adviser, "GS_Legion_ApplyList_Req");
}

// ---- What members do ----
int takeDonation(World& world, Guild& guild, long long roleId, EMoneyType money, double time) {
  const bool isGold = money == EMoneyType::Gold;
  const LegionBase::Gift& gift = isGold ? kLegionBaseTable->donate.gold : kLegionBaseTable->donate.diamond;
  // Only what the day's limit leaves counts for the guild. With a limit of 1000, 950 given and a
  // gift of 80, `exp` is 50, while the giver's activity and the week's sum still grow by 80.
  const int exp = std::clamp(guild.levelRow().donateMax - guild.givenToday, 0, gift.exp);
  guild.member(roleId).active += gift.exp;
  guild.givenToday += exp;
  guild.givenThisWeek += gift.exp;
  if (exp > 0)
    guild.note({time, isGold ? GuildLog_GaveGold : GuildLog_GaveDiamonds, roleId, {numText(gift.cost), numText(exp)}});
  else
    guild.note({time, isGold ? GuildLog_GaveGoldInVain : GuildLog_GaveDiamondsInVain, roleId, {numText(gift.cost)}});

  const LegionLevelRow* next = mxLegionLevelTable.getRecord(guild.level + 1);
  // At the highest level there is no next row, and the experience stays as it is. Otherwise the
  // surplus is carried over: at 90 of 100, a gift of 30 raises the level and leaves 20. One
  // donation raises it by one level at most.
  if (next && (guild.set.LegionExp += exp) >= next->exp) {
    guild.set.LegionExp -= next->exp;
    ++guild.level;
    syncGuild(world, guild, roleId);
  }
  return exp;
}

void takeMeal(Guild& guild, long long roleId, bool inHonor, double time) {
  guild.member(roleId).active += kActiveForMeal;
  guild.note({time, inHonor ? GuildLog_DinedInHonor : GuildLog_Dined, roleId});
}

void takeStrike(Guild& guild, const Guild::Strike& strike, bool swept) {
  Guild::Member& member = guild.member(strike.who);
  member.active += kActiveForStrike;
  member.hurt += strike.hurt;
  member.hurtAt = strike.time;
  // Unlike the member's own sum, which ends with the day, this one grows over days until
  // `closeGuildDay` brings the next boss.
  guild.bossHurt += strike.hurt;
  guild.note({strike.time,
              swept ? GuildLog_Swept : GuildLog_Fought,
              strike.who,
              {numText(guild.bossId), numText(strike.hurt)}});
  // A strike without a fight has no report to open, so it shows in the log alone.
  if (!strike.report.empty()) putFirst(guild.strikes, strike, kStrikesKept);
}

// ---- As clients are told of them ----
LegionBaseInfo baseInfoOf(const Guild& guild) {
  double active = 0;
  for (const Guild::Member& member : guild.members) active += member.active;
  return {.LegionId = guild.id,
          .LegionName = guild.shownName(),
          .Level = guild.level,
          .Icon = guild.icon,
          .MemberCount = static_cast<int>(guild.members.size()),
          .MemberMax = guild.levelRow().member,
          .Active = active,
          .JoinLvl = guild.joinLevel,
          .Confirm = guild.confirm};
}

LegionBossInfo bossInfoOf(const Guild& guild) {
  LegionBossInfo boss;
  boss.BossId = guild.bossId;
  boss.PassState = guild.isBossFelled() ? ECommonState::YES : ECommonState::NO;
  boss.HurtCount = guild.bossHurt;
  for (const BossHurtAwardRow& row : mxLegionBossHurtAwardTable.records)
    boss.HurtList.push_back({double(row.hurt), chestOf(row, guild)});
  return boss;
}

Json detailOf(const Guild& guild) {
  return json::object{{"LegionBaseInfo", toJson(baseInfoOf(guild))},
                      {"LegionSetInfo", toJson(guild.shownSet())},
                      {"LegionBossInfo", toJson(bossInfoOf(guild))}};
}

LegionTipsInfo cardOf(World& world, const Guild& guild) {
  LegionTipsInfo card{baseInfoOf(guild), guild.shownSet(), {}};
  for (const Guild::Member& member : guild.members) card.MemberList.push_back(*world.get(member.id).data.RoleBaseInfo);
  // Highest office first; being stable, the sort leaves members of equal office in the order in
  // which they joined.
  std::ranges::stable_sort(card.MemberList, std::ranges::greater{},
                           [&](const RoleBaseInfo& role) { return guild.set.officeOf(role.RoleId); });
  return card;
}
