// What members do: donate, dine, roll the reels, and strike the boss. A player's counts are his own: they go with him
// from guild to guild.
#include "engine/lists.h"
#include "engine/random.h"
#include "gamebase/award.h"
#include "gamecore/goods/price_list.h"
#include "gamecore/trade/vip_tables.h"
#include "practice/attempts.h"
#include "practice/boards.h"
#include "practice/fights.h"
#include "practice/guild/guilds.h"
#include "practice/owned.h"
#include "practice/rules.h"
#include "practice/teams.h"

namespace {
// Hours from and to. newMemberDay numbers the meals in this order from 1, and dine finds them by
// that number.
constexpr std::pair<int, int> kMealHours[] = {{12, 14}, {18, 20}, {21, 23}};
constexpr int kBossFightsADay = 2, kBossRounds = 10;
constexpr double kHitChance = 0.25;

// One shape for the requests of all the rules here, each of which reads just the fields it needs.
// Type is the kind of money in donate and dine.
struct MemberReq {
  int Type{}, Target{}, Index{}, BossId{}, Count{};
  std::vector<int> BuffList;
  FIELDS(Type, Target, Index, BossId, Count, BuffList)
};
// Kept apart from LegionInfo. The week tells newMemberDay when a new one has begun.
struct MemberDays {
  static constexpr std::string_view kName = "guild";
  int week{};
  long long fightsFor{};  // the guild whose boss his last fight was started against
  FIELDS(week, fightsFor)
};

LegionInfo& legionOf(Player& player) { return player.data.LegionInfo.edit(); }

// ---- Donations ----
json::object donate(World& world, Player& player, const MemberReq& request) {
  Guild& guild = ownGuild(world, player);
  // With other kinds of money refused here, whatever is not gold below is sure to be diamonds.
  refuseIf(request.Type != EMoneyType::Gold && request.Type != EMoneyType::Diamond, ERefusal::IllegalRequest);
  const LegionBase::Donate& terms = kLegionBaseTable->donate;
  const LegionBase::Gift& gift = request.Type == EMoneyType::Gold ? terms.gold : terms.diamond;
  // Compares the count from before this donation: with a dailyCount of 3, the counts 0, 1 and 2
  // pass and 3 is refused.
  refuseIf(legionOf(player).Donate.DailyCount++ >= terms.dailyCount, ERefusal::NoAttempts);
  player.pay({coins(request.Type, gift.cost)});
  player.award(gift.award);
  player.did(ETaskType::LegionDonate);
  // What takeDonation returns is the amount by which the LegionExp task moves on.
  player.did(ETaskType::LegionExp, takeDonation(world, guild, player.id(), EMoneyType(request.Type), calendarTime()));
  syncGuild(world, guild, player.id());
  return {{"LegionDetail", detailOf(guild)}};
}

void takeWeekTarget(World& world, Player& player, const MemberReq& request) {
  const auto& rows = mxLegionDonateTargetTable.records;
  const auto& row = needRow(findIn(rows, request.Target, &LegionDonateTargetRow::target), ERefusal::IllegalRequest);
  // Measured by what the whole guild has given this week, while the claim below is kept with the
  // player. The list of claims is emptied by newMemberDay when the week changes.
  refuseIf(ownGuild(world, player).givenThisWeek < row.target, ERefusal::NotReached);
  claimOnce(legionOf(player).Donate.WeekTarget, row.target);
  player.award(row.awardList);
}

// ---- Meals ----
void dine(World& world, Player& player, const MemberReq& request) {
  Guild& guild = ownGuild(world, player, ElegionFuncType::Dinner);
  LegionMeal& meal =
      needRow(findIn(legionOf(player).DinnerList, request.Index, &LegionMeal::Index), ERefusal::IllegalRequest);
  refuseIf(meal.isEaten(), ERefusal::AlreadyTaken);
  // Diamonds do two things: they double the Tili, and they still buy a meal whose time is over, at
  // twice the cost. If diamondCost is 20, a meal in time costs 20 and a late one 40. Before
  // StartTm nobody eats, whether he pays or not.
  const bool pays = request.Type == EMoneyType::Diamond, isLate = calendarTime() > meal.EndTm;
  refuseIf(calendarTime() < meal.StartTm || (isLate && !pays), ERefusal::NotOpenNow);
  if (pays) player.pay({diamonds(kLegionBaseTable->dinner.diamondCost * (isLate ? 2 : 1))});
  player.award({coins(EMoneyType::Tili, guild.levelRow().tili * (pays ? 2.0 : 1.0))});
  meal.State = ECommonState::END;
  player.did(ETaskType::LegionDinner);
  if (pays) player.did(ETaskType::LegionDinnerVip);
  takeMeal(guild, player.id(), pays, calendarTime());
}

// ---- The reels ----
void rollReels(World& world, Player& player) {
  const Guild& guild = ownGuild(world, player, ElegionFuncType::Rolling);
  LegionRolls& rolls = legionOf(player).RollingInfo;
  // With all reels hit there is nothing left to roll; endReels has to close this game first.
  refuseIf(rolls.hits() == kReels, ERefusal::AtTheTop);
  // Counts this roll and takes off the free ones of his office. With 1 free roll, the third of the
  // day gives 3 - 1 = 2, the second paid one; zero or less costs nothing. endReels leaves
  // RollingCount alone, so a new game goes on at the price reached.
  const int paid = ++rolls.RollingCount - kLegionBaseTable->rolling.freeNum.of(guild.set.officeOf(player.id()));
  refuseIf(paid > guild.levelRow().rollingNum, ERefusal::NoAttempts);
  if (paid > 0) player.pay({diamonds(stepPrice(kLegionBaseTable->rolling.costDiamond, paid))});
  rolls.OpenState = ECommonState::YES;
  // Reels from earlier rolls keep their values; new ones start at 0, which is no hit, so the first
  // roll turns them all.
  rolls.RollingState.resize(kReels);
  // A reel that has hit stays. The others hit with the chance of kHitChance, and a miss draws from
  // below kReelHit, so it cannot pass for a hit.
  for (int& reel : rolls.RollingState)
    if (reel != kReelHit)
      reel = commonRandom().fraction() < kHitChance ? kReelHit : commonRandom().range(1, kReelHit - 1);
  player.did(ETaskType::LegionRolling);
}

// What he has rolled is his, whatever has become of his guild.
void endReels(Player& player) {
  LegionRolls& rolls = legionOf(player).RollingInfo;
  // An open game is needed, and the award is paid before the reels are wiped, because hits reads
  // them. Closing the game here keeps it from being paid twice.
  refuseIf(rolls.OpenState == ECommonState::NO, ERefusal::NotReached);
  player.award(kLegionBaseTable->rolling.awardsFor(rolls.hits()));
  if (rolls.hits() == kReels) player.did(ETaskType::LegionRollingFirst);
  rolls.OpenState = ECommonState::NO;
  rolls.RollingState.assign(kReels, 0);
}

// ---- The boss ----
BattleTeam bossTeamOf(const Guild& guild) {
  // The level grows by 6 with each boss: number 1 has 24 + 6 = 30 and number 5 has 54, up to
  // MAX_ROLE_LEVEL.
  const LegionBossRow& boss = needRow(mxLegionBossTable.getRecord(guild.bossId));
  return makeNpcTeam(
      {.id = boss.bossid, .p5 = boss.tid, .boss = 5, .lv = std::min(24 + 6 * boss.bossid, MAX_ROLE_LEVEL)}, true);
}

// The common gate of preview, start and sweep: he is in a guild, its boss is open to him and he
// has an attempt left. It only checks; start and sweep take the attempt themselves.
Guild& guildForFight(World& world, const Player& player) {
  Guild& guild = ownGuild(world, player, ElegionFuncType::Boss);
  needAttempt(player.data.LegionInfo->BossInfo);
  return guild;
}

// Passes the same gate as a real fight but calls neither pay nor takeAttempt.
json::object previewGuildBoss(World& world, Player& player) {
  const Guild& guild = guildForFight(world, player);
  previewFight(player, bossTeamOf(guild));
  return {{"BossId", guild.bossId}};
}

// Who leaves the fight has used the attempt and paid for his buffs all the same.
json::object startGuildBoss(World& world, Player& player, const MemberReq& request) {
  const Guild& guild = guildForFight(world, player);
  FightOptions options{.rounds = kBossRounds};
  // Walks the buffs on offer and not those asked for, so an unknown id adds nothing and a repeated
  // one adds a single buff. Either leaves fewer options than requested, which the size check
  // refuses: the list 7, 7 gives one option for two entries.
  for (const LegionBase::CombatBuff& buff : kLegionBaseTable->boss.combatBuff)
    if (contains(request.BuffList, buff.buffId)) options.buffs.push_back({buff.buffId, 0, 0, 3});
  refuseIf(options.buffs.size() != request.BuffList.size(), ERefusal::IllegalRequest);
  player.pay({diamonds(kLegionBaseTable->boss.priceOf(request.BuffList))});
  takeAttempt(legionOf(player).BossInfo);
  // Remembered so that endGuildBoss reaches this guild even if he belongs to another by then.
  player.state<MemberDays>().fightsFor = guild.id;
  json::object answer =
      openFight(player, EFuncType::LegionBoss, {{"BossId", guild.bossId}, {"BuffList", toJson(request.BuffList)}},
                {bossTeamOf(guild)}, std::move(options));
  answer["LegionBossInfo"] = toJson(bossInfoOf(guild));
  return answer;
}

// Shared by fights and sweeps. Raises the best damage of the day, which a sweep repeats, and
// awards every chest whose mark is reached: with chests at 1000 and 5000, a hurt of 6000 earns
// both and 4000 only the first.
void payForStrike(Player& player, const Guild& guild, double hurt) {
  LegionBossTries& tries = legionOf(player).BossInfo;
  tries.MaxHurt = std::max(tries.MaxHurt, hurt);
  std::vector<Award> chests;
  for (const BossHurt& chest : bossInfoOf(guild).HurtList)
    if (chest.Hurt <= hurt) chests.push_back(chest.Award);
  player.award(mergeAwards(chests));
  player.did(ETaskType::LegionBoss);
}

// Who has been removed meanwhile keeps his chests; and a boss that has made way for the next takes no more damage.
json::object endGuildBoss(World& world, Player& player, const Json& report) {
  const auto request = fromJson<MemberReq>(report);
  json::object answer = closeFight(player, EFuncType::LegionBoss, report, [&](int) {
    // The guild the fight was started against, not the one he is in now.
    Guild& guild = world.shared<Guild>(player.state<MemberDays>().fightsFor);
    const double hurt = claimedHurt(player, report);
    payForStrike(player, guild, hurt);
    // Stands after the payment on purpose: the chests are his already, and only the strike on the
    // boss is dropped if he has left or the guild has moved on to another boss.
    if (!guild.has(player.id()) || guild.bossId != request.BossId) return;
    takeStrike(guild, {player.id(), hurt, calendarTime(), openedFightId(player)}, false);
    syncGuild(world, guild, player.id());
  });
  // He may be without a guild by now; the answer then carries no boss.
  if (const Guild* guild = guildOf(world, player)) answer["LegionBossInfo"] = toJson(bossInfoOf(*guild));
  return answer;
}

// As hard as his best fight of the day.
json::object sweepGuildBoss(World& world, Player& player) {
  Guild& guild = guildForFight(world, player);
  refuseIf(player.data.RoleBaseInfo->VipLevel < mxVipTable.getBossSweepVip(), ERefusal::Locked);
  const double hurt = player.data.LegionInfo->BossInfo.MaxHurt;
  // MaxHurt starts each day at zero, so at least one real fight has to come before the first
  // sweep.
  refuseIf(hurt <= 0, ERefusal::FightFirst);
  takeAttempt(legionOf(player).BossInfo);
  payForStrike(player, guild, hurt);
  // Unlike the strike in endGuildBoss, this one names no fight, since none was fought.
  takeStrike(guild, {player.id(), hurt, calendarTime()}, true);
  syncGuild(world, guild, player.id());
  return {{"LegionBossInfo", toJson(bossInfoOf(guild))}};
}

void takeBossAward(World& world, Player& player, const MemberReq& request) {
  const Guild& guild = ownGuild(world, player, ElegionFuncType::Boss);
  const LegionBossRow& boss = needRow(mxLegionBossTable.getRecord(request.BossId));
  // Passed bosses are counted from the first: the award of boss 3 needs a count of 3 or more.
  refuseIf(boss.bossid > bossInfoOf(guild).passedCount(), ERefusal::NotReached);
  // PassAward outlives the daily reset and goes with the player, so a boss pays him once,
  // whichever guild he is in.
  claimOnce(legionOf(player).BossInfo.PassAward, boss.bossid);
  player.award(boss.awardList);
}

void buyGuildBossFights(World& world, Player& player, const MemberReq& request) {
  // Called for its refusals alone; the attempts bought are the player's own and the guild is not
  // touched.
  ownGuild(world, player, ElegionFuncType::Boss);
  buyAttempts(player, legionOf(player).BossInfo, request.Count, kLegionBaseTable->boss.dailyBuyNum,
              kLegionBaseTable->boss.buyDiamond);
}

json::object guildBossRanking(World& world, Player& player) {
  Guild& guild = ownGuild(world, player);
  std::vector<const Player*> members;
  for (const Guild::Member& member : guild.members) members.push_back(&world.get(member.id));
  // The score comes from the guild's entry for the member and not from the player's own MaxHurt,
  // and the time of that damage goes with it. The board is then asked for as many rows as there
  // are members.
  const Leaderboard board(members, [&](const Player& who) {
    return BoardScore(guild.member(who.id()).hurt, guild.member(who.id()).hurtAt);
  });
  return {{"RankList", toJson(board.top(members.size()))}};
}

json::object guildBossRecords(World& world, Player& player) {
  json::array records;
  // A strike whose report is null is left out, so the list can be shorter than the strikes.
  for (const Guild::Strike& strike : ownGuild(world, player).strikes)
    if (Json report = keptReport(world, strike.report); !report.is_null())
      records.push_back(json::object{{"RoleBaseInfo", toJson(*world.get(strike.who).data.RoleBaseInfo)},
                                     {"Hurt", strike.hurt},
                                     {"Time", strike.time},
                                     {"ResultInfo", std::move(report)}});
  return {{"RecordList", std::move(records)}};
}

// ---- Time ----
void newMemberDay(Player& player) {
  LegionInfo& info = legionOf(player);
  // Stores the current week and compares the one it replaces, so the claims are cleared on the
  // first reset of a new week, even if days were missed in between.
  if (std::exchange(player.state<MemberDays>().week, weekOf(today())) != weekOf(today()))
    info.Donate.WeekTarget.clear();
  info.Donate.DailyCount = info.RollingInfo.RollingCount = 0;
  // Built anew, so MaxHurt falls back to its default and the daily attempts are full again.
  // PassAward is carried over by hand; without that, the boss awards could be claimed again.
  info.BossInfo = {.DailyCount = kBossFightsADay, .PassAward = info.BossInfo.PassAward};
  info.DinnerList.clear();
  // The size before each addition gives the Index: 1 for the meal at 12, then 2 and 3. The list is
  // emptied first, or the numbers would run on from yesterday.
  for (const auto& [from, to] : kMealHours)
    info.DinnerList.push_back(
        {int(info.DinnerList.size()) + 1, ECommonState::NO, startOf(today(), from), startOf(today(), to)});
}

void copyWeekOfGuild(World& world, Player& player) {
  // A copy of the guild's sum for the player's own data. takeWeekTarget reads the guild itself, so
  // an outdated copy decides nothing.
  const Guild* guild = guildOf(world, player);
  legionOf(player).Donate.WeekDonate = guild ? guild->givenThisWeek : 0;
}
}  // namespace

// Fights for a fellow and returns the strike without entering it: the guild is const here, so that
// is left to the caller. The report goes along for guildBossRecords to look up.
Guild::Strike fightBossAsFellow(World& world, const Guild& guild, long long fellowId, double time) {
  constexpr int kRounds = 3;  // fellows are many, and the boss is to last for the players
  const FellowFight fight = fightAsFellow(world, fellowId, EFuncType::LegionBoss, bossTeamOf(guild), kRounds);
  return {fellowId, fight.hurt, time, fight.report};
}

// newMemberDay serves both as begin and as newDay, because its meals and boss attempts have to be
// there from the first day, not only after the first change of date.
extern const Feature guildActivityFeature{
    .rules = {{"GS_LegionAux_Donate_Req", rule(donate), {"LegionInfo"}},
              {"GS_LegionAux_DonateTarget_Req", rule(takeWeekTarget), {"LegionInfo"}},
              {"GS_LegionAux_Dinner_Req", rule(dine), {"LegionInfo"}},
              {"GS_LegionAux_Rolling_Req", rule(rollReels), {"LegionInfo"}},
              {"GS_LegionAux_RollingEnd_Req", rule(endReels), {"LegionInfo"}},
              {"GS_LegionBoss_FightPreview_Req", rule(previewGuildBoss), {"EnemyTeam"}},
              {"GS_LegionBoss_FightStart_Req", rule(startGuildBoss)},
              {"GS_LegionBoss_FightResult_Req", rule(endGuildBoss), {"LegionInfo"}},
              {"GS_LegionBoss_SaoDang_Req", rule(sweepGuildBoss), {"LegionInfo"}},
              {"GS_LegionBoss_PassAward_Req", rule(takeBossAward), {"LegionInfo"}},
              {"GS_LegionBoss_BuyCombat_Req", rule(buyGuildBossFights), {"LegionInfo"}},
              {"GS_LegionBoss_RankList_Req", rule(guildBossRanking)},
              {"GS_LegionBoss_RecordList_Req", rule(guildBossRecords)}},
    .func = EFuncType::Legion,
    .begin = newMemberDay,
    .newDay = newMemberDay,
    .review = copyWeekOfGuild};
