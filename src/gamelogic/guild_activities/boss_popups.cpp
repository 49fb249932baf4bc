// Around the guild's boss: the buffs before a fight, who has struck hardest, and the awards for those that are felled.
#include "engine/label.h"
#include "engine/list_view.h"
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamebase/base_wnd.h"
#include "gamebase/claim_button.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamebase/time_text.h"
#include "gamecore/guild/legion_tables.h"
#include "gamecore/player/new_day.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/rank_handler.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/player_line.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/guild/msg_legion.h"
#include "gamelogic/guild/office.h"
#include "gamelogic/guild/parts.h"
#include "gamelogic/guild_activities/screens.h"

class qnLegionBossBuffWnd : public Wnd<qnLegionBossBuffWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legion_bossbuff", .keep = ERetainLevel::Lv2, .popIn = true};

  qnLegionBossBuffWnd() {
    button("btnFight", [this] {
      // The price is worked out at the tap, from the buffs chosen by then. If the diamonds do not
      // suffice, no fight is requested and the window stays open with its choice.
      attempt({diamondsOrShop(kLegionBaseTable->boss.priceOf(select_))}, [this] {
        GS_LegionBoss_FightStart_Req(select_);
        hide();
      });
    });
    // Calls refreshSel() and not refresh(), which would throw away the choice each time the
    // player's data change.
    whileShown({Event_Update_Data}, [this] { refreshSel(); });
  }

  void refresh() {
    select_.clear();
    refreshSel();
  }

 private:
  void onSelect(int buffId) {
    // A second tap takes a buff back: std::erase returns 0 only if it was not chosen. With 2 and 5
    // chosen, a tap on 2 leaves 5, and another tap gives 5, 2.
    if (std::erase(select_, buffId) == 0) select_.push_back(buffId);
    refreshSel();
  }

  // Draws the cards and the total from select_ alone, so whoever changes select_ has to call this
  // afterwards.
  void refreshSel() {
    fillSlots(at("buffs"), kLegionBaseTable->boss.combatBuff, [this](Node& card, const LegionBase::CombatBuff& buff) {
      const bool isChosen = contains(select_, buff.buffId);
      markPrice(card.at<Label>("lbPrice"), diamonds(buff.costDiamond));
      card.at("chosen").visible = isChosen;
      auto& touch = card.at<Button>("btnBuff");
      touch.setGround(rowGround(false, isChosen));
      touch.onTap([this, id = buff.buffId] { onSelect(id); });
    });
    const int costMoney = kLegionBaseTable->boss.priceOf(select_);
    // Exactly one of the two shows for a price of zero or more: "free" at 0, the price above it.
    at("free").visible = costMoney == 0;
    at("price").visible = costMoney > 0;
    showPrice(at("price"), diamonds(costMoney));
  }

  std::vector<int> select_;  // in the order in which they were chosen
  mxMoneyPanel money_{at("money"), {EMoneyType::Diamond}};
};

class qnLegionBossRankWnd : public Wnd<qnLegionBossRankWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legion_bossrank", .keep = ERetainLevel::Lv2, .full = true};

  qnLegionBossRankWnd() {
    whileShown({Event_Update_Data}, [this] {
      // The ranking is the one handed over on opening. On a new day it is emptied here, and no new
      // one is requested.
      if (day_.isNew()) refresh({});  // everybody begins anew
    });
  }

  void refresh(const std::vector<RankDetail>& ranking) {
    at("empty").visible = ranking.empty();
    at<ListView>("listRank").fill(ranking, [](Node& row, const RankDetail& entry) {
      // Kept by value for the tap, since the ranking is a temporary made from the JSON and does
      // not outlive the opening.
      const long long id = entry.RoleBaseInfo.RoleId;
      showPlayerLine(row, entry.RoleBaseInfo);
      showPlace(row, entry.RankData.Rank);
      setLegionOffice(row.at<Label>("lbOffice"), myLegion().getOfficeById(id));
      row.at<Label>("lbHurt").setText(formatBossHurt(entry.RankData.Value));
      // RankTm is shifted by the time zone's offset to be shown as a time of day.
      row.at<Label>("lbTime").setText(SprintfHHMMSS(entry.RankData.RankTm + g_Self->kTimeHandler->getTimeZoneDelt()));
      row.at<Button>("btnPlayer").onTap([id] { askForCard(id); });
    });
  }

 private:
  NewDay day_;
};

class qnLegionBossAwardWnd : public Wnd<qnLegionBossAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legion_bossaward", .keep = ERetainLevel::Lv2, .popIn = true};

  qnLegionBossAwardWnd() {
    whileShown({Event_LegionBossAck}, [this] { refresh(); });
    // These events only redraw. Scrolling is left to the opening and to Event_LegionBossAck, so
    // that other updates do not move the list under the player's finger.
    whileShown({Event_LegionDetailAck, Event_Update_Data}, [this] { redraw(); });
  }

  void refresh() {
    redraw();
    // Finds the first felled boss whose award is still to be taken. With 5 felled and awards 1 and
    // 2 taken, it stops at 3 and scrolls to cell 2, as cells count from 0. If all are taken it
    // stops at the last felled one, and with none felled at the first boss.
    int waiting = 1;
    while (waiting < passed() && myLegion().getLegionBossAward(waiting)) ++waiting;
    at<ListView>("listAwards").scrollToCell(waiting - 1);
  }

 private:
  static int passed() { return myLegion().legionDetail->LegionBossInfo.passedCount(); }

  void redraw() {
    at<Label>("lbPassed").setText(text(10416, passed()));
    at<ListView>("listAwards").fill(mxLegionBossTable.records, [](Node& row, const LegionBossRow& boss) {
      row.at<Label>("lbBoss").setText(text(10162, boss.bossid));
      showAwards(row.at("awards"), boss.awardList, {.shine = true});
      // A boss counts as reached up to the number felled; whether its award has been taken is
      // looked up separately, by boss id.
      showClaim(row.at("claim"), claimOf(boss.bossid <= passed(), myLegion().getLegionBossAward(boss.bossid)),
                {.take = [id = boss.bossid] { GS_LegionBoss_PassAward_Req(id); }});
    });
  }
};

void showLegionBossBuff() { openWnd<qnLegionBossBuffWnd>(); }
void showLegionBossRank(const Json& rankList) {
  // An answer that is neither an array nor an object opens nothing. An empty array does open the
  // window, with its "empty" note.
  if (rankList.is_structured()) openWnd<qnLegionBossRankWnd>(fromJson<std::vector<RankDetail>>(rankList));
}
void showLegionBossAward() { openWnd<qnLegionBossAwardWnd>(); }
