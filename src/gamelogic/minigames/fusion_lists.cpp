// The merge puzzle's targets, and the records of the player's friends.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/text.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/social/rank_handler.h"
#include "gamelogic/bloody/msg_bloody.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/player_line.h"
#include "gamelogic/common/podium.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/minigames/goal_row.h"
#include "gamelogic/minigames/screens.h"

// Lists the score targets of the event and lets the player claim them; a change in the awards or
// the player's data draws the list anew.
class qnFusionAwardWnd : public Wnd<qnFusionAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "fusion_award", .keep = ERetainLevel::Lv2, .popIn = true};

  qnFusionAwardWnd() {
    whileShown({Event_Update_FusionAwardList, Event_Update_Data}, [this] { refresh(); });
  }

  void refresh() {
    const FusionScores& scores = operateInfo().FusionInfo->FusionBase;
    at("empty").visible = scores.TargetList.empty();
    at<ListView>("listTargets")
        .fill(scores.TargetList, [score = scores.ActScore](Node& row, const TargetEntry& target) {
          // The tap keeps its own copy of the target's score, which is what names the award in the
          // request.
          showGameGoal(row, target, score, [need = int(target.Target)] { GS_Operate_FusionAward_Req(need); });
        });
  }
};

// Shows a ranking handed in by the caller, with the player's own line apart from the list. It
// listens to no event, so new places need another call of refresh.
class qnFusionRankWnd : public Wnd<qnFusionRankWnd> {
 public:
  static constexpr WndTraits traits{.layout = "fusion_rank", .keep = ERetainLevel::Lv2, .full = true};

  void refresh(const std::vector<RankDetail>& ranking) {
    at<Label>("lbTitle").setText(text(11786));
    at<Label>("lbValueCaption").setText(text(11785));
    showPodium(at("podium"), ranking);
    at("empty").visible = ranking.empty();
    at<ListView>("listRank").fill(ranking, [](Node& row, const RankDetail& entry) {
      showRow(row, entry.RoleBaseInfo, &entry.RankData);
    });

    const RoleBaseInfo& self = *g_GameData->RoleBaseInfo;
    // The player's own place is looked up by RoleId in the same ranking. If he is not in it, his
    // line is still shown, with a null place.
    const auto own =
        std::ranges::find(ranking, self.RoleId, [](const RankDetail& entry) { return entry.RoleBaseInfo.RoleId; });
    showRow(at("own"), self, own == ranking.end() ? nullptr : &own->RankData);
  }

 private:
  // Serves the list and the player's own line alike. A null place means unranked: rank 0, the
  // unranked label and no value.
  static void showRow(Node& row, const RoleBaseInfo& player, const RankData* place) {
    showPlayerLine(row, player);
    showPlace(row, place ? place->Rank : 0);
    row.at("lbUnranked").visible = !place;
    row.at<Label>("lbValue").setText(place ? foramatCurrency(place->Value) : "");
    // The id is copied into the taps, since they come later, when the ranking given to refresh may
    // be gone.
    row.at<Button>("btnPlayer").onTap([id = player.RoleId] { askForCard(id); });
    row.at<Button>("btnTeam").onTap([id = player.RoleId] { GS_Bloody_PlayerTeam_Req(id); });
  }

  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

void showFusionAwardWnd() { openWnd<qnFusionAwardWnd>(); }
void showFusionRankWnd(const std::vector<RankDetail>& ranking) { openWnd<qnFusionRankWnd>(ranking); }
