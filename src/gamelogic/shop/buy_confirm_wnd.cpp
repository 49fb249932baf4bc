// The last look at goods before they are bought: in the four shops as many as the player likes, elsewhere one.
#include <cmath>

#include "engine/lists.h"
#include "engine/sprite.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_stepper.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/new_day.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/shop_handler.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/shop/msg_shop.h"
#include "gamelogic/shop/pay.h"
#include "gamelogic/shop/screens.h"
#include "gamelogic/sources/screens.h"

// A Deal says what is sold, on what terms and how to buy it, so one window serves shop slots,
// single offers and real money. refreshGoods() finds the limit, the stepper holds the count, and
// refreshNum() shows what that count costs.
class qnShopBuyConfirmWnd : public Wnd<qnShopBuyConfirmWnd> {
 public:
  static constexpr WndTraits traits{.layout = "shopbuyconfirm", .popIn = true};

  // A goodsId other than 0 marks a deal for real money, and then moneyType and price are left
  // aside. An empty left means that no limit on the number is known.
  struct Deal {
    EBuyConfirmType buyType;
    Award award;
    int moneyType;
    double price;  // of one
    std::function<void(int count)> buy;
    std::optional<int> left{};  // where only so many are sold
    bool isLock = false;
    int goodsId = 0;                                        // of what costs real money, in place of money and price
    std::function<bool()> isOffered = [] { return true; };  // still, on the same terms
  };

  qnShopBuyConfirmWnd() {
    // It stays until the answer to the purchase has come, whatever else is new; but not for other goods.
    whileShown({Event_Update_ShopDetail, Event_Update_Money, Event_Update_Operate, Event_Update_VipShopInfo}, [this] {
      // Two reasons to close: the purchase has been answered, or the offer no longer stands on the
      // terms shown here.
      if (isBought() || !deal_.isOffered()) hide();
    });
    // On the same day a change of data only redraws the goods and the limit, and keeps the chosen
    // count as far as it still fits.
    whileShown({Event_Update_Data}, [this] { day_.isNew() ? hide() : refreshGoods(); });  // a new day has other offers
  }

  void refresh(Deal deal) {
    day_ = {};
    deal_ = std::move(deal);
    isBuying_ = false;
    at("stepper").visible = deal_.buyType == EBuyConfirmType::Shop;
    at("btnBuy/lock").visible = deal_.isLock;
    at("btnBuy/coin").visible = !isRealMoney();
    if (!isRealMoney()) at<Sprite>("btnBuy/coin").swapPicture(resourceView(EResourceType::Money, deal_.moneyType).icon);
    money_.refreshMoneyItem(isRealMoney() ? 0 : deal_.moneyType);
    refreshGoods();
    // refreshGoods() carries over the count of the goods shown before, so a new deal is set back
    // to one here.
    count_.start(1, count_.most());
  }

 private:
  bool isRealMoney() const { return deal_.goodsId != 0; }
  // Goods for real money come by themselves, some time after they were paid.
  bool isBought() const { return isBuying_ && (isRealMoney() || !isUnasked()); }
  // A hero's fragments count as the hero too, for the name's colour and for the line on what he
  // needs.
  bool isOfHero() const {
    return deal_.award.type == EResourceType::Hero || deal_.award.type == EResourceType::HeroFrag;
  }
  bool ownsHero() const { return isOfHero() && ownHero(deal_.award.id); }

  // How many he can buy. With 250 coins at 60 each the quotient 4.17 gives 4, and with 3 left it
  // gives 3. Too little money gives 0.
  int numAll() const {
    if (isRealMoney()) return 1;
    // Free goods must be caught before the division by price; then only the number left counts, or
    // one if none is given.
    if (deal_.price <= 0) return deal_.left.value_or(1);
    const long long owned = g_Self->kDataChange->getResourceByType(EResourceType::Money, deal_.moneyType);
    // The smaller value is taken as a double and cast afterwards, so a huge fortune at a tiny
    // price cannot overflow the int.
    return int(std::min<double>(std::floor(double(owned) / deal_.price),
                                deal_.left.value_or(std::numeric_limits<int>::max())));
  }

  void refreshGoods() {
    const Award& award = deal_.award;
    const ResourceView view = resourceView(award.type, award.id);
    thingOf(*this).refreshAward(award, {.rarity = true});
    showName(*this, view.name, nameQuality(view));
    at<Label>("lbDesc").setText(view.desc);
    at<Label>("lbOwned").setText(ownedLine());
    at<Label>("lbNeed").setText(needLine());
    const int most = numAll();
    // A count of 5 drops to 3 when only 3 can be had. If nothing can be had, the count stays at 1
    // above a limit of 0, which is what greys the button. The inner max also keeps the clamp's
    // bounds in order.
    count_.start(std::clamp(count_.count(), 1, std::max(1, most)), most);
  }

  // A hero's colour is his rarity plus 2, so rarity 3 is drawn as quality 5. Money, Mowen and
  // Talisman are golden whatever their view says.
  int nameQuality(const ResourceView& view) const {
    if (isOfHero()) return mxHeroTable.getHeroRarity(deal_.award.id) + 2;
    const EResourceType type = deal_.award.type;
    const bool isPlain =
        type == EResourceType::Money || type == EResourceType::Mowen || type == EResourceType::Talisman;
    return isPlain ? int(EQuality::Golden) : view.quality;
  }

  // For a hero this tells whether he is owned and not how many there are. A box that is composed
  // shows its stock against its cost, such as "3/10".
  std::string ownedLine() const {
    const Award& award = deal_.award;
    if (award.type == EResourceType::Hero) return text(ownsHero() ? 10438 : 10379);
    const std::string line = stockText(award.type, award.id);
    const BoxRow* const box = award.type == EResourceType::Box ? mxBoxTable.getRecord(award.id) : nullptr;
    return box && box->type == EBoxType::ComposeBox ? line + "/" + numText(box->boxCost) : line;
  }

  // Only heroes, their fragments and equipment fragments have a line here; for other goods the
  // label is emptied, so that nothing remains from an earlier deal.
  std::string needLine() const {
    const int id = deal_.award.id;
    if (isOfHero())
      return text(ownsHero() ? 10452 : 10453) + numText(mxHeroStarUpgradeTable.getHeroComposeNeed(id).frag);
    if (deal_.award.type != EResourceType::EquipFrag) return {};
    return text(10453) + numText(mxEquipTable.getEquipComposeNeeds(id).frags);
  }

  void refreshNum() {
    const int count = count_.count();
    // The same two conditions are tested again in onBuy(), where each has its own answer for the
    // player.
    btnBuy_.setGray(deal_.isLock || count > count_.most());
    if (isRealMoney())
      btnBuy_.setTitle(priceLabel(deal_.goodsId));
    else
      markPrice(btnBuy_, coins(deal_.moneyType, deal_.price * count));
    // One purchase may hold several pieces: an award of 10 bought 3 times shows 30.
    thingOf(*this).setItemNumber(formatMoney(deal_.award.count * count));
  }

  void onBuy() {
    const auto showWay = [this] { showGetWayWnd(EResourceType::Money, deal_.moneyType); };
    // The lock is tested before the count. isBuying_ takes the outcome of the attempt, so after a
    // refusal a later update is not mistaken for the answer to a purchase. The step holds copies
    // of buy and count and does not depend on deal_.
    isBuying_ = attempt({need(!deal_.isLock, 11478), need(count_.count() <= count_.most(), showWay)},
                        [buy = deal_.buy, count = count_.count()] { buy(count); });
  }

  NewDay day_;
  Deal deal_{};
  bool isBuying_ = false;
  mxMoneyItem money_{at("money")};
  CountStepper count_{at("stepper"), [this] { refreshNum(); }};
  Button& btnBuy_ = button("btnBuy", [this] { onBuy(); });
};

void showShopBuyConfirm(int shopType, const ShopSlot& goods) {
  // The index is copied out, because the request is sent long after the reference to goods may
  // have ended.
  const auto buy = [shopType, index = goods.Index](int count) { GS_Shop_Buy_Req(shopType, index, count); };
  qnShopBuyConfirmWnd::Deal deal{EBuyConfirmType::Shop, goods.Goods, goods.MoneyType, double(goods.Price), buy};
  // A Limit of 0 means no limit, so left stays empty. With a limit of 5 and a Count of 2, 3
  // remain.
  if (goods.Limit != 0) deal.left = goods.Limit - goods.Count;
  // Finds the slot again by its index in the shop's present data. A missing shop or slot, or other
  // goods, money or price, ends the offer. Count is not compared, so a purchase from the slot does
  // not end it by itself.
  deal.isOffered = [shopType, goods] {
    const ShopDetail* const shop = g_Self->kShopHandler->getShopData(shopType);
    const auto now = shop ? findIn(shop->SlotList, goods.Index, &ShopSlot::Index) : nullptr;
    return now && now->Goods == goods.Goods && now->MoneyType == goods.MoneyType && now->Price == goods.Price;
  };
  openWnd<qnShopBuyConfirmWnd>(std::move(deal));
}

// For offers sold one at a time: the count is dropped before buy is called, and left stays empty.
void showShopBuyConfirm(EBuyConfirmType kind, const Award& goods, int moneyType, double price,
                        std::function<void()> buy, bool isLock) {
  openWnd<qnShopBuyConfirmWnd>(
      qnShopBuyConfirmWnd::Deal{kind, goods, moneyType, price, [buy = std::move(buy)](int) { buy(); }, {}, isLock});
}

// The goods id takes the place of money and price, which are passed as 0. It must not be 0 itself,
// or the deal would be taken for one in game money at no cost.
void showShopBuyConfirm(EBuyConfirmType kind, const Award& goods, int goodsId, std::function<void()> buy, bool isLock) {
  openWnd<qnShopBuyConfirmWnd>(
      qnShopBuyConfirmWnd::Deal{kind, goods, 0, 0, [buy = std::move(buy)](int) { buy(); }, {}, isLock, goodsId});
}
