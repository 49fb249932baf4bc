// The world boss: who he is, how far all players together have brought him, and the ways to strike him.
#include "engine/label.h"
#include "engine/progress_bar.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamebase/time_text.h"
#include "gamecore/combat_scene.h"
#include "gamecore/icons.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/modes/world_boss_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_day.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/rule_types.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/bosses/msg_world.h"
#include "gamelogic/bosses/screens.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/team/battle_modes.h"
#include "gamelogic/team/screens.h"
#include "gamelogic/trials/parts.h"

namespace {
// Draws the current world boss from the data in kWorldHandler and sends the requests to fight him,
// sweep him or list ranks and records. The window keeps little itself: an answer updates the
// handler, and an event then makes the window draw anew, open the choice of a team or play the
// sweep. refresh draws what follows from the data, onSecond what also changes with the clock.
constexpr int kWorldBosses = 3;
constexpr int kNoLastDay = 9999;  // the day of one that comes for good

mxWorldHandler& devil() { return *g_Self->kWorldHandler; }

// Reached through aDevilAttempt when no attempt is left. The window to buy more opens if the limit
// is not used up and the diamonds suffice for the price.
void buyDevilAttempts() {
  const Attempts attempts = devil().getAttempts();
  attempt({need(attempts.bought < attempts.buyLimit, 10093), affordDiamonds(kWorldBossBaseTable->buyCost)},
          [] { showBuyCombatWnd(EBuyType::E_WorldBoss); });
}

// The boss's time alone is not enough: the requests to fight and to sweep read Bid from the
// detail, so that must have arrived too.
Check devilIsThere() { return need(devil().hasDetail() && devil().isWorldBossTime(), 11031); }
// On failure this carries a function in place of a text number, so a player with 0 attempts left
// is led to buy more.
Check aDevilAttempt() { return need(devil().getAttempts().left() > 0, std::function(buyDevilAttempts)); }

// Asks for the preview and starts no fight yet; the event of its answer opens the choice of a
// team.
void fightDevil() {
  attempt({devilIsThere(), aDevilAttempt()}, [] { GS_WorldBoss_FightPreview_Req(devil().worldBossDetail.Bid); });
}

void sweepDevil() {
  const int vip = mxVipTable.getBossSweepVip();
  // The attempt comes last because its failure leads to a purchase, which would not help a player
  // whose VIP level is too low to sweep.
  attempt({devilIsThere(), need(g_Self->getVipLevel() >= vip, text(11075, vip)), aDevilAttempt()},
          [] { GS_WorldBoss_SaoDang_Req(devil().worldBossDetail.Bid); });
}

// Bosses follow one another by number. While 2 is current, 1 gives text 11612 and 3 gives 11076; a
// touch on 2 itself says nothing.
void tellOfBoss(int boss) {
  const int current = devil().worldBossDetail.BossId;
  if (boss != current) g_Bubble.bubbleInfo(text(boss < current ? 11612 : 11076));
}
}  // namespace

class qnWorldBossWnd : public Wnd<qnWorldBossWnd> {
 public:
  static constexpr WndTraits traits{.layout = "worldboss", .full = true};

  qnWorldBossWnd() {
    button("btnHelp", [] { showRuleWnd(RuleType_WorldBoss); });
    button("btnRecord/button", GS_WorldBoss_RecordList_Req);
    button("btnRank/button", [] {
      if (devil().hasDetail()) GS_WorldBoss_RankList_Req(devil().worldBossDetail.Bid);
    });
    for (int boss = 1; boss <= kWorldBosses; ++boss) button("btnBoss" + numText(boss), [boss] { tellOfBoss(boss); });
    whileShown({Event_Update_WorldBoss}, [this] { refresh(); });
    whileShown({Event_Update_Data}, [this] {
      // The event may come many times, but a request goes out just when the day is new. It passes
      // false, since this window is already shown.
      if (day_.isNew()) GS_WorldBoss_Data_Req(false);
    });
    whileShown({Event_GS_WorldBoss_FightPreview_Ack},
               [] { showEmbattleNormal(COMBAT_TYPE_WORLDBOSS, 0, devil().worldBossDetail.BossId); });
    whileShown({Event_Boss_SaoDong_Ack}, [this](const EventParams& swept) {
      if (swept.param1 == COMBAT_TYPE_WORLDBOSS) strike();
    });
  }

  // Until a detail has arrived the boss is left undrawn, while the attempts, the rank and the
  // clock are set. Calling onSecond here keeps the buttons from lagging behind new data.
  void refresh() {
    at<Label>("lbCount").setText(devil().getAttempts().label());
    const int rank = devil().selfRankData.value_or(RankData{}).Rank;
    at<Label>("lbRank").setText(text(10230) + (rank > 0 ? numText(rank) : text(10232)));
    if (devil().hasDetail()) refreshBoss(devil().worldBossDetail);
    onSecond();
  }

  void onSecond() override {
    const auto [seconds, label] = devil().getWorldBossLeftTm();
    at<Label>("lbTime").setText(label + SprintfHHMMSS(seconds));
    // No attempts left does not grey this button, unlike the sweep's below, because pressing it
    // then leads to buying one.
    btnFight_.setGray(!devil().isWorldBossTime());
    const bool hasFought = g_GameData->WorldBossInfo->MaxHurt > 0;  // a sweep repeats the day's best fight
    btnSweep_.setGray(!devil().isWorldBossTime() || !hasFought || devil().getAttempts().left() <= 0);
  }

 private:
  void onShow() override { g_Self->kNewTagHandler->setStateValue(ENewTagType::WorldBoss, NEWTAG_STATE_OPENED); }

  void refreshBoss(const WorldBossDetail& detail) {
    // While boss 2 is current, 1 is marked defeated, 2 picked and 3 locked, and the faces of 1 and
    // 3 are grey.
    for (int boss = 1; boss <= kWorldBosses; ++boss) {
      Node& icon = at("btnBoss" + numText(boss));
      icon.at<Sprite>("face").swapPicture(getHeroIconPath(mxWorldBossTable.getTemplateId(boss)));
      icon.at("face").gray = boss != detail.BossId;
      icon.at("defeated").visible = boss < detail.BossId;
      icon.at("pick").visible = boss == detail.BossId;
      icon.at("lock").visible = boss > detail.BossId;
    }
    // A target of 0 also counts as reached, which keeps the division for the bar from running with
    // 0. Otherwise 300 of 400 gives 75.
    const bool isFelled = detail.BossHurt >= detail.TargetHurt;
    at<Label>("lbHurt").setText(isFelled ? text(10177)
                                         : outOf(formatBossHurt(detail.BossHurt), formatBossHurt(detail.TargetHurt)));
    at<ProgressBar>("barHurt").setPercentage(isFelled ? 99.9f : float(100 * detail.BossHurt / detail.TargetHurt));

    const WorldBossRow* const row = mxWorldBossTable.getRecord(detail.BossId);
    // Without a row for this boss the stage, the drops, the days and the scenery stay as they
    // were.
    if (!row) return;
    showBossStage(at("boss"), row->bossShow, resourceView(EResourceType::Hero, row->bossShow).name);
    showAwards(at("drops"), row->awardShow, {.count = false});
    const WorldBossRow* const next = mxWorldBossTable.getRecord(detail.BossId + 1);
    // The days are those of the next boss, or of the current one if he is the last, and the text
    // differs to match. Both ends count: from day 8 to day 14 makes 7.
    const WorldBossRow& counted = next ? *next : *row;
    at<Label>("lbDays").setText(counted.openMaxDay >= kNoLastDay
                                    ? ""
                                    : text(next ? 10180 : 12985, counted.openMaxDay - counted.openMinDay + 1));
    // The scene comes from the same type and boss that the choice of a team gets, so the window
    // and the fight agree.
    at<Scenery>("scenery").show(sceneryOf(PlannedFight{COMBAT_TYPE_WORLDBOSS, 0, detail.BossId}.chooseScene()));
  }

  void strike() {
    // Takes the awards out of the handler and leaves it empty, so a second event cannot show them
    // again. The callback owns them until strikeBoss calls it.
    strikeBoss(at("boss"), [awards = std::exchange(devil().sweepAwardList, {})] {
      showWorldBossSweepWnd(devil().worldBossDetail, g_GameData->WorldBossInfo->MaxHurt, awards);
    });
  }

  NewDay day_;
  mxMoneyPanel money_{at("money"), {EMoneyType::Diamond, EMoneyType::Gold}};
  // Bound here and not in the constructor's body, because onSecond needs the references to grey
  // the buttons.
  Button &btnFight_ = button("btnFight", fightDevil), &btnSweep_ = button("btnSweep", sweepDevil);
};

void showWorldBossWnd() { openWnd<qnWorldBossWnd>(); }
