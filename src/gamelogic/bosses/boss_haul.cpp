/*
 * Shows what a boss fight has come to: a damage bar towards the next chest, and awards that pop in
 * one by one with a sound at the end.
 */
#include "gamelogic/bosses/boss_haul.h"

#include "engine/label.h"
#include "engine/progress_bar.h"
#include "gamebase/audio_system.h"
#include "gamebase/slots.h"
#include "gamecore/modes/boss_hurt.h"
#include "gamelogic/common/item.h"

void showHurtBar(Node& bar, const BossDetail& chests, double damage, std::string (*format)(double)) {
  const int reached = chests.getBoxCount(damage);
  const double next = chests.getNextHurt(reached);
  bar.at<Label>("lbHurt").setText(format(damage) + "/" + format(next));
  // Damage of 300 with the next chest at 400 gives 75; the cap at 99 keeps the bar from looking
  // full.
  bar.at<ProgressBar>("barHurt").setPercentage(float(std::min(99., 100 * damage / next)));
  bar.at<Label>("lbChests").setText("×" + numText(reached));
}

void popAwards(Node& place, const std::vector<Award>& awards, float wait) {
  constexpr float step = 0.05f;
  float turn = 0;
  place.at("lbNone").visible = awards.empty();
  fillSlots(place.at("slots"), awards, [&](Node& slot, const Award& award) {
    qnItem(slot).refreshAward(award);
    slot.opacity = 0;
    slot.stopActions();
    slot.run(sequence({delay(turn), fadeTo(0, 1), scaleTo(step / 2, 1.2f), scaleTo(step / 2, 1)}));
    turn += step;
  });
  // Stops a sound still waiting from an earlier call, even when there are no awards now.
  place.stopActions();
  if (awards.empty()) return;
  // Four awards and a wait of 1 make 1.2 seconds.
  place.run(sequence({delay(wait + turn), call([] { g_Audio.playSound(AudioDefine::UI_EQUIP_UPGRADE); })}));
}
