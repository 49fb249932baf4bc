// A hero goes back to his first level, and the player gets what he has spent on him.
#include "gamebase/resource_view.h"
#include "gamebase/tab_row.h"
#include "gamebase/ui_animation.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/hero_avatar.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/award_grid.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/hero_pick.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/smelting/furnace.h"
#include "gamelogic/smelting/msg_smelt.h"
#include "gamelogic/smelting/screens.h"
#include "gamelogic/sources/screens.h"

// heroSelectBack() is the centre: it notes the hero, draws what is known of him and asks the
// server what he would give back, and the answer fills the grid. The id 0 stands for no hero, and
// refresh() returns to it on opening and after a successful reset.
class qnHeroResetWnd : public Wnd<qnHeroResetWnd, FurnaceWnd> {
 public:
  static constexpr WndTraits traits{.layout = "hero_reset", .keep = ERetainLevel::Lv2, .full = true};

  qnHeroResetWnd() {
    button("btnHero",
           [] { showHeroSelectWnd([](int heroTid) { findOrMakeWnd<qnHeroResetWnd>().heroSelectBack(heroTid); }); });
    button("btnReset", [this] { onReset(); });
    whileShown({Event_HeroResetSuccess}, [this] { refresh(); });
    whileShown({Event_Smelt_HeroResetCalc_Ack}, [this] { refreshResetItems(SmeltHeroResetCalcAck); });
    // Bag and player data change the price and the owned count, not the returns, so nothing is
    // asked of the server again.
    whileShown({Event_Update_Item, Event_Update_Data}, [this] { showResetItems(); });
  }

  void refresh() {
    introduce(ENewTagType::SmeltHeroReset, RuleType_HeroReset);
    heroSelectBack(0);
  }

 private:
  static constexpr int kResetItem = 4060401, kFreeUpToQuality = 20;

  // Looked up anew at each use, so no pointer to a hero is kept between events.
  const HeroInfo* hero() const { return ownHero(heroTid_); }
  Award cost() const {
    // A quality level of 20 is still free, 21 costs one item. Without a hero the cost is 0 too,
    // which is why the "free" label also tests for one.
    return {EResourceType::Item, kResetItem, hero() && hero()->HeroBaseInfo.QualityLevel > kFreeUpToQuality ? 1. : 0.};
  }

  void heroSelectBack(int heroTid) {
    heroTid_ = heroTid;
    const HeroInfo* const chosen = hero();
    at("vacancy").visible = !chosen;
    at<Button>("btnReset").setGray(!chosen);
    figure_.visible = at("caption").visible = chosen != nullptr;
    at<Label>("lbTip").setText(text(chosen ? 11667 : 11668));
    // Takes away the returns of the hero before, which would otherwise stand under the new one
    // until the answer comes.
    refreshResetItems({});
    showResetItems();
    if (!chosen) return;
    figure_.refresh(chosen->HeroBaseInfo.AvatarId);
    at<mxUIAnimation>("arrival").setAnimation("animation");
    mxHeroHelper::setHeroCaption(at("caption"), chosen->HeroBaseInfo);
    GS_Smelt_HeroResetCalc_Req(heroTid);
  }

  void refreshResetItems(const std::vector<Award>& returns) {
    // An answer that arrives after the choice was emptied stays hidden.
    at("returns").visible = hero() && !returns.empty();
    showAwardGrid(at<ListView>("returns"), returns);
  }

  void showResetItems() {
    // The third place of the bar, given as -1 in its list, shows the reset item instead of a
    // money.
    money_.item(3).refreshOtherItem(resourceView(EResourceType::Item, kResetItem).icon,
                                    numText(g_Self->kItemHandler->getItemCount(EItemType::HeroReset)),
                                    [] { showGetWayWnd(EResourceType::Item, kResetItem); });
    at("price").visible = cost().count > 0;
    showPrice(at("price"), cost());
    at("free").visible = hero() && cost().count == 0;
    at<Label>("lbFree").setText(text(10245));
  }

  void onReset() {
    // The request goes out when the fire has burned for a second, with the hero of the moment of
    // the tap. If a check fails, neither happens.
    attempt({need(hero() != nullptr, 10731), afford({cost()})},
            [this] { blaze(1, [heroTid = heroTid_] { GS_Smelt_HeroResetConfirm_Req(heroTid); }); });
  }

  int heroTid_ = 0;
  mxHeroAvatar& figure_ = at("nodeFigure").add(createHeroAvatar());
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::HeroSoul, -1}};
};

// Those who have something to give back.
class mxHeroSelectWnd : public Wnd<mxHeroSelectWnd, HeroPickWnd> {
 public:
  void refresh(OnHero chosen) {
    // Stored before the tab is selected, as the tab's callback passes it on with the heroes.
    chosen_ = std::move(chosen);
    at("countries").visible = true;
    countries_.select(std::max(countries_.current(), 1));
  }

 private:
  // 0: of all countries.
  static std::vector<const HeroInfo*> getHeroList(int country) {
    std::vector<const HeroInfo*> heroes;
    // The result points into the player's own list of heroes and copies none. A hero without a row
    // in the table is left out.
    for (const HeroInfo& hero : g_GameData->HeroList)
      if (const HeroRow* const row = mxHeroTable.getRecord(hero.key());
          row && hero.HeroBaseInfo.Level >= 2 && (country == 0 || row->country == country))
        heroes.push_back(&hero);
    // Highest first: by FV, then by rarity plus stars, then by level. At equal FV, rarity 3 with 2
    // stars makes 5 and stands before rarity 4 with none.
    std::ranges::stable_sort(heroes, std::ranges::greater{}, [](const HeroInfo* hero) {
      const HeroBaseInfo& base = hero->HeroBaseInfo;
      return std::tuple(base.FV, mxHeroTable.getHeroRarity(hero->key()) + base.StarLevel, base.Level);
    });
    return heroes;
  }

  OnHero chosen_;
  // The first tab is for all countries, hence one less: tab 1 gives 0, tab 3 gives country 2.
  TabRow countries_{at("countries"), [this](int tab) { offer(getHeroList(tab - 1), chosen_); }};
};

void showHeroResetWnd() { openWnd<qnHeroResetWnd>(); }
void showHeroSelectWnd(std::function<void(int)> chosen) { openWnd<mxHeroSelectWnd>(std::move(chosen)); }
