/*
 * Keeps two queues, one for the marquee and one for the banner, and plays each a line at a time.
 * The refresh methods only add entries; update takes them out when the main state is on and
 * nothing is paused. The flags scrolling_ and turning_ are raised when a line starts and lowered
 * by the last step of its animation, which is what lets the next line begin. Both layers hang
 * under one root that is loaded again whenever the scene has changed.
 */
#include "gamelogic/chat/broadcast.h"

#include <algorithm>

#include "engine/label.h"
#include "engine/stage.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/layout.h"
#include "gamebase/markup.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/chat_record.h"
#include "gamecore/social/chat_text.h"
#include "gamecore/social/message_tables.h"

mxBroadcast& g_Broadcast = *new mxBroadcast;

// ---- The queues ----

void mxBroadcast::makeRoom(std::deque<Entry>& queue) {
  // Called before an entry is added: at 50 nothing leaves and the queue grows to 51, at 51 the
  // front one leaves first. So 51 is the most a queue holds.
  if (queue.size() > 50) queue.pop_front();
}

void mxBroadcast::refreshBrocast(ContentRecord entry) {
  if (g_Self && g_Self->getLevel() <= 2) return;  // he has enough to look at
  makeRoom(scrollDataList_);
  scrollDataList_.push_back({std::move(entry)});
}

void mxBroadcast::refreshBrocastStr(std::string text) {
  makeRoom(scrollDataList_);
  scrollDataList_.push_back({{std::move(text), {}}, true});
}

void mxBroadcast::refreshTurnInfo(ContentRecord entry) {
  makeRoom(turnDataList_);
  turnDataList_.push_back({std::move(entry)});
}

void mxBroadcast::refreshTurnInfoStr(std::string text, bool completed) {
  // Only waiting entries count as duplicates; a text already on the banner has left the queue and
  // can be queued again.
  if (std::ranges::any_of(turnDataList_, [&](const Entry& queued) { return queued.content.Label == text; })) return;
  makeRoom(turnDataList_);
  // Added at the front, so of several such texts the latest is shown first.
  turnDataList_.push_front({{std::move(text), {}}, true, completed});
}

std::string mxBroadcast::getBrocastMsg(const ContentRecord& entry) {
  // A label that finds no template is itself taken as the text, and the parameters are filled in
  // either way.
  const std::string known = mxScrollTempTable.getTemp(toInt(entry.Label));
  return getContentString({known.empty() ? entry.Label : known, entry.Params});
}

// ---- On the screen ----

void mxBroadcast::update() {
  // The queues are looked at once a second, so a line may wait a moment after the one before has
  // ended.
  if (isPause_ || !g_GameStateMachine->isOneSecondPassed()) return;
  if (g_GameStateMachine->getCurrStateId() != GameState_Main) return;
  if (!scrolling_ && !stopScrolling && !scrollDataList_.empty()) updateScroll();
  if (!turning_ && !turnDataList_.empty()) updateTurn();
}

Node& mxBroadcast::layer(std::string_view name) {
  // A root left in a former scene would not be seen, so the layout is loaded into the present one.
  if (!root_ || root_->parent() != &stage().scene())
    root_ = &stage().scene().add(LayoutReaderLoad("broadcast"), ZORDER_TOP);
  Node& layer = root_->at(name);
  layer.visible = true;
  // After resetState an old banner may still be running; its last step would hide the new one and
  // lower the flag early.
  layer.stopActions();
  return layer;
}

void mxBroadcast::updateScroll() {
  const std::string line = removeColorString(scrollDataList_.front().text());
  scrollDataList_.pop_front();
  // An empty line is used up without raising the flag, so the next one gets its chance at the
  // following check.
  if (line.empty()) return;
  scrolling_ = true;
  g_Self->kChatHandler->onNewChatNtf({textLine(EChatType::ESystem, {}, line, serverTime())});

  Node& marquee = layer("marquee");
  auto& label = marquee.at<Label>("lbMarquee");
  label.wrap(0);
  label.setText(replaceLineBreaks(line, " "));
  root_->settle();

  constexpr float kFits = 680, kMiddle = 365, kLongRest = 40, kStart = 750, kSpeed = 55;
  const float width = label.textSize().w, height = label.parent()->size.h / 2;
  const bool fits = width <= kFits;
  // Places count from the edge of the screen.
  const auto place = [&](float x) { return Vec2{x - marquee.box().x, height}; };
  label.anchor = {0, 0.5f};
  label.position = place(kStart);
  // The marquee's movement runs on the label and not on the layer, so it is stopped here as well.
  label.stopActions();
  label.run(sequence({moveTo(0.6f, place(fits ? kMiddle - width / 2 : kLongRest)), delay(1.5f),
                      moveTo(fits ? 3 : std::clamp((width - kFits) / kSpeed, 5.f, 10.f), place(-width)),
                      call([this, &marquee] { scrolling_ = marquee.visible = false; })}));
}

void mxBroadcast::updateTurn() {
  const Entry entry = std::move(turnDataList_.front());
  turnDataList_.pop_front();
  const std::string line = removeColorString(entry.text());
  if (line.empty()) return;
  turning_ = true;

  Node& banner = layer("banner");
  banner.at<Label>("lbBanner").setText(line);
  banner.at("completed").visible = entry.isCompleted;
  banner.anchor = {0.5f, 0.5f};
  banner.scale = {1, 0};
  banner.opacity = 0;
  // Takes 0.2 + 0.2 + 1.5 + 0.2 = 2.1 seconds, and turning_ holds back the next entry until the
  // end.
  banner.run(sequence({fadeTo(0.2f, 1), scaleTo(0.2f, 1), delay(1.5f), scaleTo(0.2f, Vec2{1, 0}),
                       call([this, &banner] { turning_ = banner.visible = false; })}));
}
