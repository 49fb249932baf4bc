// Tries for a star, or for holes of one shape, again and again until the player has what he wants or can't go on.
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/text.h"
#include "gamebase/ui_effect.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/forge/parts.h"
#include "gamelogic/forge/screens.h"
#include "gamelogic/messages/send.h"

// It tries at once, and again for each answer, at the next beat of the seconds. Nothing is sent while an answer is
// outstanding: it may bring the very result that is wanted. Meanwhile the player can end it.
class RepeatWnd : public mxBaseWnd {
 public:
  static constexpr WndTraits traits{.layout = "equipautostar", .keep = ERetainLevel::Lv2, .popIn = true, .stays = true};

  void onSecond() override {
    if (std::exchange(isAnswered_, false)) return tryOnce();
    if (isInFlight(request_)) return;
    // It was refused, or is lost.
    hide();
    g_Bubble.bubbleInfo(text(10663));
  }

 protected:
  RepeatWnd(std::string winName, const WndTraits& own) : mxBaseWnd(std::move(winName), own) {
    button("btnCancel", [this] { hide(); });
    mxUIEffect::createArrowMoveAction(at("hammer"), 18, 0.25f);
  }

  void repeat(std::string_view request, GameEvent answer, int label) {
    request_ = request;
    at<Label>("lbText").setText(text(label));
    whileShown({answer}, [this] { isAnswered_ = check(); });
  }
  void start(const std::string& equipId) {
    equipId_ = equipId;
    isAnswered_ = false;
    tryOnce();
  }

  virtual bool mayGoOn(const EquipInfo& equip) const = 0;  // if not, the player has been told why
  virtual void send(const GearSlot& equip) const = 0;

 private:
  void tryOnce() {
    if (!check()) return;
    const Unasked unasked;
    send(slotOfEquip(equipId_));
  }
  bool check() {
    const EquipInfo* const equip = ownedEquip(equipId_);
    if (!equip || !mayGoOn(*equip)) hide();
    return isShow();
  }

  std::string_view request_;
  std::string equipId_;
  bool isAnswered_ = false;
};

class qnEquipAutoStarWnd : public Wnd<qnEquipAutoStarWnd, RepeatWnd> {
 public:
  qnEquipAutoStarWnd() { repeat("GS_Equip_StarUpgrade_Req", Event_WS_Equip_StarUpgrade_Ack, 11514); }
  void refresh(const std::string& equipId) { start(equipId); }

 private:
  bool mayGoOn(const EquipInfo& equip) const override {
    const EquipStarRow* const next = mxEquipStarUpgradeTable.getRecord(equip.Star + 1);
    return attempt({need(next != nullptr, 11709), afford(starCosts(equip), 10485),
                    need(next && equip.Level >= next->equipLvl, 10743)});
  }
  void send(const GearSlot& equip) const override { GS_Equip_StarUpgrade_Req(equip); }
};

class qnEquipAutoGemWnd : public Wnd<qnEquipAutoGemWnd, RepeatWnd> {
 public:
  qnEquipAutoGemWnd() { repeat("GS_Equip_HoleRefresh_Req", Event_WS_Equip_HoleRefresh_Ack, 11515); }
  void refresh(const std::string& equipId, int wantedPairs) {
    autoIndex_ = wantedPairs;
    start(equipId);
  }

 private:
  bool mayGoOn(const EquipInfo& equip) const override {
    return attempt(
        {need(mxEquipHandler::isAddition(equip.GemList) < autoIndex_, 11513), afford({kHoleRefreshCost}, 10485)});
  }
  void send(const GearSlot& equip) const override { GS_Equip_HoleRefresh_Req(equip); }

  int autoIndex_ = 0;
};

// At which bonus the rolling of holes stops.
class qnEquipAutoSelWnd : public Wnd<qnEquipAutoSelWnd> {
 public:
  static constexpr WndTraits traits{.layout = "equipautosel", .keep = ERetainLevel::Lv2, .popIn = true};

  qnEquipAutoSelWnd() {
    for (const int pairs : kChoices) {
      option(pairs).setTitle(text(11656) + " " + text(10310, additionPercent(pairs)));
      option(pairs).onChange([this, pairs](bool) { select(pairs); });
    }
    button("btnSure", [this] {
      const auto chosen = std::move(chosen_);
      hide();
      chosen(autoIndex_);
    });
  }

  void refresh(int wantedPairs, std::function<void(int)> chosen) {
    chosen_ = std::move(chosen);
    select(wantedPairs);
  }

 private:
  // In a ring of five, four pairs of neighbours are never alike without the fifth.
  static constexpr std::array kChoices{2, 3, kHoleCount};

  CheckBox& option(int pairs) {
    return at<CheckBox>("option" + numText(int(std::ranges::find(kChoices, pairs) - kChoices.begin()) + 1));
  }
  void select(int wanted) {
    autoIndex_ = wanted;
    for (const int pairs : kChoices) option(pairs).set(pairs == wanted);
  }

  int autoIndex_ = kChoices.front();
  std::function<void(int)> chosen_;
};

void showEquipAutoStarWnd(const std::string& equipId) { openWnd<qnEquipAutoStarWnd>(equipId); }
void showEquipAutoGemWnd(const std::string& equipId, int wantedPairs) {
  openWnd<qnEquipAutoGemWnd>(equipId, wantedPairs);
}
void showEquipAutoSelWnd(int wantedPairs, std::function<void(int)> chosen) {
  openWnd<qnEquipAutoSelWnd>(wantedPairs, std::move(chosen));
}
