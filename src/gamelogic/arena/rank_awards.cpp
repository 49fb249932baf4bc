/*
 * Fills rows that pair ranks with awards, for the window of the arena's daily awards. The bands
 * are taken from the table once, in the constructor, while the player's own row depends on his
 * rank and is filled at each refresh(). Both go through showAwardedRanks().
 */
#include "gamelogic/arena/rank_awards.h"

#include "engine/list_view.h"
#include "gamebase/award.h"
#include "gamebase/base_wnd.h"
#include "gamecore/contests/arena_handler.h"
#include "gamecore/contests/arena_tables.h"
#include "gamecore/player/game_data.h"
#include "gamelogic/arena/screens.h"
#include "gamelogic/common/item.h"

void showAwardedRanks(Node& row, const AwardedRanks& band) {
  // Exactly one of the first three ranks: a band such as "1—3" gets text and no medal.
  const bool hasMedal = band.ranks == "1" || band.ranks == "2" || band.ranks == "3";
  row.at("medal").visible = hasMedal;
  if (hasMedal) row.at<Sprite>("medal").swapPicture("kit/mark/rank_" + band.ranks);
  // Cleared under a medal, since a row that is filled again may hold an older text.
  row.at<Label>("lbRank").setText(hasMedal ? "" : band.ranks);
  row.at("lbNone").visible = band.awards.empty();
  showAwards(row.at("awards"), band.awards);
}

// What each rank of the arena earns a day.
class qnArenaRankAwardWnd : public Wnd<qnArenaRankAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "arena_rankaward", .keep = ERetainLevel::Lv2, .popIn = true};

  qnArenaRankAwardWnd() {
    std::vector<AwardedRanks> bands;
    for (const ArenaDailyAwardRow& band : mxArenaDailyAwardTable.records) bands.push_back({band.showRank, paid(&band)});
    at<ListView>("list").fill(std::move(bands), showAwardedRanks);
  }

  void refresh() {
    const int rank = g_GameData->ArenaInfo->Rank;
    showAwardedRanks(at("own/band"), {numText(rank), paid(mxArenaDailyAwardTable.getRecord(rank))});
  }

 private:
  static std::vector<Award> paid(const ArenaDailyAwardRow* band) {
    // A rank without a band earns nothing, and the empty list turns on lbNone.
    if (!band) return {};
    return {coins(EMoneyType::Arena, band->rankMoney)};
  }
};

void showArenaRankAwardWnd() { openWnd<qnArenaRankAwardWnd>(); }
