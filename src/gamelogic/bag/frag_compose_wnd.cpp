// A hero or a piece of equipment, made of its fragments.
#include "gamebase/award.h"
#include "gamebase/base_wnd.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/bag/screens.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/forge/msg_equip.h"
#include "gamelogic/hero/msg_hero.h"

// One window for both kinds. isHero_ decides which table is asked, which fragments count, which
// currency is paid and which request goes out. The rest works on the common Needs, so a change for
// one kind belongs in the helpers that branch on it.
class qnFragComposeWnd : public Wnd<qnFragComposeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "fragCompose", .keep = ERetainLevel::Lv2, .popIn = true};

  qnFragComposeWnd() {
    registerEvents({Event_WS_HeroFrag_Compose_Ack, Event_WS_Equip_Compose_Ack}, [this] { hide(); });
    // Fragments and money can change while the window is open, so the count and its colour are
    // worked out again.
    whileShown({Event_Update_Data}, [this] { showNeeds(); });
    button("btnCompose", [this] { onCompose(); });
  }

  void refresh(int id, int kind) {
    id_ = id;
    // Every kind other than Hero is taken for equipment.
    isHero_ = kind == EEquipSlotType::Hero;
    // Rather than offer what was shown before.
    if (isHero_ ? !mxHeroTable.getRecord(id) : !mxEquipTable.getRecord(id)) return hide();

    const EResourceType whole = isHero_ ? EResourceType::Hero : EResourceType::Equip;
    const ResourceView view = resourceView(whole, id);
    showName(*this, view.name, view.quality);
    // Fragments bear the id of the thing that they make, so one id serves both pictures and the
    // stock.
    qnItem(at("from")).refreshAward({fragments(), id});
    qnItem(at("to")).refreshAward({whole, id});
    showNeeds();
  }

 private:
  // What both kinds cost, brought into one shape. Heroes are paid for in HeroSoul, equipment in
  // Gold.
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

  EResourceType fragments() const { return isHero_ ? EResourceType::HeroFrag : EResourceType::EquipFrag; }
  // Looked up afresh at each call, so nothing has to be kept in step with id_ and isHero_.
  Needs needs() const { return isHero_ ? needsOfHero(id_) : needsOfEquip(id_); }
  long long owned() const { return g_Self->kDataChange->getResourceByType(fragments(), id_); }

  void showNeeds() {
    const auto [needed, price] = needs();
    count_.setText(outOf(owned(), needed));
    // Green from the exact number on: of 50 needed, 49 are red and 50 are green.
    count_.setFill(owned() >= needed ? FONT_COLOR_GREEN : FONT_COLOR_RED);
    // A composition that costs no money shows no price.
    at("price").visible = price.count != 0;
    showPrice(at("price"), price);
  }

  // The stock and the price are checked again at the tap. With too few fragments the tap does
  // nothing, as the red count already tells why; the price goes through afford().
  void onCompose() {
    const auto [needed, price] = needs();
    if (owned() >= needed)
      attempt({afford({price})}, [this] { isHero_ ? GS_Hero_Compose_Req(id_) : GS_Equip_Compose_Req(id_); });
  }

  Label& count_ = at<Label>("lbCount");
  int id_ = 0;  // of the hero or the piece
  bool isHero_ = false;
};

void showFragComposeWnd(int id, int kind) { openWnd<qnFragComposeWnd>(id, kind); }
