/*
 * Chooses by stage and kind of battle which controls are shown, and hands touches on to the combat
 * system or the battle. refresh sets them up for a battle; update then follows only what changes
 * by itself, the focus countdown and the energy of the formation's skill. Touch handlers fetch the
 * current battle anew, since it may be gone by then.
 */
#include "gamelogic/combat/combat_controls.h"

#include "engine/sprite.h"
#include "gamebase/bubble.h"
#include "gamebase/text.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/team/screens.h"

namespace {
// The stages of the campaign that bring them, and the level that brings double speed.
constexpr int kLegendStage = 10'002, kFocusStage = 10'005, kStripStage = 20'001;
constexpr int kSpeedLevel = 3;
constexpr int kFullEnergy = 100;
}  // namespace

CombatControls::CombatControls(Node& wnd) : wnd_(wnd) {
  wnd.at<Button>("btnPause").onTap([] { showCombatPause(); });
  wnd.at<Button>("btnAweakTip").onTap([] { showArmsRelationWnd(); });
  btnMuilt_.onTap([this] { onSpeed(); });
  btnAuto_.onTap([this] { onAuto(); });
  btnFocus_.onTap([this] { onFocus(); });
  onTapOrHold(
      wnd.at<Button>("btnLegend"), [this] { onLegendTouch(); }, [this] { return explainLegend(); }, "qnTechTipWnd");
}

void CombatControls::refresh(Battle& battle) {
  const int stage = g_Self->kForceHandler->getCurForceLevelId().level;
  const mxCombatLegend& legend = battle.left.legend;
  // Unlike focus fire and automatic combat, this one is not hidden in PvP; onLegendTouch turns the
  // touch down there with a message.
  wnd_.at("layerUILegend").visible =
      legend.getId() != 0 && stage >= kLegendStage && battle.combatType() != COMBAT_TYPE_LOCALTEST;
  wnd_.at("layerUIFocus").visible = stage >= kFocusStage && !battle.isPvP();
  wnd_.at("layerFocus").visible = stage >= kStripStage;
  wnd_.at("pause").visible = g_CombatSystem->canPause();
  wnd_.at("auto").visible = g_CombatSystem->hasAutoCombat() && !battle.isPvP();
  // onAuto derives the new state from the button, so the button has to start out in step with the
  // battle.
  btnAuto_.setSelected(battle.autoCombat);
  updateMult();
  refreshLegend(legend);
}

void CombatControls::update(Battle& battle) {
  updateFocus(battle);
  updateLegendEnergy(battle.left.legend);
}

// ---- Speed and automatic combat ----

void CombatControls::onSpeed() {
  // The button is not hidden below this level, so the check is made on touch and the message names
  // the level needed.
  if (g_Self->getLevel() < kSpeedLevel) return g_Bubble.bubbleInfo(text(10714, kSpeedLevel));
  g_CombatSystem->switch1x2xSpeed();
  updateMult();
}

// The speed picks both picture and label: 2 gives auto_2.png and "×2".
void CombatControls::updateMult() {
  const int speed = g_CombatSystem->get1x2xSpeed();
  btnMuilt_.setPicture("image/qn_combat/auto_" + numText(speed) + ".png");
  btnMuilt_.at<Label>("lbSpeed").setText("×" + numText(speed));
}

void CombatControls::onAuto() {
  const bool on = !btnAuto_.isSelected();
  g_CombatSystem->setAutoCombat(on);
  btnAuto_.setSelected(on);
  g_Bubble.bubbleInfo(text(on ? 10712 : 10713));
}

// ---- Focus fire ----

void CombatControls::onFocus() {
  Battle* const battle = g_CombatSystem->battle();
  // Outside a fight, or with one side dead, the touch is dropped silently. A running countdown or
  // an open reaction is answered with a message instead.
  if (!battle || !battle->inFight() || battle->left.isAllDied() || battle->right.isAllDied()) return;
  if (const int rounds = battle->focus.getCountdown()) return g_Bubble.bubbleInfo(text(10646, rounds));
  if (isReacting(*battle)) return g_Bubble.bubbleInfo(text(10723));
  showCombatFocus();
}

void CombatControls::updateFocus(const Battle& battle) {
  const int rounds = battle.focus.getCountdown();
  // Grey button and countdown go together, and both end when the rounds reach zero.
  btnFocus_.gray = focusCd_.visible = rounds > 0;
  if (rounds > 0) focusCd_.at<Label>("lbFocusCD").setText(numText(rounds));
}

// ---- The formation's skill ----

void CombatControls::refreshLegend(const mxCombatLegend& legend) {
  // Without a record, icon and name stay as they were.
  if (const FormationRow* const formation = mxFormationCsvTable.getRecord(legend.getId())) {
    wnd_.at<Sprite>("spriteLegendIcon").swapPicture(mxFormationCsvTable.getFormationBigSkillIcon(formation->id));
    wnd_.at<Label>("spriteLegendName").setText(formation->name);
  }
  fxLegend_.setAnimation("hide");
  energy_.setPercentage(0);
  // -1 is no real percentage, so the next update sets the bar even if the energy is the same as in
  // the last battle.
  lastEnergyPercent_ = -1;
}

void CombatControls::updateLegendEnergy(const mxCombatLegend& legend) {
  // The pace is set before the early return, so that it is kept current while the energy stands
  // still.
  fxLegend_.pace = realPace();
  const int percent = legend.getEnergyPercent(), before = std::exchange(lastEnergyPercent_, percent);
  if (percent == before) return;
  // Going from 80 to 100 plays "enter" and then loops; falling from 100 to 0 plays "exit" and then
  // hides. A first reading of 100 enters as well, since before is -1.
  if (percent == kFullEnergy) fxLegend_.playAnimationOnce("enter", "loop");
  if (before == kFullEnergy) fxLegend_.playAnimationOnce("exit", "hide");
  energy_.setPercentage(float(percent), 0.35f);
}

void CombatControls::onLegendTouch() {
  Battle* const battle = g_CombatSystem->battle();
  if (!battle) return;
  const mxCombatLegend& legend = battle->left.legend;
  if (legend.isEmpty()) return g_Bubble.bubbleInfo(text(10716));
  if (battle->isPvP()) return g_Bubble.bubbleInfo(text(10717));
  // Energy of 60 gets this message. Energy of 0 passes on to the next check, where isCanExec has
  // the say.
  if (legend.getEnergy() > 0 && legend.getEnergy() < kFullEnergy) return g_Bubble.bubbleInfo(text(10718));
  // What fails here is dropped without a message. The battle is touched only while it is fighting,
  // unpaused and free of an open reaction.
  if (legend.isCanExec() && battle->inFight() && !g_CombatSystem->isPaused() && !isReacting(*battle))
    battle->touch(TouchKind::Legend);
}

// Tells the hold gesture whether a window was opened: false without a battle or without a skill
// record.
bool CombatControls::explainLegend() const {
  const Battle* const battle = g_CombatSystem->battle();
  const FormationSkillRow* const skill =
      battle ? mxFormationSkillCsvTable.getRecord(battle->left.legend.getSkillId()) : nullptr;
  if (skill) showTechTipWnd(*skill);
  return skill != nullptr;
}
