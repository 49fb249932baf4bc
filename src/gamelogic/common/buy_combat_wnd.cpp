// More attempts of a mode, for diamonds.
#include <algorithm>

#include "gamebase/base_wnd.h"
#include "gamebase/count_stepper.h"
#include "gamebase/count_text.h"
#include "gamecore/contests/arena_handler.h"
#include "gamecore/contests/arena_tables.h"
#include "gamecore/contests/bgz_handler.h"
#include "gamecore/contests/bgz_tables.h"
#include "gamecore/contests/bloody_handler.h"
#include "gamecore/contests/bloody_tables.h"
#include "gamecore/contests/grade_handler.h"
#include "gamecore/guild/legion_records.h"
#include "gamecore/guild/legion_tables.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/modes/pata_tables.h"
#include "gamecore/modes/trial_handler.h"
#include "gamecore/modes/trial_tables.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/modes/world_boss_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/arena/msg_arena.h"
#include "gamelogic/bloody/msg_bloody.h"
#include "gamelogic/bosses/msg_world.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/more_fights.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/doors/msg_bgz.h"
#include "gamelogic/grade/msg_grade.h"
#include "gamelogic/guild/msg_legion.h"
#include "gamelogic/trials/msg_pata.h"
#include "gamelogic/trials/msg_trial.h"
#include "gamelogic/vip/screens.h"

namespace {
constexpr int kMostGradeFights = 5;  // at a time

struct Offer {
  int price;  // of one
  std::function<void(int count)> send;
  int bought = 0, most = 0;  // today
};

Offer offerOf(EBuyType mode, int param) {
  const VipRow* const row = mxVipTable.getRecord(g_Self->getVipLevel());
  const VipRow vip = row ? *row : VipRow();
  const auto ofMode = [](const Attempts& attempts, int price, std::function<void(int count)> send) {
    return Offer{price, std::move(send), attempts.bought, attempts.buyLimit};
  };
  switch (mode) {
    case EBuyType::E_Pata:
      return ofMode(g_Self->kPataHandler->getAttempts(), kPataBaseTable->combat.buyCost, GS_Pata_BuyCombat_Req);
    case EBuyType::E_Trial:
      return ofMode(g_Self->kTrialHandler->getAttempts(param), kTrialBaseTable->combat.buyCost,
                    [param](int count) { GS_Trial_BuyCombat_Req(param, count); });
    case EBuyType::E_WorldBoss:
      return ofMode(g_Self->kWorldHandler->getAttempts(), kWorldBossBaseTable->buyCost, GS_WorldBoss_BuyCombat_Req);
    case EBuyType::E_Bgz:
      return {kBgzBaseTable->combat.buyCost, GS_Bgz_BuyCombat_Req, g_GameData->BgzInfo->BuyCombat, vip.bgzBuy};
    case EBuyType::E_Arena:
      return {kArenaBaseTable->buyDiamond, GS_Arena_BuyCombat_Req, g_GameData->ArenaInfo->BuyCombat, vip.arenaBuy};
    case EBuyType::E_LegionBoss:
      return {kLegionBaseTable->boss.buyDiamond, GS_LegionBoss_BuyCombat_Req,
              g_GameData->LegionInfo->BossInfo.BuyCombat, kLegionBaseTable->boss.dailyBuyNum};
    case EBuyType::E_Bloody:
      return {kBloodyBaseTable->attack.buyCost, GS_Bloody_AttackBuy_Req, g_GameData->BloodyBaseInfo->AttackNum,
              g_GameData->BloodyBaseInfo->AttackMax};
    case EBuyType::E_Grade: {
      const GradeSelfInfo& fights = g_GameData->GradeRaceInfo->SelfInfo;
      return {fights.SelectCost, GS_GradeRace_SelectBuyCombat_Req, fights.SelectBuy, vip.gradeSelectBuy};
    }
    default:
      return {};
  }
}
}  // namespace

class qnBuyCombatWnd : public Wnd<qnBuyCombatWnd> {
 public:
  static constexpr WndTraits traits{.layout = "buycombat", .popIn = true, .follows = true};

  qnBuyCombatWnd() {
    button("btnOk", [this] { onConfirm(); });
  }

  void refresh(EBuyType mode, int bought, int most, int param) {
    offer_ = offerOf(mode, param);
    if (isFollowing()) bought = offer_.bought, most = offer_.most;
    const int left = offer_.send ? std::max(0, most - bought) : 0;
    const bool isGrade = mode == EBuyType::E_Grade;
    at("lbGradeNote").visible = isGrade;
    at<Label>("lbLeft").setText(mode == EBuyType::E_Bloody ? "" : text(10515, left));
    const int choice = mostForDiamonds(offer_.price, isGrade ? std::min(left, kMostGradeFights) : left);
    isFollowing() ? count_.limit(choice) : count_.start(std::min(1, choice), choice);
  }

 private:
  void onConfirm() {
    if (!attempt({need(count_.count() > 0, 11393)})) return;
    offer_.send(count_.count());
    hide();
  }

  Offer offer_{};
  CountStepper count_{at("stepper"), [this] { showPrice(at("price"), diamonds(offer_.price * count_.count())); },
                      CountStepper::Kind::Few};
};

void showBuyCombatWnd(EBuyType mode, int bought, int most, int param) {
  openWnd<qnBuyCombatWnd>(mode, bought, most, param);
}

void showAttempts(Node& attempts, int made, int allowed) {
  attempts.at<Label>("lbAttempts").setText(text(11141) + outOf(std::max(0, allowed - made), allowed));
}

void offerMoreFights(EBuyType mode) {
  const Offer offer = offerOf(mode, 0);
  if (affordDiamonds(offer.price).holds)
    showBuyCombatWnd(mode, offer.bought, offer.most);
  else
    showVipWnd();
}
