// The artifacts by their fates, and one fate that rises when all its three have.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/artifacts/msg_artifact.h"
#include "gamelogic/artifacts/parts.h"
#include "gamelogic/artifacts/screens.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/showpiece.h"

class qnArtifaceFateWnd : public Wnd<qnArtifaceFateWnd> {
 public:
  static constexpr WndTraits traits{.layout = "artifactFate", .keep = ERetainLevel::Lv2, .full = true};

  // The rows are the same fates throughout, so a change only needs them redrawn, not filled again.
  qnArtifaceFateWnd() {
    whileShown({Event_Artifact_Data_Ack, Event_Update_Item, Event_Update_Data}, [this] { list_.refresh(); });
  }

  // Fills the list at once from what is known already; the answer to the request then redraws it.
  void refresh() {
    GS_Artifact_Data_Req();
    g_Self->kNewTagHandler->setStateValue(ENewTagType::Artifact, NEWTAG_STATE_OPENED);
    list_.fill(mxArtifactFateTable.records, showFate);
  }

 private:
  // A fate at level 0 shows its name alone; from level 1 on the level follows it. The taps take
  // the id by value, since they run after this call.
  static void showFate(Node& row, const ArtifactFateRow& fate) {
    const int id = fate.id, level = fateLevel(id);
    row.name = "fate" + numText(id);
    row.at<Label>("lbFate").setText(fate.name.str() + (level > 0 ? "  " + text(10014, level) : ""));
    showArtifacts(row.at("artifacts"), fate, [id](int artifactId) { showArtifactUpWnd(id, artifactId); });
    // Goes to the first artifact of the fate, while a touch on a cell above goes to that very
    // artifact.
    row.at<Button>("btnGo").onTap([id, first = fate.setList.front()] { showArtifactUpWnd(id, first); });
    row.at<Button>("btnRaise").onTap([id] { showArtifactFateUpWnd(id); });
    row.at("btnRaise/point").visible = g_Self->kArtifactHandler->fateCanUpgrade(id);
  }

  ListView& list_ = at<ListView>("list");
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

class qnArtifaceFateUpWnd : public Wnd<qnArtifaceFateUpWnd> {
 public:
  static constexpr WndTraits traits{.layout = "artifactFateUp", .keep = ERetainLevel::Lv2};

  qnArtifaceFateUpWnd() {
    closeOutside(at("panel"));
    // From level 0 the fate is activated, from then on upgraded; these are two requests. level_ is
    // the level last shown.
    button("btnRaise", [this] { (level_ > 0 ? GS_Artifact_FateUpgrade_Req : GS_Artifact_FateActive_Req)(fate_->id); });
    whileShown({Event_Artifact_Data_Ack}, [this] {
      // level_ must be compared before refresh replaces it, or a rise could not be noticed.
      if (fateLevel(fate_->id) > level_) piece_.flash();
      refresh(*fate_);
    });
  }

  // Runs both on opening and after each answer, and takes the fate's level anew each time.
  void refresh(const ArtifactFateRow& fate) {
    fate_ = &fate;
    level_ = fateLevel(fate.id);
    // A fate's own quality is not used here: the pedestal takes that of the last artifact in the
    // set, or 1 if that has no row.
    const ArtifactRow* const last = mxArtifactTable.getRecord(fate.setList.back());
    piece_.show(fate.icon, last ? last->quality : 1);
    at<Label>("lbFate").setText(fate.name.str() + "  " + text(10014, level_));
    // Without a handler the cells take no touches and show no points.
    showArtifacts(at("artifacts"), fate);
    showEffects(at("effects"), fate.buffId, fate.phaseBase, fate.phaseGrowth, level_);
    // nextArtifactLevel stops at the top, so a next level that is no higher means the end. With a
    // top of 30, level 4 gives text 11708 with 5, while level 30 gives 10298. Fates thus share the
    // top level of artifacts.
    at<Label>("lbTip").setText(nextArtifactLevel(level_) > level_ ? text(11708, level_ + 1) : text(10298));
    at<Button>("btnRaise").setTitle(text(level_ > 0 ? 10167 : 10166));
    // Gray is only a look here; the tap handler above does not ask fateCanUpgrade itself.
    at<Button>("btnRaise").setGray(!g_Self->kArtifactHandler->fateCanUpgrade(fate.id));
  }

 private:
  const ArtifactFateRow* fate_ = nullptr;
  int level_ = 0;
  Showpiece piece_{at("showpiece")};
};

void showArtifactFateWnd() { openWnd<qnArtifaceFateWnd>(); }
void showArtifactFateUpWnd(int fateId) {
  if (const ArtifactFateRow* const fate = mxArtifactFateTable.getRecord(fateId)) openWnd<qnArtifaceFateUpWnd>(*fate);
}
