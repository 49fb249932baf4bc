// After a battle of the mirage: what it has left of the heroes. Every way out leads back to the map.
#include "gamebase/slots.h"
#include "gamecore/combat/result_info.h"
#include "gamecore/combat_system.h"
#include "gamecore/modes/mirage_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/combat/result/balance_wnd.h"
#include "gamelogic/combat/result/victors.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/common/item.h"
#include "gamelogic/mirage/hero_card.h"
#include "gamelogic/mirage/msg_mirage.h"
#include "gamelogic/mirage/screens.h"

namespace {
// From the lowest score to the highest.
std::vector<MirageHero> heroesAfterBattle() {
  // Without a battle this list stays empty, and so does the result: the page then shows no heroes.
  std::vector<const mxHero*> fighters;
  if (const Battle* const battle = g_CombatSystem->battle())
    fighters.assign(battle->left.heros.begin(), battle->left.heros.end());
  // Damage scores decide the order. The sort is stable, so heroes with equal scores keep the order
  // they have in the battle's left side.
  std::ranges::stable_sort(fighters, {}, [](const mxHero* hero) { return hurtOf(*hero).score(); });
  std::vector<MirageHero> heroes;
  for (const mxHero* const fighter : fighters) {
    const MirageHero* const before = g_Self->kMirageHandler->getHeroData(fighter->templateId());
    // A helper, or a fighter of whom the mirage handler has no record, gets no card.
    if (!before || fighter->isHelper()) continue;
    // This copies the record, so the percentages set below change the card alone and not the
    // handler's data.
    MirageHero& hero = heroes.emplace_back(*before);
    // A dead hero counts as 0 whatever his percentage says.
    hero.HPPct = fighter->isDie() ? 0 : fighter->getHpPercent();
    hero.MagicPct = fighter->getMpPercent();
  }
  return heroes;
}
}  // namespace

class qnMirageResultWnd : public qnBalanceWnd {
 public:
  void onReturn() override {
    hide();
    showMirageWnd();
  }

 protected:
  // The button is wired here for both derived windows, so each of their layouts must have a
  // btnDamageStat.
  qnMirageResultWnd(std::string winName, const WndTraits& traits) : qnBalanceWnd(std::move(winName), traits) {
    button("btnDamageStat", [] { showBalanceDataWnd(true); });
  }

  void showHeroes() {
    fillSlots(at("heroes"), heroesAfterBattle(),
              [](Node& card, const MirageHero& hero) { showMirageHero(card, hero); });
  }

 private:
  // The report doesn't tell the heroes' wounds.
  void onOver() override { refreshMirage(); }
};

class qnMirageWinWnd : public Wnd<qnMirageWinWnd, qnMirageResultWnd> {
 public:
  static constexpr WndTraits traits{.layout = "mirage_win", .keep = ERetainLevel::Lv2, .full = true};

  void refresh() {
    victors_.refresh();
    showHeroes();
    // A copy, because the next step erases from it and the battle's own list must stay whole.
    std::vector<Award> awards = g_CombatSystem->combatData.awardList;
    std::erase_if(awards,
                  [](const Award& one) { return one.type == EResourceType::Money && one.id == EMoneyType::RoleExp; });
    // Decided after the erasure: a battle that gave nothing but RoleExp shows lbNone and an empty
    // row of items.
    at("lbNone").visible = awards.empty();
    showAwards(at("items"), awards);
  }

 private:
  Victors victors_{at("victors")};
};

class qnMirageLoseWnd : public Wnd<qnMirageLoseWnd, qnMirageResultWnd> {
 public:
  static constexpr WndTraits traits{.layout = "mirage_lose", .keep = ERetainLevel::Lv2, .full = true};
  // A lost battle shows the heroes only; neither awards nor victors are read.
  void refresh() { showHeroes(); }
};

void showMirageWinWnd() { openWnd<qnMirageWinWnd>(); }
void showMirageLoseWnd() { openWnd<qnMirageLoseWnd>(); }
