// The guild's boss: how far all members together have brought him, and the ways to strike him.
#include "engine/label.h"
#include "engine/progress_bar.h"
#include "engine/sprite.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/combat_scene.h"
#include "gamecore/guild/legion_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/icons.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/rule_types.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/bosses/screens.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/guild/msg_legion.h"
#include "gamelogic/guild/parts.h"
#include "gamelogic/guild_activities/screens.h"
#include "gamelogic/team/screens.h"
#include "gamelogic/trials/parts.h"

namespace {
constexpr int kBossesInStrip = 4;

// Refers into the guild's detail, so it may be called only while the player has a guild.
const LegionBossInfo& guildBoss() { return myLegion().legionDetail->LegionBossInfo; }

// The day's limit is listed before the diamonds, so a player who may buy no more is not sent to
// the shop first.
void buyBossFights() {
  attempt({need(myLegionInfo().BossInfo.BuyCombat < kLegionBaseTable->boss.dailyBuyNum, 10093),
           diamondsOrShop(kLegionBaseTable->boss.buyDiamond)},
          [] { showBuyCombatWnd(EBuyType::E_LegionBoss); });
}
// With no fights left, the failed check leads on to buying some instead of showing a text.
Check aBossFight() { return need(myLegionInfo().BossInfo.left() > 0, std::function(buyBossFights)); }

void sweepGuildBoss() {
  const int vip = mxVipTable.getBossSweepVip();
  // The VIP level comes first in the list: someone below it should hear of that, not be led to buy
  // fights he could not use for a sweep.
  attempt({need(g_Self->getVipLevel() >= vip, text(11075, vip)), aBossFight()}, GS_LegionBoss_SaoDang_Req);
}

std::string bossFightsText(const LegionBossTries& tries) {
  const int toBuy = kLegionBaseTable->boss.dailyBuyNum - tries.BuyCombat;
  // With none left but some to buy, the text counts those: a limit of 3 with 1 bought gives 2. If
  // nothing can be bought either, it falls through and shows 0 of the day's count.
  if (tries.left() == 0 && toBuy > 0) return text(11609) + numText(toBuy);
  return text(10279) + outOf(tries.left(), tries.DailyCount);
}

// The present one stands third, except near the ends.
int firstBossInStrip(int present, int bosses) {
  // With 10 bosses, the first two start the strip at 1, boss 5 starts it at 3, and bosses 8 to 10
  // start it at 7, so that it ends exactly on 10. This counts on at least four bosses.
  if (present <= 2) return 1;
  return present >= bosses - 2 ? bosses - 3 : present - 2;
}

// Bosses before the present one are grey and marked as passed, and the present one is picked out.
// `isPresentFelled` speaks of the present boss, not of the one in this cell, and matters only for
// the hint on a tap.
void fillBossCell(Node& cell, const LegionBossRow& boss, bool isPresentFelled) {
  const int present = guildBoss().BossId;
  const std::string quality = numText(mxHeroTable.getHeroRarity(boss.tid) + 2);
  cell.at<Sprite>("slot").swapPicture("kit/slot_" + quality);
  cell.at<Sprite>("frame").swapPicture("kit/frame_" + quality);
  cell.at<Sprite>("face").swapPicture(getHeroIconPath(boss.tid));
  cell.at("portrait").gray = boss.bossid < present;
  cell.at("passed").visible = boss.bossid < present;
  cell.at("pick").visible = boss.bossid == present;
  cell.at("badge").gray = boss.bossid != present;
  cell.at<Label>("lbNumber").setText(numText(boss.bossid));
  // The distance is fixed when the cell is filled, and each refresh sets it anew. Only the very
  // next boss gets the other hint, and only once the present one is felled; the present and
  // earlier ones stay silent.
  cell.at<Button>("btnBoss").onTap([ahead = boss.bossid - present, isPresentFelled] {
    if (ahead > 0) g_Bubble.bubbleInfo(text(ahead == 1 && isPresentFelled ? 11077 : 11076));
  });
}
}  // namespace

class qnLegionBossWnd : public Wnd<qnLegionBossWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legion_boss", .full = true};

  qnLegionBossWnd() {
    // The fight takes two steps: this asks for a preview, and its answer, handled below, opens the
    // line-up with the boss it names.
    button("btnFight", [] { attempt({aBossFight()}, GS_LegionBoss_FightPreview_Req); });
    button("btnRank", GS_LegionBoss_RankList_Req);
    button("btnRecord", GS_LegionBoss_RecordList_Req);
    button("btnAward", showLegionBossAward);
    button("btnHelp", [] { showRuleWnd(RuleType_LegionBoss); });
    whileShown({Event_LegionBossAck, Event_LegionDetailAck, Event_Update_Data}, [this] { refresh(); });
    whileShown({Event_GS_LegionBoss_FightPreview_Ack},
               [](const EventParams& boss) { showEmbattleNormal(COMBAT_TYPE_LEGIONBOSS, boss.param1); });
    whileShown({Event_Boss_SaoDong_Ack}, [this](const EventParams& swept) {
      // The event carries the type of combat that was swept, and sweeps of another type are
      // ignored here.
      if (swept.param1 == COMBAT_TYPE_LEGIONBOSS) onSweepAck();
    });
  }

  void refresh() {
    const LegionBossTries& tries = myLegionInfo().BossInfo;
    at<Label>("lbCount").setText(bossFightsText(tries));
    const bool hasFought = tries.CombatCount > 0 && tries.MaxHurt > 0;  // a sweep repeats the day's best fight
    // Grey is only the look. The tap still goes to sweepGuildBoss, which tests the VIP level and
    // the fights left for itself.
    btnSweep_.setGray(!hasFought || g_Self->getVipLevel() < mxVipTable.getBossSweepVip());
    at("btnAward/point").visible = myLegion().hasBossAward();
    // If the table has no row for the present BossId, the boss part stays as it was last drawn,
    // while the counts above are still brought up to date.
    if (const LegionBossRow* const boss = mxLegionBossTable.getRecord(guildBoss().BossId)) showBoss(*boss);
  }

 private:
  // The scenery is drawn by lot on each showing and not in refresh(), which would change it with
  // every update of data.
  void onShow() override {
    at<Scenery>("scenery").show(sceneryOf(mxRandomSceneTable.getRandomScene(COMBAT_TYPE_LEGIONBOSS, 3)));
    g_Self->kNewTagHandler->setStateValue(ENewTagType::LegionBoss, NEWTAG_STATE_OPENED);
  }

  void showBoss(const LegionBossRow& boss) {
    const double hurt = guildBoss().HurtCount, goal = boss.passHurt();
    at<Label>("lbHurt").setText(outOf(formatBossHurt(hurt), formatBossHurt(goal)));
    // Any damage at all shows as at least 1, and a felled boss stops at 99.
    at<ProgressBar>("barHurt").setPercentage(hurt >= goal ? 99 : float(std::min(std::ceil(100 * hurt / goal), 99.0)));
    showBossStage(at("boss"), boss.tid, resourceView(EResourceType::Hero, boss.tid).name);
    showAwards(at("drops"), boss.awardShow, {.count = false, .shine = true});
    const int first = firstBossInStrip(boss.bossid, int(mxLegionBossTable.records.size()));
    // The cells count from 0 but their nodes from "boss1". A number without a row in the table
    // leaves its cell unfilled.
    for (int cell = 0; cell < kBossesInStrip; ++cell)
      if (const LegionBossRow* const shown = mxLegionBossTable.getRecord(first + cell))
        fillBossCell(at("boss" + numText(cell + 1)), *shown, hurt >= goal);
  }

  void onSweepAck() {
    // The exchange empties the shared list at once and moves the awards into the callback, so they
    // are shown a single time and a later sweep starts from an empty list. The boss's state is
    // read only when the callback runs.
    strikeBoss(at("boss"), [awards = std::exchange(g_Self->kWorldHandler->sweepAwardList, {})] {
      showWorldBossSweepWnd(guildBoss(), myLegionInfo().BossInfo.MaxHurt, awards);
    });
  }

  Button& btnSweep_ = button("btnSweep", sweepGuildBoss);
  mxMoneyPanel money_{at("money"), {EMoneyType::Diamond}};
};

// The result of a battle leads back here, also for who has been removed meanwhile.
void showLegionBossWnd() {
  // Without a guild there is no detail for refresh() to read, so nothing opens.
  if (myLegion().isJoinedLegion()) openWnd<qnLegionBossWnd>();
}
