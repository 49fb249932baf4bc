// The scratch cards. A card's picture is drawn when it is uncovered; each prize is won once between two resets.
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/games/scratch_lines.h"
#include "practice/events/schedule.h"
#include "practice/luck.h"

namespace {
constexpr int kScratchPictures = 4, kEarlyResetPrice = 30;

void giveVouchers(World&, Player& player, ScratchCard& event) {
  player.give({{EResourceType::Props, event.PropsId, kScratchCards}});
}
void putCardsAway(World& world, Player& player, const ScratchCard& event) {
  std::vector<Award> left = buyBackProps(player, {event.PropsId});
  for (const Award& award : unclaimedAwards({event.TargetList.begin(), event.TargetList.end()})) left.push_back(award);
  mailEventAwards(world, player, EOperateType::ScratchCard, left);
}
constexpr EventKind<ScratchCard> kScratch{"ScratchCard", &OperateInfo::ScratchCardList, giveVouchers, putCardsAway};

void scratchCard(Player& player, ScratchCard& event, const EventReq& request) {
  std::vector<int>& cards = event.ScratchList;
  refuseIf(request.Index < 1 || request.Index > std::ssize(cards), ERefusal::IllegalRequest);
  int& card = cards[size_t(request.Index) - 1];
  refuseIf(card != 0, ERefusal::AlreadyTaken);
  player.pay({{EResourceType::Props, event.PropsId, 1}});
  card = commonRandom().range(1, kScratchPictures);
  for (ScratchTarget& target : event.TargetList)
    if (target.State == ECommonState::NO && cardsInLine(cards, target.CardList).any()) target.State = ECommonState::YES;
  event.ResetDiamond = contains(cards, 0) ? kEarlyResetPrice : 0;
}

// A prize that he has won and not taken is handed to him first.
void coverCards(Player& player, ScratchCard& event, const EventReq&) {
  refuseIf(std::ranges::count(event.ScratchList, 0) == std::ssize(event.ScratchList), ERefusal::IllegalRequest);
  player.pay({diamonds(std::exchange(event.ResetDiamond, 0))});
  std::ranges::fill(event.ScratchList, 0);
  for (ScratchTarget& target : event.TargetList)
    if (std::exchange(target.State, ECommonState::NO) == ECommonState::YES) player.award(target.AwardList);
}
}  // namespace

extern const Feature scratchFeature{
    .rules = {{"GS_Operate_ScratchCard_Req", eventRule(kScratch, scratchCard)},
              {"GS_Operate_ScratchCardTarget_Req", eventRule(kScratch, takeEventTarget<ScratchCard>)},
              {"GS_Operate_ScratchCardReset_Req", eventRule(kScratch, coverCards)}},
    .passTime = keepEvents<kScratch>};
