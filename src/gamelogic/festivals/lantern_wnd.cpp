// The wishing lanterns: twelve prizes on three floors, an award for each floor, and the ultimate prize above them.
#include "engine/label.h"
#include "engine/lists.h"
#include "engine/stage.h"
#include "gamebase/award.h"
#include "gamebase/bubble.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamebase/ui_effect.h"
#include "gamecore/events/operate_tables.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamecore/rule_types.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/events/event_wnd.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/festivals/game_cells.h"
#include "gamelogic/festivals/light_run.h"
#include "gamelogic/festivals/screens.h"

// Runs the lantern draw and shows what it has brought. A bar sends the request, the answer comes
// back as an event, refreshDrawAck lets the light run over the lanterns, and endDraw hands over
// the awards. The answer lies in the player's operate handler, and while it is held fill leaves
// the board as it was, so that no result shows before the light has stopped. The answer must
// therefore be settled before the redraw that shows the new state.
class qnOperateWnd_PrayLantern : public Wnd<qnOperateWnd_PrayLantern, EventWnd<PrayLantern>> {
 public:
  static constexpr WndTraits traits{.layout = "operate_praylantern", .full = true};

  qnOperateWnd_PrayLantern() {
    button("btnOne", [this] { onBar(1); });
    button("btnTen", [this] { onBar(10); });
    button("btnChoose", [this] { onUltimate(); });
    button("btnHelp", [] { showRuleWnd(RuleType_PrayLantern); });
    button("btnPrizes", [this] { showPrayLanternPreviewWnd(uuid()); });
    // The glow is set turning once here; showPrize later just switches it on and off.
    for (int floor = 1; floor <= kFloors; ++floor) mxUIEffect::createRotationAction(floorBlock(floor).at("glow"), 5);
    registerEvent(Event_PrayLanternDraw_Ack, [this] { refreshDrawAck(); });
  }

 private:
  static constexpr int kPrizes = 12, kFloors = 3;
  static HeldAnswer& drawAnswer() { return g_Self->kOperateHandler->prayLanternData; }
  static bool hasCoins(int count) { return g_Self->kMoneyHandler->hasEnoughMoney(EMoneyType::PrayLanternCoin, count); }
  qnOperateLanternItem lantern(int id) { return qnOperateLanternItem(at("lantern" + numText(id))); }
  Node& floorBlock(int floor) { return at("floor" + numText(floor)); }

  // Closing drops the steps still to come and settles the answer. Were it left held, fill would go
  // on returning early when the window opens again.
  void onHide() override {
    board_.stopActions();
    won_.clear();
    drawAnswer().settle();
  }

  void fill(const PrayLantern& event) override {
    if (drawAnswer().isHeld()) return;  // the light is running
    // A DailyFree of 0 stands for a free draw still to be had; onBar reads it the same way.
    const bool isFree = event.DailyFree == 0, isWanted = event.Ultimate.State == ECommonState::NO;
    at("btnOne/free").visible = isFree;
    at("btnOne/cost").visible = !isFree;
    for (const auto& [name, count] : {std::pair("btnOne", 1), std::pair("btnTen", 10)}) {
      at(name).at<Label>("lbCost").setFill(hasCoins(count) ? FONT_COLOR_WHITE : FONT_COLOR_RED);
      // With four coins and the ultimate prize still to be won, the point stands on btnOne but not
      // on btnTen. A free draw puts it on btnOne even without coins.
      at(name).at("point").visible = (isWanted && hasCoins(count)) || (isFree && count == 1);
    }
    for (int id = 1; id <= kPrizes; ++id)
      lantern(id).refresh(id, event.isUnlock(id), contains(won_, id),
                          event.isFloorGray(mxPrayLanternAwardTable.getFloorById(id)));
    showUltimate(event);
    // Blocks are looked up by number, so a target with a floor outside 1 to 3 is passed over.
    for (const LanternTarget& target : event.TargetList)
      if (target.Floor >= 1 && target.Floor <= kFloors) showFloor(event, target);
  }

  // An award that waits is claimed by a touch; any other tells about itself.
  static void showPrize(Node& block, const Award* award, int state, std::function<void()> claim) {
    // A null award shows the "hidden" node in place of the item and ends here, after the marks for
    // the state have been set.
    block.at("hidden").visible = !award;
    block.at("award").visible = award != nullptr;
    block.at("taken").visible = state == ECommonState::END;
    block.at("glow").visible = block.at("point").visible = state == ECommonState::YES;
    if (!award) return;
    qnItem item(block.at("award"));
    item.refreshAward(*award);
    item.setGray(state == ECommonState::END);
    if (state == ECommonState::YES) item.onTap(std::move(claim));
  }

  // The chosen prize decides what is shown: without one the award is null, btnChoose appears and
  // the label asks in place of naming a prize and its count.
  void showUltimate(const PrayLantern& event) {
    const LanternUltimateAward* const chosen = event.getUltimateAward();
    const Award* const award = chosen ? &chosen->Award : nullptr;
    showPrize(at("ultimate"), award, event.Ultimate.State, [this] { onUltimate(); });
    at("btnChoose").visible = !award;
    at<Label>("lbUltimate")
        .setText(award ? resourceView(award->type, award->id).name + " ×" + formatMoney(award->count) : text(13020));
  }

  void showFloor(const PrayLantern& event, const LanternTarget& target) {
    Node& block = floorBlock(target.Floor);
    // A gray floor keeps its award hidden by passing null. The claim copies the floor number,
    // because the touch comes long after this target was read, and asks again whether the event
    // still runs.
    showPrize(block, event.isFloorGray(target.Floor) ? nullptr : &target.Award, target.State,
              [this, floor = target.Floor] {
                if (stillRuns()) GS_Operate_PrayLanternTarget_Req(uuid(), floor);
              });
    const auto [lit, all] = event.getTargetProgress(target.Floor);
    block.at<Label>("lbProgress").setText("(" + outOf(lit, all) + ")");
    // With 3 of 4 lit the count is white, with 4 of 4 green.
    block.at<Label>("lbProgress").setFill(lit < all ? FONT_COLOR_WHITE : FONT_COLOR_GREEN);
  }

  // One touch with four outcomes: no prize chosen opens the choice, END tells so in a bubble, YES
  // sends the claim, and NO does nothing.
  void onUltimate() {
    if (!stillRuns()) return;
    if (!event()->getUltimateAward()) return showPrayLanternWnd(uuid());
    if (event()->Ultimate.State == ECommonState::END) g_Bubble.bubbleInfo(text(10265));
    if (event()->Ultimate.State == ECommonState::YES) GS_Operate_PrayLanternUltimate_Req(uuid());
  }

  // A draw needs a chosen ultimate prize first; without one, onUltimate opens the choice and
  // nothing is sent. The free draw counts for the single bar alone and skips the check for coins.
  void onBar(int count) {
    if (!stillRuns()) return;
    if (!event()->getUltimateAward()) return onUltimate();
    const bool isFree = count == 1 && event()->DailyFree == 0;
    if (!isFree && !attempt({afford({coins(EMoneyType::PrayLanternCoin, count)})})) return;
    // The lanterns of the last draw go dark before the request leaves, so that the new light
    // starts on a plain board.
    won_.clear();
    redraw();
    GS_Operate_PrayLanternDraw_Req(uuid(), count);
  }

  void refreshDrawAck() {
    board_.stopActions();
    won_ = fromJson<std::vector<int>>(::at(drawAnswer().record(), "IdList"));
    // Ids become node names later, so those outside 1 to 12 are dropped before any lantern is
    // looked up.
    std::erase_if(won_, [](int id) { return id < 1 || id > kPrizes; });
    // With no window, event or lantern to light there is no show, but the awards are still handed
    // over.
    if (!isShow() || !event() || won_.empty()) return endDraw();

    std::vector<Ref<Action>> steps;
    const int top = std::min(event()->getMaxDrawId(won_), kPrizes);
    // Each cell takes 0.02 seconds. From 1, with a top of 8 and a stop on 5, the light passes 8 +
    // 8 + 5 = 21 cells in 0.42 seconds. The exchange keeps the last won id as the start of the
    // next run.
    for (const int id : lightRun(std::exchange(preAngle_, won_.back()), top, won_.back()))
      steps.insert(steps.end(), {delay(0.02f), call([this, id] { lantern(id).playEffect(); })});
    // No delay stands between these calls, so the won lanterns show their results together; the
    // half second after them leaves time to see it.
    for (const int id : won_) steps.push_back(call([this, id] { lantern(id).playResult(); }));
    steps.push_back(delay(0.5f));
    board_.run(sequence({blocking(sequence(std::move(steps))), call([this] { endDraw(); })}));
  }

  // Settling comes first, since redraw would otherwise find the answer held and change nothing.
  // The record is still read after that.
  void endDraw() {
    drawAnswer().settle(false);
    const Json& awards = ::at(drawAnswer().record(), "AwardList");
    showAwardFoldWnd(g_Self->kDataChange->received(fromJson<std::vector<Award>>(awards)));
    redraw();
  }

  int preAngle_ = 1;
  std::vector<int> won_;  // by the last draw: they stay lit
  // The whole show runs as one action on this node, so stopping its actions stops the draw.
  Node& board_ = at("board");
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::PrayLanternCoin}};
};

void showOperatePrayLanternWnd(const std::string& uuid) {
  openWnd<qnOperateWnd_PrayLantern>(&OperateInfo::PrayLanternList, EOperateType::PrayLantern, uuid);
}
