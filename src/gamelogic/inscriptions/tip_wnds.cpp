// One inscription with all that can be done with it, and one beside that which a hero wears.
#include "gamebase/base_wnd.h"
#include "gamebase/ui_animation.h"
#include "gamecore/equip/mowen_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/forge/msg_equip.h"
#include "gamelogic/inscriptions/msg_mowen.h"
#include "gamelogic/inscriptions/parts.h"
#include "gamelogic/inscriptions/screens.h"
#include "gamelogic/smelting/msg_smelt.h"
#include "gamelogic/sources/screens.h"

// Shows either an owned inscription, kept as a copy, or a bare template, with mowen_ empty.
// Handlers that read mowen_ rely on refreshDetail() hiding "offers" and "actions" for a template.
// When data changes, the kept copy is compared with the present state to mark what has risen or
// been added.
class qnTipMowenWnd : public Wnd<qnTipMowenWnd> {
 public:
  static constexpr WndTraits traits{.layout = "tip_mowen"};

  qnTipMowenWnd() {
    closeOutside(at("panel"));
    button("btnGetWay", [this] { showGetWayWnd(EResourceType::Mowen, row_->id); });
    button("btnDeco", [this] { onDeco(); });
    lastStep("btnDown", [this] { GS_Hero_MowenWear_Req(gearSlot(wearer(), id()), gearSlot(0, id())); });
    lastStep("btnWear", [this] { wearMowen(*mowen_, heroTid_); });
    lastStep("btnView", [this] { showMowenCompareWnd(*mowen_, heroTid_); });
    whileShown({Event_Update_Data}, [this] { onUpdate(); });
  }

  void refresh(const MowenRow& row, const MowenInfo* owned, bool isBag, int heroTid) {
    row_ = &row;
    mowen_ = owned ? std::optional(*owned) : std::nullopt;
    isBag_ = isBag;
    heroTid_ = heroTid;
    // The inscription is compared with itself, so nothing is marked on opening.
    refreshDetail(mowen_.value_or(MowenInfo{}));
    // Showing the tip is what removes the mark of a new inscription.
    if (owned && owned->New == ETrueORFalse::True) GS_Mowen_RemoveNew_Req(id());
  }

 private:
  const std::string& id() const { return mowen_->MowenId; }
  int wearer() const { return g_Self->kMowenHandler->getMowenById(id()).heroTid; }

  // The tip hides before it acts, because the act may open a question or the comparison.
  void lastStep(std::string_view control, std::function<void()> act) {
    button(control, [this, act] {
      hide();
      act();
    });
  }

  void onUpdate() {
    if (!mowen_) return;
    const MowenInfo* const now = ownedMowen(id());
    // The exchange stores the new state before refreshDetail() runs and hands it the old one to
    // compare with. An inscription that has gone closes the tip.
    now ? refreshDetail(*std::exchange(mowen_, *now)) : hide();
  }

  void refreshDetail(const MowenInfo& before) {
    showMowen(*this, *row_, mowen_ ? &*mowen_ : nullptr);
    showSuit(at("suit"), row_->suitId);
    // showMowen() has to come first, as it fills the rows that are marked here.
    markChanges(before);
    at("offers").visible = at("actions").visible = mowen_.has_value();
    if (!mowen_) return;
    showMowenOffers(*this, *mowen_);
    // Taking off is offered only outside the bag and when no hero is being fitted. For a hero,
    // wearing is offered, and comparing too if that hero has something in this place.
    at("btnDown").visible = wearer() != 0 && !isBag_ && heroTid_ == 0;
    at("btnWear").visible = heroTid_ != 0;
    at("btnView").visible = !isBag_ && g_Self->kHeroHandler->getHeroMowenByPos(heroTid_, row_->type);
  }

  // Sub-attributes are matched by position. If levels 1, 2, 1 become 1, 3, 1 and a fourth appears,
  // the second row is marked as risen and the fourth as added. Any difference in the main value
  // counts as risen.
  void markChanges(const MowenInfo& before) {
    mark(at("mainAttr"), mowen_ && mowen_->MainAttr.value != before.MainAttr.value, false);
    for (size_t sub = 0; mowen_ && sub < std::min(mowen_->SubAttrList.size(), at("subAttrs").children().size());
         ++sub) {
      const bool isAdded = sub >= before.SubAttrList.size();
      mark(*at("subAttrs").children()[sub], !isAdded && before.SubAttrList[sub].Level < mowen_->SubAttrList[sub].Level,
           isAdded);
    }
  }
  // Both signs are set each time, so marks from an earlier update disappear.
  static void mark(Node& row, bool risen, bool added) {
    row.at("risen").visible = risen;
    row.at("added").visible = added;
    if (risen || added) row.at<mxUIAnimation>("light").setAnimation("animation", false, 0.5f);
  }

  void onDeco() {
    attempt({need(!isLocked(*mowen_), 11813)}, [this] {
      // The id is copied for the answer, which may come after an update, and ownership is checked
      // again before the request is sent.
      showMessageBoxWnd(text(11855, yieldOf(*mowen_)), [this, id = id()] {
        hide();
        if (ownedMowen(id)) GS_Bag_MowenDecompose_Req({id});
      });
    });
  }

  const MowenRow* row_ = nullptr;
  std::optional<MowenInfo> mowen_;  // as it was last drawn; nothing for a mere template
  bool isBag_ = false;
  int heroTid_ = 0;
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Mochen}};
};

// Keeps only the id and the hero, so the same refresh() serves for opening and for updates, and
// both sides are looked up anew.
class qnMowenCompareWnd : public Wnd<qnMowenCompareWnd> {
 public:
  static constexpr WndTraits traits{.layout = "mowencompare", .keep = ERetainLevel::Lv2};

  qnMowenCompareWnd() {
    closeOutside(at("panel"));
    button("btnGetWay", [this] { showGetWayWnd(EResourceType::Mowen, ownedMowen(mowenId_)->TemplateId); });
    button("btnChange", [this] {
      hide();
      wearMowen(*ownedMowen(mowenId_), heroTid_);
    });
    whileShown({Event_Update_Data}, [this] { refresh(mowenId_, heroTid_); });
  }

  // The id is taken by value because the update handler passes mowenId_ itself, which is then
  // assigned to.
  void refresh(std::string mowenId, int heroTid) {
    mowenId_ = std::move(mowenId);
    heroTid_ = heroTid;
    const MowenInfo* const candidate = ownedMowen(mowenId_);
    if (!candidate || !mxMowenTable.getRecord(candidate->TemplateId)) return hide();
    showSide(at("candidate"), *candidate);
    showMowenOffers(*this, *candidate);
    // The worn piece is the one in the candidate's place; if there is none, spriteEmpty takes its
    // side.
    const MowenInfo* const worn = g_Self->kHeroHandler->getHeroMowenByPos(heroTid, mowenRowOf(*candidate).type);
    at("worn").visible = worn != nullptr;
    at("spriteEmpty").visible = !worn;
    if (worn) showSide(at("worn"), *worn);
  }

 private:
  static void showSide(Node& side, const MowenInfo& mowen) {
    showMowen(side, mowenRowOf(mowen), &mowen);
    // Both bonuses of the suit are listed, however many of its pieces the hero wears.
    showBonusButtons(side.at("bonuses"), bonusesOf(mowenRowOf(mowen).suitId));
  }

  std::string mowenId_;
  int heroTid_ = 0;
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Mochen}};
};

void showMowenTipsWnd(const MowenInfo* owned, int templateId, bool isBag, int heroTid) {
  // Without a row no tip opens, so row_ is set whenever the tip is shown. An owned inscription's
  // template takes precedence over templateId.
  if (const MowenRow* const row = mxMowenTable.getRecord(owned ? owned->TemplateId : templateId))
    openWnd<qnTipMowenWnd>(*row, owned, isBag, heroTid);
}
void showMowenCompareWnd(const MowenInfo& candidate, int heroTid) {
  openWnd<qnMowenCompareWnd>(candidate.MowenId, heroTid);
}
