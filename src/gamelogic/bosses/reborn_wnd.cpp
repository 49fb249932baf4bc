// Once in a battle against the world boss, when it is over, the team may rise again for diamonds.
#include <cmath>

#include "engine/label.h"
#include "engine/stage.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamecore/combat_system.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/modes/world_boss_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/bosses/boss_haul.h"
#include "gamelogic/bosses/msg_world.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/messages/send.h"

class qnWorldBossRebornWnd : public Wnd<qnWorldBossRebornWnd> {
 public:
  static constexpr WndTraits traits{
      .layout = "worldboss_reborn", .keep = ERetainLevel::Lv2, .popIn = true, .stays = true};

  qnWorldBossRebornWnd() {
    button("btnGiveUp", [this] { onBackspace(); });
    button("btnReborn", [this] {
      if (!isAsking()) GS_WorldBoss_FightReborn_Req(fightReadyAckData_);
    });
    whileShown({Event_GS_WorldBoss_FightReborn_Ack}, [this] { hide(); });
    whileShown({Event_Update_Data}, [this] { showCost(); });
  }

  void refresh(const Json& fightReadyAckData, double damage) {
    showCost();
    fightReadyAckData_ = fightReadyAckData;
    timeLeft_ = kOfferTime;
    showHurtBar(at("hurt"), g_Self->kWorldHandler->worldBossDetail, damage, foramatCurrency);
    onFrameUpdate(0);
  }

  // Time stands still while the server is asked: a life that is paid for must not come too late.
  void onFrameUpdate(float dt) override {
    if (!isAsking()) timeLeft_ -= dt;
    if (timeLeft_ <= 0 || !g_CombatSystem->battle()) return hide();
    lbSeconds_.setText(numText(int(std::ceil(timeLeft_))));
  }
  void onBackspace() override {
    if (!isAsking()) hide();
  }

 private:
  static constexpr float kOfferTime = 20;
  void showCost() { showPrice(at("price"), diamonds(kWorldBossBaseTable->rebornDiamond)); }
  static bool isAsking() { return isInFlight("GS_WorldBoss_FightReborn_Req"); }

  void onShow() override {
    stage().announce(Arrival::Unasked);  // it costs diamonds, and comes while he touches cards
    hold_ = g_CombatSystem->pause();
  }
  // However it closes, the battle learns whether it goes on.
  void onHide() override {
    hold_.reset();
    if (Battle* const battle = g_CombatSystem ? g_CombatSystem->battle() : nullptr)
      battle->touch(TouchKind::Reborn, g_Self->kWorldHandler->reborn != ECommonState::NO);
  }

  Label& lbSeconds_ = at<Label>("lbSeconds");
  Json fightReadyAckData_;
  mxCombatSystem::Hold hold_;
  float timeLeft_ = kOfferTime;
};

void showWorldBossRebornWnd(const Json& fightReadyAckData, double damage) {
  openWnd<qnWorldBossRebornWnd>(fightReadyAckData, damage);
}
