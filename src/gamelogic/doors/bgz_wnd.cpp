// The run through the island doors: its eight steps, and the three doors of the one at hand or the chest at its end.
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/guide.h"
#include "gamebase/text.h"
#include "gamebase/ui_animation.h"
#include "gamebase/ui_effect.h"
#include "gamecore/combat_scene.h"
#include "gamecore/combat_system.h"
#include "gamecore/contests/bgz_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/rule_types.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/more_fights.h"
#include "gamelogic/doors/msg_bgz.h"
#include "gamelogic/doors/screens.h"
#include "gamelogic/doors/steps.h"
#include "gamelogic/messages/until_answered.h"
#include "gamelogic/shop/screens.h"
#include "gamelogic/team/screens.h"

// Keeps no copy of the run: each redraw reads BgzInfo from the game data. Buttons send requests,
// and the answers come back as events that redraw or start an animation. An animation is held by
// holdFor and ends in refreshDetail, which brings doors, chest and steps back in line with the
// data.
class qnBgzWnd : public Wnd<qnBgzWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bgz", .full = true};

  qnBgzWnd() {
    at<Scenery>("scenery").show(sceneryOf(kScene));
    for (int door = 1; door <= kBgzDoors; ++door) button("btnDoor" + numText(door), [door] { onFight(door); });
    button("btnAddNum", [] { offerMoreFights(EBuyType::E_Bgz); });
    button("btnTask", showBgzXiansuoWnd);
    button("btnPreview", showBgzPreviewWnd);
    button("btnRule", [] { showRuleWnd(RuleType_Bgz); });
    button("btnShop",
           [] { attempt({unlocked(EFuncType::Shop4)}, [] { showShopWnd(EShopType::Shop4, EMoneyType::Bgz); }); });
    whileShown({Event_Update_BgzInfo, Event_Update_Data}, [this] { refreshDetail(); });
    whileShown({Event_Update_BgzPassAward}, [this] { onPassAwardAck(); });
    // param1 is the answer's Road, the door that was touched. The enemy team has been stored
    // before this event is posted.
    registerEvent(Event_GS_Bgz_FightPreview_Ack,
                  [](const EventParams& road) { showEmbattleNormal(COMBAT_TYPE_BGZ, road.param1); });
    whileShown({Event_BalanceOver_Win}, [this] { onBalanceOver(true); });
    whileShown({Event_BalanceOver_Lose}, [this] { onBalanceOver(false); });
  }

  void refresh() {
    g_Guide->execGuide(GUIDE_STEP_BGZ, 1);
    refreshDetail();
  }

 private:
  static constexpr int kScene = 126;
  static constexpr float kEntrance = 2.f / 3;
  static const BgzInfo& info() { return *g_GameData->BgzInfo; }
  static bool hasBox() { return info().MapBox == ECommonState::YES; }

  void onShow() override { g_Self->kNewTagHandler->setStateValue(ENewTagType::Bgz, NEWTAG_STATE_OPENED); }
  // A held step must not go on, or send its request, once the window is hidden.
  void onHide() override { stopActions(); }

  void refreshDetail() {
    refreshSteps();
    // Doors and chest take turns: while a chest waits, no door can be touched.
    at("doors").visible = !hasBox();
    btnBox_.visible = hasBox();
    for (int door = 1; door <= kBgzDoors; ++door) playDoor(door, info().isDoorOpen(door) ? "_loop" : "_idle");
    chest_.setAnimation("loop", true);
    // Level counts from 0, the label from 1.
    at<Label>("lbLevel").setText(text(11576, info().Level + 1));
    showAttempts(at("attempts"), info().CombatCount, info().DailyCount);
  }

  void refreshSteps() {
    // Steps count from 0. With MapStep 3, markers 0 to 2 are done and gray, and marker 3 is the
    // one at hand. `step` goes up in the last line of the loop, after the others have used it.
    for (int step = 0; const auto& marker : at("steps").children()) {
      showClue(*marker, info().clueOf(step));
      marker->at("done").visible = marker->at("door").gray = step < info().MapStep;
      marker->at("here").visible = step++ == info().MapStep;
    }
  }

  void playDoor(int door, const std::string& how) {
    Node& place = at("door" + numText(door));
    // Only the entrance plays once; the other two go on until replaced. While it plays, the door
    // is neither gray nor glowing.
    place.at<mxUIAnimation>("effect").setAnimation("island" + numText(door) + how, how != "_enter");
    place.gray = how == "_idle";
    place.at("glow").visible = how == "_loop";
  }

  // Whether an attempt is left is for the server to say.
  static void onFight(int door) {
    // A closed door does not answer to a touch.
    if (info().isDoorOpen(door)) GS_Bgz_FightPreview_Req(door);
  }

  void onBalanceOver(bool won) {
    // The event doesn't tell which fight is over, so the combat type is asked.
    if (g_CombatSystem->combatData.combatType != COMBAT_TYPE_BGZ) return;
    // The result is already in BgzInfo here. The chest comes in first and the rest is redrawn
    // after two thirds of a second; this way shows no bubble.
    if (won && hasBox()) {
      chest_.playAnimationOnce("enter", "loop");
      return holdFor(kEntrance, [this] { refreshDetail(); });
    }
    refreshDetail();
    // The door that leads on opens all of the next step; one that doesn't has closed.
    const bool isAstray =
        won && !std::ranges::all_of(info().MapRoad, [](const BgzRoad& road) { return road.State == ECommonState::NO; });
    // After a win, roads that are all at NO give text 10701, and a single road in another state
    // gives 10705. A defeat gives 10702, whatever the roads say.
    g_Bubble.bubbleInfo(text(isAstray ? 10705 : won ? 10701 : 10702));
  }

  void onBox() {
    // The chest's exit plays for 0.4 seconds before the award is asked for. When the award event
    // comes, onPassAwardAck stops whatever is left of this waiting and takes over.
    chest_.setAnimation("exit");
    holdFor(0.4f, [this] {
      GS_Bgz_PassAward_Req();
      // Should it be refused, the chest is still there.
      run(sequence({untilAnswered("GS_Bgz_PassAward_Req"), call([this] { refreshDetail(); })}));
    });
  }

  void onPassAwardAck() {
    // Swaps the chest for the doors, but also sets them to idle or loop, so the entrances must be
    // started after it. The second refreshDetail, at their end, gives the doors their lasting
    // look.
    refreshDetail();
    for (int door = 1; door <= kBgzDoors; ++door) playDoor(door, "_enter");
    holdFor(kEntrance, [this] { refreshDetail(); });
  }

  void holdFor(float seconds, std::function<void()> then) {
    // Only one hold is alive at a time: a new one drops the old one, whose `then` is never called.
    // So `then` must not carry anything that has to happen.
    stopActions();
    run(sequence({blocking(delay(seconds)), call(std::move(then))}));
  }

  Button& btnBox_ = button("btnBox", [this] { onBox(); });
  mxUIAnimation& chest_ = at<mxUIAnimation>("chest");
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::Bgz}};
};

void showBgzWnd() { openWnd<qnBgzWnd>(); }
