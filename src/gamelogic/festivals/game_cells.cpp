/*
 * Fills the cells of two games from data that the caller hands in. A lantern cell looks its prize
 * up by id and switches between cover, prize and light; its two animations only act on the light,
 * and the next refresh() sets its visibility again. A scratch row derives its ground and its
 * button from one claim state, and its button sends the claim itself.
 */
#include "gamelogic/festivals/game_cells.h"

#include "engine/box.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "gamebase/audio_system.h"
#include "gamebase/claim_button.h"
#include "gamebase/slots.h"
#include "gamebase/ui_animation.h"
#include "gamecore/events/operate_events.h"
#include "gamecore/events/operate_tables.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/events/msg_operate.h"

void qnOperateLanternItem::refresh(int prizeId, bool isRevealed, bool isLit, bool isGray) {
  const LanternRow* const prize = mxPrayLanternAwardTable.getRecord(prizeId);
  cell_.at("cover").visible = !isRevealed;
  cell_.at("cover").gray = isGray;
  // An id without a record shows no prize, even when revealed.
  cell_.at("prize").visible = isRevealed && prize;
  if (prize) qnItem(cell_.at("prize")).refreshAward(prize->award);
  cell_.at("light").visible = isLit;
}

void qnOperateLanternItem::playEffect() {
  auto& light = cell_.at<mxUIAnimation>("light");
  light.visible = true;
  light.setAnimation("enter");
}

void qnOperateLanternItem::playResult() {
  auto& light = cell_.at<mxUIAnimation>("light");
  light.visible = true;
  light.playAnimationOnce("enter2", "loop");
  g_Audio.playSound("audio/sound/dw_ui_wawajikaishi.mp3");
}

std::string scratchCardPicture(int card) { return "image/qn_operate/scratch/scratch_card" + numText(card) + ".png"; }

void showScratchTarget(Node& row, const ScratchTarget& target, const std::string& uuid) {
  const Claim state = claimOf(target.State == ECommonState::YES, target.State == ECommonState::END);
  row.at<Box>("card").setGround(rowGround(state == Claim::Taken));
  // Prizes 0 to 2 take texts 11751 to 11753; any other value takes 11754.
  row.at<Label>("lbPrize").setText(text(target.Prize >= 0 && target.Prize <= 2 ? 11751 + target.Prize : 11754));
  // The cast is unchecked, so the children of "cards" must be sprites.
  fillSlots(row.at("cards"), target.CardList,
            [](Node& place, int card) { static_cast<Sprite&>(place).swapPicture(scratchCardPicture(card)); });
  showAwards(row.at("award"), target.AwardList);
  showClaim(row.at("claim"), state,
            {.take = [uuid, index = target.Index] { GS_Operate_ScratchCardTarget_Req(uuid, index); }});
}
