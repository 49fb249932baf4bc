// How many times to buy or exchange something.
#include <algorithm>

#include "engine/progress_bar.h"
#include "gamebase/award.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_stepper.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamecore/games/endless_mine_handler.h"
#include "gamecore/goods/batch_goods.h"
#include "gamecore/goods/money_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/new_day.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/messages/msg_comm.h"
#include "gamelogic/mine/msg_endless_mine.h"

namespace {
// Either goods that a request asks for, or money that diamonds buy.
struct Kind {
  // Also the key that openBatch searches by, so a type may stand in only one row of `kinds`.
  EBatchType type;
  // Null in the money rows, where onConfirm turns to askToExchange before it would be called.
  void (*send)(const std::string& eventUUID, int index, int count);
  // An upper bound: refresh cuts a longer list of awards down to it and leaves a shorter one as it
  // is.
  size_t awardsShown = 1;
  // Zero marks a row of goods; any other value switches limit, price and confirmation to the money
  // branch.
  int money = 0;
};
constexpr Kind kinds[]{
    {EBatchType::E_TimeShop, GS_Operate_LimitTimeShop_Req},
    {EBatchType::E_Exchange, GS_Operate_PropsExchange_Req},
    {EBatchType::E_HolidayTaskScore, GS_Operate_HolidayTaskScoreAward_Req},
    {EBatchType::E_JiZi, GS_Operate_JiZi_Req},
    {EBatchType::E_ResourceExchange, GS_Operate_ResourceExchange_Req, 3},
    {EBatchType::E_EndlessExchange,
     [](const std::string&, int index, int count) { GS_EndlessMine_ExchangeAward_Req(index, count); }, 3},
    {EBatchType::E_LimitTimeHero, nullptr, 1, EMoneyType::LimitTimeHero},
    {EBatchType::E_Turntable, nullptr, 1, EMoneyType::Turntable},
    {EBatchType::E_EquipHole, nullptr, 1, EMoneyType::EquipHole},
    {EBatchType::E_LimitVipHero, nullptr, 1, EMoneyType::LimitVipHero},
    {EBatchType::E_SeasonHeroJade, nullptr, 1, EMoneyType::SeasonHeroJade}};
}  // namespace

// Lets the player pick a count between the stepper's bounds and confirms it. refresh sets the kind
// and the goods, showMost the upper bound, and refreshNum redraws bar and price for the count.
class qnItemBatchWnd : public Wnd<qnItemBatchWnd> {
 public:
  static constexpr WndTraits traits{.layout = "itembatch", .keep = ERetainLevel::Lv2, .popIn = true};

  qnItemBatchWnd() {
    whileShown({Event_Update_Data}, [this] {
      // An offer of goods closes on a new day, while a money window stays open, since showMost
      // reads its limits afresh.
      const bool isOver = day_.isNew() && !kind_->money;  // the offer behind it has changed
      isOver ? hide() : showMost();
    });
  }

  // Without `wanted` it begins with one, or where he exchanges ore with as many as he can.
  void refresh(const Kind& kind, std::optional<int> wanted, const BatchGoods& goods) {
    day_ = {};
    kind_ = &kind;
    goods_ = goods;
    // resize never lengthens the list here: five awards with awardsShown 3 leave three, two stay
    // two.
    goods_.awards.resize(std::min(goods.awards.size(), kind.awardsShown));
    at<Label>("lbTitle").setText(text(10924));
    at("price").visible = hasPrice();
    btnOk_.setTitle(text(hasPrice() ? 10236 : 10246));
    at<Label>("lbLimit").setText("");
    if (!kind.money) showAwards(at("awards"), goods_.awards, {.name = true});
    // This sets the stepper's limit, which count_.most() reads on the next line, so the two can't
    // change places.
    showMost();
    count_.choose(wanted.value_or(is(EBatchType::E_EndlessExchange) ? count_.most() : 1));
  }

 private:
  bool is(EBatchType type) const { return kind_->type == type; }
  bool hasPrice() const { return kind_->money || is(EBatchType::E_TimeShop) || is(EBatchType::E_EndlessExchange); }

  void showMost() {
    // The limit of goods was fixed when the window opened; that of money is worked out again on
    // each update.
    if (!kind_->money) return count_.limit(goods_.most());
    const auto [made, most] = mxVipTable.getExchangeMax(kind_->money);
    // Never below zero: 3 made of 10 leave 7, while 12 made of 10 leave 0 and not -2.
    const int left = std::max(0, most - made);
    const auto owned = double(g_Self->kMoneyHandler->count(kind_->money));
    showAwards(at("awards"), {coins(kind_->money, owned)}, {.name = true});
    qnItem(at("awards")).setItemNumber(formatMoney(owned));  // also when it is none
    at<Label>("lbLimit").setText(text(10449, left, most));
    count_.limit(left);
  }

  // What the whole chosen batch costs: ore in the mine, diamonds elsewhere. At a goods price of 30
  // and a count of 4 it is 120, multiplied as double so that the product can't overflow an int.
  Award price() const {
    if (is(EBatchType::E_EndlessExchange))
      return {EResourceType::Props, kMineOre, double(goods_.price) * count_.count()};
    if (!kind_->money) return diamonds(double(goods_.price) * count_.count());
    // Money isn't priced as one unit times the count: the table gets today's exchanges as well as
    // the count.
    const int made = g_Self->kMoneyHandler->getExchangesToday(kind_->money);
    return diamonds(mxMoneyExchangeTable.getMoneyTypeCostByCount(kind_->money, made, count_.count()));
  }

  // It stays in the mine.
  static double mineOre() {
    // No record of the ore means that he has none.
    const MineProps* const ore = g_Self->kEndlessMineHandler->getPropsInfoById(kMineOre);
    return ore ? ore->Count : 0;
  }

  void refreshNum() {
    // 3 of 12 gives 25. With a limit of zero there is nothing to divide by, so the bar counts as
    // full.
    const float percent = count_.most() > 0 ? 100.f * float(count_.count()) / float(count_.most()) : 100;
    at<ProgressBar>("bar").setPercentage(std::min(percent, 99.f));
    if (is(EBatchType::E_EndlessExchange))
      showPrice(at("price"), price(), mineOre());
    else if (hasPrice())
      showPrice(at("price"), price());
    // The number on the icon is for the whole batch: an award of 5 taken 3 times shows 15.
    if (is(EBatchType::E_TimeShop) && !goods_.awards.empty())
      qnItem(at("awards")).setItemNumber(formatMoney(goods_.awards[0].count * count_.count()));
  }

  // Goods are requested at once and the window closes; money first has to pass the checks and then
  // a question.
  void onConfirm() {
    if (kind_->money) {
      attempt({afford({price()}), need(count_.count() > 0, 10445)}, [this] { askToExchange(); });
      return;
    }
    kind_->send(goods_.eventUUID, goods_.index, count_.count());
    hide();
  }

  void askToExchange() {
    // Copied, because the answer comes later: the request must carry the count that the question
    // named, and the handler needs nothing of this window.
    const int money = kind_->money, count = count_.count();
    const std::string question = text(10446, price().count, count, resourceView(EResourceType::Money, money).name);
    showMessageBoxWnd(question, [money, count] {
      GS_Exchange_Money_Req(money, count);
      hideWnd<qnItemBatchWnd>();
    });
  }

  NewDay day_;
  // Points into the static table from the start, so `is` and `hasPrice` can read it even before
  // the first refresh.
  const Kind* kind_ = kinds;
  BatchGoods goods_;
  // Its callback reads kind_ and goods_, which are therefore declared, and so built, before it.
  CountStepper count_{at("stepper"), [this] { refreshNum(); }};
  Button& btnOk_ = button("btnOk", [this] { onConfirm(); });
};

namespace {
void openBatch(EBatchType type, std::optional<int> wanted, const BatchGoods& goods) {
  const Kind* const kind = std::ranges::find(kinds, type, &Kind::type);
  // Tested before the dereference below; a type without a row opens no window.
  if (kind == std::end(kinds)) return warn("nothing is bought in batches of kind " + numText(int(type)));
  openWnd<qnItemBatchWnd>(*kind, wanted, goods);
}
}  // namespace

// Money needs no goods: limit and price come from tables and from the player's own counts.
void showItemBatchWnd(EBatchType moneyKind, int wanted) { openBatch(moneyKind, wanted, {}); }
void showItemBatchWnd(EBatchType kind, const BatchGoods& goods) { openBatch(kind, {}, goods); }
