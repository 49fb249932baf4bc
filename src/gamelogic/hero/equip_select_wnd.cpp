// What a hero could wear in one of his slots: from the bag, from other heroes, and what is still to be collected.
#include <algorithm>

#include "engine/lists.h"
#include "engine/progress_bar.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamecore/equip/equip_frag_handler.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/bag/screens.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/common/item.h"
#include "gamelogic/hero/hero_panel.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/hero/sections.h"
#include "gamelogic/sources/screens.h"

namespace {
// How many pieces fillSections() lays side by side in the list.
constexpr size_t kPiecesInLine = 5;

// Holds a copy of the equipment, not a pointer, so that a tap or a confirmed question can still
// use it after the list it came from is gone.
struct Piece {
  EquipInfo equip;
  int wearer = 0;  // 0: it lies in the bag
};
}  // namespace

class qnHeroEquipSelectWnd : public Wnd<qnHeroEquipSelectWnd> {
 public:
  static constexpr WndTraits traits{.layout = "hero_equipselect", .popIn = true};

  qnHeroEquipSelectWnd() {
    whileShown({Event_Update_Equip}, [this] { refreshList(); });
  }

  void refresh(int heroTid, int slotType) {
    heroTid_ = heroTid;
    slotType_ = slotType;
    refreshList();
    // Only opening the window for a slot goes back to the top. An equipment update calls
    // refreshList() alone and does not ask for it.
    list_.scrollToStart();
  }

 private:
  void refreshList() {
    std::vector<Piece> owned;
    std::vector<const EquipRow*> missing;
    // A hero without a row leaves both lists empty, and the sign for an empty list appears.
    if (const HeroRow* const hero = heroRowOf(heroTid_)) {
      owned = getEquipList(hero->heroType);
      missing = g_Self->kEquipHandler->getNeedShowEquipList(slotType_, hero->heroType);
    }
    at("spriteEmpty").visible = owned.empty() && missing.empty();
    fillSections(list_, kPiecesInLine,
                 {{"", owned, [this](Node& cell, const Piece& piece) { showOwned(cell, piece); }},
                  {text(10439), missing, [this](Node& cell, const EquipRow* row) { showMissing(cell, *row); }}});
  }

  std::vector<Piece> getEquipList(int heroType) const {
    std::vector<Piece> pieces;
    for (const EquipInfo* equip : g_Self->kEquipHandler->getEquipByHeroPos(slotType_, heroType))
      pieces.push_back({*equip});
    // Pieces on other heroes may be taken as well; the hero's own is left out, as he already wears
    // it.
    for (const WornPiece& worn : g_Self->kHeroHandler->getAllHeroEquips(heroType, slotType_))
      if (worn.HeroTemplateId != heroTid_) pieces.push_back({*worn.heroEquip, worn.HeroTemplateId});
    // Best first, by quality and then by level: quality 5 level 10 comes before quality 5 level 3,
    // and that before quality 4 level 60. The sort is stable, so among equals those from the bag
    // stay ahead of those another hero would have to give up.
    std::ranges::stable_sort(pieces, std::ranges::greater{},
                             [](const Piece& piece) { return std::pair(piece.equip.Quality, piece.equip.Level); });
    return pieces;
  }

  // Shared by both kinds of cells. The fate mark tells that the piece is tied to the hero who is
  // choosing, not to the one who wears it. A piece without a wearer is passed with 0 and shows no
  // head.
  void showMarks(Node& cell, int equipTid, int wearerTid) const {
    const EquipRow* const row = mxEquipTable.getRecord(equipTid);
    cell.at("fate").visible = row && contains(row->fateHero, heroTid_);
    const HeroInfo* const wearer = ownHero(wearerTid);
    Node& head = cell.at("wearer");
    head.visible = wearer != nullptr;
    if (!wearer) return;
    const HeroFace face = faceOf(*wearer);
    head.at<Sprite>("icon").swapPicture(face.portrait);
    head.at<Sprite>("frame").swapPicture("kit/frame_" + numText(face.quality));
  }

  void showOwned(Node& cell, const Piece& piece) {
    cell.name = piece.wearer ? "worn" + numText(piece.wearer) : "piece" + numText(piece.equip.TemplateId);
    qnItem item(cell.at("item"));
    item.refreshEquip(piece.equip);
    // The piece is copied into the handler, because the list it stands in ends with refreshList().
    item.onTap([this, piece] { choose(piece); });
    showMarks(cell, piece.equip.TemplateId, piece.wearer);
    cell.at("fragments").visible = cell.at("point").visible = false;
  }

  void showMissing(Node& cell, const EquipRow& row) {
    const int owned = g_Self->kEquipFragHandler->count(row.id);
    // At least 1, as the bar divides by it.
    const int needed = std::max(1, mxEquipTable.getEquipComposeNeeds(row.id).frags);
    cell.name = "frag" + numText(row.id);
    qnItem item(cell.at("item"));
    item.refreshAward({EResourceType::EquipFrag, row.id});
    // Whether there are enough fragments is settled when the cell is drawn. A tap then leads to
    // composing the piece, or else to the places where it can be got.
    item.onTap([id = row.id, isEnough = owned >= needed] {
      isEnough ? showFragComposeWnd(id, EEquipSlotType::Bag) : showGetWayWnd(EResourceType::Equip, id);
    });
    showMarks(cell, row.id, 0);
    auto& bar = cell.at<ProgressBar>("fragments");
    bar.visible = true;
    // The bar stops at full while the label keeps the true numbers: 30 of 40 fill 75, and 50 of 40
    // fill 100.
    bar.setPercentage(std::min(100.f, 100 * float(owned) / float(needed)));
    cell.at<Label>("lbFragments").setText(outOf(owned, needed));
    cell.at("point").visible = owned >= needed;
  }

  void choose(const Piece& piece) {
    // A piece from the bag has wearer 0 and finds no row, so it is put on without a question.
    // Taking one from another hero asks first, by his name.
    const HeroRow* const wearer = mxHeroTable.getRecord(piece.wearer);
    if (!wearer) return wear(piece);
    // The question is answered later, so the piece goes along as a copy.
    showMessageBoxWnd(text(11258, wearer->name.str()), [this, piece] { wear(piece); });
  }

  // The request names two places: where the piece comes from and the slot it goes to. The second
  // also carries what is worn there now, or an empty id for an empty slot.
  void wear(const Piece& piece) {
    const EquipInfo* const worn = g_Self->kHeroHandler->getHeroEquipByPos(heroTid_, slotType_);
    GS_Hero_EquipWear_Req(
        {piece.wearer ? EEquipSlotType::Hero : EEquipSlotType::Bag, piece.wearer, piece.equip.EquipId},
        {EEquipSlotType::Hero, heroTid_, worn ? worn->EquipId : ""});
    // Closes as soon as the request is sent, without waiting for the equipment update.
    hide();
  }

  ListView& list_ = at<ListView>("listPieces");
  int heroTid_ = 0, slotType_ = 0;
};

void showHeroEquipSelectWnd(int heroTid, int slotType) { openWnd<qnHeroEquipSelectWnd>(heroTid, slotType); }
