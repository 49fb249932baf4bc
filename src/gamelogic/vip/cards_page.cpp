// The month card and the week card: bought once, claimed every day, and a further gift for holding both.
#include <algorithm>
#include <cmath>

#include "engine/label.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/trade/vip_handler.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/common/item.h"
#include "gamelogic/vip/msg_gift.h"
#include "gamelogic/vip/offer.h"
#include "gamelogic/vip/vip_page.h"

namespace {
// All that a card gives in its term.
std::vector<Award> awardsOfTerm(const VipBase::Card& terms, int diamondsAtOnce) {
  // Works on a copy, so the table keeps its daily counts. With 100 diamonds a day for 30 days and
  // 300 at once, the entry becomes 100 * 30 + 300 = 3300. The sum at once goes only onto a diamond
  // entry that is already in the daily award.
  std::vector<Award> awards = terms.dailyAward;
  for (Award& award : awards) {
    const bool isDiamond = award.type == EResourceType::Money && award.id == EMoneyType::Diamond;
    award.count = award.count * terms.cardDays + (isDiamond ? diamondsAtOnce : 0);
  }
  return awards;
}

// Not held means buy, Open means claim, and every other state counts as claimed. The claim handler
// copies the id and so doesn't lean on the card record.
OfferButton cardButton(const VipCard& card) {
  if (card.DailyAward == EPeriodAward::NotHeld) return buyButton(card.GoodsId, card.Price);
  if (card.DailyAward != EPeriodAward::Open) return claimedButton();
  return claimButton([goodsId = card.GoodsId] { GS_VipShop_CardDailyAward_Req(goodsId); });
}

void showVipCard(Node& panel, const VipBase::Card& terms) {
  const VipCard* const card = g_Self->kVipHandler->getVipCard(terms.goodsId);
  const bool isHeld = card && card->DailyAward != EPeriodAward::NotHeld;
  // A day begun counts as a whole one: 90000 seconds left give 2. A term already over is held at 0
  // rather than going negative.
  const double daysLeft = isHeld ? std::ceil(std::max(0., timeUntil(card->ExpireTm)) / 86400) : 0;
  panel.at<Label>("lbName").setText(goodsTitle(terms.goodsId));
  panel.at<Label>("lblLeftTm").setText(isHeld ? text(11179, daysLeft) : text(11178, terms.cardDays));
  showAwards(panel.at("daily"), terms.dailyAward);
  showAwards(panel.at("term"), awardsOfTerm(terms, card ? card->Diamond : 0));
  // Without a record from the server there is no price or state, so the button and the sum at once
  // are hidden, and the return below keeps the null pointer from being read.
  panel.at("atOnce").visible = panel.at("button").visible = card != nullptr;
  if (!card) return;
  panel.at<Label>("lblGet").setText("×" + foramatCurrency(card->Diamond));
  showOfferButton(panel.at("button"), cardButton(*card));
}

OfferButton twoCardButton() {
  switch (g_GameData->VipShopInfo->VipShopBaseInfo->DailyTwoCard) {
    case EPeriodAward::Open:
      return claimButton(GS_VipShop_TwoCardDailyAward_Req);
    case EPeriodAward::Taken:
      return claimedButton();
    // Any other state leaves a grey button whose tap tells why in a bubble.
    default:
      return {OfferButton::Kind::Grey, text(10218), [] { g_Bubble.bubbleInfo(text(11711)); }};
  }
}

class qnVipShop_TwoCard final : public VipPage {
 public:
  explicit qnVipShop_TwoCard(Node& layer) : layer_(layer) {}

  void refresh() override {
    showVipCard(layer_.at("month"), kVipBaseTable->vipCard.month);
    showVipCard(layer_.at("week"), kVipBaseTable->vipCard.week);
    showOffer(layer_.at("both"),
              {.name = text(12951), .awards = kVipBaseTable->twoCard.dailyAward, .button = twoCardButton()});
  }

 private:
  Node& layer_;
};
}  // namespace

std::unique_ptr<VipPage> createVipShop_TwoCard(Node& layer) { return std::make_unique<qnVipShop_TwoCard>(layer); }
