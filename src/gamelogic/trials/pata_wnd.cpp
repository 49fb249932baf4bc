// The tower. The player's hero stands on the highest floor that he has reached, at the right of even floors and at the
// left of odd ones; the stairs lead from there to the guard or the chest of the next.
#include "engine/label.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/guide.h"
#include "gamebase/layout.h"
#include "gamebase/ui_animation.h"
#include "gamebase/ui_effect.h"
#include "gamecore/combat_system.h"
#include "gamecore/hero/hero_avatar.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/modes/pata_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/rank_handler.h"
#include "gamecore/social/rank_tables.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/ranks/msg_rank.h"
#include "gamelogic/shop/screens.h"
#include "gamelogic/team/screens.h"
#include "gamelogic/trials/msg_pata.h"
#include "gamelogic/trials/parts.h"
#include "gamelogic/trials/pata_floor.h"
#include "gamelogic/trials/screens.h"

namespace {
// The cells begin two floors below the last even floor that has been reached.
constexpr int kFloorCells = 8, kFloorsBelow = 2;
constexpr float kFloorHeight = 270, kClimberScale = 0.62f;
// A climber waits at kPost on his side, takes the stairs at kStairsFoot on that side, and leaves
// them at kStairsHead on the other.
constexpr float kPost = 222, kStairsFoot = 140, kStairsHead = 100;  // from the middle

const PataInfo& towerInfo() { return *g_GameData->PataInfo; }
bool isChestNext() { return PataFloors::isBoxLayer(towerInfo().Level + 1); }
// Also right for the floors below zero: -1 % 2 is -1, which isn't 0, so that floor counts as odd.
float sideOfFloor(int floor) { return floor % 2 == 0 ? 1 : -1; }

Check aTowerAttempt() {
  return anAttempt(g_Self->kPataHandler->getAttempts(), EBuyType::E_Pata, kPataBaseTable->combat.buyCost);
}

void fightNextFloor() {
  const std::string cap = whyCapped(mxPataUnlockTable, towerInfo().Level + 1, 10156);
  // The cap comes before everything else. The order of the lines after it matters as well: a chest
  // costs no attempt, and a floor already won needs a step and not another fight, so attempts are
  // checked last.
  if (!attempt({need(cap.empty(), cap)})) return;
  if (isChestNext()) return GS_Pata_AwardLevel_Req();
  if (towerInfo().Pass == ECommonState::YES) return GS_Pata_Forward_Req(false);
  attempt({aTowerAttempt()}, GS_Pata_FightPreview_Req);
}
}  // namespace

// The window draws `floor_`, which may lag behind the level in PataInfo: an answer is stored
// first, and the walk then shows how the player gets there. `walk` and `endWalk` keep one walk
// going at a time, with `afterWalk_` holding what is to follow it.
class qnPataWnd : public Wnd<qnPataWnd> {
 public:
  static constexpr WndTraits traits{.layout = "pata", .full = true};

  qnPataWnd() {
    for (int cell = 0; cell < kFloorCells; ++cell) {
      // Cell 0 is drawn as an even floor, which holds because forEachFloor gives it an even number
      // whatever the level.
      Node& storey = floors_.add(loadLayoutNode(cell % 2 == 0 ? "tb_pata_even" : "tb_pata_odd"));
      storey.name = "floor" + numText(cell + 1);
      storey.anchor = {0.5f, 0};
      storey.position = {0, kFloorHeight * float(cell - kFloorsBelow)};
    }
    button("btnFight", fightNextFloor);
    button("btnSweep", [] { attempt({aTowerAttempt()}, GS_Pata_SaoDang_Req); });
    button("btnRank", [] { GS_Rank_List_Req(ERankType::Pata); });
    button("btnShop",
           [] { attempt({unlocked(EFuncType::Shop4)}, [] { showShopWnd(EShopType::Shop4, EMoneyType::Pata); }); });
    whileShown({Event_Update_Pata}, [this] { refresh(); });
    // These change counts, marks and limits but no floor, so the cells are left alone and a walk
    // can go on.
    whileShown({Event_GS_Pata_BuyCombat_Ack, Event_RankAward_Ack, Event_Update_Rank, Event_Update_Data},
               [this] { refreshState(); });
    whileShown({Event_GS_Pata_FightPreview_Ack}, [this](const EventParams& floor) { climbToGuard(floor.param1); });
    whileShown({Event_GS_Pata_AwardLevel_Req}, [this] { climbToChest(); });
    whileShown({Event_GS_Pata_Forward_Ack}, [this] { stepForward(); });
    whileShown({Event_Update_PataPlay}, [this] { forEachFloor(showFloorPlayers); });
    whileShown({Event_BalanceOver_Win}, [this] { afterBattle(11479); });
    whileShown({Event_BalanceOver_Lose}, [this] { afterBattle(11480); });
    // Asked for when the window is built; the answer redraws just the heads on the floors.
    GS_Pata_PlayerList_Req();
  }

  // A walk's end can start another, as the chest's does, so walks are ended until none is left.
  // Otherwise a half-done one would move the floors after they have been drawn.
  void refresh() {
    while (afterWalk_) endWalk();
    g_Guide->execGuide(GUIDE_STEP_PATA, 1);
    standOnFloor();
    refreshState();
    stepOntoWonFloor();
  }

 private:
  void onShow() override { g_Self->kNewTagHandler->setStateValue(ENewTagType::Pata, NEWTAG_STATE_OPENED); }
  // Nothing follows a walk in a window that has gone, but what was in a chest is the player's.
  void onHide() override {
    // Cleared first, so that endWalk stops the movement and finds nothing to run.
    afterWalk_ = nullptr;
    endWalk();
    if (g_MainScene->isRunning()) g_Self->kPataHandler->takeChestAward();
  }

  // ---- What is seen ----

  void forEachFloor(const std::function<void(Node& cell, int floor)>& show) {
    // On floor 7 the first cell is 7 - 1 - 2 = 4 and the last is 11; on floor 8 they are 6 and 13.
    // The numbers thus move by two at every second floor, and even floors keep to the even cells.
    for (int cell = 0; cell < kFloorCells; ++cell)
      show(at("floor" + numText(cell + 1)), floor_ - floor_ % 2 - kFloorsBelow + cell);
  }

  void standOnFloor() {
    floor_ = towerInfo().Level;
    forEachFloor([](Node& cell, int floor) { showTowerFloor(cell, floor, fightNextFloor); });
    // On an odd floor the hero stands one cell higher, and the tower is sunk by the same 270, so
    // he is seen at the same height on any floor.
    const float height = kFloorHeight * float(floor_ % 2);
    floors_.position = {0, -height};
    climber_.refresh(g_Self->getHeadId());
    climber_.position = {kPost * sideOfFloor(floor_), height};
    climber_.scale = {-kClimberScale * sideOfFloor(floor_), kClimberScale};
  }

  void refreshState() {
    at("btnRank/point").visible = g_Self->kRankHandler->hasRankAwardNotifyByType(ERankType::Pata);
    showNotice(at("limit"), whyCapped(mxPataUnlockTable, towerInfo().Level + 1));
    at("btnSweep").visible = towerInfo().Level > 0;
    at<Button>("btnFight").setTitle(text(isChestNext() ? 10218 : 10875));
    at("attempts").visible = !isChestNext();
    at<Label>("lbCount").setText(g_Self->kPataHandler->getAttempts().label());
  }

  void afterBattle(int verdict) {
    // The end of a battle is announced for other modes too, and those are none of the tower's
    // business.
    if (g_CombatSystem->combatData.combatType != COMBAT_TYPE_PATA) return;
    g_Bubble.bubbleInfo(text(verdict));
    refreshState();
    stepOntoWonFloor();
  }
  static void stepOntoWonFloor() {
    // A floor that was won but not yet left is stepped onto without a fight to follow. PataInfo
    // remembers the win, so this also catches up when the window is opened later.
    if (towerInfo().Pass == ECommonState::YES) GS_Pata_Forward_Req(false);
  }

  // ---- Walks. No touch is taken meanwhile; what is to follow one follows also when it is cut short. ----

  void walk(Node& walker, Ref<Action> way, std::function<void()> then) {
    // Kept before the walk starts, because its end and its cutting short both go through endWalk
    // and find it there.
    afterWalk_ = std::move(then);
    walker.run(sequence({blocking(std::move(way)), call([this] { endWalk(); })}));
  }

  void endWalk() {
    // Either the hero or the tower may be the one that moves, so both are stopped.
    climber_.stopActions();
    floors_.stopActions();
    // The member is emptied before the call, as `then` may begin a new walk and set it again.
    if (const auto then = std::exchange(afterWalk_, nullptr)) then();
  }

  // Up the stairs, and a blow at what stands there.
  Ref<Action> climb() {
    // Place and side are read now, not when the action runs, so an earlier walk has to be ended
    // before this is called.
    const float side = sideOfFloor(floor_), height = climber_.position.y;
    const HeroAvatarRow* const avatar = mxHeroAvatarTable.getRecord(climber_.anim().getAvatarId());
    // The row gives the blow as a frame, and 30 of them make a second: frame 15 lands after 0.5 s,
    // which is also the guess without a row.
    const float hitDelay = avatar ? float(avatar->idleHitFrame) / 30 : 0.5f;
    const float attack = climber_.anim().getAnimDuration(ANIMATION_SEQUENCE_PHYATTACK);
    climber_.playMoveAnimation();
    g_Audio.playSound("audio/sound/dw_move.mp3");
    // Two seconds of walking, then the blow. The action ends halfway through the attack, yet at
    // least 0.1 s after the hit: an attack of 2 s that hits at 0.5 waits 0.5 more, one of 1 s
    // waits 0.1.
    return sequence(
        {moveTo(0.5f, {kStairsFoot * side, height}), moveTo(1.5f, {-kStairsHead * side, height + kFloorHeight}),
         call([this] { climber_.playAnimationOnce(ANIMATION_SEQUENCE_PHYATTACK, ANIMATION_SEQUENCE_IDLE); }),
         delay(hitDelay), call([] { g_Audio.playSound("audio/sound/dw_rise_normal.mp3"); }),
         delay(std::max(attack / 2 - hitDelay, 0.1f))});
  }

  // The tower sinks by the floor that he has gained.
  void settleOnNewFloor(std::function<void()> then) {
    // Everything is drawn for the new floor at once. Raising the tower by one storey then puts the
    // old floor back where it was seen, and the move takes that storey away again within half a
    // second.
    standOnFloor();
    refreshState();
    floors_.position.y += kFloorHeight;
    walk(floors_, moveBy(0.5f, {0, -kFloorHeight}, easeInOut), std::move(then));
  }

  void climbToGuard(long long floor) {
    endWalk();
    // The team opens when he has struck. He is then set back at the foot of the stairs, since the
    // fight is still to come.
    walk(climber_, climb(), [this, floor] {
      showEmbattleNormal(COMBAT_TYPE_PATA, floor);
      standOnFloor();
    });
  }

  void climbToChest() {
    endWalk();
    // The award is taken when he has reached the chest. The last standOnFloor sets the exact
    // place, which a settling that was cut short would have missed.
    walk(climber_, climb(), [this] {
      g_Self->kPataHandler->takeChestAward();
      settleOnNewFloor([this] { standOnFloor(); });
    });
  }

  void stepForward() {
    endWalk();
    settleOnNewFloor([this] {
      refresh();
      mxPataHandler& tower = *g_Self->kPataHandler;
      // The wish to go on is used up here even if it can't be granted. A chest needs no attempt,
      // so it is opened with none left.
      if (std::exchange(tower.goonFight, false) && (tower.getAttempts().left() > 0 || isChestNext())) fightNextFloor();
    });
  }

  mxMoneyItem money_{at("money"), EMoneyType::Pata};
  // The order of the members matters: the hero is added to the tower's node, which must be there
  // before him.
  Node& floors_ = at("tower").add(make<Node>());
  mxHeroAvatar& climber_ = floors_.add(createHeroAvatar(), 1);
  int floor_ = 0;  // as it is drawn
  std::function<void()> afterWalk_;
};

void showPataWnd() { openWnd<qnPataWnd>(); }
void climbOn() {
  if (!isWndShown<qnPataWnd>()) showPataWnd();
  // Opening the window may itself have sent the step onto a won floor. Then the wish is noted for
  // stepForward to read; fighting at once would ask for that step again and be dropped.
  if (isInFlight("GS_Pata_Forward_Req"))
    g_Self->kPataHandler->goonFight = true;
  else
    fightNextFloor();
}
