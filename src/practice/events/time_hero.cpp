// A hero whom the tavern offers for a while: one free draw a day, and score for every draw.
#include "engine/random.h"
#include "gamebase/award.h"
#include "practice/events/schedule.h"
#include "practice/events/trades.h"
#include "practice/luck.h"

namespace {
void renewFreeDraw(World&, Player&, LimitTimeHero& event) { mendMoment(event.BaseData.NextFreeTm, calendarTime()); }
constexpr EventKind<LimitTimeHero> kTimeHero{"LimitTimeHero", &OperateInfo::LimitTimeHeroList, renewFreeDraw};

Award timeHeroPrize(int hero) {
  const auto fragments = [hero](double count) { return Award{EResourceType::HeroFrag, hero, count}; };
  using Prize = std::pair<int, Award>;
  // The weights add up to 100, so each can be read as a percentage: the hero himself comes in 2 of
  // 100 draws. Whoever changes one has to balance it with another to keep that reading.
  const Prize percents[]{{2, {EResourceType::Hero, hero, 1}},
                         {6, fragments(10)},
                         {17, fragments(5)},
                         {40, fragments(2)},
                         {20, coins(EMoneyType::BarGeneral, 1)},
                         {15, coins(EMoneyType::HeroSoul, 100)}};
  return drawByWeight(percents, commonRandom(), &Prize::first)->second;
}

void drawTimeHero(Player& player, LimitTimeHero& event, const EventReq& request) {
  refuseIf(request.Count != 1, ERefusal::IllegalRequest);
  TimeHeroData& draw = event.BaseData;
  // A free draw moves the moment to the next refresh, so a second draw before then is paid for.
  // Free draws do not add up while he is away.
  if (draw.NextFreeTm <= calendarTime())
    draw.NextFreeTm = nextRefresh();
  else
    player.pay({coins(EMoneyType::LimitTimeHero, draw.OnceCost)});
  // Free and paid draws score alike. TotalScore only grows here, while LeftScore is what
  // spendTimeHeroScore takes from.
  draw.TotalScore += draw.OnceScore;
  draw.LeftScore += draw.OnceScore;
  player.did(ETaskType::BarDraw);
  player.award({timeHeroPrize(draw.HeroTid)});
}

void spendTimeHeroScore(Player& player, LimitTimeHero& event, const EventReq& request) {
  TimeHeroScore& step = entryOf(event.ScoreList, request.Index);
  // The price list is empty because score is no resource that pay could take; it is subtracted
  // below.
  tradeTimes(player, 1, step.Count, step.LimitNum, {}, step.AwardList);
  // Exactly enough will do: 30 left for a step of 30 gives 0 and passes, 29 gives -1 and is
  // refused.
  refuseIf((event.BaseData.LeftScore -= step.Score) < 0, ERefusal::TooPoor);
}
}  // namespace

extern const Feature timeHeroFeature{
    .rules = {{"GS_Operate_LimitTimeHeroDraw_Req", eventRule(kTimeHero, drawTimeHero)},
              {"GS_Operate_LimitTimeHeroScore_Req", eventRule(kTimeHero, spendTimeHeroScore)}},
    .passTime = keepEvents<kTimeHero>};
