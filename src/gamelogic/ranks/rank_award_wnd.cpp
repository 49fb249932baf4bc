// What everybody may take once somebody has come far enough in a ranking.
#include <algorithm>

#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/known_row.h"
#include "gamecore/social/rank_handler.h"
#include "gamecore/social/rank_tables.h"
#include "gamelogic/campaign/parts.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/player_line.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/ranks/msg_rank.h"
#include "gamelogic/ranks/rank_value.h"
#include "gamelogic/ranks/screens.h"

namespace {
// In the campaign whole chapters count.
std::string targetText(const RankAwardRow& award) {
  // For `Force` the value is itself a chapter number. For `Idle` it packs chapter and stage, so
  // 3012 reads "3-12"; other kinds show a plain count.
  if (award.type == ERankType::Force) return chapterTitle(int(award.value));
  return award.type == ERankType::Idle ? rankValueText(award.type, award.value) : foramatCurrency(award.value);
}

void showReachAward(Node& cell, const RankAwardRow& award, const std::optional<RoleBaseInfo>& first) {
  // An award is in one of three states: nobody has reached it (`first` is empty), it is open to
  // the player, or it is taken. Ground, grey gift and point follow from these two flags.
  const bool isTaken = mxRankHandler::isGainByTypeAndId(award.type, award.id), isOpen = first && !isTaken;
  cell.at<Label>("lbTarget").setText(targetText(award));
  cell.at("btnPlayer").visible = first.has_value();
  cell.at("lbUnfinished").visible = !first;
  if (first) showPlayerLine(cell, *first);
  static_cast<Box&>(cell).setGround(rowGround(isTaken, isOpen));

  qnItem gift(cell.at("gift"));
  gift.refreshAward(award.awardList.at(0));
  gift.setGray(!isOpen);
  cell.at("point").visible = isOpen;
  cell.at("taken").visible = isTaken;
  cell.at<Button>("btnTake").setEnabled(!isTaken);
  // The button stays enabled while nobody has reached the target, so that a tap can answer with
  // text 10792; it is disabled once the award is taken. `award` is held by reference, which works
  // because it is a row of the table and not part of the answer.
  cell.at<Button>("btnTake").onTap(
      [&award, isOpen] { attempt({need(isOpen, 10792)}, [&] { GS_Rank_Award_Req(award.type, award.id); }); });
}
}  // namespace

class qnRankAwardWnd : public Wnd<qnRankAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "rank_award"};

  qnRankAwardWnd() {
    closeOutside(at("panel"));
    // The answer's list stays as it was. The cells are drawn again, and each asks the handler anew
    // whether its award is taken.
    whileShown({Event_RankAward_Ack, Event_Update_Data}, [this] { list_.refresh(); });
  }

  // `awards` comes by value because rows are removed from it. That must happen before the fill,
  // since `knownRow` counts on a table row for each award left.
  void refresh(int kind, std::vector<ReachAward> awards) {
    // The table leaves out what nobody can reach in this version.
    std::erase_if(awards, [kind](const ReachAward& award) { return !mxRankAwardTable.getRecord(kind, award.AwardId); });
    at("empty").visible = awards.empty();
    list_.fill(awards, [kind](Node& cell, const ReachAward& award) {
      showReachAward(cell, knownRow(mxRankAwardTable.getRecord(kind, award.AwardId)), award.RoleBaseInfo);
    });
    // Looks for the first award the player hasn't taken, whether or not somebody has reached it.
    const auto next = std::ranges::find_if(
        awards, [kind](const ReachAward& award) { return !mxRankHandler::isGainByTypeAndId(kind, award.AwardId); });
    settle();
    list_.scrollToStart();
    // Aims one row past the award found, so that it isn't the last in sight: index 4 of 10 gives
    // cell 5, and index 9 is held at 9. With everything taken, or an empty list, the view stays at
    // the start.
    if (next != awards.end()) list_.scrollToCell(std::min(int(next - awards.begin()) + 1, list_.count() - 1));
  }

 private:
  ListView& list_ = at<ListView>("listAwards");
};

void showRankAwardWnd(int kind, const std::vector<ReachAward>& awards) { openWnd<qnRankAwardWnd>(kind, awards); }
