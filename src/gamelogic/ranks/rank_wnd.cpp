// All rankings, each with its first player.
#include "gamebase/base_wnd.h"
#include "gamebase/text.h"
#include "gamebase/ui_animation.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/rank_handler.h"
#include "gamecore/social/rank_tables.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/ranks/msg_rank.h"
#include "gamelogic/ranks/rank_value.h"
#include "gamelogic/ranks/screens.h"

// One button for each kind in `kRankBoards`, with its leader from `kRankHandler`. Leaders are
// drawn in `refresh()`; the events renew the points alone.
class qnRankWnd : public Wnd<qnRankWnd> {
 public:
  static constexpr WndTraits traits{.layout = "rank", .full = true};

  qnRankWnd() {
    for (const int kind : kRankBoards)
      board(kind).onTap([kind] {
        // A kind without a function to unlock (0) is asked for at once. Otherwise `isLockAndTip`
        // decides, and the board is requested only if it reports no lock; the window of the list
        // opens with the answer.
        if (const int func = funcOfRank(kind); !func || !mxFunHelper.isLockAndTip(func)) GS_Rank_List_Req(kind);
      });
    whileShown({Event_RankAward_Ack, Event_Update_Data}, [this] { refreshNotify(); });
  }

  void refresh() {
    refreshNotify();
    for (const int kind : kRankBoards) {
      const RankDetail* const first = g_Self->kRankHandler->getFirstPlayer(kind);
      Node& place = board(kind).at("first");
      place.visible = first != nullptr;
      if (first) showFirst(place, kind, *first);
    }
  }

 private:
  // The layout's names follow the enumerators: `Arena` is found as "btnArena". Renaming one needs
  // the same change in the layout.
  Button& board(int kind) { return at<Button>("btn" + std::string(enumName<ERankType>(kind))); }

  void onShow() override { g_Self->kNewTagHandler->setStateValue(ENewTagType::Rank, NEWTAG_STATE_OPENED); }

  void refreshNotify() {
    // The arena's point is left as the layout has it.
    for (const int kind : kRankBoards)
      if (kind != ERankType::Arena)
        board(kind).at("point").visible = g_Self->kRankHandler->hasRankAwardNotifyByType(kind);
  }

  // The caller has checked that there is a leader; without one it hides the whole place.
  static void showFirst(Node& place, int kind, const RankDetail& first) {
    const RoleBaseInfo& player = first.RoleBaseInfo;
    const double value = first.RankData.Value;
    kind == ERankType::Arena ? showHeadHero(place.at<mxUIAnimation>("hero"), player.HeadId)
                             : showPlayerHead(place, player);
    place.at<Label>("lbName").setText(player.RoleName);
    // The arena shows the player's level. `HeroSoul` puts its value into that same text, `Pata`
    // has a text of its own, and the rest read as in the list.
    place.at<Label>("lbValue").setText(kind == ERankType::Arena      ? text(10014, player.Level)
                                       : kind == ERankType::HeroSoul ? text(10014, value)
                                       : kind == ERankType::Pata     ? text(11576, value)
                                                                     : rankValueText(kind, value));
  }
};

void showRankWnd() { openWnd<qnRankWnd>(); }
