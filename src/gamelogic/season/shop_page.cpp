/*
 * Draws the shop's page from the `SeasonShop` record: one row for each ordinary layer, and the top
 * layer apart as a gift. Real money goes through `onPay`, diamonds through
 * `GS_Season_ShopBuy_Req`. Nothing is marked as bought here; the page shows a purchase when the
 * window refreshes it from the changed record.
 */
#include "gamelogic/season/shop_page.h"

#include "engine/button.h"
#include "gamebase/count_text.h"
#include "gamebase/known_row.h"
#include "gamebase/slots.h"
#include "gamecore/goals/season_handler.h"
#include "gamecore/goals/season_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/season/msg_season.h"
#include "gamelogic/shop/pay.h"
#include "gamelogic/shop/screens.h"

namespace {
const SeasonShop& seasonShop() { return g_GameData->SeasonInfo->SeasonShop; }

// Goods for real money have their awards in the VIP shop's table, of which the first is shown. If
// there is none, an empty award stands in, so callers needn't check.
Award seasonGoodsOf(const SeasonShopRow& row) {
  if (!row.isForRealMoney()) return row.award;
  const std::span<const Award> awards = mxVipShopTable.getGoodsAwardList(row.goodsId);
  return awards.empty() ? Award() : awards.front();
}

// Goods can be bought once: the text shows what is left of one, "1/1" before and "0/1" after.
std::string seasonLimitText(const SeasonGoods& goods) {
  return text(12961, text(11578), goods.isBought() ? "0/1" : "1/1");
}
}  // namespace

void mxSeasonWnd_Shop::refresh() {
  // Reaching this line means the page is being shown, so the handler's first-visit flag ends here.
  g_Self->kSeasonHandler->isFirstShop = false;
  refreshGift();
  // Stops short of the gift's layer, which `refreshGift()` draws: with the gift on layer 4, the
  // rows would be 1 to 3.
  for (int layer = 1; layer < kSeasonGiftLayer; ++layer) {
    Node& row = page_.at("layer" + numText(layer));
    const bool isLocked = seasonShop().isSeasonShopLayerLock(layer);
    row.at("layerLock").visible = isLocked;
    row.at<Sprite>("badge").swapPicture(isLocked ? "kit/round_off" : "kit/round_gold");
    row.at<Label>("lbLayer").setText(changeRoman(layer));
    fillSlots(row.at("goods"), seasonShop().getSeasonShopList(layer),
              [&](Node& slot, const SeasonGoods& goods) { showGoods(slot, goods, isLocked); });
  }
}

void mxSeasonWnd_Shop::refreshGift() {
  Node& panel = page_.at("gift");
  const std::vector<SeasonGoods> top = seasonShop().getSeasonShopList(kSeasonGiftLayer);
  const SeasonShopRow* const row = top.empty() ? nullptr : mxSeasonShopTable.getRecord(top.front().Id);
  // The panel is just for goods with a real price. An empty layer, an unknown id or goods for
  // diamonds hide it, and past the return `row` and `top.front()` are there to be used.
  panel.visible = row && row->isForRealMoney();
  if (!panel.visible) return;
  const SeasonGoods& gift = top.front();
  const bool isLocked = seasonShop().isSeasonShopLayerLock(kSeasonGiftLayer);
  qnItem item(panel.at("award"));
  item.refreshAward(seasonGoodsOf(*row));
  item.showShine();
  panel.at<Label>("lbLimit").setText(seasonLimitText(gift));
  panel.at("giftLock").visible = isLocked;
  auto& buy = panel.at<Button>("btnGift");
  buy.setTitle(gift.isBought() ? text(10032) : priceLabel(row->goodsId));
  buy.setEnabled(!gift.isBought());
  // Copies the pointer to the table's row and the lock as drawn; the next refresh renews both. A
  // locked gift refuses at the tap with text 11478, without opening a confirmation.
  buy.onTap([=] { attempt({need(!isLocked, 11478)}, [&] { onPay(row->goodsId); }); });
}

void mxSeasonWnd_Shop::showGoods(Node& slot, const SeasonGoods& goods, bool isLocked) {
  // Unlike the gift, the goods of a row must be in the table.
  const SeasonShopRow& row = knownRow(mxSeasonShopTable.getRecord(goods.Id));
  const bool isReal = row.isForRealMoney(), isBought = goods.isBought();
  const Award award = seasonGoodsOf(row);
  qnItem item(slot.at("award"));
  item.refreshAward(award);
  item.setNeedTip(false);
  slot.at("diamond").visible = !isReal;
  if (isReal)
    slot.at<Label>("lbPrice").setText(priceLabel(row.goodsId));
  else
    markPrice(slot.at<Label>("lbPrice"), diamonds(row.cost));
  slot.at<Label>("lbLimit").setText(seasonLimitText(goods));
  slot.at("soldOut").visible = isBought;

  // The cast isn't checked, so each slot in the layout has to be a button.
  auto& card = static_cast<Button&>(slot);
  card.setGround(rowGround(isBought));
  slot.at("body").opacity = isBought ? 0.6f : 1;
  // Called by the confirmation, long after this method has returned. The reference still holds
  // then, as `row` lies in the table and not on the stack.
  const auto buy = [&row] { row.isForRealMoney() ? onPay(row.goodsId) : GS_Season_ShopBuy_Req(row.id); };
  // Locked goods do open the confirmation, which is told of the lock; bought ones stop before it
  // with text 11590. `buy` and `award` are copied into the tap.
  card.onTap([=, &row] {
    attempt({need(!isBought, 11590)}, [&] {
      if (isReal)
        showShopBuyConfirm(EBuyConfirmType::SeasonShop, award, row.goodsId, buy, isLocked);
      else
        showShopBuyConfirm(EBuyConfirmType::SeasonShop, award, EMoneyType::Diamond, row.cost, buy, isLocked);
    });
  });
}
