#include "practice/social/fellow_talk.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "practice/fellows.h"
#include "practice/guild/guilds.h"
#include "practice/owned.h"
#include "practice/rules.h"
#include "practice/social/friends.h"
#include "practice/social/sayings.h"

namespace {
constexpr double kWorldPause = 100, kGuildPause = 1200;  // seconds without a word
constexpr int kTalksMissed = 3;                          // at most, while no player was there
constexpr double kStillNews = 60;
constexpr double kLongestTalk = 60;        // lines that lie further ahead come from a clock that was
constexpr size_t kPrivateLinesKnown = 20;  // less than there are answers that always fit

// Lines on their way into a log, in their order there; `ChatTm` says when.
struct DueLine {
  long long logId{};
  KeptLine line;
  FIELDS(logId, line)
};
struct DueLines {
  static constexpr std::string_view kName = "chatDue";
  std::vector<DueLine> lines;
  FIELDS(lines)
};

bool isGuildLog(long long logId) { return channelOfLog(logId) == EChatType::ELegion; }

// What has been said there, and what is about to be.
struct Talked {
  double until = 0;
  std::vector<const KeptLine*> lines;
  // Something on that occasion.
  bool has(std::string_view occasion, double since = 0) const {
    return std::ranges::any_of(
        lines, [&](const KeptLine* line) { return line->saying.starts_with(occasion) && line->ChatTm >= since; });
  }
};
Talked talkedIn(World& world, int serverId, long long logId) {
  Talked talked;
  for (const KeptLine& line : world.peek<ChannelLog>(logId).lines) talked.lines.push_back(&line);
  for (const DueLine& due : world.peek<DueLines>(serverId).lines)
    if (due.logId == logId) talked.lines.push_back(&due.line);
  for (const KeptLine* line : talked.lines)
    if (line->ChatTm < calendarTime() + kLongestTalk) talked.until = std::max(talked.until, line->ChatTm);
  return talked;
}

// ---- Speaking ----

std::vector<long long> fellowsIn(World& world, int serverId, long long logId) {
  if (!isGuildLog(logId)) return regularFellows(serverId);
  std::vector<long long> fellows;
  for (const Guild::Member& member : world.peek<Guild>(ownerOfLog(logId)).members)
    if (isFellowId(member.id)) fellows.push_back(member.id);
  return fellows;
}

// In the order in which they take the word: first those who are there.
std::vector<long long> drawSpeakers(const std::vector<long long>& fellows, Random& luck) {
  std::vector<std::pair<double, long long>> drawn;
  for (const long long id : fellows) drawn.emplace_back(luck.fraction() + (fellowAwayFor(id) > 0), id);
  std::ranges::sort(drawn);
  std::vector<long long> speakers;
  for (const auto& [place, id] : drawn) speakers.push_back(id);
  return speakers;
}

// Who talks, where, when and of whom.
struct Occasion {
  int serverId{};
  long long logId{};
  double time{};
  std::vector<long long> fellows;
  const Player* about = nullptr;  // his name may be called
};

// Nobody is told how to join the guild that he is in, nor sent where he can't go yet.
bool suits(const Occasion& at, const Audience& audience) {
  if (!at.about) return true;
  const Player& hearer = *at.about;
  if (audience.needs && !isOpenFor(hearer, EFuncType(audience.needs))) return false;
  const bool isMember = hearer.data.LegionInfo->LegionId > 0;
  if (audience.to == "strangers") return at.fellows.size() != 1 || !contains(friendIdsOf(hearer), at.fellows.front());
  return audience.to.empty() || isMember == (audience.to == "members");
}

// False when there is nobody to speak, or nothing new to say.
bool talk(World& world, const Occasion& at, std::string_view occasion) {
  Random luck = fellowLuck(at.logId, occasion, static_cast<long long>(at.time));
  const Talked talked = talkedIn(world, at.serverId, at.logId);
  const std::vector<std::string> sayings = chooseTalk(
      occasion, [&](std::string_view saying) { return talked.has(saying) || !suits(at, audienceOf(saying)); }, luck);
  const std::vector<long long> speakers = drawSpeakers(at.fellows, luck);
  if (sayings.empty() || speakers.size() < sayings.size()) return false;
  std::vector<DueLine>& due = world.shared<DueLines>(at.serverId).lines;
  double time = at.time;
  for (size_t i = 0; i < sayings.size(); ++i) {
    KeptLine line = lineOf(world.get(speakers[i]), channelOfLog(at.logId), {});
    line.saying = sayings[i];
    if (at.about) line.Content.Params = {at.about->name()};
    if (line.ChatType == EChatType::EPrivate) line.TargetId = ownerOfLog(at.logId);
    line.ChatTm = time += luck.range(4, 9);
    due.push_back({at.logId, std::move(line)});
  }
  return true;
}

// What a player has been answered in private is kept to answer him something else.
void sayPrivately(World& world, const DueLine& due) {
  std::vector<KeptLine>& known = world.shared<ChannelLog>(due.logId).lines;
  if (known.size() >= kPrivateLinesKnown) known.erase(known.begin());
  known.push_back(due.line);
  whisper(world, due.line);
}

void sayWhatIsDue(World& world, int serverId) {
  const auto isDue = [now = calendarTime()](const DueLine& due) {
    return due.line.ChatTm <= now || due.line.ChatTm > now + kLongestTalk;
  };
  if (std::ranges::none_of(world.peek<DueLines>(serverId).lines, isDue)) return;
  std::vector<DueLine>& waiting = world.shared<DueLines>(serverId).lines;
  const auto later = std::ranges::stable_partition(waiting, isDue).begin();
  const std::vector<DueLine> due(waiting.begin(), later);
  waiting.erase(waiting.begin(), later);
  for (const DueLine& one : due)
    one.line.ChatType == EChatType::EPrivate ? sayPrivately(world, one) : postLine(world, one.logId, one.line);
}

// ---- What there is to talk of ----

void talkOfNews(World& world, Occasion at, const Talked& talked) {
  const Guild& guild = world.peek<Guild>(ownerOfLog(at.logId));
  const Guild::Event last = guild.log.empty() ? Guild::Event() : guild.log.front();
  if (last.temp == GuildLog_Joined && last.time > at.time - kStillNews && !talked.has("welcome", last.time)) {
    at.about = &world.get(last.who);
    std::erase(at.fellows, last.who);
    talk(world, at, "welcome");
  } else if (guild.isBossFelled() && mxLegionBossTable.getRecord(guild.bossId + 1) &&
             !talked.has("felled", startOf(today()))) {
    talk(world, at, "felled");  // the last boss of all stays so, and is no news
  }
}

// Of what was said in the players' absence, at most so much is made up; and nothing before a guild was there.
double silentSince(World& world, long long logId, double pause) {
  const double longAgo = calendarTime() - (kTalksMissed + 1) * pause;
  if (!isGuildLog(logId)) return longAgo;
  const std::vector<Guild::Event>& events = world.peek<Guild>(ownerOfLog(logId)).log;
  return events.empty() ? longAgo : std::max(longAgo, events.back().time);
}

void talkIn(World& world, int serverId, long long logId) {
  const double pause = isGuildLog(logId) ? kGuildPause : kWorldPause, now = calendarTime();
  Talked talked = talkedIn(world, serverId, logId);
  Occasion at{serverId, logId, {}, fellowsIn(world, serverId, logId)};
  while ((at.time = std::max(talked.until, silentSince(world, logId, pause)) + pause) <= now &&
         talk(world, at, isGuildLog(logId) ? "guild" : "world"))
    talked = talkedIn(world, serverId, logId);
  at.time = now;
  if (isGuildLog(logId) && talked.until <= now) talkOfNews(world, at, talked);
}

void letFellowsTalk(World& world, int serverId) {
  std::set<long long> logs;
  for (const Player* reader : world.online(serverId))
    for (const int channel : {EChatType::EWorld, EChatType::ELegion})
      if (const long long logId = channelLogId(*reader, channel)) logs.insert(logId);
  for (const long long logId : logs) talkIn(world, serverId, logId);
  sayWhatIsDue(world, serverId);
}
// Who looks into the chat at once finds what was said in his absence.
void talkBeforeHim(World& world, Player& player) { letFellowsTalk(world, player.serverId); }
}  // namespace

void answerAsFellows(World& world, const Player& player, const KeptLine& line) {
  const bool isPrivate = line.ChatType == EChatType::EPrivate;
  Occasion at{player.serverId, channelLogId(player, line.ChatType), line.ChatTm, {}, &player};
  if (isPrivate) {
    if (!isFellowId(line.TargetId)) return;
    at.logId = channelLogId(player.id(), EChatType::EPrivate);
    at.fellows = {line.TargetId};
  } else {
    if (readersOf(world, player.serverId, at.logId).size() > 1) return;
    at.fellows = fellowsIn(world, player.serverId, at.logId);
  }
  for (const std::string_view occasion :
       {occasionOf(line.Content.Label), std::string_view("question"), std::string_view("remark")})
    if (talk(world, at, occasion)) return;
}

extern const Feature fellowTalkFeature{.arrive = talkBeforeHim, .live = letFellowsTalk};
