// Who has hurt the world boss most and what each will get, then the bands of ranks that nobody listed holds.
#include "engine/label.h"
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/modes/world_boss_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/bosses/screens.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/player_line.h"
#include "gamelogic/friends/msg_friends.h"

namespace {
// Ranks the players by damage in one list with two kinds of row: the listed players first, then
// the bands of ranks after them. Both are drawn by showDevilRank, which tells them apart by
// whether player is set. The player's own line uses the same function outside the list.
struct DevilRankRow {
  std::optional<RoleBaseInfo> player;  // nobody: a band
  RankData data;
  std::string ranks{};  // of a band
};

void showDevilRank(Box& cell, const DevilRankRow& row) {
  const int rank = row.data.Rank;
  const auto awards = mxWorldBossRankAwardTable.getRankAward(g_Self->kWorldHandler->worldBossDetail.BossId, rank);
  // A rank of 0 or less counts as not having fought and gets no awards, whatever the table gave.
  showAwards(cell.at("awards"), rank > 0 ? std::vector(awards.begin(), awards.end()) : std::vector<Award>());
  cell.at("btnPlayer").visible = cell.at("hurt").visible = row.player.has_value();
  cell.at("nobody").visible = !row.player;
  cell.at("lbNotFought").visible = rank <= 0;
  // A band whose text is just its rank, say "11" at rank 11, shows as a place like a player's;
  // other bands show their text instead.
  const bool isRange = !row.player && row.ranks != numText(rank);
  showPlace(cell, std::max(rank, 0));
  cell.at("place").visible = !isRange;
  cell.at<Label>("lbRanks").setText(isRange ? row.ranks : "");
  // A band must leave here, because the lines below read the player it does not have.
  if (!row.player) return cell.setGround("kit/row");
  showPlayerLine(cell, *row.player);
  cell.at<Label>("lbHurt").setText(text(10063) + foramatCurrency(row.data.Value));
  cell.at<Button>("btnPlayer").onTap([id = row.player->RoleId] { askForCard(id); });
}
}  // namespace

class qnWorldBossRankWnd : public Wnd<qnWorldBossRankWnd> {
 public:
  static constexpr WndTraits traits{.layout = "worldboss_rank", .keep = ERetainLevel::Lv2, .full = true};

  void refresh(const std::vector<RankDetail>& ranking) {
    const mxWorldHandler& world = *g_Self->kWorldHandler;
    std::vector<DevilRankRow> rows;
    for (const RankDetail& entry : ranking) rows.push_back({entry.RoleBaseInfo, entry.RankData});
    // With 50 players listed the bands start at rank 51, so no rank shows twice. This counts on a
    // list that runs from 1 without gaps.
    for (const RankBand& band :
         mxWorldBossRankAwardTable.getRankRecordList(world.worldBossDetail.BossId, int(ranking.size()) + 1))
      rows.push_back({std::nullopt, {.Rank = band.award->rank}, band.rankString});
    at<ListView>("list").fill(std::move(rows), [](Box& cell, const DevilRankRow& row) { showDevilRank(cell, row); });
    at<ListView>("list").scrollToStart();
    // Without rank data of his own a default takes its place, so the line is still drawn; with a
    // player set it never counts as a band.
    showDevilRank(at<Box>("own"), {*g_GameData->RoleBaseInfo, world.selfRankData.value_or(RankData{})});
  }
};

void showWorldBossRankWnd(const std::vector<RankDetail>& ranking) { openWnd<qnWorldBossRankWnd>(ranking); }
