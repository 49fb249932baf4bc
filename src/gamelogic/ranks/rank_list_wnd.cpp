// One ranking: its first three on the podium, all of it below, and the player's own place.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/text.h"
#include "gamebase/time_text.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/rank_handler.h"
#include "gamecore/social/rank_tables.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/player_line.h"
#include "gamelogic/common/podium.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/ranks/msg_rank.h"
#include "gamelogic/ranks/rank_value.h"
#include "gamelogic/ranks/screens.h"

namespace {
// Text ids: the window's title and the caption over the column of values.
struct RankTexts {
  int title, valueCaption;
};
// In the order of the kinds.
constexpr RankTexts kRankTexts[] = {{10865, 10865}, {10864, 10402}, {10120, 10402}, {10929, 10538},
                                    {10108, 10539}, {10930, 10540}, {10931, 10541}, {10932, 12960}};
// `refresh()` looks texts up at `kind - 1`, so kind 1 has entry 0. A new kind without its pair of
// texts stops the build here instead of reading past the end.
static_assert(std::size(kRankTexts) == ERankType::MaxNum);

// In the arena a place has no value of its own: the fight value stands there, and not under the name.
void showRankRow(Node& row, int kind, const RoleBaseInfo& player, const std::optional<RankData>& place) {
  // A placed arena player has the fight value in the value column, so the line under the name is
  // hidden. Without a place that column is hidden and the line under the name comes back.
  const bool isArena = kind == ERankType::Arena;
  showPlayerLine(row, player);
  showPlace(row, place ? place->Rank : 0);
  row.at("lbFight").parent()->visible = !isArena || !place;
  row.at("lbUnranked").visible = !place;
  row.at("reached").visible = place.has_value();
  // What follows reads `place`, so an unranked player ends here, with `reached` already hidden.
  if (!place) return;
  row.at("sword").visible = isArena || kind == ERankType::FV;
  row.at<Label>("lbValue").setText(rankValueText(kind, isArena ? player.FV : place->Value));
  // A time of 0 means there is none to show and leaves the label blank; other times are shifted by
  // the time handler's zone offset.
  row.at<Label>("lbTime").setText(
      place->RankTm == 0 ? "" : SprintfMMDDHHMM(place->RankTm, g_Self->kTimeHandler->getTimeZoneDelt()));
}
}  // namespace

// Shows what `kRankHandler` holds for one kind. The window asks for no board itself: the answer
// has stored it before the window opens, and later boards arrive with `Event_Update_Rank`.
class qnRankListWnd : public Wnd<qnRankListWnd> {
 public:
  static constexpr WndTraits traits{.layout = "rank_list", .full = true};

  qnRankListWnd() {
    at("own/btnPlayer").touchable = false;
    // A new board redraws podium, own place and list, while taken awards and other data touch just
    // the point on the award button.
    whileShown({Event_Update_Rank}, [this] { onRankAck(); });
    whileShown({Event_RankAward_Ack, Event_Update_Rank, Event_Update_Data}, [this] { refreshNotify(); });
  }

  void refresh(int kind) {
    // Set before the calls below, as both `refreshNotify()` and `onRankAck()` look up their data
    // by it.
    rankType_ = kind;
    at<Label>("lbTitle").setText(text(kRankTexts[kind - 1].title));
    at<Label>("lbValueCaption").setText(text(kRankTexts[kind - 1].valueCaption));
    at("timeCaption").visible = kind != ERankType::Arena;
    btnAward_.visible = !mxRankAwardTable.getRecords(kind).empty();
    refreshNotify();
    onRankAck();
    // Scrolling back belongs to opening, not to `onRankAck()`, so a board that arrives meanwhile
    // doesn't throw the reader to the top.
    list_.scrollToStart();
  }

 private:
  void refreshNotify() { btnAward_.at("point").visible = g_Self->kRankHandler->hasRankAwardNotifyByType(rankType_); }

  void onRankAck() {
    // The same entries feed podium and list, so the first three stand in both.
    const std::vector<RankDetail>& entries = g_Self->kRankHandler->rankList[rankType_];
    showPodium(at("podium"), entries);
    at("empty").visible = entries.empty();
    showRankRow(at("own"), rankType_, *g_GameData->RoleBaseInfo, g_Self->kRankHandler->selfRank[rankType_]);
    // Kind and role id are copied into the handlers, because rows are drawn and tapped after this
    // method has returned.
    list_.fill(entries, [kind = rankType_](Node& row, const RankDetail& entry) {
      showRankRow(row, kind, entry.RoleBaseInfo, entry.RankData);
      row.at<Button>("btnPlayer").onTap([id = entry.RoleBaseInfo.RoleId] { askForCard(id); });
    });
  }

  int rankType_ = -1;
  ListView& list_ = at<ListView>("listRank");
  Button& btnAward_ = button("btnAward", [this] { GS_Rank_ReachAward_Req(rankType_); });
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

void showRankListWnd(int kind) { openWnd<qnRankListWnd>(kind); }
