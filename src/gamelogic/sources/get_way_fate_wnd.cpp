// With whom a hero shares a fate, and which of them the player has.
#include "gamebase/base_wnd.h"
#include "gamebase/color.h"
#include "gamebase/resource_view.h"
#include "gamebase/slots.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/item.h"
#include "gamelogic/sources/screens.h"

// Lists the heroes that share a fate with the given one, each with the attribute the bond
// concerns, coloured by whether the player owns the partner. It only reads, and builds its rows
// from the table at each refresh.
class qnGetWayFateWnd : public Wnd<qnGetWayFateWnd> {
 public:
  static constexpr WndTraits traits{.layout = "getway_fate", .keep = ERetainLevel::Lv2};

  qnGetWayFateWnd() { closeOutside(at("panel")); }

  void refresh(int heroTid) {
    const auto fates = mxFateHeroTable.getHeroFateRecord(heroTid);
    // A hero without fates gets this label in place of rows.
    at("lbNone").visible = fates.empty();
    fillSlots(at("fates"), fates, [](Node& row, const HeroFateRow* fate) {
      qnItem partner(row.at("partner"));
      partner.refreshAward({EResourceType::Hero, fate->tid});
      // The partner's picture is here to be recognised; its tip is turned off.
      partner.setNeedTip(false);
      row.at<Label>("lbName").setText(resourceView(EResourceType::Hero, fate->tid).name);
      row.at<Label>("lbAttr").setText(text(11359, mxHeroAttrLangTable.getItemPropStr(fate->attrType)));
      // Owning the partner is the only test here: both labels turn green for an owned hero and
      // grey otherwise.
      const bool owned = ownHero(fate->tid) != nullptr;
      for (const char* label : {"lbName", "lbAttr"})
        row.at<Label>(label).setFill(owned ? FONT_COLOR_GREEN : FONT_COLOR_GRAY);
    });
  }
};

void showGetWayFate(int heroTid) { openWnd<qnGetWayFateWnd>(heroTid); }
