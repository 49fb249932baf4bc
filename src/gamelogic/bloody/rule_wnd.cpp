// How the fight to the end is played: three pictures made of its own parts, and a page of text.
#include "gamebase/base_wnd.h"
#include "gamecore/contests/bloody_tables.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamelogic/bloody/field.h"
#include "gamelogic/bloody/parts.h"
#include "gamelogic/bloody/screens.h"
#include "gamelogic/bloody/shop.h"
#include "gamelogic/common/rules.h"

// Shows four pages, one at a time: the constructor fills the rules, the sample shop, the field and
// the teams once, and turnTo then switches which page and dot are lit. refresh goes back to page
// one, so the window does not reopen where the reader left it. Hiding it clears BloodyFirstIn.
class qnBloodyRuleWnd : public Wnd<qnBloodyRuleWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bloody_rule", .keep = ERetainLevel::Lv2, .popIn = true};

  qnBloodyRuleWnd() {
    // Both arrows wrap round: from page 1 the left one leads to 4, and on the right 4 % 4 + 1
    // gives 1.
    button("btnLeft", [this] { turnTo(curPage_ == 1 ? kPages : curPage_ - 1); });
    button("btnRight", [this] { turnTo(curPage_ % kPages + 1); });
    showRules(at("rules"), text(11746), 28);
    setRuleDatas();
  }

  void refresh() { turnTo(1); }

 private:
  static constexpr int kPages = 4;

  static BloodyHero sample(int heroTid, int slot = 0, int abilityId = 0) {
    return {.Index = slot, .TemplateId = heroTid, .Star = 1, .StarLevel = 1, .AbilityId = abilityId};
  }

  // The second good is about to join the team.
  void setRuleDatas() {
    constexpr int kPrice = 10;
    std::vector<BloodyGood> goods;
    for (const int id : {1101, 1104, 1102, 2103, 1103, 104, 107, 113, 119, 128}) {
      // Counts from 1, so the five ids up to 1103 become heroes and the five from 104 on
      // abilities.
      const int index = int(goods.size()) + 1;
      const int type = index <= 5 ? EBloodyShopSlotType::Hero : EBloodyShopSlotType::Ability;
      goods.push_back({index, type, id, 1, kPrice, ETrueORFalse::True});
    }
    const BloodyTeamInfo team{{sample(3006, 1), sample(2103, 3), sample(1101, 5), sample(1102, 9)}};
    field_.refresh(team, {{sample(1103, 5), sample(3101, 9)}});
    field_.markFor(goods[1], team);
    // The food equals the price, so 10 <= 10 holds and no price turns red.
    showBloodyShop(at("shop"), goods, {team, kPrice, goods[1].Index});
    showBloodyTeam(at("page2/team"), {{sample(2017, 0, 101), sample(1103), sample(2002), sample(4020, 0, 102)}}, false);
    showBloodyTeam(at("page3/team"), {{sample(3105)}}, false);
  }

  void turnTo(int page) {
    curPage_ = page;
    constexpr int kCaptions[] = {11743, 11744, 11745};
    // The captions end at page 3, so the index is used just below kPages.
    at<Label>("lbShort").setText(page < kPages ? text(kCaptions[page - 1]) : "");
    for (int number = 1; const auto& dot : at("dots").children()) {
      at("page" + numText(number)).visible = number == page;
      // number moves on here, after the line above has read it, so these two must keep their
      // order.
      static_cast<Sprite&>(*dot).swapPicture(number++ == page ? "parts/page_dot_on" : "parts/page_dot_off");
    }
  }

  void onHide() override { g_Self->kSetHandler->BloodyFirstIn.set(false); }

  BloodyField field_{at("field")};
  int curPage_ = 1;
};

void showBloodyRuleWnd() { openWnd<qnBloodyRuleWnd>(); }
