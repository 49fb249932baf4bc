// A hero or a piece of equipment, made of its fragments.
#include "gamebase/award.h"
#include "gamebase/base_wnd.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamelogic/bag/screens.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/forge/msg_equip.h"
#include "gamelogic/hero/msg_hero.h"

class qnFragComposeWnd : public Wnd<qnFragComposeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "fragCompose", .keep = ERetainLevel::Lv2, .popIn = true, .follows = true};

  qnFragComposeWnd() {
    registerEvents({Event_WS_HeroFrag_Compose_Ack, Event_WS_Equip_Compose_Ack}, [this] { hide(); });
  }

  void refresh(const ResourceStack& fragments, int kind) {
    const int id = fragments.Id;
    const bool isHero = kind == EEquipSlotType::Hero;
    // Rather than offer what was shown before.
    if (isHero ? !mxHeroTable.getRecord(id) : !mxEquipTable.getRecord(id)) return hide();

    const EResourceType whole = isHero ? EResourceType::Hero : EResourceType::Equip;
    const ResourceView view = resourceView(whole, id);
    showName(*this, view.name, view.quality);
    qnItem(at("from")).refreshAward({isHero ? EResourceType::HeroFrag : EResourceType::EquipFrag, id});
    qnItem(at("to")).refreshAward({whole, id});

    const auto [needed, price] = isHero ? needsOfHero(id) : needsOfEquip(id);
    const bool enough = fragments.Count >= needed;
    count_.setText(outOf(fragments.Count, needed));
    count_.setFill(enough ? FONT_COLOR_GREEN : FONT_COLOR_RED);
    at("price").visible = price.count != 0;
    showPrice(at("price"), price);
    button("btnCompose", [=, price = price] {
      if (enough) attempt({afford({price})}, [=] { isHero ? GS_Hero_Compose_Req(id) : GS_Equip_Compose_Req(id); });
    });
  }

 private:
  struct Needs {
    int fragments;
    Award price;
  };
  static Needs needsOfHero(int id) {
    const FragAndSoul needs = mxHeroStarUpgradeTable.getHeroComposeNeed(id);
    return {needs.frag, coins(EMoneyType::HeroSoul, needs.soul)};
  }
  static Needs needsOfEquip(int id) {
    const ComposeNeeds needs = mxEquipTable.getEquipComposeNeeds(id);
    return {needs.frags, coins(EMoneyType::Gold, needs.gold)};
  }

  Label& count_ = at<Label>("lbCount");
};

void showFragComposeWnd(const ResourceStack& fragments, int kind) { openWnd<qnFragComposeWnd>(fragments, kind); }
