// The guild's game of luck: roll for sevens, go on or take what they are worth.
#include "engine/label.h"
#include "engine/stage.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamecore/goods/price_list.h"
#include "gamecore/guild/legion_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/rule_types.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/reels.h"
#include "gamelogic/guild/msg_legion.h"
#include "gamelogic/guild/parts.h"
#include "gamelogic/guild_activities/screens.h"

namespace {
// A spin goes on in a window that is made anew; not for another player.
Reels g_Reels;
// The player whose spin g_Reels holds, or 0 before the first window is made.
long long g_Spinner = 0;
}  // namespace

class qnLegionRollingWnd : public Wnd<qnLegionRollingWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legion_rolling", .keep = ERetainLevel::Lv2, .popIn = true};

  qnLegionRollingWnd() {
    // The exchange stores the present player in any case and hands back the former one. If they
    // differ, the empty list puts all reels at rest on 0; if not, a spin under way goes on.
    if (std::exchange(g_Spinner, g_Self->getPlayerId()) != g_Self->getPlayerId()) g_Reels.set({});
    button("btnRules", [] { showRuleWnd(RuleType_LegionRoll); });
    // The answer to a roll starts the spin and not a refresh, which would give the result away.
    // The refresh follows from onFrameUpdate() when the last reel stands.
    registerEvent(Event_LegionRollingOpenAck, [this] { calNum(); });
    whileShown({Event_LegionLuckCatEnd}, [this] {
      refresh();
      stage().announce(Arrival::Told);  // "Start" comes where "Stop" was
    });
    // A new day, a higher level or another office change what a spin costs.
    whileShown({Event_Update_Data, Event_LegionDetailAck}, [this] { showPriceOfRoll(); });
  }

  void refresh() {
    const LegionRolls& rolls = myLegionInfo().RollingInfo;
    const bool isOpen = rolls.OpenState != 0, isFull = rolls.hits() == kReels;
    // set() stops every reel on its goal, so during a spin it would end the show at once. An event
    // that refreshes the window meanwhile must leave the reels alone.
    if (!g_Reels.isSpinning()) g_Reels.set(rolls.RollingState);
    btnStart_.visible = !isOpen;
    btnContinue_.visible = btnEnd_.visible = at("prize").visible = isOpen;
    at("lbHint").visible = !isOpen;
    btnEnd_.setTitle(text(isFull ? 10218 : 11649));
    btnEnd_.at("point").visible = isFull;
    showAwards(at("awards"), kLegionBaseTable->rolling.awardsFor(rolls.hits()), {.shine = true});
    showPriceOfRoll();
    showButtons();
    showReels();
    // The last game is seen once more, and no longer.
    if (!isOpen) g_GameData.edit().LegionInfo.edit().RollingInfo.RollingState.assign(kReels, 0);
  }

  void onFrameUpdate(float dt) override {
    if (g_Reels.isSpinning()) {
      // A reel counts as a hit only once it has stopped, so the count grows in the very frame one
      // lands. Two that land in the same frame make one sound.
      const int before = hitsShown();
      g_Reels.advance(dt);
      if (hitsShown() > before) g_Audio.playSound("audio/sound/ui_toubi.mp3");
      if (!g_Reels.isSpinning()) refresh();
    }
    showReels();
  }

 private:
  static int hitsShown() {
    int hits = 0;
    for (int reel = 0; reel < kReels; ++reel) hits += g_Reels.isHit(reel);
    return hits;
  }

  void calNum() {
    // The new values are already in RollingState, and reels that stand on a hit keep still. When
    // all five do, nothing spins and onFrameUpdate() would never see an end, so the refresh is
    // made here.
    g_Reels.spinTo(myLegionInfo().RollingInfo.RollingState);
    if (!g_Reels.isSpinning()) return refresh();
    showButtons();
  }

  void showButtons() {
    const bool isFree = !g_Reels.isSpinning();
    btnStart_.setEnabled(isFree);
    btnEnd_.setEnabled(isFree);
    // With five hits there is nothing left to roll for, and only the prize can be taken.
    btnContinue_.setEnabled(isFree && myLegionInfo().RollingInfo.hits() < kReels);
  }

  // Each strip is a column that runs from its highest place down to -1, behind a window.
  void showReels() {
    for (int number = 0; number < kReels; ++number) {
      Node& reel = at("reel" + numText(number + 1));
      Node& strip = reel.at("strip");
      const float symbol = strip.size.h / float(strip.children().size());
      // The middle of place p lies p + 1.5 symbols above the strip's foot, because the lowest
      // symbol is place -1. That middle is brought to the middle of the window: with symbols of
      // 88, a window of 264 and place 2, the foot goes to 132 - 308 = -176. The anchor term turns
      // the foot into the strip's position.
      strip.position.y = reel.size.h / 2 - (g_Reels.place(number) + 1.5f) * symbol + strip.anchor.y * strip.size.h;
      reel.at("held").visible = g_Reels.isHit(number);
    }
  }

  void showPriceOfRoll() {
    const int made = myLegionInfo().RollingInfo.RollingCount;
    const LegionLevelRow* const level = mxLegionLevelTable.getRecord(myLegionBase().Level);
    const int free = kLegionBaseTable->rolling.freeNum.of(myLegion().getSelfOffice());
    const bool isFree = made < free;
    // The count shows free rolls while some are left and paid ones after that. With 2 free and a
    // rollingNum of 5, one roll made leaves 1 of 2, and four made leave 3 of 5. A level without a
    // row allows no paid rolls.
    const int most = isFree ? free : level ? level->rollingNum : 0;
    at("lbFree").visible = isFree;
    at("price").visible = !isFree;
    // Paid rolls are counted from 1 for the price: after 4 rolls with 2 free, the next is the
    // third paid one. While free rolls remain the step is below 1, but the price is hidden then.
    markPrice(at<Label>("lbPrice"), diamonds(stepPrice(kLegionBaseTable->rolling.costDiamond, made - free + 1)));
    at<Label>("lbCount").setText(text(11650) + outOf(std::max(most - (isFree ? made : made - free), 0), most));
  }

  // To start and to go on are the same request.
  Button& btnStart_ = button("btnStart", GS_LegionAux_Rolling_Req);
  Button& btnContinue_ = button("btnContinue", GS_LegionAux_Rolling_Req);
  Button& btnEnd_ = button("btnEnd", GS_LegionAux_RollingEnd_Req);
  mxMoneyPanel money_{at("money"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

void showLegionRolling() { openWnd<qnLegionRollingWnd>(); }
