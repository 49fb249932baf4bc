// The elite stages: a strip of them to choose from, and the chosen one's boss with what he drops.
#include <algorithm>

#include "engine/label.h"
#include "engine/list_view.h"
#include "engine/sprite.h"
#include "gamebase/base_wnd.h"
#include "gamebase/guide.h"
#include "gamebase/resource_view.h"
#include "gamecore/modes/force_elite_handler.h"
#include "gamecore/modes/force_elite_tables.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/campaign/parts.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/trials/parts.h"
#include "gamelogic/trials/screens.h"

namespace {
// With the current stage at index 3 the strip holds indexes up to max(6, 3 + 2) = 6; at index 10
// it goes up to 12.
constexpr int kLeastEliteCells = 6, kEliteCellsAhead = 2;

Award eliteCost(int runs) { return coins(EMoneyType::Tili, kForceEliteBaseTable->constTili * runs); }

// A stage whose chapter has no row is announced with 0 in place of the chapter's number.
std::string whenEliteOpens(const ForceEliteLevelRow& stage) {
  const ForceEliteRow* const chapter = mxForceEliteTable.getRecord(stage.fid);
  return text(10092, chapter ? chapter->mainId : 0);
}

// The first one, should the tables not know where the player stands.
const ForceEliteLevelRow& currentElite() {
  // This needs a table with at least one row, since front() of an empty one is undefined. The
  // reference leads into the table itself, and the window keeps its address.
  const auto* const stage = mxForceEliteLevelTable.getRecord(g_Self->kForceEliteHandler->getCurForceEliteLevelId());
  return stage ? *stage : mxForceEliteLevelTable.records.front();
}
}  // namespace

// `stage_` is the one piece of state behind the window: the strip marks it, the details describe
// it, and the buttons act on it. A touch on a cell moves it, and refresh sets it back to where the
// player stands.
class qnForceEliteWnd : public Wnd<qnForceEliteWnd> {
 public:
  static constexpr WndTraits traits{.layout = "forceelite", .full = true};

  qnForceEliteWnd() {
    for (const char* fight : {"btnBigFight", "btnFight"}) button(fight, [this] { onFight(); });
    button("btnSweep", [this] { onSweep(1); });
    button("btnBatchSweep", [this] { onSweep(5); });
    button("btnLockGoto", [this] { onLockGoto(); });
    // A change in the elite stages draws everything anew and returns to the current stage. The
    // events below redraw the details alone, so the player's own choice stays.
    whileShown({Event_Update_ForceElite}, [this] { refresh(); });
    whileShown({Event_ForceEliteSaoDangAck, Event_Update_Data}, [this] { refreshLevelDetail(); });
  }

  void refresh() {
    g_Guide->execGuide(GUIDE_STEP_FORCEELITE, 1);
    g_Self->kNewTagHandler->setStateValue(ENewTagType::Elite, NEWTAG_STATE_OPENED);
    stage_ = &currentElite();
    std::vector<const ForceEliteLevelRow*> listed;
    // Rows are picked by their index and not by their place in the table, so those beyond the
    // limit are left out wherever they stand.
    for (const ForceEliteLevelRow& stage : mxForceEliteLevelTable.records)
      if (stage.index <= std::max(kLeastEliteCells, stage_->index + kEliteCellsAhead)) listed.push_back(&stage);
    list_.fill(std::move(listed), [this](Node& cell, const ForceEliteLevelRow* stage) { showCell(cell, *stage); });
    // Cells count from 0. Up to index 3 the strip starts at its first cell; at index 10 with 12
    // cells listed it goes to min(12, 12) - 1 = 11, which brings the stages ahead into view.
    list_.scrollToCell(stage_->index <= 3 ? 0 : std::min(stage_->index + kEliteCellsAhead, list_.count()) - 1);
    refreshLevelDetail();
  }

  void onFight() {
    // The chapter must be open and the vigor for one run at hand before the preview is asked for.
    attempt({need(isChapterOpen(), whenEliteOpens(*stage_)), afford({eliteCost(1)})},
            [this] { GS_ForceElite_FightPreview_Req(stage_->id, g_Self->getPlayerId()); });
  }

 private:
  bool isChapterOpen() const { return g_Self->kForceEliteHandler->isForceUnLock(stage_->fid); }

  void showCell(Node& cell, const ForceEliteLevelRow& stage) {
    const auto [canFight, canSweep] = g_Self->kForceEliteHandler->getForceEliteCanFightSweep(stage.id);
    cell.name = "stage" + numText(stage.index);
    cell.at<Label>("lbNumber").setText(numText(stage.index));
    cell.at<Sprite>("face").swapPicture(resourceView(EResourceType::Hero, bossOf(stage)).icon);
    cell.at("face").gray = cell.at("lock").visible = !canFight;
    cell.at("passed").visible = canSweep;
    // Stages are compared by address, which works because both pointers lead to rows of the same
    // table.
    cell.at("pick").visible = &stage == stage_;
    // The row is held by reference and the cell isn't held at all. The strip is refreshed too, or
    // the mark would stay on the stage chosen before.
    cell.at<Button>("btnStage").onTap([this, &stage] {
      stage_ = &stage;
      list_.refresh();
      refreshLevelDetail();
    });
  }

  static int bossOf(const ForceEliteLevelRow& stage) {
    // The first of the stage's guards stands for the boss; a stage that lists none is looked up by
    // its own id.
    return mxForceEliteNpcTable.getBossTemplateId(stage.npcList.empty() ? stage.id : stage.npcList.front());
  }

  void refreshLevelDetail() {
    const int boss = bossOf(*stage_);
    showBossStage(at("boss"), boss, text(11351, resourceView(EResourceType::Hero, boss).name));
    showDrops(at("drops"), stage_->awardList);
    const mxForceEliteHandler& elite = *g_Self->kForceEliteHandler;
    // When the tables lack the player's current stage, `stage_` has fallen back to the first row.
    // Then none of the three groups below is shown, as nothing sure can be said of the player's
    // progress.
    const bool isKnown = mxForceEliteLevelTable.getRecord(elite.getCurForceEliteLevelId()) != nullptr;
    const auto [canFight, canSweep] = elite.getForceEliteCanFightSweep(stage_->id);
    at("passedGroup").visible = isKnown && canSweep;
    at("btnBigFight").visible = isKnown && !canSweep && canFight && isChapterOpen();
    // This reads what the line before has just set, so the order matters. For a known stage
    // exactly one of the three shows: passed if it can be swept, the big button if it can be
    // fought in an open chapter, and locked otherwise.
    at("locked").visible = isKnown && !canSweep && !at("btnBigFight").visible;
    for (const auto& [name, runs] :
         {std::pair("btnBigFight", 1), {"btnFight", 1}, {"btnSweep", 1}, {"btnBatchSweep", 5}})
      markPrice(at(name).at<Label>("lbCost"), eliteCost(runs));
    // A stage can be locked in an open chapter as well, so the text tells the two cases apart.
    at<Label>("lbLock").setText(isChapterOpen() ? text(11592) : whenEliteOpens(*stage_));
  }

  void onSweep(int runs) {
    // `runs` is captured by reference, so the request has to go out before onSweep returns.
    attempt({afford({eliteCost(runs)})}, [&] { GS_ForceElite_SaoDang_Req(stage_->id, runs); });
  }

  // In an open chapter this leads back to the current stage; in a closed one it follows the link
  // to "force".
  void onLockGoto() { isChapterOpen() ? refresh() : void(execLink("force")); }

  mxMoneyPanel money_{at("money"), {EMoneyType::Diamond, EMoneyType::Tili}};
  ListView& list_ = at<ListView>("stages");
  // Set from the start, so the buttons have a stage to act on even before the first refresh.
  const ForceEliteLevelRow* stage_ = &currentElite();
};

void showForceEliteWnd() { openWnd<qnForceEliteWnd>(); }
// The fight passes the same checks as a touch on the button.
void fightNextEliteLevel() { openWnd<qnForceEliteWnd>().onFight(); }
