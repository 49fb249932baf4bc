// Around the island doors: the clues, what the chests hold, and the banner after the last step.
#include "engine/button.h"
#include "engine/list_view.h"
#include "engine/lists.h"
#include "gamebase/audio_system.h"
#include "gamebase/award.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/ui_animation.h"
#include "gamecore/contests/bgz_handler.h"
#include "gamecore/contests/bgz_tables.h"
#include "gamecore/goods/price_list.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/combat/result/ways_on.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/doors/msg_bgz.h"
#include "gamelogic/doors/screens.h"
#include "gamelogic/doors/steps.h"

// Finds a newly opened clue by comparing the run's clues with lastMapClue_, the ones seen last.
// Event_Update_Data redraws but leaves that copy alone; Event_Update_BgzInfo then finds the
// difference, plays the burst and takes the new clues over. Whoever updates the copy earlier loses
// the burst.
class qnBgzXiansuoWnd : public Wnd<qnBgzXiansuoWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bgz_xiansuo", .keep = ERetainLevel::Lv2, .popIn = true};

  qnBgzXiansuoWnd() {
    // Clues left and price are worked out at the touch, so they fit the latest answer.
    button("btnBribery", [] { attempt({need(cluesLeft() > 0, 10233), afford({price()})}, GS_Bgz_OpenClue_Req); });
    whileShown({Event_Update_Data}, [this] { showClues(); });  // a new one is still to burst
    whileShown({Event_Update_BgzInfo}, [this] { playEffect(); });
  }

  void refresh() {
    showClues();
    lastMapClue_ = info().MapClue;
  }

 private:
  void showClues() {
    for (int step = 0; const auto& marker : steps_.children()) showClue(*marker, info().clueOf(step++));
    // Once no clue is 0 any more, there is nothing left to open.
    at<Button>("btnBribery").setEnabled(contains(info().MapClue, 0));
    at<Label>("lbNum").setText(text(11602) + outOf(cluesLeft(), cluesAllowed()));
    showPrice(at("price"), price());
    at("price").visible = price().count > 0;
    at("free").visible = price().count == 0;
  }

  static const BgzInfo& info() { return *g_GameData->BgzInfo; }
  static int cluesAllowed() {
    const VipRow* const vip = mxVipTable.getRecord(g_Self->getVipLevel());
    // A level without a row in the table allows no clues.
    return vip ? vip->bgzClue : 0;
  }
  // A count above the allowance, for instance after the table has changed, shows 0 and not a
  // negative number.
  static int cluesLeft() { return std::max(0, cluesAllowed() - info().ClueCount); }
  // The price is that of the next clue: with 2 opened, the step for the 3rd. Where it is 0, the
  // free mark stands in place of the price.
  static Award price() { return coins(EMoneyType::Gold, stepPrice(kBgzBaseTable->clue.cost, info().ClueCount + 1)); }

  void playEffect() {
    // Fills a short or empty copy up with 0, so that each step can be looked up below.
    lastMapClue_.resize(kBgzSteps);
    for (int step = 0; const auto& marker : steps_.children()) {
      if (info().clueOf(step) != lastMapClue_[size_t(step)]) {
        // The marker has another parent, so its middle is translated into the burst's own
        // surroundings. There is one burst: if several clues differ, it ends at the last of them.
        burst_.position = burst_.parent()->localOf(marker->middle());
        burst_.setAnimation("animation");
      }
      ++step;
    }
    // Only now may the copy be updated; before the loop it would have wiped out the differences.
    refresh();
  }

  Node& steps_ = at("steps");
  mxUIAnimation& burst_ = at<mxUIAnimation>("burst");
  std::vector<int> lastMapClue_;
};

void showBgzXiansuoWnd() { openWnd<qnBgzXiansuoWnd>(); }

class qnBgzPreviewWnd : public Wnd<qnBgzPreviewWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bgz_preview", .keep = ERetainLevel::Lv2, .popIn = true};

  void refresh() {
    const BgzInfo& info = *g_GameData->BgzInfo;
    // MapStep counts from 0, so the big chest belongs to the last step: with eight steps, from
    // MapStep 7 on.
    const bool isBig = info.MapStep >= kBgzSteps - 1;
    auto& list = at<ListView>("list");
    // The table's levels start at 1, BgzInfo's at 0.
    list.fill(mxBgzBoxTable.getRecords(isBig ? EBgzBoxType::Big : EBgzBoxType::Small, info.Level + 1),
              [isBig](Node& row, const BgzBoxRow* box) {
                row.at<Sprite>("chest").swapPicture(isBig ? "kit/item/chest_gold" : "kit/item/chest_wood");
                showAwards(row.at("awards"), box->awardList);
              });
    list.scrollToStart();
  }
};

void showBgzPreviewWnd() { openWnd<qnBgzPreviewWnd>(); }

class qnShowBgzPassWnd : public Wnd<qnShowBgzPassWnd> {
 public:
  static constexpr WndTraits traits{.layout = "show_bgzpass", .keep = ERetainLevel::Lv2};

  // The run waits for the end of the victory, however the banner goes.
  void refresh() {
    setHideCallback(announceVictoryOver);
    at<mxUIAnimation>("effect").setAnimation("animation");
    g_Audio.playSound(AudioDefine::UI_NEWHERO);
    // The words may still be in the middle of an earlier showing, so they are reset before the
    // sequence starts again.
    words_.visible = false;
    words_.stopActions();
    // The words come after 0.1 seconds, stay for 0.9, and the window closes 0.2 later, 1.2 in all.
    // The `::` picks the actions, since plain show and hide are the window's own; the last hide()
    // is meant to be that one.
    words_.run(
        sequence({delay(3.f / 30), ::show(), delay(27.f / 30), ::hide(), delay(6.f / 30), call([this] { hide(); })}));
  }

 private:
  // If the window is closed early, the waiting hide() must not reach it later.
  void onHide() override { words_.stopActions(); }

  Node& words_ = at("lbPass");
};

void showBgzPassWnd() { openWnd<qnShowBgzPassWnd>(); }
