// Around the draws: buying what they cost, their odds, and the choice of the country.
#include <cmath>

#include "engine/list_view.h"
#include "gamebase/award.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamebase/time_text.h"
#include "gamecore/goods/money_tables.h"
#include "gamecore/icons.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/bar_handler.h"
#include "gamecore/trade/bar_tables.h"
#include "gamecore/trade/vip_handler.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/common/item.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/messages/msg_comm.h"
#include "gamelogic/tavern/msg_bar.h"
#include "gamelogic/tavern/parts.h"
#include "gamelogic/tavern/screens.h"
#include "gamelogic/tips/screens.h"

// ---- The money of draws, for diamonds: one or ten ----

class qnBarMoneyWnd : public Wnd<qnBarMoneyWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bar_money", .keep = ERetainLevel::Lv2, .popIn = true};

  // The discount and the cost are read anew at each data update, so a halved offer goes back to
  // the full price as soon as the handler withdraws the discount.
  qnBarMoneyWnd() {
    whileShown({Event_Update_Data}, [this] { showOffers(); });
  }

  void refresh(int moneyType) {
    moneyType_ = moneyType;
    showOffers();
  }

 private:
  void showOffers() {
    // The discount can halve the single offer alone; the ten always go at full price.
    showOffer(at("one"), 1, g_Self->kVipHandler->isMoneyDiscount(moneyType_));
    showOffer(at("ten"), 10, false);
  }

  void showOffer(Node& offer, int count, bool isHalf) {
    // A cost of 60 makes 600 for ten. With the discount the single one costs 30, and the 60 is
    // shown beside it as the full price.
    const double full = mxMoneyDiscountTable.getCostByMoneyType(moneyType_) * count, price = isHalf ? full / 2 : full;
    qnItem item(offer.at("goods"));
    item.refreshAward(coins(moneyType_, count));
    item.setNeedTip(false);
    offer.at<Label>("lbOffer").setText(text(isHalf ? 11320 : 11319));
    offer.at("sale").visible = offer.at("full").visible = isHalf;
    offer.at<Label>("lbFull").setText(foramatCurrency(full));
    auto& buy = offer.at<Button>("btnBuy");
    markPrice(buy, diamonds(int(price)));
    // The tap comes after this method has returned, so price and count are kept as copies. Each
    // redraw binds a new tap with the new price; the request itself names just the kind of money
    // and the count.
    buy.onTap([=, this] { attempt({affordDiamonds(price)}, [&] { GS_Exchange_Discount_Req(moneyType_, count); }); });
  }

  int moneyType_ = EMoneyType::BarGeneral;
};

// ---- Who may come, and how likely ----

class qnBarPoolWnd : public Wnd<qnBarPoolWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bar_pool", .keep = ERetainLevel::Lv2, .popIn = true};

  void refresh(int tab) {
    // Bound at each opening because the tap holds the tab: a tab of value 2 reads text 11862.
    button("btnRule", [tab] { showRuleStringWnd(text(11860 + tab)); });
    auto& list = at<ListView>("list");
    list.fill(rowsOf(tab), [](Node& cell, const Row& row) { fillRow(cell, row); });
    // The list may still stand where the player left it on another tab.
    list.scrollToCell(0);
  }

 private:
  // The heading of a rarity, or some of its heroes.
  struct Row {
    int rarity;       // 0: the heroes of the season
    double chance{};  // in percent
    // Empty marks the row as a heading; fillRow tells the two kinds apart by this alone.
    std::vector<int> heroes{};
  };

  // Turns the odds of a tab into list rows: for each rarity a heading, then its heroes four
  // abreast. Six SSR heroes make three rows: the heading, one of four and one of two.
  static std::vector<Row> rowsOf(int tab) {
    constexpr size_t abreast = 4;
    const BarProbabilityRow* const odds = mxBarProbabilityTable.getRecord(tab);
    // A tab without odds gets an empty list.
    if (!odds) return {};
    std::vector<Row> rows;
    // The order here is the order on screen. The table holds the chances as text, and std::stod
    // throws if one does not begin with a number.
    for (const Row& heading :
         {Row{0, 10}, Row{ERarityType::SSR, std::stod(odds->probability1)},
          Row{ERarityType::SR, std::stod(odds->probability2)}, Row{ERarityType::R, std::stod(odds->probability3)}}) {
      if (heading.rarity == 0 && tab != EBarTab::Season) continue;
      const std::vector<int> heroes = heading.rarity == 0 ? seasonHeroes() : poolHeroes(tab, heading.rarity);
      // R is left out altogether when the tab has no such heroes; the other headings stay even
      // with nobody below them.
      if (heading.rarity != ERarityType::R || !heroes.empty()) rows.push_back(heading);
      for (size_t i = 0; i < heroes.size(); ++i) {
        // True at the first hero too, so no hero ever lands in the heading's own row, which would
        // turn it into a row of heroes.
        if (i % abreast == 0) rows.push_back({heading.rarity});
        rows.back().heroes.push_back(heroes[i]);
      }
    }
    return rows;
  }

  static void fillRow(Node& cell, const Row& row) {
    cell.at("heading").visible = row.heroes.empty();
    cell.at("heroes").visible = !row.heroes.empty();
    cell.at<Label>("lbSeason").setText(row.rarity == 0 ? text(11774) : "");
    cell.at("heading/tag").visible = row.rarity != 0;
    // Rarity 0 stands for the season and is no real rarity, so no picture is looked up for it.
    if (row.rarity != 0) cell.at<Sprite>("heading/tag").swapPicture(getRarityIconPath(row.rarity));
    // The season's chance goes without decimals, the others with two: 10 reads 10% and 1.5 reads
    // 1.50%.
    cell.at<Label>("lbChance").setText(text(11601) + fillText("%s%%", fixedText(row.chance, row.rarity == 0 ? 0 : 2)));
    fillSlots(cell.at("heroes"), row.heroes, [](Node& slot, int hero) {
      showFace(slot, tavernFace(hero)).onTap([hero] { showAwardTip(EResourceType::Hero, hero); });
    });
  }
};

// ---- Another country than today's, for diamonds ----

class qnBarCountryWnd : public Wnd<qnBarCountryWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bar_country", .keep = ERetainLevel::Lv2, .popIn = true};

  qnBarCountryWnd() {
    registerEvent(Event_SetCountry_Ack, [this] { refresh(); });
  }

  void refresh() {
    const BarPool& pool = *g_GameData->BarInfo->Country;
    // Rounded up, so that the last part of a second still shows as one second and the label
    // empties only when the time has run out.
    const double left = std::ceil(countryTimeLeft());
    // Counts through the values from Wei to Qun, so they must follow one another without a gap,
    // and the layout needs a panel named for each.
    for (int country = ECountryType::Wei; country <= ECountryType::Qun; ++country) {
      Node& panel = at("country" + numText(country));
      panel.at<Label>("lbName").setText(nameOf(country));
      panel.at("current").visible = country == pool.Country;
      panel.at<Label>("lbTime").setText(left > 0 ? SprintfHHMM(left) : "");
      auto& choice = panel.at<Button>("btnChoose");
      choice.visible = country != pool.Country;
      markPrice(choice, diamonds(pool.ChangeDiamon));
      // The price is copied with the tap, so the question names the one that stood on the button.
      choice.onTap([country, price = pool.ChangeDiamon] { onCountry(country, price); });
    }
  }
  // Redraws everything, not just the time, so a change of the pool shows within a second even
  // without an answer to this window.
  void onSecond() override { refresh(); }

 private:
  // The names lie in the texts in the order of the values: Wei is 10490, the next one 10491.
  static std::string nameOf(int country) { return text(10490 + country - ECountryType::Wei); }

  // Nothing is sent before the player agrees. The answer holds the country alone and no pointer to
  // the window, which closes once the request is out, without waiting for the reply.
  static void onCountry(int country, int price) {
    showMessageBoxWnd(text(10838, price, nameOf(country)), [country] {
      GS_Bar_SetCountry_Req(country);
      hideWnd<qnBarCountryWnd>();
    });
  }
};

void showBarMoneyWnd(int moneyType) { openWnd<qnBarMoneyWnd>(moneyType); }
void showBarPoolWnd(int tab) { openWnd<qnBarPoolWnd>(tab); }
void showBarCountryWnd() { openWnd<qnBarCountryWnd>(); }
