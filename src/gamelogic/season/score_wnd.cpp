// What the score of the season's draws buys.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamebase/text.h"
#include "gamecore/goals/season_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/season/countdown.h"
#include "gamelogic/season/msg_season.h"
#include "gamelogic/season/screens.h"
#include "gamelogic/shop/screens.h"

// Offers come from the season's draw of type `drawType_` and are drawn anew on each event. Buying
// passes through a confirmation to the request; its answer stores the new counts and posts the
// event that redraws the rows.
class qnSeasonScoreWnd : public Wnd<qnSeasonScoreWnd> {
 public:
  static constexpr WndTraits traits{.layout = "season_score", .keep = ERetainLevel::Lv2, .full = true};

  qnSeasonScoreWnd() {
    whileShown({Event_Update_Season, Event_Update_Data}, [this] { refresh(0); });
  }

  void refresh(int drawType) {
    // 0 keeps the type of the last opening, which is what the events pass.
    if (drawType != 0) drawType_ = drawType;
    const SeasonDraw* const draw = g_Self->kSeasonHandler->getSeasonHeroDrawInfo(drawType_);
    // A copy, since offers are removed from it. If the season has no such draw, the list is simply
    // empty.
    std::vector<SeasonScore> offers = draw ? draw->ScoreList : std::vector<SeasonScore>();
    // `showGoods()` and `onBuy()` take the first award of an offer, so one without awards must not
    // get a row.
    std::erase_if(offers, [](const SeasonScore& offer) { return offer.AwardList.empty(); });
    at<ListView>("listOffers").fill(std::move(offers), [this](Node& row, const SeasonScore& offer) {
      showGoods(row, offer);
      showBuying(row, offer);
    });
    // Sets the countdown at once instead of leaving the label stale until the next second.
    onSecond();
  }

  void onSecond() override { at<Label>("lbTime").setText(seasonCountdown(drawType_)); }

 private:
  static void showGoods(Node& row, const SeasonScore& offer) {
    constexpr int onSale = 3;  // the first ones
    const Award& goods = offer.AwardList.front();
    const ResourceView view = resourceView(goods.type, goods.id);
    row.at<Box>("card").setGround(rowGround(offer.isSoldOut()));
    row.at("body").opacity = offer.isSoldOut() ? 0.6f : 1;
    qnItem(row.at("award")).refreshAward(goods);
    // Goes by the offer's own `Index`, not by its row, so offers left out above don't move the
    // mark to others.
    row.at("sale").visible = offer.Index <= onSale;
    row.at<Label>("lbName").setText(view.name);
    setColorName(row.at<Label>("lbName"), offer.isSoldOut() ? 1 : view.quality);
    const int left = offer.LimitNum - offer.Count;
    // A limit of 5 with 2 bought shows 3 of 5. With nothing left, or a limit of 0, the label is
    // blank.
    row.at<Label>("lbLimit").setText(left > 0 ? text(11433) + outOf(left, offer.LimitNum) : "");
    auto& reminder = row.at<CheckBox>("remind");
    reminder.set(g_Self->kSetHandler->SeasonHeroScore.isOn(goods.id));
    // The reminder is kept by the id of the goods, so offers of the same id share it. The event
    // makes this window redraw, which brings the point on the buy button up to date.
    reminder.onChange([id = goods.id](bool on) {
      g_Self->kSetHandler->SeasonHeroScore.set(on, id);
      g_GameEventMgr.sendEvent(Event_Update_Season);
    });
  }

  void showBuying(Node& row, const SeasonScore& offer) {
    auto& buy = row.at<Button>("btnBuy");
    markPrice(buy.at<Label>("lbPrice"), offer.price(), !offer.isSoldOut());
    buy.at("point").visible = g_Self->kSeasonHandler->isReminding(offer);
    buy.setEnabled(!offer.isSoldOut());
    // The tap keeps its own copy of the offer, as the list may be filled anew before it comes.
    buy.onTap([this, offer] { onBuy(offer); });
  }

  // The time is checked at the tap, because the rows stay on screen when the countdown runs out.
  void onBuy(const SeasonScore& offer) const {
    attempt({need(g_Self->kSeasonHandler->getSeasonLeftTime(drawType_) > 0, 10240)}, [&] {
      showShopBuyConfirm(EBuyConfirmType::SeasonScore, offer.AwardList.front(), EMoneyType::SeasonHeroScore,
                         offer.Score,
                         [type = drawType_, index = offer.Index] { GS_Season_HeroScore_Req(type, index, 1); });
    });
  }

  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::SeasonHeroScore, EMoneyType::SeasonHeroJade}};
  int drawType_ = ESeasonHeroType::First;
};

void showSeasonScoreWnd(int drawType) { openWnd<qnSeasonScoreWnd>(drawType); }
