// The four trials side by side, and one of them with its enemies.
#include "engine/label.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamebase/guide.h"
#include "gamecore/combat_scene.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/modes/trial_handler.h"
#include "gamecore/modes/trial_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/team/screens.h"
#include "gamelogic/team/team_grid.h"
#include "gamelogic/trials/msg_trial.h"
#include "gamelogic/trials/parts.h"
#include "gamelogic/trials/screens.h"

namespace {
// Ties a trial's type to the tag behind its "new" mark and to the title colours of its card while
// the trial is open.
struct TrialSlot {
  ETrialType type;
  ENewTagType tag;
  Gradient title;
};
constexpr Gradient kBrightRed{LABEL_COLOR_RED.top, FONT_COLOR_RED};  // to be read on a dark plate
// The tap handlers of qnTrialWnd keep references to these elements, so the array needs its static
// life: a local copy would leave them dangling.
constexpr TrialSlot kTrialSlots[] = {{ETrialType::RoundKill, ENewTagType::Trial, kBrightRed},
                                     {ETrialType::RoundLive, ENewTagType::Trial2, LABEL_COLOR_GREEN},
                                     {ETrialType::ImageFight, ENewTagType::Trial3, LABEL_COLOR_SKYEY},
                                     {ETrialType::GoldFarming, ENewTagType::Trial4, LABEL_COLOR_YELLOW}};

// Its name, what it asks, its level and its award: both windows tell these.
void describeTrial(Node& place, int type) {
  // Either table may lack the type, and its texts then stay empty. The state is read from the
  // handler without such a check.
  const FunctionRow* const function = mxFunctionUnlockTable.getRecord(getFuncTypeByTrialType(type));
  const TrialRow* const row = mxTrailCsvTable.getRecord(type);
  const TrialState& trial = g_Self->kTrialHandler->getTrial(type);
  place.at<Label>("lbTitle").setText(function ? function->name.str() : "");
  place.at<Label>("lbGoal").setText(row ? row->desc1.str() : "");
  place.at<Label>("lbLevel").setText(text(11591, trial.Level));
  showAwards(place.at("award"), trial.AwardList);
}
}  // namespace

class qnTrialWnd : public Wnd<qnTrialWnd> {
 public:
  static constexpr WndTraits traits{.layout = "trial", .full = true};

  qnTrialWnd() {
    for (const TrialSlot& slot : kTrialSlots) cardOf(slot).onTap([this, &slot] { onTrials(slot); });
    // The cards hold no data of their own: both events repaint all of them from the handlers.
    whileShown({Event_Update_TrialInfo, Event_Update_Data}, [this] { refreshDetail(); });
  }

  // A type found in kTrialSlots acts like a tap on its card, with the same lock check and
  // requests. Any other value just shows the cards.
  void refresh(int trialType) {
    g_Guide->execGuide(GUIDE_STEP_TRIAL, 1);
    refreshDetail();
    for (const TrialSlot& slot : kTrialSlots)
      if (slot.type == trialType) onTrials(slot);
  }

 private:
  // Showing the window settles the tag of the first slot alone. The other three keep their marks
  // until onTrials is called for them.
  void onShow() override { g_Self->kNewTagHandler->setStateValue(ENewTagType::Trial, NEWTAG_STATE_OPENED); }

  // The name ends in the number of the enum value, so the layout must follow the enum: type 2
  // needs "btnTrial2".
  Button& cardOf(const TrialSlot& slot) { return at<Button>("btnTrial" + numText(int(slot.type))); }

  void refreshDetail() {
    for (const TrialSlot& slot : kTrialSlots) showCard(cardOf(slot), slot);
  }

  static void showCard(Node& card, const TrialSlot& slot) {
    const mxTrialHandler& trials = *g_Self->kTrialHandler;
    const bool open = trials.isTrialOpen(slot.type), isNew = g_Self->kNewTagHandler->isNewTag(slot.tag);
    const Attempts attempts = trials.getAttempts(slot.type);
    describeTrial(card, slot.type);
    // Only daily and used are carried over. The detail window labels the whole value that
    // getAttempts returns.
    card.at<Label>("lbCount").setText(Attempts{attempts.daily, attempts.used}.label());
    card.at("new").visible = isNew;
    // The mark for new comes first: the point waits until isNew is gone.
    card.at("point").visible = !isNew && trials.hasChallengeNotify(slot.type);
    card.at("double").visible = open && g_Self->kOperateHandler->isOperateDoubleDrop(EFuncType::Trial);
    card.at("closed").visible = card.at("picture").gray = !open;
    card.at("award").visible = card.at("count").visible = open;
    // The style is copied and only its two fill colours change, so the rest of the layout's style
    // survives. Both cases set the colours, because a card is repainted when its trial opens or
    // closes.
    auto& title = card.at<Label>("lbTitle");
    TextStyle style = title.style();
    style.fill = (open ? slot.title : LABEL_COLOR_WHITE).top;
    style.fillBottom = (open ? slot.title : LABEL_COLOR_WHITE).bottom;
    title.setStyle(style);
  }

  // The order counts: a locked trial stops here with its tag untouched, while one that is merely
  // waiting for its time still loses its "new" mark before the waiting text is shown.
  void onTrials(const TrialSlot& slot) {
    if (mxFunHelper.isLockAndTip(getFuncTypeByTrialType(slot.type))) return;
    g_Self->kNewTagHandler->setStateValue(slot.tag, NEWTAG_STATE_OPENED);
    refreshDetail();
    const mxTrialHandler& trials = *g_Self->kTrialHandler;
    if (const std::string wait = trials.getLeftTime(slot.type); !wait.empty()) return g_Bubble.bubbleInfo(wait);
    // After an ended trial the data is asked for first, and the preview request follows in either
    // case.
    if (trials.hasEnded(slot.type)) GS_Trial_Data_Req(false);
    GS_Trial_FightPreview_Req(slot.type);
  }
};

// refresh() fixes what belongs to one preview: type, level and opponents. refreshCounts() repaints
// what may change while the window is shown, and runs on both events.
class qnTrialDetailWnd : public Wnd<qnTrialDetailWnd> {
 public:
  static constexpr WndTraits traits{.layout = "trial_detail", .full = true};

  qnTrialDetailWnd() {
    button("btnSweep", [this] { onSaodang(); });
    whileShown({Event_Update_TrialInfo, Event_Update_Data}, [this] { refreshCounts(); });
  }

  void refresh(int type) {
    // This must come first: trial(), attempts() and combatType() all read type_.
    type_ = type;
    level_ = trial().Level;
    at<Scenery>("scenery").show(sceneryOf(mxRandomSceneTable.getRandomScene(combatType(), 0)));
    // A copy, so onFight sends the same opponents that are shown here, even if the shared team is
    // replaced meanwhile.
    opponents_ = *g_GameData->EnemyTeam;
    enemies_.refresh(lineupOf(opponents_));
    at<Label>("lbFight").setText(foramatCurrency(opponents_.RoleBaseInfo.FV));
    const std::vector<Award>& awards = trial().AwardList;
    // Only the first award decides the second money of the panel: its id if it is money, otherwise
    // gold.
    const bool paysMoney = !awards.empty() && awards.front().type == EResourceType::Money;
    money_.setMoneyTypeList({EMoneyType::Diamond, paysMoney ? awards.front().id : int(EMoneyType::Gold)});
    refreshCounts();
  }

  // He may come back from a victory here by way of another battle: the next level has other opponents.
  void onRestoreRender() override {
    // level_ is the level at the last refresh(). The check for a request in flight keeps a second
    // one from being sent for the same change.
    if (trial().Level != level_ && !isInFlight("GS_Trial_FightPreview_Req")) GS_Trial_FightPreview_Req(type_);
  }

 private:
  void onHide() override { enemies_.free(); }

  // Combat types run in step with trial types, which count from 1: type 1 gives
  // COMBAT_TYPE_TRIAL1, type 3 gives that plus 2.
  int combatType() const { return COMBAT_TYPE_TRIAL1 + type_ - 1; }
  const TrialState& trial() const { return g_Self->kTrialHandler->getTrial(type_); }
  Attempts attempts() const { return g_Self->kTrialHandler->getAttempts(type_); }

  void refreshCounts() {
    describeTrial(*this, type_);
    // Same condition as in onSaodang, so the button and the check must change together.
    at("btnSweep").visible = trial().Level > 1;
    at<Label>("lbCount").setText(attempts().label());
    // The cap is asked for the level after the current one: at level 7 the table is searched for
    // 8. An empty text means no cap, and only then can the fight button be used.
    const std::string cap = whyCapped(mxTrailUnlockCsvTable, trial().Level + 1);
    showNotice(at("limit"), cap);
    btnFight_.setEnabled(cap.empty());
  }

  Check aTrialAttempt() const {
    return anAttempt(attempts(), EBuyType::E_Trial, kTrialBaseTable->combat.buyCost, type_);
  }

  void onFight() {
    // The fight goes on to the embattle screen with both numbers, the combat type and the plain
    // trial type.
    attempt({need(!g_Self->kFormation->isEmpty(), 10703), aTrialAttempt()},
            [this] { showEmbattleAgainst(opponents_, combatType(), type_); });
  }
  void onSaodang() {
    attempt({need(trial().Level > 1, 11074), aTrialAttempt()}, [this] { GS_Trial_SaoDang_Req(type_); });
  }

  mxMoneyPanel money_{at("money"), {EMoneyType::Diamond, EMoneyType::Gold}};
  TeamGrid enemies_{at("enemy"), ForceType::Right};
  Button& btnFight_ = button("btnFight", [this] { onFight(); });
  // A real type from the start, so that trial() and attempts() have something to look up before
  // refresh() sets it.
  int type_ = ETrialType::RoundKill, level_ = 0;
  EnemyTeam opponents_;
};

void showTrialWnd(int trialType) { openWnd<qnTrialWnd>(trialType); }
void showTrialDetailWnd(int trialType) { openWnd<qnTrialDetailWnd>(trialType); }
