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

// What one mode sells, read at one moment. It does not follow later changes: showOffer asks for a
// new one.
struct Offer {
  int price;  // of one
  std::function<void(int count)> send;
  int bought = 0, most = 0;  // today
};

Offer offerOf(EBuyType mode, int trialType) {
  const VipRow* const row = mxVipTable.getRecord(g_Self->getVipLevel());
  // A VIP level without a row gets a default VipRow, whose limits then count for the modes that
  // read `vip`.
  const VipRow vip = row ? *row : VipRow();
  const auto ofMode = [](const Attempts& attempts, int price, std::function<void(int count)> send) {
    return Offer{price, std::move(send), attempts.bought, attempts.buyLimit};
  };
  switch (mode) {
    case EBuyType::E_Pata:
      return ofMode(g_Self->kPataHandler->getAttempts(), kPataBaseTable->combat.buyCost, GS_Pata_BuyCombat_Req);
    case EBuyType::E_Trial:
      // The one request that also needs the trial's type, so it is bound here; the others take the
      // count by itself.
      return ofMode(g_Self->kTrialHandler->getAttempts(trialType), kTrialBaseTable->combat.buyCost,
                    [trialType](int count) { GS_Trial_BuyCombat_Req(trialType, count); });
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
      // AttackNum and AttackMax take the places of bought and most, so what is left is their
      // difference.
      return {kBloodyBaseTable->attack.buyCost, GS_Bloody_AttackBuy_Req, g_GameData->BloodyBaseInfo->AttackNum,
              g_GameData->BloodyBaseInfo->AttackMax};
    case EBuyType::E_Grade: {
      const GradeSelfInfo& fights = g_GameData->GradeRaceInfo->SelfInfo;
      return {fights.SelectCost, GS_GradeRace_SelectBuyCombat_Req, fights.SelectBuy, vip.gradeSelectBuy};
    }
    default:
      // Price 0, an empty `send` and nothing left to buy.
      return {};
  }
}
}  // namespace

class qnBuyCombatWnd : public Wnd<qnBuyCombatWnd> {
 public:
  static constexpr WndTraits traits{.layout = "buycombat", .popIn = true};

  qnBuyCombatWnd() {
    button("btnOk", [this] { onConfirm(); });
    // New data can change the price, the limit or what was bought, so the offer is reckoned again
    // while the window is open. This does not choose 1 again, as refresh does.
    whileShown({Event_Update_Data}, [this] { showOffer(); });
  }

  void refresh(EBuyType mode, int trialType) {
    mode_ = mode;
    trialType_ = trialType;
    showOffer();
    // After showOffer, so that the choice is made under the limit of this mode, not of the one
    // shown before.
    count_.choose(1);
  }

 private:
  void showOffer() {
    offer_ = offerOf(mode_, trialType_);
    // Held at 0 in case more was bought than is now allowed. With 2 of 10 bought, 8 are left; for
    // E_Grade kMostGradeFights cuts that to 5.
    const int left = std::max(0, offer_.most - offer_.bought);
    const bool isGrade = mode_ == EBuyType::E_Grade;
    at("lbGradeNote").visible = isGrade;
    at<Label>("lbLeft").setText(mode_ == EBuyType::E_Bloody ? "" : text(10515, left));
    count_.limit(mostForDiamonds(offer_.price, isGrade ? std::min(left, kMostGradeFights) : left));
  }

  void onConfirm() {
    // A count of 0 is refused with a toast, and the window stays open.
    if (!attempt({need(count_.count() > 0, 11393)})) return;
    offer_.send(count_.count());
    hide();
  }

  EBuyType mode_{};
  int trialType_ = 0;
  // Declared before count_, whose callback multiplies this price by the count: 50 each and 3
  // chosen show 150.
  Offer offer_{};
  CountStepper count_{at("stepper"), [this] { showPrice(at("price"), diamonds(offer_.price * count_.count())); },
                      CountStepper::Kind::Few};
};

void showBuyCombatWnd(EBuyType mode, int trialType) { openWnd<qnBuyCombatWnd>(mode, trialType); }

void showAttempts(Node& attempts, int made, int allowed) {
  // More fights made than allowed show as 0 left; 3 made of 5 leave 2.
  attempts.at<Label>("lbAttempts").setText(text(11141) + outOf(std::max(0, allowed - made), allowed));
}

void offerMoreFights(EBuyType mode) {
  // Asks for the price of a single fight and takes just the flag, so the refusal of affordDiamonds
  // does not run: without the diamonds the VIP window opens directly.
  affordDiamonds(offerOf(mode, 0).price).holds ? showBuyCombatWnd(mode) : showVipWnd();
}
