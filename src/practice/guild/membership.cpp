// Finding, founding, joining and leaving a guild, and what its officers decide.
#include <ranges>

#include "engine/font.h"
#include "engine/lists.h"
#include "engine/random.h"
#include "engine/strings.h"
#include "gamebase/player_text.h"
#include "gamecore/guild/legion_records.h"
#include "gamecore/social/chat_record.h"
#include "practice/fellows.h"
#include "practice/guild/guilds.h"
#include "practice/owned.h"
#include "practice/rules.h"
#include "practice/social/cards.h"
#include "practice/social/chat.h"
#include "practice/social/search_text.h"

namespace {
// The first limits both recommendations and search results. The second holds for players who ask;
// fellows stop applying at a lower number of their own.
constexpr size_t kGuildsOffered = 8, kMostApplications = 50;
constexpr double kFirstApplicantAfter = 20;

// The rows of mxLegionAuthorityTable.
enum GuildRight { Right_Invite = 2, Right_Approve, Right_Remove, Right_Appoint };

// One shape serves all requests here, and each rule reads only the fields it needs. The values are
// the client's, so the rules check ranges, offices and membership themselves.
struct GuildReq {
  long long LegionId{}, PlayerId{};
  std::string Content, LegionName, LegionSign;
  int Icon{}, JoinLvl{}, Confirm{}, Official{};
  FIELDS(LegionId, PlayerId, Content, LegionName, LegionSign, Icon, JoinLvl, Confirm, Official)
};

// Who asks for more than he may has an old picture of his office.
void needOffice(bool holds) {
  if (!holds) throw Refusal{ERefusal::NotAllowed, "GS_Legion_Data_Req"};
}
// The enumerator is the row's number in the table: inviting is row 2, appointing row 5. Which
// offices hold a right is thus the table's matter, not the code's.
Guild& guildWithRight(World& world, const Player& player, GuildRight right) {
  Guild& guild = ownGuild(world, player);
  needOffice(needRow(mxLegionAuthorityTable.getRecord(right)).isHeldBy(guild.set.officeOf(player.id())));
  return guild;
}
// For name, emblem, terms and notice, which have no row among the rights above: the leader and the
// advisers may change them.
Guild& guildOfOfficer(World& world, const Player& player) {
  Guild& guild = ownGuild(world, player);
  needOffice(guild.set.officeOf(player.id()) != ELegionOfficial::Member);
  return guild;
}

// ---- Name, emblem, notice, terms ----
void setGuildName(World& world, Guild& guild, std::string_view wanted) {
  const std::string name(trim(wanted));
  refuseIf(name.empty(), ERefusal::NoName);
  refuseIf(characterCount(name) > MAX_ROLENAME_LEN || !isFitText(name), ERefusal::BadWords);
  // The guild itself is among those compared, so a new name that reads like its present one is
  // refused as well, before anything is paid.
  for (const Guild* other : guildsOf(world, guild.serverId))
    refuseIf(isReadAs(world, other->shownName(), name), ERefusal::LegionNameTaken);
  guild.name = name;
  // While this is set, `shownName` prefers the made-up text to `name`. Clearing it also ends the
  // made-up notice, which is derived from the same number.
  guild.nameText = 0;
}
void setGuildIcon(Guild& guild, int icon) {
  // The present emblem is refused too, so that nobody pays for a change that is none.
  refuseIf(icon == guild.icon || !contains(kLegionBaseTable->icon.iconList, icon), ERefusal::IllegalRequest);
  guild.icon = icon;
}
void setGuildTerms(Guild& guild, const GuildReq& request) {
  refuseIf(request.JoinLvl < 0 || request.JoinLvl > MAX_ROLE_LEVEL, ERefusal::BadLevel);
  guild.joinLevel = request.JoinLvl;
  // Anything but 1 means that no confirmation is needed: a 2 is stored as 0.
  guild.confirm = request.Confirm == 1;
}

// Members hear of what is new to them, and of nothing twice.
json::object changedBase(World& world, const Guild& guild, const Player& by, bool isNew = true) {
  if (isNew) syncGuild(world, guild, by.id());
  return {{"LegionBaseInfo", toJson(baseInfoOf(guild))}};
}
json::object changedSet(World& world, const Guild& guild, const Player& by, bool isNew = true) {
  if (isNew) syncGuild(world, guild, by.id());
  return {{"LegionSetInfo", toJson(guild.shownSet())}};
}

json::object renameGuild(World& world, Player& player, const GuildReq& request) {
  Guild& guild = guildOfOfficer(world, player);
  setGuildName(world, guild, request.LegionName);
  // Comes after the checks of the name, so a name that is refused costs nothing.
  player.pay({diamonds(kLegionBaseTable->nameChangeDiamond)});
  guild.note({calendarTime(), GuildLog_Renamed, player.id(), {guild.name}});
  return changedBase(world, guild, player);
}
json::object changeGuildIcon(World& world, Player& player, const GuildReq& request) {
  Guild& guild = guildOfOfficer(world, player);
  setGuildIcon(guild, request.Icon);
  player.pay({diamonds(kLegionBaseTable->iconChangeDiamond)});
  return changedBase(world, guild, player);
}
json::object changeGuildTerms(World& world, Player& player, const GuildReq& request) {
  Guild& guild = guildOfOfficer(world, player);
  // Setting terms costs nothing and may be repeated; the old pair is kept to tell whether the
  // members have anything new to hear.
  const std::pair before(guild.joinLevel, guild.confirm);
  setGuildTerms(guild, request);
  return changedBase(world, guild, player, std::pair(guild.joinLevel, guild.confirm) != before);
}
json::object changeGuildNotice(World& world, Player& player, const GuildReq& request) {
  Guild& guild = guildOfOfficer(world, player);
  // The filtered text serves the check alone; what is stored below is the notice as it was sent.
  refuseIf(characterCount(request.LegionSign) > MAX_CHAT_LEN || !isValidText(filter_spec_chars_2(request.LegionSign)),
           ERefusal::BadWords);
  const std::string before = std::exchange(guild.set.LegionSign, request.LegionSign);
  return changedSet(world, guild, player, before != guild.set.LegionSign);
}

// ---- Finding one ----
json::array baseInfosOf(const std::vector<const Guild*>& guilds) {
  json::array infos;
  for (const Guild* guild : guilds | std::views::take(kGuildsOffered)) infos.push_back(toJson(baseInfoOf(*guild)));
  return infos;
}

// Those of real players come first: they are what he may be looking for.
json::object recommendGuilds(World& world, Player& player) {
  const std::vector<const Guild*> all = guildsOf(world, player.serverId);
  std::vector<const Guild*> drawn;
  // Drawing as many places as there are guilds gives all of them in random order. The places count
  // from 1, hence the subtraction.
  for (const int place : getRandomIndex(int(all.size()), int(all.size()))) drawn.push_back(all[size_t(place) - 1]);
  // Being stable, it keeps the random order within both groups. `baseInfosOf` then cuts the list:
  // with 5 guilds led by players and 10 led by fellows, all 5 are shown and 3 of the others.
  std::ranges::stable_partition(drawn, [](const Guild* guild) { return !isFellowId(guild->set.LeaderId); });
  return {{"RecommendList", baseInfosOf(drawn)}};
}

json::object searchGuilds(World& world, Player& player, const GuildReq& request) {
  std::vector<const Guild*> found = guildsOf(world, player.serverId);
  std::erase_if(found, [&](const Guild* guild) {
    // The number has to match as a whole, while a part of the name is enough. Names are compared
    // in the player's own language, since made-up ones are stored as marks.
    return numText(guild->id) != request.Content &&
           !holdsText(inWordsFor(world, player, guild->shownName()), request.Content);
  });
  return {{"SearchList", baseInfosOf(found)}};
}

json::object showGuild(World& world, Player& player, const GuildReq& request) {
  return {{"LegionTipsInfo", toJson(cardOf(world, guildById(world, player, request.LegionId)))}};
}

// ---- Coming and going ----
void needNoGuild(const Player& player) {
  needOpen(player, EFuncType::Legion);
  if (player.data.LegionInfo->LegionId != 0) throw Refusal{ERefusal::InLegion, "GS_Legion_Data_Req"};
}
// For joining only. Founding asks just for `needNoGuild`, so one who has lately left a guild may
// found his own at once.
void needFreeToJoin(const Player& player) {
  needNoGuild(player);
  refuseIf(player.data.LegionInfo->JoinTm > calendarTime(), ERefusal::LeftLegionLately);
}

json::object createGuild(World& world, Player& player, const GuildReq& request) {
  needNoGuild(player);
  Guild& guild = foundGuild(world, player.serverId, player.id());
  setGuildName(world, guild, request.LegionName);
  setGuildIcon(guild, request.Icon);
  setGuildTerms(guild, request);
  // Name, emblem and terms have passed their checks by now, so a refused wish isn't paid for.
  player.pay({diamonds(kLegionBaseTable->createDiamond)});
  guild.note({calendarTime(), GuildLog_Founded, player.id(), {guild.name}});
  // `foundGuild` leaves this at 0, which means that no fellow will ever apply. Setting it starts
  // the chain in which each applicant sets the time of the next.
  guild.nextApplicantAt = calendarTime() + kFirstApplicantAfter;
  syncGuild(world, guild);
  return {{"LegionDetail", detailOf(guild)}};
}

// Without confirmation he is a member when this returns; otherwise he only waits in the list. The
// caller has to check first that he is free to join.
void askToJoin(World& world, Guild& guild, const Player& player) {
  refuseIf(player.level() < guild.joinLevel, ERefusal::LevelTooLow);
  refuseIf(guild.room() <= 0, ERefusal::LegionFull);
  if (!guild.confirm) {
    admit(world, guild, player.id(), calendarTime());
    return syncGuild(world, guild);
  }
  // Asking twice is no error and adds no second entry. It comes before the limit, so that one who
  // is already waiting isn't refused when the list is full.
  if (contains(guild.applications, player.id(), &Guild::Application::id)) return;
  refuseIf(guild.applications.size() >= kMostApplications, ERefusal::LegionFull);
  guild.applications.push_back({player.id(), calendarTime()});
  syncApplications(world, guild);
}

json::object applyToGuild(World& world, Player& player, const GuildReq& request) {
  needFreeToJoin(player);
  // The answer is the same whether he was admitted or only waits. If admitted, he is among the
  // members whom `syncGuild` tells.
  askToJoin(world, guildById(world, player, request.LegionId), player);
  return {{"Ret", RET_OK}};
}

// The best that takes him at once; without one, the best that he can ask.
json::object joinAnyGuild(World& world, Player& player) {
  needFreeToJoin(player);
  std::vector<const Guild*> fitting = guildsOf(world, player.serverId);
  std::erase_if(fitting, [&](const Guild* guild) { return guild->room() <= 0 || guild->joinLevel > player.level(); });
  // `max` needs at least one element, so this has to come before it.
  refuseIf(fitting.empty(), ERefusal::NoSuchLegion);
  // Pairs compare by their first part first: a guild of level 2 that takes him at once beats one
  // of level 6 that wants to confirm. Among equals the first one listed wins.
  const Guild* best =
      std::ranges::max(fitting, {}, [](const Guild* guild) { return std::pair(!guild->confirm, guild->level); });
  askToJoin(world, guildById(world, player, best->id), player);
  // Only a guild without confirmation has him as a member by now; from any other he gets an empty
  // detail, since he just waits there.
  return {{"LegionDetail", best->has(player.id()) ? detailOf(*best) : Json()}};
}

// Whole seconds: a cool-down of 24 hours ends 86400 seconds after the current second began.
double joinAgainAt() { return std::floor(calendarTime()) + kLegionBaseTable->quitCDHour * kSecondsPerHour; }

// What he may have outlived: his guild's record, and a clock that was ahead.
bool mendMembership(World& world, Player& player) {
  LegionInfo& info = player.data.LegionInfo.edit();
  // An id alone proves nothing, because the guild's record may be gone. Left in place, the id
  // would keep him from joining or founding another.
  const bool isLost = info.LegionId != 0 && !guildOf(world, player);
  if (isLost) info.LegionId = 0;
  // No honest cool-down ends later than one that begins now, so that is the limit. `mendMoment`
  // stands first because `||` would skip it after a lost guild. The result tells whether anything
  // was changed.
  return mendMoment(info.JoinTm, joinAgainAt()) || isLost;
}

void quitGuild(World& world, Player& player) {
  Guild& guild = ownGuild(world, player);
  // A leader may go only as the last one, and the guild ends with him. While others remain he has
  // to hand over his office first.
  needOffice(guild.set.LeaderId != player.id() || guild.members.size() == 1);
  dismiss(world, guild, player.id());
  syncGuild(world, guild);
  // Only leaving by oneself starts the cool-down; `removeMember` sets none for those who are sent
  // away.
  player.data.LegionInfo.edit().JoinTm = joinAgainAt();
}

void endJoinCoolDown(Player& player) {
  // The old moment is cleared in any case, but paid for only if it still lay ahead: a cool-down
  // that has run out costs nothing.
  if (std::exchange(player.data.LegionInfo.edit().JoinTm, 0) > calendarTime())
    player.pay({diamonds(kLegionBaseTable->clearCDDiamond)});
}

// ---- The player's own ----
json::object guildMembers(World& world, Player& player) {
  std::vector<LegionMember> members;
  for (const Guild::Member& member : ownGuild(world, player).members) {
    // Name and strength come from the player's record as it is now; the guild itself keeps only
    // his id and what he did for it.
    const Player& who = world.get(member.id);
    members.push_back({*who.data.RoleBaseInfo, roleStateOf(world, who), member.active});
  }
  return {{"MemberList", toJson(members)}};
}

json::object guildData(World& world, Player& player) {
  // `ownGuild` would refuse one without a guild and send his client to this same request. The
  // empty answer is how the client learns that he is in none.
  if (!guildOf(world, player)) return {};
  json::object data = guildMembers(world, player);
  data["LegionDetail"] = detailOf(ownGuild(world, player));
  return data;
}

json::object guildLog(World& world, Player& player) {
  std::vector<LegionLogEntry> entries;
  for (const Guild::Event& event : ownGuild(world, player).log) {
    ContentRecord content{numText(event.temp), event.params};
    // The first gap of each log text is for the name, which isn't among the stored parameters: a
    // donation's cost and experience become name, cost and experience. It is looked up now, so old
    // entries show a member's present name.
    content.Params.insert(content.Params.begin(), world.get(event.who).name());
    entries.push_back({event.time, std::move(content)});
  }
  return {{"LogList", toJson(entries)}};
}

json::object recruitForGuild(World& world, Player& player) {
  // The message carries the guild's data and card as they are at this moment; later changes don't
  // reach it.
  const Guild& guild = guildWithRight(world, player, Right_Invite);
  return shareInChat(world, player,
                     {.kind = EChatId::LegionInvite,
                      .temp = 1,
                      .params = {guild.shownName()},
                      .data = toJson(baseInfoOf(guild)),
                      .detail = toJson(cardOf(world, guild))});
}

// ---- Applications ----
json::object guildApplicants(World& world, Player& player) {
  // Times in this list go out earlier by the zone's hours: with a `TimeZone` of 8, 28800 seconds
  // less than stored. The log above sends its times unshifted.
  const double zone = numberOf(gameEnv().at("TimeZone")) * kSecondsPerHour;
  std::vector<LegionApplicant> applicants;
  for (const Guild::Application& entry : guildWithRight(world, player, Right_Approve).applications)
    applicants.push_back({*world.get(entry.id).data.RoleBaseInfo, std::floor(entry.time) - zone});
  return {{"ApplyList", toJson(applicants)}};
}

// The entry may be gone because another officer was quicker or another guild has admitted him. The
// refusal names the list's request, so that the officer's client gets the present one.
void takeApplication(Guild& guild, long long roleId) {
  if (std::erase_if(guild.applications, [&](const auto& entry) { return entry.id == roleId; }) == 0)
    throw Refusal{ERefusal::NoApplication, "GS_Legion_ApplyList_Req"};
}

json::object passApplicant(World& world, Player& player, const GuildReq& request) {
  Guild& guild = guildWithRight(world, player, Right_Approve);
  // Also proves that he has asked. `admit` doesn't look at that, and without this line any id sent
  // by an officer would become a member.
  takeApplication(guild, request.PlayerId);
  admit(world, guild, request.PlayerId, calendarTime());
  syncGuild(world, guild);
  // `admit` tells officers only where it still finds an entry, and `takeApplication` has already
  // removed this one.
  syncApplications(world, guild);
  return {{"PlayerId", request.PlayerId}, {"LegionBaseInfo", toJson(baseInfoOf(guild))}};
}

// As many as there is room for; the others go on waiting.
json::object passAllApplicants(World& world, Player& player) {
  Guild& guild = guildWithRight(world, player, Right_Approve);
  refuseIf(guild.room() <= 0, ERefusal::LegionFull);
  // Each `admit` erases the entry it was called for and tells the officers, so the front moves on
  // by itself. With 7 waiting and room for 4, the four who asked first get in and three stay.
  while (!guild.applications.empty() && guild.room() > 0)
    admit(world, guild, guild.applications.front().id, calendarTime());
  syncGuild(world, guild);
  json::object answer = guildApplicants(world, player);
  answer["LegionBaseInfo"] = toJson(baseInfoOf(guild));
  return answer;
}

json::object refuseApplicant(World& world, Player& player, const GuildReq& request) {
  Guild& guild = guildWithRight(world, player, Right_Approve);
  takeApplication(guild, request.PlayerId);
  // Only the officers are told; the applicant hears nothing, and may ask again.
  syncApplications(world, guild);
  return {{"PlayerId", request.PlayerId}};
}

json::object refuseAllApplicants(World& world, Player& player) {
  Guild& guild = guildWithRight(world, player, Right_Approve);
  guild.applications.clear();
  syncApplications(world, guild);
  return guildApplicants(world, player);
}

// ---- Offices ----
json::object removeMember(World& world, Player& player, const GuildReq& request) {
  Guild& guild = guildWithRight(world, player, Right_Remove);
  // Strictly higher: equals can't remove each other, and for the same reason nobody can remove
  // himself. `member` refuses an id that isn't in this guild.
  needOffice(guild.set.officeOf(player.id()) > guild.set.officeOf(guild.member(request.PlayerId).id));
  // The check itself counts the removal. With a limit of 3, the counts 0, 1 and 2 pass and the
  // fourth attempt is refused. `closeGuildDay` sets it back to 0.
  refuseIf(guild.set.KickCount++ >= kLegionBaseTable->dailyKickLimit, ERefusal::NoAttempts);
  // Before `dismiss`, while he is still in the list: afterwards he would be the one member not
  // told of his removal.
  syncGuild(world, guild, player.id());
  dismiss(world, guild, request.PlayerId);
  return {{"PlayerId", request.PlayerId},
          {"LegionSetInfo", toJson(guild.shownSet())},
          {"LegionBaseInfo", toJson(baseInfoOf(guild))}};
}

json::object setOffice(World& world, Player& player, const GuildReq& request) {
  Guild& guild = guildWithRight(world, player, Right_Appoint);
  const long long id = guild.member(request.PlayerId).id;
  // As with removing, only those below oneself can be given another office, and so nobody changes
  // his own.
  needOffice(guild.set.officeOf(player.id()) > guild.set.officeOf(id));
  refuseIf(request.Official < ELegionOfficial::Member || request.Official > ELegionOfficial::Leader,
           ERefusal::IllegalRequest);
  if (request.Official == guild.set.officeOf(id)) return changedSet(world, guild, player, false);
  // Done for every new office: one who rises to leader or falls to member must not stay among the
  // advisers.
  std::erase(guild.set.Adviser, id);
  if (request.Official == ELegionOfficial::Adviser) {
    guild.set.Adviser.push_back(id);
    guild.note({calendarTime(), GuildLog_Adviser, id});
  } else if (request.Official == ELegionOfficial::Leader) {
    refuseIf(guild.set.LeaderChangeCD > calendarTime(), ERefusal::NotOpenNow);
    // Offices follow from `LeaderId` and `Adviser` alone, and nothing puts the former leader among
    // the advisers: he becomes a plain member.
    guild.set.LeaderId = id;
    // The office can't be handed on again for a day, whoever holds it by then.
    guild.set.LeaderChangeCD = std::floor(calendarTime()) + kSecondsPerDay;
    guild.note({calendarTime(), GuildLog_Leader, id});
  }
  // A new officer has to get the list of applicants, which he couldn't see before. The change of
  // office itself reaches the members through `changedSet`.
  syncApplications(world, guild);
  return changedSet(world, guild, player);
}

// His red points and his card in the settings need the guild before he has opened it.
void tellOfGuild(World& world, Player& player) {
  const Guild* guild = guildOf(world, player);
  if (!guild) return;
  world.sync(player.id(), "GS_Legion_Data_Req");
  // Plain members are left out: the list is for officers, and `guildApplicants` asks for the right
  // to approve.
  if (!guild->applications.empty() && guild->set.officeOf(player.id()) != ELegionOfficial::Member)
    world.sync(player.id(), "GS_Legion_ApplyList_Req");
}
}  // namespace

// Ties each request to its rule. Refusals and `world.sync` use the same request names as plain
// text, so a name changed here has to be changed there too. Besides the requests, `mendMembership`
// repairs the player's own record, and `tellOfGuild` runs when he arrives.
extern const Feature guildMembershipFeature{
    .rules = {{"GS_Legion_Recommend_Req", rule(recommendGuilds)},
              {"GS_Legion_Search_Req", rule(searchGuilds)},
              {"GS_Legion_TipsInfo_Req", rule(showGuild)},
              {"GS_Legion_Create_Req", rule(createGuild), {"LegionInfo"}},
              {"GS_Legion_Apply_Req", rule(applyToGuild)},
              {"GS_Legion_JoinQuick_Req", rule(joinAnyGuild), {"LegionInfo"}},
              {"GS_Legion_ClearJoinCD_Req", rule(endJoinCoolDown), {"LegionInfo"}},
              {"GS_Legion_Quit_Req", rule(quitGuild), {"LegionInfo"}},
              {"GS_Legion_Data_Req", rule(guildData), {"LegionInfo"}},
              {"GS_Legion_Members_Req", rule(guildMembers)},
              {"GS_LegionAux_LogList_Req", rule(guildLog)},
              {"GS_Legion_ApplyList_Req", rule(guildApplicants)},
              {"GS_Legion_ApplyPass_Req", rule(passApplicant)},
              {"GS_Legion_ApplyPassAll_Req", rule(passAllApplicants)},
              {"GS_Legion_ApplyRefuse_Req", rule(refuseApplicant)},
              {"GS_Legion_ApplyRefuseAll_Req", rule(refuseAllApplicants)},
              {"GS_Legion_Kick_Req", rule(removeMember)},
              {"GS_Legion_NameChange_Req", rule(renameGuild)},
              {"GS_Legion_IconChange_Req", rule(changeGuildIcon)},
              {"GS_Legion_SignChange_Req", rule(changeGuildNotice)},
              {"GS_Legion_JoinSet_Req", rule(changeGuildTerms)},
              {"GS_Legion_OfficialSet_Req", rule(setOffice)},
              {"CS_Chat_LegionInvite_Req", rule(recruitForGuild)}},
    .func = EFuncType::Legion,
    .passTime = mendMembership,
    .arrive = tellOfGuild};
