/*
 * Writes the round, the wave and the countdown into the battle window's labels. newRound sets all
 * that stays fixed during a round and ends with refreshRecord, which shows both players in a
 * battle between players; updateCountdown touches the time alone, through a label looked up once.
 */
#include "gamelogic/combat/round_strip.h"

#include "engine/sprite.h"
#include "gamebase/count_text.h"
#include "gamebase/text.h"
#include "gamebase/time_text.h"
#include "gamecore/icons.h"
#include "gamecore/player/look_tables.h"

namespace {
void showPlayer(Node& side, const BattleRole& role, bool withLevel) {
  const HeadFrameRow* const frame = mxHeadFrameTable.getRecord(role.HeadFrameId);
  side.at<Sprite>("icon").swapPicture(getPlayerHeadIconPath(role.HeadId));
  // Without a frame row, or with one that names no picture, the standard frame is used.
  side.at<Sprite>("frame").swapPicture(frame && !frame->icon.empty() ? frame->icon : "kit/frame_5");
  side.at<Label>("lbName").setText(role.RoleName);
  side.at<Label>("count").setText(text(10014, role.Level));
  side.at("countBox").visible = withLevel;
  side.at<Label>("lbFight").setText(foramatCurrency(role.FV));
}

// A role counts as nobody only if name, level, head and power are all blank; one of them is enough
// to show it.
bool isNobody(const BattleRole* role) {
  return !role || (role->RoleName.empty() && role->Level == 0 && role->HeadId == 0 && role->FV == 0);
}
}  // namespace

void RoundStrip::newRound(const Battle& battle) {
  const int round = battle.isRoundTrial() ? battle.round.getAccumRound() : battle.round.getCurRound();
  const int maxRound = battle.round.getMaxRound();
  // Kept between 1 and the maximum: of 15 rounds, a count of 0 shows as 1 and a count of 16 as 15.
  wnd_.at<Label>("lbRound").setText(outOf(std::max(1, std::min(round, maxRound)), maxRound));
  wnd_.at<Label>("lbTarget").setText(text(10088, battle.right.curSection, battle.right.maxSection));
  wnd_.at("layerTarget").visible = battle.right.maxSection > 1 && !battle.isRoundTrial();
  refreshRecord(battle);
}

void RoundStrip::updateCountdown(const Battle& battle) {
  // The countdown may run below zero; the label stops at zero.
  lbCountdown_.setText(SprintfMMSS(std::max(battle.round.getCountdown(), 0.0)));
}

void RoundStrip::refreshRecord(const Battle& battle) {
  const BattleRole *const own = battle.left.getCurPlayerBaseInfo(), *const enemy = battle.right.getCurPlayerBaseInfo();
  Node& record = wnd_.at("layerRecord");
  // isNobody also covers a null enemy, which is why it can be dereferenced below.
  record.visible = battle.isPvP() && !isNobody(enemy);
  if (!record.visible) return;
  const bool withLevel = battle.combatType() != COMBAT_TYPE_BLOODY;
  // The own role may be null, and then a blank one is shown.
  showPlayer(record.at("own"), own ? *own : BattleRole{}, withLevel);
  showPlayer(record.at("enemy"), *enemy, withLevel);
}
