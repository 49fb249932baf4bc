// The endless mine: its board with the depth and the tools around it, the awards for depths, and what ore buys.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamebase/text.h"
#include "gamebase/ui_animation.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/goods/batch_goods.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/new_day.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/events/event_head.h"
#include "gamelogic/events/screens.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/mine/mine_map.h"
#include "gamelogic/mine/msg_endless_mine.h"
#include "gamelogic/mine/screens.h"
#include "gamelogic/minigames/goal_row.h"

namespace {
// Refers into the player's data, so each refresh() fetches it anew instead of keeping it.
const EndlessMineBaseInfo& enteredMine() { return g_Self->kEndlessMineHandler->EndlessMineInfo->EndlessMineBaseInfo; }
}  // namespace

// Joins the board to the tools, depth and money around it. A tap on a tool hands its id to
// mineMap_, and the board calls back after a use to have the pickaxe chosen again. Requests go out
// from the buttons and the board; their answers come back as events, which redraw from the
// player's data.
class qnEndlessMineWnd : public Wnd<qnEndlessMineWnd> {
 public:
  static constexpr WndTraits traits{.layout = "endlessmine", .full = true};

  qnEndlessMineWnd() {
    button("btnClose", [this] { onBackspace(); });
    button("btnTarget", showEndlessMineTargeWnd);
    button("btnExchange", showEndlessMineExchangeWnd);
    // The name is also that of the tool's node in the layout, so this one table serves the taps,
    // the stock and the selection.
    for (const auto& [name, id] : kTools) {
      at(name).at<Button>("btnSelect").onTap([this, id] { onSelProps(id); });
      at(name).at<Button>("btnBuy").onTap([id] { GS_EndlessMine_PropsBuy_Req(id); });
    }
    whileShown({Event_EndlessMineBase_Ack, Event_Update_Data}, [this] { refreshBaseInfo(); });
    whileShown({Event_Update_Data}, [this] {
      // What is left to buy is counted per day, so the first update of a new day asks for the mine
      // again.
      if (day_.isNew()) GS_EndlessMine_Data_Req(false);
    });
    whileShown({Event_EndlessMine_Ack}, [this] {
      // Depth and stock change at once, while the board still plays its way there. The fall back
      // to the pickaxe does no harm to the effect, which goes by the stroke that the board has
      // kept.
      refreshBaseInfo();
      mineMap_.showPropsUseEffect();
    });
  }

  void refresh() {
    showEventHead(*this, EOperateType::EndlessMine);
    refreshBaseInfo();
    mineMap_.refresh();
    // Sets the point on the exchange button now instead of at the next tick; refreshBaseInfo()
    // doesn't touch it.
    onSecond();
  }

  void onSecond() override { at("btnExchange/point").visible = mine().hasEndlessExchangeAward(); }

  // Opening this window has hidden all others, so the way back has to open the main screen and the
  // list of events again.
  void onBackspace() override {
    hide();
    showMain();
    showOperateWnd();
  }

 private:
  static constexpr std::pair<const char*, int> kTools[]{
      {"toolDrill", kMineDrill}, {"toolPickaxe", kMinePickaxe}, {"toolBomb", kMineBomb}};
  static const qnEndlessMineHandler& mine() { return *g_Self->kEndlessMineHandler; }

  void onShow() override { g_Self->kNewTagHandler->setEndlessMineRead(); }
  // If the window closes before the tool has struck, the finds are still held; they are applied
  // here.
  void onHide() override { mineMap_.showAwardList(); }

  void refreshBaseInfo() {
    const int depth = mine().getEndlessCurDepth(), next = mine().getNextTargetDepth();
    const bool waits = mine().hasEndlessTargetAward();
    at<Label>("lbDepth").setText(numText(depth));
    at<Label>("lbTarget").setText(outOf(depth, next));
    at("box").visible = !waits;
    at("boxWaits").visible = at("btnTarget/point").visible = waits;
    // Nothing waits and no deeper target is left. At depth 50 with next 50 this shows once the
    // award is taken; with next 60 it stays hidden.
    at("reached").visible = !waits && next <= depth;
    if (const MineProps* ore = mine().getPropsInfoById(kMineOre))
      money_.item(1).refreshOtherItem(resourceView(EResourceType::Props, kMineOre).icon, formatMoney(ore->Count));
    // A tool without a record keeps what its place showed before.
    for (const auto& [name, id] : kTools)
      if (const MineProps* stock = mine().getPropsInfoById(id)) showTool(at(name), *stock);
    // Every refresh ends with the pickaxe, so a chosen drill or bomb is dropped whenever one of
    // the events above comes in.
    onSelProps(kMinePickaxe);
  }

  // One that has run out is offered in its place.
  static void showTool(Node& place, const MineProps& stock) {
    const EndlessMineBase::Tool& offer = mineToolOffer(stock.PropsId);
    // With 5 a day and 3 bought, 2 are left. Should more be bought than the day allows, it stays
    // at 0, and the offer is grey and its button off.
    const int left = std::max(0, stock.DailyCount - stock.BuyCount);
    place.at("btnSelect").visible = stock.Count > 0;
    place.at<Label>("lbCount").setText(numText(stock.Count));
    place.at("offer").visible = stock.Count <= 0;
    place.at("offer").gray = left == 0;
    place.at<Button>("btnBuy").setEnabled(left > 0);
    markPrice(place.at<Label>("lbPrice"), diamonds(offer.diamond), left > 0);
    place.at<Label>("lbPack").setText("×" + numText(offer.count));
    place.at<Label>("lbLimit").setText(outOf(left, stock.DailyCount));
  }

  void onSelProps(int chosen) {
    // Goes through all tools, so that the one chosen before loses its mark. Button and board must
    // change together, or the preview would show another tool's reach.
    for (const auto& [name, id] : kTools) at(name).at<Button>("btnSelect").setSelected(id == chosen);
    mineMap_.setTool(chosen);
  }

  NewDay day_;
  // Looks up its nodes while it is constructed, which works because the base window is complete
  // before any member. The callback runs only on a later touch.
  qnEndlessMineMap mineMap_{*this, [this] { onSelProps(kMinePickaxe); }};
  mxMoneyPanel money_{at("moneybar"), {-1, EMoneyType::Diamond}};
};

// The targets by depth, each with a button that asks for its award by Index. Either answer redraws
// the whole list, which also scrolls it again.
class qnEndlessMineTargeWnd : public Wnd<qnEndlessMineTargeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "endlessaward", .keep = ERetainLevel::Lv2, .popIn = true};

  qnEndlessMineTargeWnd() {
    whileShown({Event_EndlessMineBase_Ack, Event_EndlessMine_Ack}, [this] { refresh(); });
  }

  void refresh() {
    const std::vector<TargetEntry>& targets = enteredMine().TargetList;
    auto& list = at<ListView>("listTargets");
    // Depth and Index are copied into the lambdas, so a later tap doesn't depend on an entry that
    // a new answer may have replaced.
    list.fill(targets, [depth = enteredMine().Depth](Node& row, const TargetEntry& target) {
      showGameGoal(row, target, depth, [index = target.Index] { GS_EndlessMine_TargetAward_Req(index); });
    });
    // Scrolls to the first target that isn't finished: with the first two at END that is cell 2.
    // When all are finished the list starts at the top.
    const auto next =
        std::ranges::find_if(targets, [](const TargetEntry& one) { return one.State != ECommonState::END; });
    list.scrollToCell(next == targets.end() ? 0 : int(next - targets.begin()));
  }
};

// What ore buys. A tap sends nothing yet: it opens the batch window, which gets the entry and a
// way to ask how many can be had.
class qnEndlessMineExchangeWnd : public Wnd<qnEndlessMineExchangeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "endlessexchange", .keep = ERetainLevel::Lv2, .popIn = true};

  qnEndlessMineExchangeWnd() {
    whileShown({Event_EndlessMineBase_Ack, Event_EndlessMine_Ack}, [this] { refresh(); });
  }

  void refresh() {
    const MineProps* const ore = g_Self->kEndlessMineHandler->getPropsInfoById(kMineOre);
    // No record of ore counts as none.
    at<Label>("lbOre").setText(formatMoney(ore ? ore->Count : 0));
    at<ListView>("listOffers").fill(enteredMine().ExchangeList, showOffer);
  }

 private:
  static void showOffer(Node& row, const MineExchange& entry) {
    const int allNum = g_Self->kEndlessMineHandler->affordable(entry);
    // Limit 0 means no limit: such an entry is never used up and shows no number left. With Limit
    // 5 and Count 3 the label counts 2.
    const bool isUsedUp = entry.Limit != 0 && entry.Count >= entry.Limit;
    row.at<Box>("card").setGround(rowGround(isUsedUp));
    qnItem(row.at("cost")).refreshAward({EResourceType::Props, kMineOre, double(entry.Cost)});
    showAwards(row.at("awards"), entry.AwardList);
    row.at<Label>("lbLeft").setText(entry.Limit == 0 ? "" : outOf(entry.Limit - entry.Count, entry.Limit));
    auto& get = row.at<Button>("btnGet");
    get.setTitle(text(isUsedUp ? 10076 : 10246));
    get.setEnabled(allNum >= 1);
    get.at("point").visible = allNum >= 1;
    get.onTap([entry] {
      // Asked anew at each call, unlike allNum, which is only as fresh as the last refresh. The
      // entry is copied, as the list may change while the batch window is open.
      const auto most = [entry] { return g_Self->kEndlessMineHandler->affordable(entry); };
      showItemBatchWnd(EBatchType::E_EndlessExchange, {{}, entry.Index, entry.AwardList, most, entry.Cost});
    });
  }
};

void showEndlessMineWnd() {
  // Must come first, or it would hide the window just opened.
  g_MainScene->hideAllWnd();
  openWnd<qnEndlessMineWnd>();
}
void showEndlessMineTargeWnd() { openWnd<qnEndlessMineTargeWnd>(); }
void showEndlessMineExchangeWnd() { openWnd<qnEndlessMineExchangeWnd>(); }
