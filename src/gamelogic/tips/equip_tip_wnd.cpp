// A piece of equipment that somebody has, or the kind alone. What a hero wears can be changed, taken off and raised.
#include "engine/scroll_view.h"
#include "gamebase/base_wnd.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/equip_detail.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/forge/screens.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/tips/screens.h"

// Shows either a real piece, through refreshEquip(), or only its kind, through refreshEquipFrag();
// both end in showFacts() for the name, the limits and the scrolling. A real piece is stored with
// its hero and slot, and the buttons read these when tapped, start their action and close the tip.
// The view of a kind stores nothing and hides the buttons, which would otherwise still refer to
// the piece shown before.
class qnTipEquipWnd : public Wnd<qnTipEquipWnd> {
 public:
  static constexpr WndTraits traits{.layout = "tip_equip"};

  qnTipEquipWnd() {
    closeOutside(at("panel"));
    button("btnChange", [this] {
      showHeroEquipSelectWnd(heroTid_, slot_);
      hide();
    });
    button("btnTakeOff", [this] {
      // Taking off is sent as a wear request that names the hero's slot first and the bag second.
      GS_Hero_EquipWear_Req({EEquipSlotType::Hero, heroTid_, equip_.EquipId}, {EEquipSlotType::Bag, 0, ""});
      hide();
    });
    button("btnUpgrade", [this] {
      showEquipDetailWnd(equip_.EquipId);
      hide();
    });
  }

  void refreshEquip(const EquipInfo& equip, int heroTid, int slot, bool withButtons) {
    // The piece is copied, because the buttons need it after the caller's reference may have gone.
    equip_ = equip;
    heroTid_ = heroTid;
    slot_ = slot;
    detail_.refreshDetail(equip_, heroTid);
    EquipInfo face = equip_;
    face.Star = 0;  // they have a row of their own
    thingOf(head_).refreshEquip(face);
    at("buttons").visible = withButtons;
    // showPoints() reads the piece, the hero and the slot from the members, so it can run only
    // after they are set. Without buttons there is nothing to mark.
    if (withButtons) showPoints();
    showFacts(equip_.TemplateId, equip_.Quality, equip_.Star);
  }

  void refreshEquipFrag(int equipTid) {
    detail_.refreshFragDetail(equipTid);
    thingOf(head_).refreshAward({EResourceType::Equip, equipTid});
    at("buttons").visible = false;
    // A kind has no quality or stars of its own making: the quality comes from the table and the
    // stars count as 0.
    showFacts(equipTid, mxEquipTable.getEquipQuality(equipTid), 0);
  }

 private:
  void showFacts(int equipTid, int quality, int stars) {
    const EquipRow* const row = mxEquipTable.getRecord(equipTid);
    if (!row) return hide();  // rather than tell of the piece before
    showName(head_, row->name, quality);
    showEquipLimit(at("limit"), *row, stars);
    // The scroll is fitted once the name and limits are filled in, and only then set back to its
    // start.
    fitScroll(*this, scroll_);
    scroll_.scrollToStart();
  }

  void showPoints() {
    const mxHeroHandler& heroes = *g_Self->kHeroHandler;
    const HeroInfo* const hero = heroes.getHeroByTemplateId(heroTid_);
    // The point lights for either reason: a better piece is there to change to, or one can be
    // composed.
    at("btnChange/point").visible =
        heroes.hasBestEquipCanChange(hero, slot_) || heroes.hasComposeEquipChange(hero, slot_);
    at("btnUpgrade/point").visible = g_Self->kEquipHandler->getEquipRed(&equip_);
  }

  ScrollView& scroll_ = at<ScrollView>("scroll");
  Node& head_ = at("head");
  qnBagEquipDetail detail_{at("detail")};
  EquipInfo equip_;
  int heroTid_ = 0, slot_ = 0;
};

void showEquipTipsWnd(const EquipInfo& equip, int heroTid, int slot, bool withButtons) {
  showWnd<qnTipEquipWnd>().refreshEquip(equip, heroTid, slot, withButtons);
}
void showEquipFragTipsWnd(int equipTid) { showWnd<qnTipEquipWnd>().refreshEquipFrag(equipTid); }
