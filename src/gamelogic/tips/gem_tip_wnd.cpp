// A gem in its hole, and what can be done with it there.
#include "engine/lists.h"
#include "gamebase/base_wnd.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/gem_handler.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attr_row.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/forge/msg_equip.h"
#include "gamelogic/forge/screens.h"
#include "gamelogic/sources/screens.h"
#include "gamelogic/tips/screens.h"

// Shows the gem in one hole of a piece and offers to find, change, remove or upgrade it. refresh()
// looks up the hole and its gem first and stores the hero, piece and hole only when both exist.
// The buttons work from these stored copies, and those that change something close the tip, while
// the one for sources leaves it open.
class qnTipGemWnd : public Wnd<qnTipGemWnd> {
 public:
  static constexpr WndTraits traits{.layout = "tip_gem"};

  qnTipGemWnd() {
    closeOutside(at("panel"));
    at<Label>("lbTitle").setText(text(10058));
    button("btnGetWay", [this] { showGetWayWnd(EResourceType::Gem, hole_.GemTid); });
    button("btnChange", [this] {
      showGemsSelect(equip_.EquipId, hole_.Index);
      hide();
    });
    button("btnTakeOff", [this] {
      // gearSlot() gets both the hero and the piece, as the request must tell where the piece is;
      // the hole is named by its index.
      GS_Equip_GemRemove_Req(gearSlot(heroTid_, equip_.EquipId), hole_.Index);
      hide();
    });
    button("btnUpgrade", [this] {
      showGemComposeWnd(0, equip_.EquipId, hole_.Index);
      hide();
    });
  }

  void refresh(int heroTid, const EquipInfo& equip, int index) {
    // The hole is sought by its Index field and not by its position in the list, so gaps or
    // another order do no harm.
    const auto hole = findIn(equip.GemList, index, &GemHole::Index);
    // A missing hole and a gem without a record both end as null, so one test covers them.
    const GemRow* const gem = hole ? mxGemTable.getRecord(hole->GemTid) : nullptr;
    if (!gem) return hide();  // rather than offer to act on a gem that is not the one shown
    heroTid_ = heroTid;
    hole_ = *hole;
    equip_ = equip;
    showHead(at("head"), EResourceType::Gem, gem->id);
    showAttrRows(at("attrs"), gem->attr);
    at<Label>("lbDesc").setText(gem->desc);
    at("btnChange/point").visible = g_Self->kEquipHandler->getEnchantItemRed(hole_, equip_);
    // The last argument depends on whether a hero wears the piece: 4 for a hero's id above 0, and
    // 5 for 0.
    at("btnUpgrade/point").visible = g_Self->kGemHandler->previewRed(gem->type, gem->gemShape, heroTid > 0 ? 4 : 5);
  }

 private:
  int heroTid_ = 0;
  EquipInfo equip_;
  GemHole hole_;
};

void showGemTipsWnd(int heroTid, const EquipInfo& equip, int index) { openWnd<qnTipGemWnd>(heroTid, equip, index); }
