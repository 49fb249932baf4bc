// The gift of the month. It stands before the season's window until it is taken, and then leads on to it.
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamecore/goals/season_handler.h"
#include "gamecore/goals/season_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/item.h"
#include "gamelogic/season/msg_season.h"
#include "gamelogic/season/screens.h"

// A tap asks for the gift, and its answer makes `leadOn()` ask for the season's data with the wish
// to open. That answer posts `Event_Update_Season`, which hides this window, before it opens the
// season's.
class qnSeasonGiftWnd : public Wnd<qnSeasonGiftWnd> {
 public:
  static constexpr WndTraits traits{.layout = "season_gift", .keep = ERetainLevel::Lv2, .popIn = true};

  qnSeasonGiftWnd() {
    showAwards(at("awards"), kSeasonBaseTable->monthAward, {.shine = true});
    // If the gift is taken already, the player gets a tip and is led on without another request.
    button("btnGet", [this] {
      if (!isTaken()) return GS_Season_MonthAward_Req();
      g_Bubble.bubbleInfo(text(10265));
      leadOn();
    });
    whileShown({Event_Season_MonthAward_Ack}, [this] { leadOn(); });
    whileShown({Event_Update_Season}, [this] { hide(); });
    whileShown({Event_Update_Data}, [this] { refresh(tab_); });
  }

  void refresh(int tab) {
    tab_ = tab;
    at("btnGet/point").visible = !isTaken();
  }

 private:
  static bool isTaken() { return g_GameData->SeasonInfo->MonthAward == 1; }
  // Goes on only once the stored record says the gift is taken, so an acknowledgement without that
  // leaves the window standing.
  void leadOn() const {
    if (isTaken()) GS_Season_Data_Req(true, tab_);
  }
  void onShow() override { g_Self->kNewTagHandler->setStateValue(ENewTagType::Season, NEWTAG_STATE_OPENED); }

  int tab_ = 0;
};

void showSeasonGiftWnd(int tab) { openWnd<qnSeasonGiftWnd>(tab); }
