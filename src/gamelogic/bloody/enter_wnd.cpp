// The five levels of the fight to the end, with their awards and the run that is under way.
#include "engine/scroll_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/slots.h"
#include "gamebase/time_text.h"
#include "gamebase/ui_effect.h"
#include "gamecore/combat_scene.h"
#include "gamecore/contests/bloody_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/bloody/msg_bloody.h"
#include "gamelogic/bloody/parts.h"
#include "gamelogic/bloody/screens.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"

// Draws one cell per level and starts, continues or restarts a run from them. The constructor
// wires the taps once; refresh then redraws the cells from the shared run data, on the awaited
// events too. A tap changes nothing here by itself: it sends a request or opens another window,
// and the answer stores the new state before it posts the event that leads back to refresh.
class qnBloodyEnterWnd : public Wnd<qnBloodyEnterWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bloody_enter", .full = true};

  qnBloodyEnterWnd() {
    at<Scenery>("scenery").show(sceneryOf(kBloodyScene));
    button("btnHelp", showBloodyRuleWnd);
    for (int level = 1; level <= kBloodyEndlessLevel; ++level) wire(cellOf(level), level);
    whileShown({Event_CommFight_Ack}, [this] {
      if (isBloodyFight()) hide();
    });
    whileShown({Event_BloodyPassLevelAward_Ack, Event_BloodyMain__Ack, Event_Update_Data}, [this] { refresh(); });
  }

  void refresh() {
    // A start time of 0 means there is no run to show, so the window closes before a cell is
    // drawn.
    if (bloodyRun().StartTm == 0) return hide();
    showFood(money_);
    // Called by hand so that the countdown and the attacks are right at once, not only after the
    // next second.
    onSecond();
    for (int level = 1; level <= kBloodyEndlessLevel; ++level) {
      showRun(cellOf(level), level);
      showPassAward(cellOf(level), level);
    }
  }

  void showCurrentLevel() {
    settle();
    at<ScrollView>("levels").scrollTo(cellOf(bloody().currentLevel()));
  }

  void onSecond() override {
    // Once the time is past, or the contest isn't shown, the label gets the same text that refuses
    // a tap after settling.
    const double left = timeUntil(bloodyRun().SettleTm);
    at<Label>("lbOpenTime").setText(bloody().isBloodyShow() && left >= 0 ? getPassTime1(left) : text(10240));
    showAttacks(at("attacks"));
  }

 private:
  Box& cellOf(int level) { return at<Box>("level" + numText(level)); }

  void onShow() override {
    g_Self->kNewTagHandler->setBloodyRead();
    bloody().haveRedPoint = false;
  }

  void wire(Node& cell, int level) {
    // The check is made at the tap, not at the wiring, so a window left open past the settling
    // still refuses. The handler keeps only `act`; the cell is needed just while wiring.
    const auto untilSettled = [&cell](std::string_view name, std::function<void()> act) {
      cell.at<Button>(name).onTap([act = std::move(act)] { attempt({need(!bloody().isSettled(), 10240)}, act); });
    };
    untilSettled("btnStart", GS_Bloody_LevelStart_Req);
    // Sends nothing itself: the balance window opens as a restart, and the touch there sends the
    // level start.
    untilSettled("btnRestart", [] { showMessageBoxWnd(text(11561), [] { showBloodyBalanceWnd(true); }); });
    untilSettled("btnContinue", [this] {
      showBloodyMainWnd();
      hide();
    });
    cell.at<Button>("btnPassAward").onTap([level] { GS_Bloody_PassLevelAward_Req(level); });
    cell.at<Button>("btnRank").onTap(GS_Bloody_RankList_Req);
    cell.at<Button>("btnLock").onTap([] { g_Bubble.bubbleInfo(text(11592)); });
    cell.at<Label>("lbLevel").setText(text(11591, level));
    // The glow turns from the start, seen or not; showPassAward only switches its visibility.
    for (const auto& prize : cell.at("awards").children()) mxUIEffect::createRotationAction(prize->at("glow"), 5);
  }

  static void showRun(Box& cell, int level) {
    const int current = bloody().currentLevel();
    // With level 3 current and AttackLevelId 0, cell 3 offers the start and cell 4 the lock. With
    // any other AttackLevelId, cell 3 offers continue and restart instead.
    const bool isCurrent = level == current, isRunning = isCurrent && bloodyRun().AttackLevelId != 0;
    const bool isRanked = isCurrent && level == kBloodyEndlessLevel;
    cell.setGround(isCurrent ? "parts/row_on" : level < current ? "kit/row" : "parts/row_done");
    cell.at("btnLock").visible = level > current;
    cell.at("btnStart").visible = isCurrent && !isRunning;
    cell.at("btnContinue").visible = cell.at("btnRestart").visible = cell.at("wins").visible = isRunning;
    cell.at("btnRank").visible = isRanked;
    cell.at("standing").visible = isRunning || isRanked;
    cell.at<Label>("lbWins").setText(bloodyWinsText(bloodyRun().WinCount, level));
    // Without a rank of his own he stands behind all awarded places: 50 rows give "> 50".
    cell.at<Label>("lbRank").setText(bloody().SelfRank ? numText(bloody().SelfRank->Rank)
                                                       : "> " + numText(int(mxBloodyRankAwardTable.records.size())));
  }

  static void showPassAward(Node& cell, int level) {
    // With PassLevelId 2 and only level 1 taken, cell 1 is gray, cell 2 glows with its button, and
    // cell 3 is closed.
    const bool isTaken = bloody().layerAwardGet(level), isPassed = level <= bloodyRun().PassLevelId;
    const bool waits = isPassed && !isTaken;
    cell.at("btnPassAward").visible = waits;
    cell.at("taken").visible = isTaken && level < kBloodyEndlessLevel;
    const BloodyLevelRow* const row = mxBloodyLevelTable.getRecord(level);
    // A level without a row passes an empty list, so no award is shown for it.
    fillSlots(cell.at("awards"), row ? row->awardList : std::vector<Award>(), [=](Node& prize, const Award& award) {
      qnItem icon(prize.at("item"));
      icon.refreshAward(award);
      icon.setGray(isTaken);
      icon.setNeedTip(!waits);
      prize.at("glow").visible = waits;
      prize.at("got").visible = isTaken;
      prize.at("closed").visible = !isPassed;
    });
  }

  // The second place has no money type; showFood fills it.
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, -1}};
};

// The scroll belongs to the opening alone, so a later refresh leaves the list where the player
// moved it.
void showBloodyEnterWnd() { openWnd<qnBloodyEnterWnd>().showCurrentLevel(); }
