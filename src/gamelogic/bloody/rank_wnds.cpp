// Who has won most on the endless level, with what team, and what the places earn.
#include <algorithm>

#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamecore/contests/bloody_tables.h"
#include "gamecore/player/game_data.h"
#include "gamelogic/arena/rank_awards.h"
#include "gamelogic/bloody/msg_bloody.h"
#include "gamelogic/bloody/parts.h"
#include "gamelogic/bloody/screens.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/player_line.h"
#include "gamelogic/common/podium.h"
#include "gamelogic/friends/msg_friends.h"

// Shows the ranking of the contest, the awards for its places, and the team of a ranked player.
// The ranking is stored by its answer before the window opens, and refresh reads it from there. A
// tap on a formation asks the server for that team, whose answer opens the info window. The awards
// come from a table alone and need no request.
class qnBloodyRankWnd : public Wnd<qnBloodyRankWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bloody_rank", .keep = ERetainLevel::Lv2, .full = true};

  qnBloodyRankWnd() {
    at<Label>("lbTitle").setText(text(11675));
    at<Label>("lbColumn").setText(text(11676));
    button("btnAward", showBloodyRankAwardWnd);
  }

  void refresh() {
    const std::vector<RankDetail>& ranking = bloody().RankList;
    showPodium(at("podium"), ranking);
    at("empty").visible = ranking.empty();
    at<ListView>("list").fill(ranking, showRanked);
    // A kept window could still stand where it was scrolled last time.
    at<ListView>("list").scrollToStart();

    const RoleBaseInfo& self = *g_GameData->RoleBaseInfo;
    // The player's own line is drawn even when he isn't among the ranked: he then gets an empty
    // RankData. His name and looks come from his own data, not from the list.
    const auto own =
        std::ranges::find(ranking, self.RoleId, [](const RankDetail& entry) { return entry.RoleBaseInfo.RoleId; });
    showRanked(at("own"), {self, own == ranking.end() ? RankData() : own->RankData});
  }

 private:
  static void showRanked(Node& line, const RankDetail& entry) {
    // Copied for the handlers, because the entry may be a temporary, as for the player's own line,
    // and gone before a tap.
    const long long id = entry.RoleBaseInfo.RoleId;
    showPlayerLine(line, entry.RoleBaseInfo);
    showPlace(line, entry.RankData.Rank);
    // Rank 0 stands for no place, so there is no value to show.
    line.at("value").visible = entry.RankData.Rank != 0;
    line.at<Label>("lbValue").setText(numText(entry.RankData.Value));
    line.at<Button>("btnPlayer").onTap([id] { askForCard(id); });
    line.at<Button>("btnFormation").onTap([id] { GS_Bloody_PlayerTeam_Req(id); });
  }

  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

void showBloodyRankWnd() { openWnd<qnBloodyRankWnd>(); }

class qnBloodyRankAwardWnd : public Wnd<qnBloodyRankAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "arena_rankaward", .popIn = true};

  // Filled once, as the table doesn't depend on the run. The layout has a line for the player's
  // own place, which is not used here.
  qnBloodyRankAwardWnd() {
    at("own").visible = false;
    std::vector<AwardedRanks> bands;
    // Each row is one rank, so a band is labelled with a single number and not with a range.
    for (const BloodyRankAwardRow& row : mxBloodyRankAwardTable.records)
      bands.push_back({numText(row.rank), row.awardList});
    at<ListView>("list").fill(std::move(bands), showAwardedRanks);
  }
};

void showBloodyRankAwardWnd() { openWnd<qnBloodyRankAwardWnd>(); }

class qnBloodyInfoWnd : public Wnd<qnBloodyInfoWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bloody_info", .keep = ERetainLevel::Lv2, .popIn = true};

  // In full, with stars and level, unlike the team in the balance window.
  void refresh(const BloodyTeamInfo& team) { showBloodyTeam(at("team"), team, true); }
};

void showBloodyInfoWnd(const BloodyTeamInfo& team) { openWnd<qnBloodyInfoWnd>(team); }
