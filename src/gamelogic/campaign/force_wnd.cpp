// The campaign's page in the main window: the globe, the strip of chapters below it, and the way into the chosen one.
#include "engine/settings.h"
#include "gamebase/events.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/known_row.h"
#include "gamebase/layout.h"
#include "gamebase/text.h"
#include "gamebase/ui_animation.h"
#include "gamebase/ui_effect.h"
#include "gamecore/combat_scene.h"
#include "gamecore/combat_system.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/player_key.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/globe.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/campaign/parts.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/main/main_page.h"
#include "gamelogic/main/new_functions.h"
#include "gamelogic/main/screens.h"

namespace {
int currentChapter() { return force().getCurForceLevelId().chapter; }
// Tells the player why, when he can't go there.
bool mayVisit(int chapter) {
  // Both the player's level and his progress must allow the chapter. The strip also lists chapters
  // beyond the current one, so a tap on it can fail either test.
  return attempt({need(force().isForceUnLock(chapter), text(10156, knownRow(mxForceTable.getRecord(chapter)).roleLvl)),
                  need(chapter <= currentChapter(), 11592)});
}

// What the chapter just finished has opened is announced until its award is taken.
void getFuncGuide() {
  const FunctionRow* const func = mxFunctionUnlockTable.getMainLevelFunction();
  if (!func || func->showTime != EFunShowTime::Home) return;
  g_NewFunctions.pushHomeFunShow(*func);
  showNewFuncWnd(func, true);
}

// refresh chooses a chapter, scrolls the strip to it and may announce a new one, while redraw only
// brings the page up to date. A journey starts in gotoNextForce, runs on the globe and ends in
// arriveAt, which calls refresh; travelling_ holds back redraws until then.
class qnForceWnd : public MainPage {
 public:
  qnForceWnd() {
    at<Button>("btnChapter").onTap([this] { showForceLevelWnd(chapterId_); });
    at<Button>("btnAward").onTap([] { showForceTargetWnd(); });
    for (const GameEvent event : {Event_StarAward_Ack, Event_Update_TargetAward})
      events_.push_back(g_GameEventMgr.registerEvent(event, [this] { redraw(); }));
    // Unlike the award events above, a general update of the data is ignored while the page is out
    // of sight.
    events_.push_back(g_GameEventMgr.registerEvent(Event_Update_Data, [this] {
      if (isShown()) redraw();
    }));
    events_.push_back(g_GameEventMgr.registerEvent(Event_BalanceOver_Win, [this] { onBalanceOverWin(); }));
  }

  void refresh(int chapter) override {
    checkNewChapterShow();
    // -1 asks for the current chapter, but at least the first.
    chapterId_ = chapter == -1 ? std::max(currentChapter(), 1) : chapter;
    // Goes back one chapter at most: a locked chapter 8 becomes 7, which is not tested again.
    if (chapterId_ > 1 && !force().isForceUnLock(chapterId_)) --chapterId_;
    redraw();
    // The chosen chapter, and both its neighbours.
    layout_.settle();
    // Cells count from 0 and chapters from 1. For chapter 5 this goes to cell 5, which is chapter
    // 6, and the next line to cell 3, which is chapter 4; both are held within the strip.
    strip_.scrollToCell(std::min(chapterId_, strip_.count() - 1));
    strip_.scrollToCell(std::max(chapterId_ - 2, 0));
  }
  void onFrameUpdate(float) override {
    if (!travelling_ && g_GameStateMachine->isOneSecondPassed()) globe_.performSometimes();
  }

 private:
  void redraw() {
    const ForceRow* const row = mxForceTable.getRecord(chapterId_);
    // Showing the globe stops its actions, so an event that arrives on the way must not redraw, or
    // the journey would break off.
    if (!row || travelling_) return;
    globe_.show(chapterId_);
    at<Label>("lbChapter").setText(chapterTitle(chapterId_));
    at<Label>("lbTitle").setText(chapterName(chapterId_));
    at<Label>("lbHint").setText(row->desc);
    at("hint").visible = !force().isForcePass(chapterId_) && !row->desc.empty();
    showLandscape();

    const ForceTarget& target = g_GameData->ForceInfo->ForceTarget;
    setGlowing(at("glow"), force().hasForceTargetNotify());
    // Counts the perfect chapters since the last target taken: with 7 perfect and target 4
    // claimed, three of the four stars are lit.
    for (int star = 1; star <= 4; ++star)
      at("targetStar" + numText(star)).gray = star > target.PerfectCount - target.TargetAward;

    // Lists one chapter beyond the current one, but never stops short of chapter 6: at chapter 3
    // the limit is 6, at chapter 9 it is 10.
    std::vector<int> chapters;
    for (const ForceRow& listed : mxForceTable.records)
      if (listed.id <= std::max(currentChapter() + 1, 6)) chapters.push_back(listed.id);
    strip_.fill(std::move(chapters), [this](Node& cell, int chapter) { fillCell(cell, chapter); });
  }

  // Behind the globe lies the land of the chapter's last stage.
  void showLandscape() {
    const auto stages = mxForceLevelTable.getRecordsByFid(chapterId_);
    // The exchange stores the new scene even as it compares the old one, so the scenery is loaded
    // only when the scene differs.
    if (stages.empty() || std::exchange(sceneId_, stages.back().sceneId) == stages.back().sceneId) return;
    at<Scenery>("scenery").show(sceneryOf(sceneId_));
  }

  void fillCell(Node& cell, int chapter) {
    const bool chosen = chapter == chapterId_, perfect = force().isForcePerfect(chapter);
    auto& picture = cell.at<Sprite>("picture");
    picture.swapPicture(chapterPicture(chapter));
    picture.gray = !chosen && (chapter > currentChapter() || !force().isForceUnLock(chapter));
    cell.at<Label>("lbNumber").setText(numText(chapter));
    cell.at("point").visible = force().hasForceAwardNotify(chapter);
    cell.at("perfect").visible = perfect;
    cell.at("star").gray = !perfect;
    cell.at("cleared").visible = !perfect && force().isForcePass(chapter);
    cell.at("frame").visible = chosen;
    cell.at<Box>("plate").setGround(chosen ? "parts/count_own" : "parts/count");
    Place& content = cell.at("content").place();
    content.bottom = chosen ? 34 : 4;
    content.changed();
    cell.at<Button>("btnCell").onTap([this, chapter] {
      if (mayVisit(chapter)) gotoNextForce(chapter);
    });
  }

  // The order matters: a chest that is ready is claimed even where the chapter can't be visited.
  // After that come the checks for the visit, and a chapter whose chest is still to be earned asks
  // before the hero leaves for it.
  void onMarker(int chapter) {
    if (force().hasForceAwardNotify(chapter)) return GS_Force_StarAward_Req(chapter);
    if (!mayVisit(chapter) || chapter == chapterId_) return;
    if (!force().hasChest(chapter)) return gotoNextForce(chapter);
    showMessageBoxWnd(text(11616), thenGoTo(chapter), text(10134));
  }
  std::function<void()> thenGoTo(int chapter) {
    // The answer may come long after this call, so the page is held by a Ref and not by a bare
    // pointer.
    return [page = Ref<qnForceWnd>(this), chapter] { page->gotoNextForce(chapter); };
  }

  // The hero walks to a near chapter; on the way to a far one the curtain falls.
  void gotoNextForce(int target) {
    if (target == chapterId_ || travelling_) return;
    // From chapter 4 to 6 the globe turns two steps in two seconds. From 4 to 9 it turns a single
    // step in one second while the curtain closes, and arriveAt shows the real target behind it.
    const bool far = std::abs(target - chapterId_) > 2;
    const int steps = far ? (target > chapterId_ ? 1 : -1) : target - chapterId_;
    travelling_ = true;
    // arriveAt tells a far journey by the visible curtain, so one left over from an earlier
    // opening must go first.
    curtain_.visible = false;
    globe_.travel(steps);
    if (far) playCurtain("kit/fx/curtain_close");
    // The wait matches the globe's turn, which takes one second for each step.
    run(blocking(sequence({delay(float(std::abs(steps))), call([=, this] { arriveAt(target); })})));
  }
  void arriveAt(int chapter) {
    // Cleared before refresh, whose redraw would otherwise return without showing the new chapter.
    travelling_ = false;
    refresh(chapter);
    if (!curtain_.visible) return;
    playCurtain("kit/fx/curtain_open");
    curtain_.after(curtain_.getAnimDuration("animation"), [this] { curtain_.visible = false; });
  }
  void playCurtain(std::string_view figure) {
    curtain_.stopActions();
    curtain_.visible = true;
    curtain_.refreshBone(figure);
    curtain_.setAnimation("animation");
  }

  void checkNewChapterShow() {
    const auto [level, chapter] = force().getCurForceLevelId();
    const std::string key = playerKey("_force_chaptershow_", chapter);
    // The chapter is announced only while its first stage is the current one and this player has
    // no mark for it yet. In all other cases just the function guide gets its turn.
    if (chapter <= 1 || level != mxForceLevelTable.getFirstId(chapter) || !getConfigValue(key).empty())
      return getFuncGuide();
    showNewForceChapterWnd(chapter, [key, travel = thenGoTo(chapter)] {
      // The mark is set before the journey, because arriving calls refresh, which comes back to
      // this check and would announce the chapter again.
      setConfigValue(key, "1");
      getFuncGuide();
      travel();
    });
  }
  void onBalanceOverWin() {
    redraw();
    // lastChapterId was noted before the result of the fight was taken over, so a difference means
    // that this win led into a new chapter. The announcement waits until the combat has been left.
    if (force().lastChapterId == currentChapter()) return;
    g_CombatSystem->whenLeft([page = Ref<qnForceWnd>(this)] { page->checkNewChapterShow(); });
  }

  // Must stay ahead of the members below: they are initialised in order of declaration and look up
  // nodes that this layout brings.
  Node& layout_ = addLandscape("force");
  ChapterGlobe& globe_ = at("globe").add(make<ChapterGlobe>([this](int id) { onMarker(id); }));
  ListView& strip_ = at<ListView>("chapters");
  mxUIAnimation& curtain_ = at<mxUIAnimation>("curtain");
  std::vector<EventToken> events_;
  bool travelling_ = false;
  int chapterId_ = -1, sceneId_ = 0;
};
}  // namespace

Ref<MainPage> createForceWnd() { return make<qnForceWnd>(); }
