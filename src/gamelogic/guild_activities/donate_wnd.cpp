// Donations: what they bring the guild and the giver, and the targets of the guild's week.
#include "engine/label.h"
#include "gamebase/award.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/ui_effect.h"
#include "gamecore/guild/legion_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/target_track.h"
#include "gamelogic/guild/msg_legion.h"
#include "gamelogic/guild/parts.h"
#include "gamelogic/guild_activities/screens.h"

namespace {
// A pointer to a column of the level table lets showFacts() read the same fact from the rows of
// two levels. needs names the guild function without which the fact is hidden.
struct LevelFact {
  const char* row;
  int LegionLevelRow::*value;
  int needs;  // ElegionFuncType, or 0
};
constexpr LevelFact kLevelFacts[] = {{"factMembers", &LegionLevelRow::member, 0},
                                     {"factDonations", &LegionLevelRow::donateMax, 0},
                                     {"factVigor", &LegionLevelRow::tili, ElegionFuncType::Dinner},
                                     {"factRolls", &LegionLevelRow::rollingNum, ElegionFuncType::Rolling}};

// Never below zero: with 3 donations a day and 5 counted the answer is 0. The label, the gray
// buttons and the check at the tap all ask here, so they agree.
int donationsLeft() { return std::max(kLegionBaseTable->donate.dailyCount - myLegionInfo().Donate.DailyCount, 0); }

void showGift(Node& card, EMoneyType money, const LegionBase::Gift& gift) {
  const Award cost = coins(money, gift.cost);
  card.at<Label>("lbExp").setText("+" + numText(gift.exp));
  showAwards(card.at("awards"), gift.award);
  showPrice(card.at("price"), cost);
  auto& donate = card.at<Button>("btnDonate");
  // The gray is only as fresh as the last refresh, so the handler below counts again when it is
  // tapped.
  donate.setGray(donationsLeft() == 0);
  donate.onTap([money, cost] {
    // The conditions are built at the moment of the tap. A lack of diamonds goes through
    // diamondsOrShop(), while other money goes through the plain afford(). The request names only
    // the kind of money, not the amount.
    attempt({need(donationsLeft() > 0, 10393),
             money == EMoneyType::Diamond ? diamondsOrShop(int(cost.count)) : afford({cost})},
            [money] { GS_LegionAux_Donate_Req(money); });
  });
}
}  // namespace

class qnLegionDonateWnd : public Wnd<qnLegionDonateWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legion_donate", .full = true};

  qnLegionDonateWnd() {
    whileShown(
        {Event_Update_Money, Event_LegionDetailAck, Event_LegionMemberAck, Event_LegionDonateTarget, Event_Update_Data},
        [this] { refresh(); });
    settle();
    // refresh() runs again on each event above, so the arrows are set moving here, once for a
    // window.
    for (const LevelFact& fact : kLevelFacts) mxUIEffect::createRowMoveAction(at(fact.row).at("arrow"), 5, 2);
  }

  void refresh() {
    const LegionBase::Donate& terms = kLegionBaseTable->donate;
    at<Label>("lbLeft").setText(text(10388) + outOf(donationsLeft(), terms.dailyCount));
    showGift(at("gold"), EMoneyType::Gold, terms.gold);
    showGift(at("diamond"), EMoneyType::Diamond, terms.diamond);
    // The two gifts need only the tables and the daily count and are drawn at once. What follows
    // waits for the guild's details, and Event_LegionDetailAck brings refresh() back when they
    // arrive.
    if (!myLegion().legionDetail) return;
    showLegionHead(at("head"));
    showLegionLevel(at("level"));
    showFacts();
    refreshTarget();
  }

 private:
  void onHide() override { g_GameEventMgr.sendEvent(Event_RestoreRender); }

  void showFacts() {
    // At level 5 the rows of 5 and 6 are set side by side. Without a row for the present level the
    // facts vanish altogether; without one for the next, as at the top of the table, only the
    // right half does.
    const LegionLevelRow* const now = mxLegionLevelTable.getRecord(myLegionBase().Level);
    const LegionLevelRow* const next = mxLegionLevelTable.getRecord(myLegionBase().Level + 1);
    for (const LevelFact& fact : kLevelFacts) {
      Node& row = at(fact.row);
      // A fact with needs of 0 is shown to every guild that has a level row. The others wait for
      // their function to be unlocked, and this asks without a tip.
      row.visible = now && (fact.needs == 0 || !mxFunHelper.isLegionLockNoTip(fact.needs));
      row.at("next").visible = next;
      if (now) row.at<Label>("lbNow").setText(foramatCurrency(now->*fact.value));
      if (next) row.at<Label>("lbNext").setText(foramatCurrency(next->*fact.value));
    }
  }

  // The chests are built anew from the target table at each refresh, each with its threshold, its
  // awards and whether it has been taken. The week's donations are the progress along the track,
  // and a chest is claimed through the request handed over last.
  void refreshTarget() {
    std::vector<TrackTarget> chests;
    for (const LegionDonateTargetRow& row : mxLegionDonateTargetTable.records)
      chests.push_back({row.target, row.awardList, myLegion().isDonateTargetGetted(row.target)});
    showTrack(at("track"), myLegionInfo().Donate.WeekDonate, chests, GS_LegionAux_DonateTarget_Req);
  }

  mxMoneyPanel money_{at("money"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::Legion}};
};

void showLegionDonateWnd() { openWnd<qnLegionDonateWnd>(); }
