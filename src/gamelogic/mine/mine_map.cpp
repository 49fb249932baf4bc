/*
 * Turns a finger on the board into one tool request, then plays the answer. preview() remembers
 * the cell and tints the reach; release() checks stock and cell, copies what the tool will hit and
 * sends the request. When the answer is in, showPropsUseEffect() takes that stroke and runs the
 * tool, strike() and descend() one after another. Two depths are in use: view_.curDepath() belongs
 * to the pictures, getEndlessCurDepth() to the newest answer, and refresh() makes them equal.
 */
#include "gamelogic/mine/mine_map.h"

#include "engine/button.h"
#include "gamebase/audio_system.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamebase/ui_animation.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/mine/msg_endless_mine.h"

namespace {
constexpr std::string_view kBlastSound = "audio/sound/qn_bomb_2.mp3";

qnEndlessMineHandler& mineHandler() { return *g_Self->kEndlessMineHandler; }
const std::vector<MineRow>& newestMineMap() { return mineHandler().EndlessMineInfo->EndlessMineMap; }

// Goes round the pool: with five children the sixth call gets the first one again, even if it is
// still playing. The pool must not be empty, as its size is the divisor.
Node& nextOfPool(Node& pool, size_t& used) { return *pool.children()[used++ % pool.children().size()]; }
}  // namespace

qnEndlessMineMap::qnEndlessMineMap(Node& wnd, std::function<void()> onToolUsed)
    : shaft_(wnd.at("shaft")),
      effects_(wnd.at("effects")),
      view_(shaft_),
      touch_(wnd.at<Button>("btnBoard")),
      cursor_(wnd.at<Sprite>("cursor")),
      onToolUsed_(std::move(onToolUsed)) {
  touch_.pressedScale = 1;
  for (const ControlEvent event : {ControlEvent::Down, ControlEvent::DragInside})
    touch_.on(event, [this] { preview(touch_.touch()); });
  for (const ControlEvent event : {ControlEvent::UpInside, ControlEvent::UpOutside})
    touch_.on(event, [this] { release(); });
  // A cancelled touch uses no tool.
  touch_.on(ControlEvent::Cancel, [this] { endPreview(); });
}

void qnEndlessMineMap::refresh() {
  // The depth comes first, because showRows() picks its rows by it. Touches come back here after
  // descend() has turned them off.
  view_.showDepth(mineHandler().getEndlessCurDepth());
  view_.showRows(newestMineMap());
  touch_.touchable = true;
}

void qnEndlessMineMap::setTool(int propsId) {
  tool_ = propsId;
  cursor_.swapPicture(resourceView(EResourceType::Props, propsId).icon);
}

// ---- Under the finger ----
const MineCell* qnEndlessMineMap::workableCell() const {
  // The limit is the depth that is shown, not the newest one: rows below it can be seen but not
  // worked until the shaft has moved. Null also when no cell was touched.
  return curCell_ && curCell_->row < view_.curDepath() ? mineCellAt(newestMineMap(), *curCell_) : nullptr;
}

// A finger that slides off the board keeps its last cell.
void qnEndlessMineMap::preview(const Touch& touch) {
  if (const std::optional<MineSpot> spot = view_.spotAt(touch.at)) curCell_ = spot;
  const MineCell* const cell = workableCell();
  cursor_.visible = cell != nullptr;
  if (!cell) return view_.showReach({}, false);
  cursor_.position = MineView::middleOf(*curCell_);
  view_.showReach(mineToolReach(tool_, *curCell_, mineHandler().getEndlessCurDepth()), fitsMineCell(tool_, *cell));
}

void qnEndlessMineMap::endPreview() {
  curCell_.reset();
  cursor_.visible = false;
  view_.showReach({}, false);
}

void qnEndlessMineMap::release() {
  const MineCell* const cell = workableCell();
  if (!cell) return endPreview();
  // Copied before endPreview() clears curCell_.
  Stroke stroke{tool_, {*curCell_, *cell}, {}};
  endPreview();
  const MineProps* const stock = mineHandler().getPropsInfoById(stroke.tool);
  if (!attempt({need(stock && stock->Count > 0, 10485)})) return;
  // This sets tool_ back to the pickaxe, so from here on only stroke.tool tells what was used. It
  // happens even if the cell is then refused.
  onToolUsed_();
  if (!attempt({need(cell->Visible == ETrueORFalse::True, 11856),
                need(fitsMineCell(stroke.tool, *cell), stroke.tool == kMinePickaxe ? 11857 : 11858)}))
    return;

  // The cells are copied as they are now. When the answer is played the map may already hold the
  // new state, but the effects still need the old Plot and Prog.
  for (const MineSpot spot : mineToolReach(stroke.tool, stroke.aimedAt.spot, mineHandler().getEndlessCurDepth()))
    if (const MineCell* hit = mineCellAt(newestMineMap(), spot); hit && hit->Plot != EEndlessMinePlotType::Empty)
      stroke.hits.push_back({spot, *hit});
  // An earlier answer whose finds are still held is applied before the next request goes out.
  showAwardList();
  const auto request = stroke.tool == kMineDrill  ? GS_EndlessMine_Drill_Req
                       : stroke.tool == kMineBomb ? GS_EndlessMine_Bomb_Req
                                                  : GS_EndlessMine_Dig_Req;
  request(stroke.aimedAt.was.Index);
  lastStroke_ = std::move(stroke);
  g_Audio.playSound("audio/sound/qn_ui_click.mp3");
}

// ---- The answer ----
void qnEndlessMineMap::showPropsUseEffect() {
  // Ends the sequence of an earlier stroke, so that its strike() and descend() don't run into this
  // one. Nothing is lost by it: both read the newest map and depth.
  effects_.stopActions();
  const std::optional<Stroke> stroke = std::exchange(lastStroke_, std::nullopt);
  if (!stroke || !mineHandler().toolAnswer.isHeld()) {  // nothing to play
    mineHandler().toolAnswer.settle();
    return refresh();
  }
  findsAt_ = stroke->aimedAt.spot;
  const bool isBomb = stroke->tool == kMineBomb;
  if (stroke->tool != kMineDrill) playAt(effects_.at<mxUIAnimation>(isBomb ? "bomb" : "pickaxe"), findsAt_);
  // The strike falls when the tool lands: after 14/30 s for the bomb, 8/30 s for the pickaxe, and
  // after the whole sweep for the drill. The lambda holds its own copy of the stroke, as
  // lastStroke_ is empty by now.
  effects_.run(sequence({stroke->tool == kMineDrill ? drillSweep(*stroke) : delay(isBomb ? 14 / 30.f : 8 / 30.f),
                         call([this, stroke] { strike(*stroke); }), delay(0.3f), call([this] { descend(); })}));
}

// Down the column, a row every four thirtieths of a second.
Ref<Action> qnEndlessMineMap::drillSweep(const Stroke& stroke) {
  const int top = view_.curDepath() - kWorkableRows, column = stroke.aimedAt.spot.column;
  auto& drill = effects_.at<mxUIAnimation>("drill");
  playAt(drill, {top, column});
  drill.run(moveTo(25 / 30.f, MineView::middleOf({view_.curDepath() - 1, column})));

  // Keeps the sweep at 0.9 s even with no hits, so that the drill, which needs 25/30 s, gets to
  // the bottom.
  std::vector<Ref<Action>> steps{delay(0.9f)};
  for (const Hit& hit : stroke.hits) {
    // The reach was taken with the newest depth and can go below the rows that the drill passes in
    // the picture.
    if (hit.spot.row >= view_.curDepath()) continue;
    // The top row bursts after 1/30 s, the third after (1 + 4 * 2) / 30 = 0.3 s.
    steps.push_back(sequence({delay(float(1 + 4 * (hit.spot.row - top)) / 30), call([this, hit] {
                                playAt(effects_.at<mxUIAnimation>("blast"), hit.spot);
                                g_Audio.playSound(kBlastSound);
                                crumble(hit, hit.was.Plot == EEndlessMinePlotType::Clod);
                              })}));
  }
  return parallel(std::move(steps));
}

void qnEndlessMineMap::strike(const Stroke& stroke) {
  const MineCell& aimedAt = stroke.aimedAt.was;
  const bool ringsOnStone = stroke.tool == kMinePickaxe && aimedAt.Plot == EEndlessMinePlotType::Stone;
  if (stroke.tool == kMineBomb) playAt(effects_.at<mxUIAnimation>("blast"), stroke.aimedAt.spot);
  // The drill's hits have crumbled during the sweep. A pickaxe on a stone with Prog 0 breaks
  // nothing, and showRows() below draws what the blow has left; with Prog above 0 the stone
  // crumbles.
  if (stroke.tool != kMineDrill && !(ringsOnStone && aimedAt.Prog == 0))
    for (const Hit& hit : stroke.hits)
      crumble(hit, stroke.tool == kMinePickaxe ? !ringsOnStone : hit.was.Plot == EEndlessMinePlotType::Clod);
  g_Audio.playSound(ringsOnStone ? "audio/sound/qn_skill_jian2.mp3" : kBlastSound);
  view_.showRows(newestMineMap());
  showAwardList();
}

void qnEndlessMineMap::crumble(const Hit& hit, bool likeEarth) {
  Node& crack = likeEarth ? nextOfPool(effects_.at("clodCracks"), clodCracks_)
                          : nextOfPool(effects_.at("stoneCracks"), stoneCracks_);
  playAt(static_cast<mxUIAnimation&>(crack), hit.spot);
  view_.showDugOut(hit.spot);
}

void qnEndlessMineMap::playAt(mxUIAnimation& effect, MineSpot spot) {
  // Without this the hide() of an earlier run would cut the new one short.
  effect.stopActions();
  effect.position = MineView::middleOf(spot);
  effect.setAnimation("animation");
  effect.run(sequence({show(), delay(effect.getAnimDuration("animation")), hide()}));
}

// One plain find rises from its cell; more, or a box, are shown as awards are.
void qnEndlessMineMap::showAwardList() {
  HeldAnswer& answer = mineHandler().toolAnswer;
  if (!answer.isHeld()) return;
  const auto finds = fromJson<std::vector<Award>>(at(answer.record(), "AwardList"));
  const bool isPlain = finds.size() == 1 && finds[0].type != EResourceType::Box;
  // Exactly one find that is no box gives settle(false) and rises here; an empty list, two finds
  // or a box give settle(true).
  answer.settle(!isPlain);
  if (isPlain) showGetProps(finds[0]);
}

void qnEndlessMineMap::showGetProps(const Award& find) {
  Node& item = nextOfPool(effects_.at("finds"), finds_);
  item.at<Sprite>("icon").swapPicture(resourceView(find.type, find.id).icon);
  item.at<Label>("lbCount").setText("+" + formatMoney(find.count));
  item.anchor = {0.5f, 0.5f};
  item.position = MineView::middleOf(findsAt_);
  item.stopActions();
  item.run(sequence({show(), moveBy(0.8f, {0, 50}, easeOut), hide()}));
}

void qnEndlessMineMap::descend() {
  const int depth = mineHandler().getEndlessCurDepth();
  if (depth == view_.curDepath()) return refresh();
  touch_.touchable = false;
  shaft_.stopActions();
  // Ends at the very position that showDepth() sets in refresh(), so nothing jumps. Two rows
  // deeper means 180 units up.
  shaft_.run(sequence(
      {moveTo(0.3f, {0, MineView::kCell * float(depth - kWorkableRows)}, easeInOut), call([this] { refresh(); })}));
}
