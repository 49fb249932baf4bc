// What goes on in guilds by itself: fellows found the first ones, come and go, donate and strike the boss; and days
// end.
#include "engine/lists.h"
#include "gamecore/player/function_unlock.h"
#include "practice/fellows.h"
#include "practice/guild/guilds.h"
#include "practice/rules.h"

namespace {
struct MadeUpGuild {
  int nameText, icon, level, bossId, members, joinLevel, confirm;
};
constexpr MadeUpGuild kMadeUpGuilds[] = {{12910, 1012, 5, 2, 24, 20, 0}, {12911, 1015, 6, 3, 24, 50, 1},
                                         {12912, 1014, 5, 2, 22, 35, 0}, {12913, 1001, 4, 2, 20, 30, 1},
                                         {12914, 1013, 4, 1, 20, 25, 0}, {12915, 1002, 3, 1, 18, 20, 0},
                                         {12916, 1003, 3, 1, 16, 20, 1}, {12917, 1011, 2, 1, 14, 20, 0},
                                         {12918, 1018, 2, 1, 12, 20, 0}, {12919, 1006, 1, 1, 8, 20, 0}};
constexpr int kFellowsInGuilds = 900;  // the others are too young for one
constexpr int kPlacesForPlayers = 5, kMostWaitingFellows = 5;
constexpr double kAnswerAfter = 10;
constexpr int kVisitsBeforeLeaving = 50, kVisitsForAFight = 5;

void foundMadeUpGuilds(World& world, Player& first) {
  if (!world.peek<GuildRegister>(first.serverId).ids.empty()) return;
  int number = 0;
  for (const MadeUpGuild& row : kMadeUpGuilds) {
    const auto fellow = [&](int place) {
      return fellowId(first.serverId, number + place * int(std::size(kMadeUpGuilds)));
    };
    ++number;
    Guild& guild = foundGuild(world, first.serverId, fellow(0));
    std::tie(guild.nameText, guild.icon, guild.level, guild.bossId, guild.joinLevel, guild.confirm) =
        std::tie(row.nameText, row.icon, row.level, row.bossId, row.joinLevel, row.confirm);
    guild.set.Adviser = {fellow(1), fellow(2)};
    for (int place = 1; place < row.members; ++place) guild.members.push_back({.id = fellow(place)});
    for (Guild::Member& member : guild.members)
      member.active = fellowLuck(member.id, "active").range(50, 100 * row.level);
    // Their day has begun before the player came.
    guild.livedUntil = startOf(today());
  }
}

// ---- Fellows ----
// Most of them look in once a day.
std::optional<double> visitOf(long long fellow, Day day) {
  Random luck = fellowLuck(fellow, "visit", day);
  return luck.fraction() < 0.8 ? std::optional(std::floor(startOf(day, 24 * luck.fraction()))) : std::nullopt;
}

bool isLedByFellow(const Guild& guild) { return isFellowId(guild.set.LeaderId); }

void visitGuild(World& world, Guild& guild, long long fellow, double time) {
  Random luck = fellowLuck(fellow, "guild", dayOf(time));
  const bool isBound = !isLedByFellow(guild) || guild.set.officeOf(fellow) != ELegionOfficial::Member;
  if (!isBound && fellowLuck(fellow, "leaves", dayOf(time)).range(1, kVisitsBeforeLeaving) == 1) {
    dismiss(world, guild, fellow, time);
    return syncGuild(world, guild);
  }
  takeDonation(world, guild, fellow, luck.range(1, 3) == 1 ? EMoneyType::Gold : EMoneyType::Diamond, time);
  if (!guild.isOpen(ElegionFuncType::Boss)) return;
  const double hurt = world.get(fellow).data.RoleBaseInfo->FV * (2 + 2 * luck.fraction());
  const bool isFought = dayOf(time) == today() && luck.range(1, kVisitsForAFight) == 1;
  takeStrike(guild,
             isFought ? fightBossAsFellow(world, guild, fellow, time) : Guild::Strike{fellow, std::floor(hurt), time},
             !isFought);
}

// One who is in no guild and has asked none, of about the leader's strength.
long long freeFellow(World& world, const Guild& guild) {
  Random luck = fellowLuck(guild.id, "applicant", static_cast<long long>(guild.nextApplicantAt));
  const int near = fellowNumberNear(world, guild.serverId, world.get(guild.set.LeaderId).data.RoleBaseInfo->FV);
  for (int tries = 1; tries <= 40; ++tries) {
    const int spread = 20 * tries, middle = std::min(near, kFellowsInGuilds);
    const Player& fellow = world.get(fellowId(
        guild.serverId, luck.range(std::max(middle - spread, 1), std::min(middle + spread, kFellowsInGuilds))));
    const bool hasAsked = contains(guild.applications, fellow.id(), &Guild::Application::id);
    if (fellow.level() >= guild.joinLevel && !hasAsked && !guildOf(world, fellow)) return fellow.id();
  }
  return 0;
}

// To a player's guild they come within minutes while it is small, and within hours later; to those of fellows once a
// day. Some places are left for real players.
void letFellowApply(World& world, Guild& guild) {
  const double time = guild.nextApplicantAt;
  const int waiting = int(guild.applications.size()), known = int(guild.members.size()) + waiting;
  const bool isWanted = guild.room() - waiting > kPlacesForPlayers && waiting < kMostWaitingFellows;
  const long long fellow = isWanted ? freeFellow(world, guild) : 0;
  guild.nextApplicantAt += !fellow ? kSecondsPerHour : isLedByFellow(guild) ? kSecondsPerDay : 15 * known * known;
  if (!fellow) return;
  if (guild.confirm) {
    guild.applications.push_back({fellow, time});
    return syncApplications(world, guild);
  }
  admit(world, guild, fellow, time);
  visitGuild(world, guild, fellow, time);
  syncGuild(world, guild);
}

// A fellow who leads takes everybody, after a moment.
void answerApplications(World& world, Guild& guild, double until) {
  while (!guild.applications.empty() && guild.room() > 0 && guild.applications.front().time + kAnswerAfter <= until) {
    const Guild::Application entry = guild.applications.front();
    admit(world, guild, entry.id, entry.time + kAnswerAfter);
    syncGuild(world, guild);
  }
}

std::vector<std::pair<double, long long>> visitsUntil(const Guild& guild, double until) {
  std::vector<std::pair<double, long long>> visits;
  for (const Guild::Member& member : guild.members)
    if (const auto time = isFellowId(member.id) ? visitOf(member.id, dayOf(until)) : std::nullopt)
      if (*time > guild.livedUntil && *time <= until) visits.emplace_back(*time, member.id);
  std::ranges::sort(visits);
  return visits;
}

bool expectsApplicant(const Guild& guild, double until) {
  return guild.nextApplicantAt != 0 && guild.nextApplicantAt <= until;
}

// Within one day. A guild in which nothing happens is not written.
void liveUntil(World& world, const Guild& seen, double until) {
  const auto visits = visitsUntil(seen, until);
  const bool isAnswering = isLedByFellow(seen) && !seen.applications.empty();
  if (visits.empty() && !isAnswering && !expectsApplicant(seen, until)) return;
  Guild& guild = world.shared<Guild>(seen.id);
  for (const auto& [time, fellow] : visits) visitGuild(world, guild, fellow, time);
  while (expectsApplicant(guild, until)) letFellowApply(world, guild);
  if (isAnswering) answerApplications(world, guild, until);
  if (visits.empty()) return;
  guild.livedUntil = until;
  syncGuild(world, guild);  // who has just joined sees what was made up for
}

// What a clock that was ahead has left, of a guild that would stand still until then.
void mendMoments(World& world, const Guild& seen) {
  const auto mend = [now = calendarTime()](Guild& guild) {
    bool changed = mendMoment(guild.livedUntil, now, kSecondsPerDay);
    changed |= mendMoment(guild.nextApplicantAt, now + kSecondsPerDay);
    changed |= mendMoment(guild.set.LeaderChangeCD, now + kSecondsPerDay);
    for (Guild::Application& entry : guild.applications) changed |= mendMoment(entry.time, now);
    for (Guild::Event& event : guild.log) changed |= mendMoment(event.time, now);
    for (Guild::Strike& strike : guild.strikes) changed |= mendMoment(strike.time, now);
    for (Guild::Member& member : guild.members) changed |= mendMoment(member.hurtAt, now);
    return changed;
  };
  if (Guild copy = seen; mend(copy)) mend(world.shared<Guild>(seen.id));
}

// What was missed while nobody was in the game is made up for at once where players are members, elsewhere visit by
// visit: many come with a fight, and together they would hold up the player's own game.
double nextMomentOf(const Guild& guild) {
  const bool isPlayed = !std::ranges::all_of(guild.members, isFellowId, &Guild::Member::id);
  const auto visits = visitsUntil(guild, calendarTime());
  return isPlayed || visits.empty() ? calendarTime() : visits.front().first;
}

void letGuildsLive(World& world, int serverId) {
  for (const Guild* guild : guildsOf(world, serverId)) {
    mendMoments(world, *guild);
    liveUntil(world, *guild, nextMomentOf(*guild));
  }
}

// ---- Days ----
void closeGuildDay(World& world, int serverId, Day day) {
  for (const Guild* seen : guildsOf(world, serverId)) {
    liveUntil(world, *seen, startOf(day + 1) - 1);
    Guild& guild = world.shared<Guild>(seen->id);
    guild.givenToday = guild.set.KickCount = 0;
    if (guild.nextApplicantAt == 0 && isLedByFellow(guild)) guild.nextApplicantAt = startOf(day + 1);
    if (weekOf(day + 1) != weekOf(day)) guild.givenThisWeek = 0;
    // Activity fades, so that it tells who plays now.
    for (Guild::Member& member : guild.members) member = {.id = member.id, .active = member.active * 85 / 100};
    if (guild.isBossFelled() && mxLegionBossTable.getRecord(guild.bossId + 1)) {
      ++guild.bossId;
      guild.bossHurt = 0;
    }
    syncGuild(world, guild);
  }
}
}  // namespace

extern const Feature guildLifeFeature{
    .func = EFuncType::Legion, .begin = foundMadeUpGuilds, .closeDay = closeGuildDay, .live = letGuildsLive};
