// The trial bosses: the three of them with their days, one of them in full, and the choice of his layer.
#include "engine/clock.h"
#include "engine/label.h"
#include "engine/lists.h"
#include "engine/sprite.h"
#include "gamebase/base_wnd.h"
#include "gamebase/slots.h"
#include "gamebase/time_text.h"
#include "gamebase/ui_animation.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/combat_scene.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/icons.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/trial_boss_handler.h"
#include "gamecore/modes/trial_boss_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/idle/screens.h"
#include "gamelogic/inscriptions/screens.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/trials/msg_trial.h"
#include "gamelogic/trials/parts.h"
#include "gamelogic/trials/screens.h"

namespace {
constexpr int kTrialBosses = 3;
constexpr size_t kMostCrests = 200;
constexpr double kBetweenAsks = 5;  // seconds

const TrialBossAwardRow& awardsOfLayer(int boss, int layer) {
  // The answer is a reference, so the empty row has to live on after the call. With it a missing
  // layer shows no drops, and callers need no check.
  static const TrialBossAwardRow none;
  const TrialBossAwardRow* const row = mxTrialBossAwardTable.getRecord(boss, layer);
  return row ? *row : none;
}

void previewLayer(int boss, int layer) {
  showTrialBossPreviewWnd(awardsOfLayer(boss, layer).awardshow, awardsOfLayer(boss, layer).awardRandid);
}

// These bosses drop crests.
Check roomForCrests() {
  // With 199 crests the player may go on. With 200 he is offered the window where they are taken
  // apart.
  return need(g_GameData->MowenList.size() < kMostCrests, [] {
    showMessageBoxWnd(
        text(11818), [] { showMowenDecomposeWnd(); }, text(10134));
  });
}

// Serves the cards and the window of one boss alike: either must have a "lbLevel" and "drops" of
// its own.
void showNextLayer(Node& place, int boss) {
  const int layer = g_Self->kTrialBossHandler->getNextLayer(boss);
  place.at<Label>("lbLevel").setText(text(11591, layer));
  showAwards(place.at("drops"), awardsOfLayer(boss, layer).awardshow, {.count = false});
}
}  // namespace

// Names, figures and drops are drawn when the data changes, while what depends on the clock is
// drawn each second in refreshTime. The same tick asks the server for new periods once an old one
// has run out.
class qnTrialBossWnd : public Wnd<qnTrialBossWnd> {
 public:
  static constexpr WndTraits traits{.layout = "trialboss", .full = true};

  qnTrialBossWnd() {
    // The cards are part of the layout, named boss1 to boss3, so the count here must agree with
    // it.
    for (int boss = 1; boss <= kTrialBosses; ++boss)
      cardOf(boss).at<Button>("btnFight").onTap([boss] { showTrialBossDetailWnd(boss); });
    whileShown({Event_Update_TrialBossInfo, Event_Update_Data}, [this] { refresh(); });
  }

  void refresh() {
    for (int boss = 1; boss <= kTrialBosses; ++boss) {
      Node& card = cardOf(boss);
      showBossFigure(card.at<mxUIAnimation>("figure"), mxTrialBossTable.getBossTemplateId(boss), 250);
      card.at<Label>("lbBoss").setText(mxTrialBossTable.getTrialBossName(boss));
      card.at<Label>("lbDays").setText(mxTrialBossTable.getOpenDays(boss));
      showNextLayer(card, boss);
    }
    // A refresh brings the clock's part up to date as well, so the cards don't wait for the next
    // second.
    refreshTime();
  }

  void onSecond() override {
    refreshTime();
    askForNewPeriods();
  }

 private:
  void onShow() override { g_Self->kNewTagHandler->setStateValue(ENewTagType::TrialBoss, NEWTAG_STATE_OPENED); }

  Node& cardOf(int boss) { return at("boss" + numText(boss)); }

  void refreshTime() {
    const mxTrialBossHandler& bosses = *g_Self->kTrialBossHandler;
    for (int boss = 1; boss <= kTrialBosses; ++boss) {
      Node& card = cardOf(boss);
      // A closed boss keeps his card, in gray and without a button to fight.
      const bool open = bosses.isTrialBossOpen(boss);
      card.at("btnFight").visible = open;
      card.at("closed").visible = card.at("picture").gray = !open;
      card.at("point").visible = bosses.hasChallengeNotify(boss);
      card.at("time").visible = bosses.getLeftTime(boss) > 0;
      card.at<Label>("lbTime").setText(TimeMainBtn(bosses.getLeftTime(boss)));
    }
  }

  // A server that goes on telling of the old period is not asked at line speed.
  void askForNewPeriods() {
    // Three things hold a request back: no period has ended, one is already on its way, or the
    // last went out less than five seconds ago. An ended period seen at each tick is thus asked
    // about every fifth second or so, until the answer brings a new one.
    if (!g_Self->kTrialBossHandler->hasEndedPeriod() || isInFlight("GS_TrialBoss_Data_Req") ||
        getGlobalTime() - askedAt_ < kBetweenAsks)
      return;
    askedAt_ = getGlobalTime();
    // A named local, so that it lives until the request below has been made.
    const Unasked unasked;
    // With `false` the answer updates the data and doesn't open the window again.
    GS_TrialBoss_Data_Req(false);
  }

  mxMoneyPanel money_{at("money"), {EMoneyType::Diamond, EMoneyType::Tili}};
  // Set five seconds into the past, so the first request needn't wait.
  double askedAt_ = getGlobalTime() - kBetweenAsks;
};

// Shows one boss in full and leads on to the choice of his layer. The next layer is asked of the
// handler at each use and not kept, so the buttons follow a win while the window stays open.
class qnTrialBossDetailWnd : public Wnd<qnTrialBossDetailWnd> {
 public:
  static constexpr WndTraits traits{.layout = "trialboss_detail", .full = true};

  qnTrialBossDetailWnd() {
    button("btnRule", [this] { showRuleStringWnd(mxTrialBossTable.getTrialBossDesc2(bossId_)); });
    button("btnPreview", [this] { previewLayer(bossId_, nextLayer()); });
    // Room for the drops is checked before the choice is offered, and once more there, since the
    // crests may have changed by then.
    button("btnFight", [this] { attempt({roomForCrests()}, [this] { showTrialBossLevelWnd(bossId_, nextLayer()); }); });
    // The window itself is the place here, as its label and drops hang directly from it.
    whileShown({Event_Update_TrialBossInfo}, [this] { showNextLayer(*this, bossId_); });
  }

  void refresh(int bossId) {
    bossId_ = bossId;
    // The scenery goes by the type of combat, which counts the bosses from 1: boss 3 takes
    // COMBAT_TYPE_TRIALBOSS1 + 2.
    at<Scenery>("scenery").show(sceneryOf(mxRandomSceneTable.getRandomScene(COMBAT_TYPE_TRIALBOSS1 + bossId - 1, 0)));
    showBossStage(at("boss"), mxTrialBossTable.getBossTemplateId(bossId), mxTrialBossTable.getTrialBossName(bossId));
    at<Label>("lbGoal").setText(mxTrialBossTable.getTrialBossDesc(bossId));
    showNextLayer(*this, bossId);
  }

 private:
  int nextLayer() const { return g_Self->kTrialBossHandler->getNextLayer(bossId_); }

  mxMoneyPanel money_{at("money"), {EMoneyType::Diamond, EMoneyType::Tili}};
  int bossId_ = 1;
};

// Lets the player leaf through the layers from 1 to `maxLevel_` and fight or sweep the one shown.
// `curLevel_` is changed through showLayer alone, which redraws whatever depends on it. The window
// stays until the answer to the preview hides it.
class qnTrialBossLevelWnd : public Wnd<qnTrialBossLevelWnd> {
 public:
  static constexpr WndTraits traits{.layout = "trialboss_level", .keep = ERetainLevel::Lv2, .popIn = true};

  qnTrialBossLevelWnd() {
    // Neither arrow checks its range: showLayer disables the left one at layer 1 and the right one
    // at the highest.
    button("btnLeft", [this] { showLayer(curLevel_ - 1); });
    button("btnRight", [this] { showLayer(curLevel_ + 1); });
    button("btnPreview", [this] { previewLayer(bossId_, curLevel_); });
    button("btnFight", [this] { onFight(); });
    button("btnSweep", [this] { onSweep(1); });
    button("btnBatchSweep", [this] { onSweep(5); });
    // Vigor may have changed, so the prices are marked anew; the layer that the player has chosen
    // stays.
    whileShown({Event_Update_Data}, [this] { showCosts(); });
  }

  void refresh(int bossId, int topLayer) {
    // The boss must be set before the costs are shown, because the price is looked up for him.
    bossId_ = bossId;
    maxLevel_ = topLayer;
    at<Label>("lbTitle").setText(mxTrialBossTable.getTrialBossName(bossId));
    at<Sprite>("face").swapPicture(getHeroIconPath(mxTrialBossTable.getBossTemplateId(bossId)));
    showCosts();
    showLayer(topLayer);
  }

 private:
  void showCosts() {
    for (const auto& [name, runs] : {std::pair("btnFight", 1), {"btnSweep", 1}, {"btnBatchSweep", 5}})
      markPrice(at(name).at<Label>("lbCost"), cost(runs));
  }

  Award cost(int runs) const {
    return coins(EMoneyType::Tili, g_Self->kTrialBossHandler->getTrialBossCostTili(bossId_) * runs);
  }
  int layersWon() const { return g_Self->kTrialBossHandler->getTrialBossLevel(bossId_); }
  // True only if the last layer is both shown and won. With 50 layers, showing 50 with 49 won is
  // not the top, nor is showing 49 with 50 won.
  bool isAtTheTop() const { return std::min(curLevel_, layersWon()) >= mxTrialBossLayerTable.getMaxLayer(); }

  // Empty when the player's level will do.
  std::string roleLimit() const {
    const int needed = mxTrialBossLayerTable.getRoleLevelUnlock(curLevel_);
    // If the layer needs level 80, a player of 75 gets the text with 80 in it, and one of 80 gets
    // nothing. At the top no limit is named, as there the notice has its own text.
    return !isAtTheTop() && g_Self->getLevel() < needed ? text(10987, needed) : "";
  }

  void showLayer(int layer) {
    // Set first, as isAtTheTop and roleLimit both read it below.
    curLevel_ = layer;
    at<Label>("lbLevel").setText(text(11591, layer));
    showNotice(at("limit"), isAtTheTop() ? text(11814) : roleLimit());
    at<Button>("btnLeft").setEnabled(layer > 1);
    at<Button>("btnRight").setEnabled(layer < maxLevel_);
    // A sweep is for layers already won, so the layer still to be beaten can be fought but not
    // swept.
    for (const char* sweep : {"btnSweep", "btnBatchSweep"}) at<Button>(sweep).setEnabled(layer <= layersWon());
    showLayerDrops(awardsOfLayer(bossId_, layer));
  }

  // What is certain with its count, then what may come with its chance.
  void showLayerDrops(const TrialBossAwardRow& row) {
    // A copy, because the row belongs to the table and mustn't grow by what is appended.
    std::vector<Award> drops = row.awardList;
    append(drops, row.awardshow);
    size_t shown = 0;
    fillSlots(at("drops"), drops, [&](Node& slot, const Award& drop) {
      qnItem item(slot);
      item.refreshAward(drop);
      // The count tells the two lists apart, so the slots have to be filled in order. With two
      // certain drops, the first two keep their number and from the third on it gives way to the
      // chance.
      if (++shown > row.awardList.size())
        item.setItemNumber(mxRandBoxTable.getRateString(row.awardRandid, drop.type, drop.id));
    });
  }

  void onFight() {
    // The limit is the condition and also the message: an empty one lets the player pass, any
    // other is what he is told.
    attempt({roomForCrests(), afford({cost(1)}), need(roleLimit().empty(), roleLimit())},
            [this] { GS_TrialBoss_FightPreview_Req(bossId_, curLevel_); });
  }
  void onSweep(int runs) {
    // The player's level isn't checked, as showLayer enables the sweeps just for layers that he
    // has won. `runs` is held by reference, so the request must be sent before this returns.
    attempt({roomForCrests(), afford({cost(runs)})}, [&] { GS_TrialBoss_SaoDang_Req(bossId_, curLevel_, runs); });
  }

  int bossId_ = 1, maxLevel_ = 1, curLevel_ = 1;
};

void showTrialBossWnd() { openWnd<qnTrialBossWnd>(); }
void showTrialBossDetailWnd(int bossId) { openWnd<qnTrialBossDetailWnd>(bossId); }
void showTrialBossLevelWnd(int bossId, int topLayer) { openWnd<qnTrialBossLevelWnd>(bossId, topLayer); }
