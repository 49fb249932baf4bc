/*
 * Fills a bar with the player's next peerage task and its progress, and sends a tap to where the
 * task goes on. Each Event_Peerage_Data_Ack runs refreshPeerage, which hides the bar or fills it
 * and passes the text to refreshPeerageTxt. That one writes it to two labels on one strip inside a
 * clipping view and, if it is too wide, moves the strip in an endless loop.
 */
#include "gamelogic/main/peerage_bar.h"

#include "engine/button.h"
#include "engine/progress_bar.h"
#include "gamebase/doudong_effect.h"
#include "gamebase/text_style.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/tasks/screens.h"

namespace {
void openTitles() {
  g_PeerageGuide = 1;
  execLink("peerage");
}

void onPeerage() {
  // A notify goes before the task, whose own link is followed only when there is none; with
  // neither, the titles open.
  const TaskEntry* const task = g_Self->kTaskHandler->getPeerageTask();
  if (g_Self->kTaskHandler->hasPeerageNotify())
    execLink("peerage");
  else if (task)
    execLink(mxTaskTypeTable.getTaskLink(task->TaskType));
  else
    openTitles();
}

Label& addLine(Node& strip) {
  Label& line = strip.add(make<Label>("", textStyle("value")));
  line.setFontSize(21);
  line.anchor = {0, 0.5f};
  return line;
}
}  // namespace

// Both labels are added to strip_, so it must stay declared before text_ and copy_ in the class.
PeerageBar::PeerageBar(Node& bar)
    : bar_(bar),
      text_(addLine(strip_)),
      copy_(addLine(strip_)),
      effectDoudong_(createDoudongEffect(bar.at("spriteIcon"))),
      answered_(g_GameEventMgr.registerEvent(Event_Peerage_Data_Ack, [this] { refreshPeerage(); })) {
  view_.clips = true;
  bar.at<Button>("btnPeerage").onTap(onPeerage);
  bar.at<Button>("btnPeerageIcon").onTap(openTitles);
}

void PeerageBar::refreshPeerage() {
  const mxTaskHandler& tasks = *g_Self->kTaskHandler;
  const int title = g_GameData->PeerageInfo->BaseInfo.PeerageId;
  bar_.visible =
      !mxFunHelper.isLockNoTip(EFuncType::Peerage) && g_GameData->PeerageInfo && title < tasks.getMaxPeerageLevel();
  if (!bar_.visible) return;
  bar_.at<Sprite>("spriteIcon").swapPicture(mxPeerageTable.getPeerageIcon(title));
  bar_.at("glow").visible = tasks.hasPeerageNotify();

  // With a big notify the task stays null: the fixed text shows and the progress label is empty.
  const TaskEntry* const task = tasks.hasPeerageBigNotify() ? nullptr : tasks.getPeerageTask();
  const PeerageTaskRow* const row = task ? mxPeerageUpgradeTaskTable.getRecord(task->TaskId) : nullptr;
  refreshPeerageTxt(row ? mxTaskTypeTable.getTaskDesc(task->TaskType, row->targetN, row->targetM) : text(11608));
  const double percent = task && task->Target > 0 ? task->Reach / task->Target * 100 : 99;
  bar_.at<ProgressBar>("barTask").setPercentage(float(std::clamp(percent, 0.0, 99.0)));
  bar_.at<Label>("lbProgress")
      .setText(!task                ? ""
               : isClaimable(*task) ? text(11617)
                                    : fillText("%d/%d", task->Reach, task->Target));
}

// A text that is too long runs round, followed by its copy.
void PeerageBar::refreshPeerageTxt(const std::string& line) {
  constexpr float gap = 50, speed = 100;
  // An answer that brings the same text leaves the running loop alone instead of starting it over.
  if (line == text_.text()) return;
  bar_.settle();
  text_.setText(line);
  copy_.setText(line);
  const Vec2 start{0, view_.size.h / 2};
  // A text 300 wide in a view of 200 gives a turn of 350. The copy is placed there and the strip
  // moves 350 in 3.5 s; the copy then stands where the text began, so the jump back to the start
  // isn't seen.
  const float turn = text_.textSize().w + gap;
  strip_.stopActions();
  strip_.position = start;
  copy_.position.x = turn;
  copy_.visible = text_.textSize().w > view_.size.w;
  if (copy_.visible) strip_.run(forever(sequence({delay(3), moveBy(turn / speed, {-turn, 0}), moveTo(0, start)})));
}

void PeerageBar::shake() { effectDoudong_.playOnceAnimation(); }
