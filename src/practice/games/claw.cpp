// The claw machine. The client says whom the claw has caught; the coins in the machine decide what that is worth.
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/events/operate_types.h"
#include "practice/events/schedule.h"
#include "practice/luck.h"

namespace {
constexpr int kMostCoinsInClaw = 8, kFreeClawCoins = 3, kTokenPercent = 15;  // a coin's chance of a token

Award clawCoins(int count) { return coins(EMoneyType::CatcherCoin, count); }
// True when no kind of token stands at 0; an empty list passes as well.
bool holdsAllTokens(const LimitTimeCatcher& event) { return !contains(event.TargetList, 0, &CatcherToken::Count); }

void giveClawCoins(World&, Player& player, LimitTimeCatcher&) { player.give({clawCoins(kFreeClawCoins)}); }
void emptyClaw(World& world, Player& player, const LimitTimeCatcher& event) {
  std::vector<Award> left;
  // An award that he could have exchanged but did not is mailed to him, and unused coins go back
  // with it.
  if (holdsAllTokens(event) && event.AwardState != ECommonState::YES) left = event.AwardList;
  if (event.CoinCount > 0) left.push_back(clawCoins(event.CoinCount));
  mailEventAwards(world, player, EOperateType::LimitTimeCatcher, left);
}
constexpr EventKind<LimitTimeCatcher> kClaw{"LimitTimeCatcher", &OperateInfo::LimitTimeCatcherList, giveClawCoins,
                                            emptyClaw};

void insertClawCoins(Player& player, LimitTimeCatcher& event, const EventReq& request) {
  // With 5 coins inside, 1 to 3 more are accepted, as 8 - 5 = 3; a full machine accepts none.
  refuseIf(request.Count < 1 || request.Count > kMostCoinsInClaw - event.CoinCount, ERefusal::IllegalRequest);
  player.pay({clawCoins(request.Count)});
  event.CoinCount += request.Count;
}

struct GrabReq {
  int HeroTid{};
  FIELDS(HeroTid)
};
json::object grabDoll(Player& player, LimitTimeCatcher& event, const GrabReq& request) {
  refuseIf(event.CoinCount == 0 || !contains(event.HeroList, request.HeroTid), ERefusal::IllegalRequest);
  // Empties the machine at once, so the same coins can't pay for a second grab. With FragPerCoin
  // at 5, 4 coins bring 20 fragments.
  const int coins = std::exchange(event.CoinCount, 0);
  player.award({{EResourceType::HeroFrag, request.HeroTid, double(coins * event.FragPerCoin)}});

  // Counts only this grab's tokens, while TargetList keeps the totals. Two of one kind become a
  // single entry with a Count of 2.
  std::map<int, int> dropped;
  for (int coin = 0; coin < coins; ++coin) {
    // Each coin has its own try, so 8 coins bring 1.2 tokens on average and may bring none.
    if (!isLucky(kTokenPercent)) continue;
    CatcherToken& token = oneOf(event.TargetList);
    ++token.Count;
    ++dropped[token.Id];
  }
  json::array drops;
  for (const auto& [id, count] : dropped) drops.push_back(toJson(CatcherToken{id, count}));
  return {{"DropList", std::move(drops)}};
}

void exchangeClawTokens(Player& player, LimitTimeCatcher& event, const EventReq&) {
  refuseIf(event.AwardState == ECommonState::YES, ERefusal::AlreadyTaken);
  refuseIf(!holdsAllTokens(event), ERefusal::NotReached);
  // Takes one of each kind; none falls below 0, since holdsAllTokens has passed. Setting
  // AwardState then keeps emptyClaw from mailing the award again.
  for (CatcherToken& token : event.TargetList) --token.Count;
  event.AwardState = ECommonState::YES;
  player.award(event.AwardList);
}
}  // namespace

// A const at namespace scope is private to its file unless it is declared extern.
extern const Feature clawFeature{
    .rules = {{"GS_Operate_LimitTimeCatcherCoin_Req", eventRule(kClaw, insertClawCoins)},
              {"GS_Operate_LimitTimeCatcherGrab_Req", eventRule(kClaw, grabDoll)},
              {"GS_Operate_LimitTimeCatcherAward_Req", eventRule(kClaw, exchangeClawTokens)}},
    .passTime = keepEvents<kClaw>};
