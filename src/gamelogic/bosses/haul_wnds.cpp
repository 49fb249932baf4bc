// What a battle against the world's or the guild's boss has brought, and what a sweep has.
#include "gamebase/count_text.h"
#include "gamecore/combat_system.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/boss_hurt.h"
#include "gamelogic/bosses/boss_haul.h"
#include "gamelogic/bosses/screens.h"
#include "gamelogic/combat/boss_boxes.h"
#include "gamelogic/combat/result/balance_wnd.h"
#include "gamelogic/combat/result/victors.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/guild_activities/screens.h"

// Shows what a boss battle or a sweep has brought; both windows leave the drawing to showHurtBar
// and popAwards. The balance window reads the battle and its awards from g_CombatSystem and on
// return opens the window of the boss that was fought. The sweep window has no battle to read and
// gets its chests, damage and awards as arguments.
class qnWorldBossBalanceWnd : public Wnd<qnWorldBossBalanceWnd, qnBalanceWnd> {
 public:
  static constexpr WndTraits traits{.layout = "worldboss_balance", .keep = ERetainLevel::Lv2, .full = true};

  qnWorldBossBalanceWnd() {
    button("btnDamageStat", [] { showBalanceDataWnd(true); });
  }

  void refresh() {
    const Battle* const battle = g_CombatSystem->battle();
    // Without a battle the damage counts as 0, and the bar is still drawn.
    showHurtBar(at("hurt"), chestsOfBoss(combatType()), battle ? battle->left.getBigBossHitHpStat() : 0,
                foramatCurrency);
    victors_.refresh();
    popAwards(at("awards"), g_CombatSystem->combatData.awardList, 1);
  }

  void onReturn() override {
    hide();
    // The combat type picks the window to go back to; with a type other than these two, this one
    // just closes.
    if (combatType() == COMBAT_TYPE_WORLDBOSS) showWorldBossWnd();
    if (combatType() == COMBAT_TYPE_LEGIONBOSS) showLegionBossWnd();
  }

 private:
  Victors victors_{at("victors")};
};

class qnWorldBossSweepWnd : public Wnd<qnWorldBossSweepWnd> {
 public:
  static constexpr WndTraits traits{.layout = "worldboss_sweep", .keep = ERetainLevel::Lv2};

  qnWorldBossSweepWnd() {
    closeOutside(at("awards"));
    button("btnOk", [this] { hide(); });
  }

  void refresh(const BossDetail& chests, double bestHurt, const std::vector<Award>& awards) {
    // The bar stands at the best damage handed in, since a sweep deals none of its own.
    showHurtBar(at("hurt"), chests, bestHurt, formatBossHurt);
    popAwards(at("awards"), awards, 0);
  }
};

void showWorldBossBalance() { openWnd<qnWorldBossBalanceWnd>(); }
void showWorldBossSweepWnd(const BossDetail& chests, double bestHurt, const std::vector<Award>& awards) {
  openWnd<qnWorldBossSweepWnd>(chests, bestHurt, awards);
}
