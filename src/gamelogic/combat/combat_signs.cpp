/*
 * Plays the start sign and the boss announcement, each with a step that follows when it ends, and
 * pulses a warning when the whole team is low on health. clear stops the signs, and with them what
 * was to follow. update has to run all through the battle, since it freezes the signs in a pause
 * and switches the warning. The boss sign can hold the battle itself, and then runs on during its
 * own pause.
 */
#include "gamelogic/combat/combat_signs.h"

#include "gamebase/audio_system.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/combat/bars.h"
#include "gamelogic/combat/screens.h"

namespace {

// A sign takes the time that it is drawn for at normal battle speed. Its word comes at `wordAt` of that.
void playSign(Node& sign, float wordAt, std::function<void()> then) {
  // With a sign of 2 seconds and wordAt 0.25 the word waits 0.5, pops in for 0.2, stands for 0.7
  // and fades for 0.3, so it is gone 0.3 before the sign ends. A sign must leave at least 0.8
  // seconds after the word's start.
  constexpr float pace = float(1 / COMBAT_SPEED[0]), pop = 0.2f, fade = 0.3f;
  auto& fx = sign.at<mxUIAnimation>("fx");
  fx.setAnimation("animation", false, pace);
  const float time = fx.getAnimDuration("animation") / pace, before = time * wordAt;
  Node& word = sign.at("word");
  word.stopActions();
  word.opacity = 0;
  word.scale = {2, 2};
  word.run(sequence({delay(before), parallel({fadeTo(pop, 1), scaleTo(pop, 1.f, easeBack)}),
                     delay(time - before - pop - 2 * fade), fadeTo(fade, 0)}));
  sign.visible = true;
  sign.stopActions();
  sign.run(sequence({delay(time), hide(), call(std::move(then))}));
}

// Gives nothing unless this is a campaign battle whose stage has a positive bossShow.
const ForceLevelRow* stageWithBossShow(const Battle& battle) {
  if (battle.combatType() != COMBAT_TYPE_FORCE) return nullptr;
  const ForceLevelRow* const stage = mxForceLevelTable.getRecord(g_CombatSystem->combatData.stage());
  return stage && stage->bossShow > 0 ? stage : nullptr;
}

void showBossWarning(const ForceLevelRow& stage) {
  // The boss comes from the last entry of npcList. An empty list gives 0, and a boss without a
  // hero record opens no window.
  const int boss = stage.npcList.empty() ? 0 : mxForceNpcTable.getBossTemplateId(stage.npcList.back());
  if (mxHeroTable.getRecord(boss)) showNewBossWnd(boss);
}
}  // namespace

CombatSigns::CombatSigns(Node& wnd)
    : readyStart_(wnd.at("layerReadyStart")),
      bossWarning_(wnd.at("nodeBossWarning")),
      warning_(wnd.at("layerWarning")) {}

void CombatSigns::clear() {
  for (Node* sign : {&readyStart_, &bossWarning_, &warning_}) {
    sign->stopActions();
    sign->visible = false;
  }
  // Lets the battle go on if a stopped boss sign was holding it.
  bossHold_.reset();
  lastWarningVisible_ = false;
}

void CombatSigns::update(const Battle& battle) {
  const float pace = g_CombatSystem->isPaused() ? 0 : 1;
  readyStart_.pace = pace;
  // While the sign holds the battle, the battle counts as paused. At pace 0 the sign would not
  // reach its end, and the hold would not be released.
  bossWarning_.pace = bossHold_ ? 1 : pace;
  updateWarning(battle);
}

void CombatSigns::showReadyStartEffect(std::function<void()> then) {
  g_Audio.playSound("audio/sound/dw_ui_readygo.mp3");
  playSign(readyStart_, 0.28f, std::move(then));
}

// A boss in the first wave keeps everybody waiting; later waves run in behind the sign.
void CombatSigns::checkForceBossShow(Battle& battle) {
  const ForceLevelRow* const stage = stageWithBossShow(battle);
  if (!stage || !battle.right.isLastSection() || !battle.getBossHero()) return;
  const mxForceHandler& campaign = *g_Self->kForceHandler;
  // Stages already won or already announced are passed over. The announcement is noted only when
  // the sign has ended, so one cut short by clear can come again.
  if (campaign.getStarsByLevelId(stage->id) > 0 || campaign.announcedLevelId == stage->id) return;
  if (battle.right.curSection == 1) bossHold_ = g_CombatSystem->pause();
  g_Audio.playSound("audio/sound/dw_ui_bosscoming.mp3");
  playSign(bossWarning_, 0.25f, [this, stage] {
    // The window takes its own hold on the battle before this one is released, so no time passes
    // in between.
    showBossWarning(*stage);
    g_Self->kForceHandler->announcedLevelId = stage->id;
    bossHold_.reset();
  });
}

void CombatSigns::updateWarning(const Battle& battle) {
  // Every hero must be below the limit: 29 percent counts, 30 does not.
  const bool warns = battle.state == CombatState::Fight &&
                     std::ranges::all_of(battle.left.heros, [](const mxHero* h) { return h->getHpPercent() < kLowHp; });
  if (std::exchange(lastWarningVisible_, warns) == warns) return;
  // A warning that was hidden starts from nothing; one still fading goes on from its present
  // opacity.
  if (!std::exchange(warning_.visible, true)) warning_.opacity = 0;
  warning_.stopActions();
  warning_.run(warns ? forever(sequence({fadeTo(1.5f, 1), fadeTo(1.5f, 0.5f)}))
                     : sequence({fadeTo(1, 1), fadeTo(1.5f, 0)}));
}
