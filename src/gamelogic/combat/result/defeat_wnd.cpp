// A lost battle: how to get stronger, and a second try.
#include "engine/settings.h"
#include "gamebase/guide.h"
#include "gamecore/combat_system.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/combat/result/balance_wnd.h"
#include "gamelogic/combat/result/ways_on.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/messages/until_answered.h"
#include "gamelogic/team/screens.h"

namespace {
constexpr int kFormationPage = 2;  // of the heroes' tab

void onLinkFormation() { leaveFor(EMainTab::Hero, kFormationPage); }

void onLinkTech() {
  if (mxFunHelper.isLockAndTip(EFuncType::Formation)) return;  // the other ways are still before him
  leaveFor(EMainTab::City);
  showTechWnd();
}
}  // namespace

class qnBalanceLoseWnd : public Wnd<qnBalanceLoseWnd, qnBalanceWnd> {
 public:
  static constexpr WndTraits traits{.layout = "balance_lose", .full = true};

  qnBalanceLoseWnd() {
    button("btnFormation", onLinkFormation);
    button("btnHeroUpgrade", [] { leaveFor(EMainTab::Hero); });
    button("btnTech", onLinkTech);
    button("btnDamageStat", [] { showBalanceDataWnd(); });
    // What lies below would only flash up before his team is there.
    button("btnRetry", [this] {
      waysOn(combatType()).retry();
      run(sequence({untilAnswered("GS_Force_FightPreview_Req"), untilAnswered("GS_ForceElite_FightPreview_Req"),
                    call([this] { hide(); })}));
    });
  }

  void refresh(const CombatData& data) {
    stopActions();  // he may have left while he waited for a second try
    const bool isTraining = data.combatType == COMBAT_TYPE_LOCALTEST;
    at("spriteTrain").visible = isTraining;
    at("links").visible = !isTraining;
    at("btnRetry").visible = waysOn(data.combatType).retry != nullptr;
    at("nodeAward").visible = data.awardRank > 0;
    at<Label>("lbAward").setText("+" + numText(data.awardRank));

    // A hand points the way at the player's first defeat that the tutorial doesn't lead him out of.
    const std::string key = numText(g_Self->getPlayerId()) + "_BanlanceLose";
    at("hint").visible = !g_Guide->isGuiding() && toInt(getConfigValue(key)) == 0;
    if (at("hint").visible) setConfigValue(key, 1);
  }

  // By a link or a second try he turns to something else: nobody comforts him there.
  void onReturn() override {
    leave();
    g_GameEventMgr.sendEvent(Event_BalanceOver_Lose);
  }
};

void showBalanceLose() { openWnd<qnBalanceLoseWnd>(g_CombatSystem->combatData); }
