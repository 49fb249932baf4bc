// The world boss. All damage of a day counts for that day's ranking, whose awards come by mail when it is over.
#include <ranges>

#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/modes/world_boss_tables.h"
#include "practice/boards.h"
#include "practice/fellows.h"
#include "practice/modes/fight_mode.h"
#include "practice/social/mail.h"
#include "practice/teams.h"

namespace {
constexpr int kDevilAttempts = 2, kDevilRounds = 10, kDevilMail = 7;
constexpr double kDevilLeavesAt = 23.5;  // o'clock
constexpr double kDevilHealth = 2'147'383'647, kDevilTarget = 1.2e8;
constexpr size_t kDevilRanksListed = 30, kDevilRecordsListed = 20;
constexpr size_t kDevilFightsKept = 10;  // of a player

// A fight worth listing. `uuid` is what devilRecords finds its report by.
struct DevilFight {
  double Hurt{}, Time{};
  std::string uuid;
  long long who{};  // of fellows; a player keeps his own
  FIELDS(Hurt, Time, uuid, who)
};

// The `damage` of an older day is not cleared at midnight but stays until the next strike, so
// whoever reads it must compare `day` first, as devilScore does. `since` is the time of the last
// strike.
struct DevilRun {
  static constexpr std::string_view kName = "worldBoss";
  int bossId{1};
  Day day{};  // of `damage`
  double damage{}, since{};
  std::string revivedIn;  // a battle
  std::vector<DevilFight> fights;
  FIELDS(bossId, day, damage, since, revivedIn, fights)
};

// Some fellows of the day have been watched.
struct WatchedFights {
  static constexpr std::string_view kName = "devilFights";
  Day day{};
  std::vector<DevilFight> fights;
  FIELDS(day, fights)
};

const WorldBossRow& devilOn(World& world, int serverId, Day day) {
  // The opening day itself is day 1.
  const int age = day - world.openingDay(serverId) + 1;
  const auto& bosses = mxWorldBossTable.records;
  // Takes the first row that fits, so the rows must rise by `openMaxDay`. With limits of 7 and 14,
  // day 8 gets the second boss; days past all limits get the last row.
  const auto found = findIf(bosses, [age](const WorldBossRow& boss) { return age <= boss.openMaxDay; });
  return found ? *found : bosses.back();
}

// Fellows strike at some hour of the day, about as hard as their teams can.
BoardScore devilScore(const Player& who, Day day) {
  if (!who.isFellow()) {
    const DevilRun& run = who.state<DevilRun>();
    return {run.day == day ? run.damage : 0, run.since};
  }
  // A fellow's score is stored nowhere: it is drawn again at each call from luck tied to his id
  // and the day. The hour is drawn first and the strength after it, and that order is part of the
  // result.
  Random luck = fellowLuck(who.id(), "devil", day);
  // A negative hour lies in the evening before: -6 is 18:00. Such a fellow has a score as soon as
  // the day begins.
  const double time = startOf(day, luck.range(-6, 22));
  const bool hasStruck = isOpenFor(who, EFuncType::WorldBoss) && time <= calendarTime();
  // Between 4 and 16 times his FV: an FV of 10,000 and a draw of 850 make 85,000. Until his hour
  // has come he has 0.
  return {hasStruck ? std::floor(who.data.RoleBaseInfo->FV * luck.range(400, 1600) / 100) : 0, time};
}

Leaderboard devilBoard(World& world, int serverId, Day day) {
  const WatchedFights& watched = world.peek<WatchedFights>(serverId);
  return {world, serverId, [&](const Player& who) {
            BoardScore score = devilScore(who, day);
            const auto fight = watched.day == day ? findIn(watched.fights, who.id(), &DevilFight::who) : nullptr;
            // A watched fight can raise a fellow's score but never lower it, so nobody falls back
            // on the board after being watched.
            if (fight) score.value = std::max(score.value, fight->Hurt);
            return score;
          }};
}

json::object tellOfDevil(World& world, Player& player) {
  const Leaderboard board = devilBoard(world, player.serverId, today());
  WorldBossDetail detail;
  detail.Bid = today();
  detail.BossId = player.state<DevilRun>().bossId;
  // The target grows with the id of the boss: boss 3 has 3.6e8.
  detail.TargetHurt = kDevilTarget * detail.BossId;
  // The boss's loss is the sum of all scores on today's board, those of fellows included.
  for (const Leaderboard::Place& place : board.places()) detail.BossHurt += place.data.Value;
  // For each chest only the first row of its box is shown; what it really gives is drawn in
  // hurtDevil.
  for (const BossHurtAwardRow& chest : mxWorldBossHurtAwardTable.records)
    for (const RandBoxRow& first : mxRandBoxTable.getRecord(chest.pid).first(1))
      detail.HurtList.push_back({double(chest.hurt), first.award()});
  return {{"WorldBossDetail", toJson(detail)},
          {"SelfRankData", toJson(board.placeOf(player.id()).value_or(RankData{}))}};
}

// ---- Fights ----

BattleTeam devilBefore(const Player& who, int bossId) {
  const int hero = mxWorldBossTable.getTemplateId(bossId);
  return makeNpcTeam({.id = hero, .p5 = hero, .boss = 5, .lv = who.level(), .diff = 2}, true);
}

Challenge devilOf(Player& player, const Json& request) {
  // `Bid` is the number of the day, as tellOfDevil gave it out, so a request left over from
  // yesterday is refused.
  refuseIf(fromJson<long long>(at(request, "Bid")) != today(), ERefusal::NotOpenNow);
  return {{{"Bid", today()}}, {devilBefore(player, player.state<DevilRun>().bossId)}, {.rounds = kDevilRounds}};
}

// Attempts are used and bought through here, and so only until half past eleven. hurtDevil does
// not ask for the hour, so a fight begun in time is not turned away by it.
WorldBossInfo& devilWhileHeIsHere(Player& player) {
  refuseIf(calendarTime() >= player.data.WorldBossInfo->EndTm, ERefusal::NotOpenNow);
  return player.data.WorldBossInfo.edit();
}

// Who leaves the fight has used the attempt all the same.
void takeDevilAttempt(Player& player, const Json&) { takeAttempt(devilWhileHeIsHere(player)); }

// What fights and sweeps have in common: the best strike, the day's sum, the chests and the tasks.
void hurtDevil(Player& player, double damage) {
  WorldBossInfo& info = player.data.WorldBossInfo.edit();
  info.MaxHurt = std::max(info.MaxHurt, damage);
  DevilRun& run = player.state<DevilRun>();
  // The exchange sets `day` to today and yields the old one. If that was today, 300 and a strike
  // of 200 make 500; if it was an earlier day, the sum starts again at 200.
  run.damage = (std::exchange(run.day, today()) == today() ? run.damage : 0) + damage;
  run.since = calendarTime();
  std::vector<Award> chests;
  // Chests go by this one strike, not by the day's sum, and each one reached is opened: with marks
  // at 100, 200 and 300, a strike of 250 opens two.
  for (const BossHurtAwardRow& chest : mxWorldBossHurtAwardTable.records)
    if (damage >= chest.hurt) append(chests, openRandBox(chest.pid));
  player.award(mergeAwards(chests));
  player.did(ETaskType::WorldBoss);
  player.did(ETaskType::WorldBossHurt, damage);
}

// Whether the fight was won makes no difference; only the damage counts, up to the boss's whole
// health.
void settleDevil(Player& player, const Json& report, bool) {
  const double damage = std::min(claimedHurt(player, report), kDevilHealth);
  hurtDevil(player, damage);
  std::vector<DevilFight>& fights = player.state<DevilRun>().fights;
  fights.insert(fights.begin(), {damage, std::floor(calendarTime()), openedFightId(player)});
  // The newest fight is in front, so the oldest drop off. Without the min, a short list would be
  // filled up with blank fights.
  fights.resize(std::min(fights.size(), kDevilFightsKept));
}

constexpr FightMode kDevil{EFuncType::WorldBoss, devilOf, takeDevilAttempt, settleDevil};

// Asked for again, it is granted again and not paid twice.
json::object reviveBeforeDevil(Player& player, const Json& request) {
  // Only the fight now open can be revived in: it must be one with the world boss, and the request
  // must name it.
  const std::string battle = openedFightId(player);
  refuseIf(openedFight(player).BattleType != EFuncType::WorldBoss || textOf(at(request, "UUID")) != battle,
           ERefusal::BadBattle);
  if (std::exchange(player.state<DevilRun>().revivedIn, battle) != battle)
    player.pay({diamonds(kWorldBossBaseTable->rebornDiamond)});
  return {{"UUID", battle}, {"Reborn", int(ECommonState::YES)}};
}

// As well as he has ever done.
void sweepDevil(Player& player, const Json& request) {
  refuseIf(vipOf(player).bossSweep == 0, ERefusal::Locked);
  refuseIf(player.data.WorldBossInfo->MaxHurt <= 0, ERefusal::FightFirst);
  takeDevilAttempt(player, request);
  // A sweep repeats the best strike in full, chests and day's sum included, but leaves no record,
  // as there is no fight to show.
  hurtDevil(player, player.data.WorldBossInfo->MaxHurt);
}

void buyDevilAttempts(Player& player, const BuyFightsReq& request) {
  needOpen(player, EFuncType::WorldBoss);
  buyAttempts(player, devilWhileHeIsHere(player), request.Count, vipOf(player).worldBoss, kWorldBossBaseTable->buyCost);
}

// ---- Ranks and records ----

json::object devilRanking(World& world, Player& player) {
  return {{"RankList", toJson(devilBoard(world, player.serverId, today()).top(kDevilRanksListed))}};
}

json::object devilRecords(World& world, Player& player) {
  const WatchedFights& watched = world.peek<WatchedFights>(player.serverId);
  std::vector<DevilFight> fights = watched.day == today() ? watched.fights : std::vector<DevilFight>();
  for (const Player* other : world.players(player.serverId))
    for (DevilFight fight : other->state<DevilRun>().fights) {
      // A player's own fights are kept without `who`, so it is filled in on the copy; the records
      // below need it to find whom to show.
      fight.who = other->id();
      fights.push_back(fight);
    }
  std::ranges::stable_sort(fights, std::greater(), &DevilFight::Time);
  json::array records;
  // The latest twenty are chosen before their reports are looked up. One whose report is gone is
  // left out, and no older fight takes its place.
  for (const DevilFight& fight : fights | std::views::take(kDevilRecordsListed))
    if (Json report = keptReport(world, fight.uuid); !report.is_null())
      records.push_back(json::object{{"RoleBaseInfo", toJson(*world.get(fight.who).data.RoleBaseInfo)},
                                     {"Hurt", fight.Hurt},
                                     {"Time", fight.Time},
                                     {"ResultInfo", std::move(report)}});
  return {{"RecordList", std::move(records)}};
}

// Some of the fellows are watched, one after another: together they would hold up the player's own game.
void letFellowsFightDevil(World& world, int serverId) {
  constexpr int kUnwatched = 7;  // for each who is watched
  const auto isOpen = [](const Player* who) { return isOpenFor(*who, EFuncType::WorldBoss); };
  if (std::ranges::none_of(world.online(serverId), isOpen)) return;
  const WatchedFights& watched = world.peek<WatchedFights>(serverId);
  for (const long long id : regularFellows(serverId)) {
    // A draw of 0 out of 0 to 7 picks a fellow, about one in eight. The draw is tied to his id and
    // the day.
    if (fellowLuck(id, "watched", today()).range(0, kUnwatched) > 0) continue;
    if (watched.day == today() && contains(watched.fights, id, &DevilFight::who)) continue;
    const Player& fellow = world.get(id);
    const BoardScore score = devilScore(fellow, today());
    // His hour has not come yet; a later call will find him again.
    if (score.value <= 0) continue;
    const BattleTeam devil = devilBefore(fellow, devilOn(world, serverId, today()).id);
    const FellowFight fight = fightAsFellow(world, id, EFuncType::WorldBoss, devil, kDevilRounds);
    auto& now = world.shared<WatchedFights>(serverId);
    // The first watched fight of a day clears those of the day before.
    if (std::exchange(now.day, today()) != today()) now.fights.clear();
    // A fellow's hour may lie in the evening before, so the time is moved up to the start of
    // today.
    now.fights.push_back({fight.hurt, std::max(score.since, startOf(today())), fight.report, id});
    // One fight for each call. The next call passes over those already recorded and goes on to
    // another.
    return;
  }
}

// Must run before anyone strikes on the new day, since the first strike then replaces the sum that
// is ranked here.
void rewardDevilRanks(World& world, int serverId, Day day) {
  const auto hasFought = [day](const Player* who) { return devilScore(*who, day).value > 0; };
  if (std::ranges::none_of(world.players(serverId), hasFought)) return;
  const Leaderboard board = devilBoard(world, serverId, day);
  for (const auto& [who, place] : board.places()) {
    const auto awards = mxWorldBossRankAwardTable.getRankAward(devilOn(world, serverId, day).id, place.Rank);
    // Fellows hold their ranks but get no mail: a player behind two of them is third and gets the
    // award for third.
    if (who->isFellow() || awards.empty()) continue;
    sendMail(world, who->id(),
             {.temp = kDevilMail,
              .params = {numText(place.Value), numText(place.Rank)},
              .awards = {awards.begin(), awards.end()}});
  }
}

// Sets the day's hours and attempts, and notes the boss so that previews, fights and the overview
// agree on him. The best strike is kept for sweeps.
void renewDevil(World& world, Player& player) {
  WorldBossInfo& info = player.data.WorldBossInfo.edit();
  info.ShowStart = info.StartTm = startOf(today());
  info.EndTm = startOf(today(), kDevilLeavesAt);
  info.ShowEnd = nextRefresh();
  renewAttempts(info, kDevilAttempts);
  player.state<DevilRun>().bossId = devilOn(world, player.serverId, today()).id;
}

void makeUpDevilBest(World&, Player& fellow) {
  // Gives a fellow a best strike of 6 to 9 times his FV: 10,000 with a draw of 750 makes 75,000.
  // This luck is not tied to a day.
  if (isOpenFor(fellow, EFuncType::WorldBoss))
    fellow.data.WorldBossInfo.edit().MaxHurt =
        std::floor(fellow.data.RoleBaseInfo->FV * fellowLuck(fellow.id(), "devil").range(600, 900) / 100);
}
}  // namespace

extern const Feature worldBossFeature{
    .rules = {{"GS_WorldBoss_Data_Req", telling(tellOfDevil), {"WorldBossInfo"}},
              {"GS_WorldBoss_FightPreview_Req", toPreview(kDevil), {"EnemyTeam"}},
              {"GS_WorldBoss_FightStart_Req", telling(tellOfDevil, toStart(kDevil))},
              {"GS_WorldBoss_FightReborn_Req", rule(reviveBeforeDevil)},
              {"GS_WorldBoss_FightResult_Req", telling(tellOfDevil, toSettle(kDevil)), {"WorldBossInfo"}},
              {"GS_WorldBoss_SaoDang_Req", telling(tellOfDevil, rule(sweepDevil)), {"WorldBossInfo"}},
              {"GS_WorldBoss_BuyCombat_Req", rule(buyDevilAttempts), {"WorldBossInfo"}},
              {"GS_WorldBoss_RankList_Req", rule(devilRanking)},
              {"GS_WorldBoss_RecordList_Req", rule(devilRecords)}},
    .func = EFuncType::WorldBoss,
    .begin = renewDevil,
    .newDay = renewDevil,
    .makeUp = makeUpDevilBest,
    .closeDay = rewardDevilRanks,
    .live = letFellowsFightDevil};
