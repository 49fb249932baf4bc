// A gem and four of its shape and level make one of the next level, in the bag or right in its hole.
#include <array>

#include "engine/lists.h"
#include "gamebase/base_wnd.h"
#include "gamebase/resource_view.h"
#include "gamebase/version.h"
#include "gamecore/equip/gem_handler.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/award_grid.h"
#include "gamelogic/common/showpiece.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/forge/parts.h"
#include "gamelogic/forge/screens.h"
#include "gamelogic/smelting/msg_smelt.h"

// The gem to raise is either in the bag or in a hole of a piece, and an empty equipId_ means the
// bag. Nearly every method reads this through target() and taken(), so equipId_, holeIndex_ and
// gemId_ have to be set together, as refresh does.
class qnGemComposeWnd : public Wnd<qnGemComposeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "gem_compose", .keep = ERetainLevel::Lv2, .full = true};

  qnGemComposeWnd() {
    for (int index = 1; index <= kMaterials; ++index)
      button(fillText("material%d/btnMaterial", index), [this, index] { onSlot(index); });
    button("btnClear", [this] { refreshInfo(); });
    button("btnFill", [this] { onFill(); });
    button("btnCompose", [this] { onCompose(); });
    // For a gem in a hole the answer needs no id: target() reads the new gem from the hole itself.
    // The 0 as index marks the main gem and not a material.
    whileShown({Event_GemEquipCompose_Ack}, [this] { onComposed(0, 0); });
    whileShown({Event_GemCompose_Ack},
               [this](const EventParams& made) { onComposed(int(made.param1), int(made.param2)); });
    // An answer that uses the gem up names the new one right after its change.
    whileShown({Event_Update_Data}, [this] { after(0, [this] { refreshDetail(); }); });
  }

  void refresh(int gemId, const std::string& equipId, int holeIndex) {
    gemId_ = gemId;
    equipId_ = equipId;
    holeIndex_ = holeIndex;
    refreshInfo();
  }

 private:
  static constexpr int kMaterials = 4;

  bool isInBag() const { return equipId_.empty(); }
  // Slots count from 1 as in the layout, the array from 0.
  int& material(int index) { return materials_[size_t(index) - 1]; }

  // Nothing when it is gone.
  const GemRow* target() const {
    if (isInBag()) return g_Self->kGemHandler->count(gemId_) > 0 ? mxGemTable.getRecord(gemId_) : nullptr;
    const EquipInfo* const equip = ownedEquip(equipId_);
    // A hole index of 0 wraps round to the largest size_t and so fails the same test as an index
    // past the end.
    if (!equip || size_t(holeIndex_) - 1 >= equip->GemList.size()) return nullptr;
    return mxGemTable.getRecord(equip->GemList[size_t(holeIndex_) - 1].GemTid);
  }

  // What comes out of the bag so far.
  std::vector<int> taken() const {
    std::vector<int> gems;
    std::ranges::copy_if(materials_, std::back_inserter(gems), [](int gem) { return gem != 0; });
    if (isInBag()) gems.push_back(gemId_);
    return gems;
  }
  // Goes below zero when the bag has shrunk under the choice, and refreshDetail uses that to find
  // choices that no longer hold.
  long long spare(int gemId) const { return g_Self->kGemHandler->count(gemId) - std::ranges::count(taken(), gemId); }

  // The counts are what is left after the present choice: a stack of 5 that already gives the
  // target and two materials is offered as 2, and a stack with nothing left is dropped.
  std::vector<ResourceStack> candidates() const {
    std::vector<ResourceStack> gems = g_Self->kGemHandler->getGemsAtId(target()->id);
    for (ResourceStack& stack : gems) stack.Count = spare(stack.Id);
    std::erase_if(gems, [](const ResourceStack& stack) { return stack.Count <= 0; });
    return gems;
  }
  // Asks for one more than is already taken: with the target in the bag and two materials chosen,
  // three are taken and the question is put for 4.
  bool canHaveOneMore() const {
    return g_Self->kGemHandler->previewRed(target()->type, target()->gemShape, int(taken().size()) + 1);
  }

  void refreshInfo() {
    materials_ = {};
    refreshDetail();
  }

  void refreshDetail() {
    const GemRow* const gem = target();
    if (!gem) return hide();
    piece_.show(gem->icon, gem->quality);
    showName(at("plate"), gem->name, gem->quality);
    at<Label>("lbTarget").setText(gemAttrText(gem->id));
    // The count is worked out anew for each slot, so no more is dropped than needed. With 3 left
    // of a gem that is the target and three materials, spare is -1 at the first slot; clearing it
    // brings spare to 0 and the other two stay.
    for (int& chosen : materials_)
      if (chosen != 0 && spare(chosen) < 0) chosen = 0;
    for (int index = 1; index <= kMaterials; ++index)
      showMaterial(at("material" + numText(index)), material(index), *gem);
    at<Button>("btnCompose").setGray(contains(materials_, 0));
  }

  void showMaterial(Node& slot, int gemId, const GemRow& target) const {
    slot.at<Sprite>("socket").swapPicture(fillText("kit/forge/socket_%d", target.gemShape));
    slot.at("gem").visible = slot.at("attr").visible = gemId != 0;
    slot.at("plus").visible = gemId == 0;
    slot.at("point").visible = gemId == 0 && canHaveOneMore();
    if (gemId == 0) return;
    slot.at<Sprite>("gem").swapPicture(resourceView(EResourceType::Gem, gemId).icon);
    slot.at<Label>("lbAttr").setText(gemAttrText(gemId));
  }

  void put(int index, int gemId) {
    material(index) = gemId;
    refreshDetail();
  }

  // A filled slot is emptied. An empty one opens the picker, unless the bag has no fitting gem
  // left but one more can be had; then the request goes out with the slot's index.
  void onSlot(int index) {
    if (material(index) != 0) return put(index, 0);
    const std::vector<ResourceStack> gems = candidates();
    if (gems.empty() && canHaveOneMore()) return GS_Bag_GemComposeCalc_Req(target()->type, target()->gemShape, index);
    showGemComSelectWnd(gems, [index](int gemId) {
      // The choice comes later, when this window may be gone, so it is looked up again instead of
      // being captured.
      if (auto* const self = findWnd<qnGemComposeWnd>()) self->put(index, gemId);
    });
  }

  void onFill() {
    materials_ = {};
    // Each gem written here counts in taken() at once, so the next round of candidates() sees one
    // less. With three fitting gems the first three slots are filled and the last stays 0.
    for (int& chosen : materials_)
      if (const auto gems = candidates(); !gems.empty()) chosen = gems.front().Id;
    refreshDetail();
  }

  void onCompose() const {
    if (!attempt({need(target()->type < g_VersionMgr.getMaxGemsComposeLevel(), 10298)})) return;
    if (contains(materials_, 0)) return;
    // The gem in the hole is named by slot and hole index, so only the materials are listed; in
    // the bag the list has the gem itself too.
    if (!isInBag()) return GS_Equip_GemCompose_Req(slotOfEquip(equipId_), holeIndex_, taken());
    std::vector<Award> gems;
    for (const int gemId : taken()) gems.push_back({EResourceType::Gem, gemId, 1});
    GS_Bag_GemCompose_Req(gems);
  }

  // An index from 1 to 4 means that a material was made for that slot, and the rest of the choice
  // stays. Any other index means that the main gem was raised: the window turns to the new gem
  // with empty slots.
  void onComposed(int gemId, int composeIndex) {
    if (composeIndex >= 1 && composeIndex <= kMaterials) return put(composeIndex, gemId);
    gemId_ = gemId;
    piece_.flash();
    refreshInfo();
  }

  int gemId_ = 0, holeIndex_ = 0;
  std::string equipId_;
  std::array<int, kMaterials> materials_{};
  Showpiece piece_{at("showpiece")};
};

// The lesser gems that would go into one material.
class qnGemPreviewWnd : public Wnd<qnGemPreviewWnd> {
 public:
  static constexpr WndTraits traits{.layout = "gempreview", .keep = ERetainLevel::Lv2};

  qnGemPreviewWnd() { closeOutside(at("panel")); }

  void refresh(const std::vector<Award>& gems, int composeIndex) {
    showAwardGrid(at<ListView>("list"), gems);
    // The handler holds copies of the list and the index, so it has to be bound anew on each
    // refresh.
    button("btnSure", [=, this] {
      GS_Bag_GemCompose_Req(gems, composeIndex);
      hide();
    });
  }
};

void showGemComposeWnd(int gemId, const std::string& equipId, int holeIndex) {
  openWnd<qnGemComposeWnd>(gemId, equipId, holeIndex);
}
void showGemPreviewWnd(const std::vector<Award>& gems, int composeIndex) {
  openWnd<qnGemPreviewWnd>(gems, composeIndex);
}
