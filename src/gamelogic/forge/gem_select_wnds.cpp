// One gem out of many: for a hole, or as a material for another.
#include "engine/list_view.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamecore/equip/gem_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/pick_cell.h"
#include "gamelogic/forge/parts.h"
#include "gamelogic/forge/screens.h"

// Holds all the behaviour of the two picker windows below, which differ only in their class, so
// that each can be opened and found apart from the other. What a choice does is left to the
// function passed to refresh.
class GemPickWnd : public mxBaseWnd {
 public:
  static constexpr WndTraits traits{.layout = "gems_decompose_mat", .keep = ERetainLevel::Lv2, .popIn = true};

  // The gem that is `present` is no choice.
  void refresh(std::vector<ResourceStack> gems, std::function<void(int)> chosen, int present = 0) {
    at("spriteEmpty").visible = gems.empty();
    list_.fill(std::move(gems), [=, this](Node& card, const ResourceStack& gem) {
      card.name = "gem" + numText(gem.Id);
      card.gray = gem.Id == present;
      showPick(card, false, gemAttrText(gem.Id));
      qnItem item(card);
      item.refreshAward({EResourceType::Gem, gem.Id, double(gem.Count)});
      item.setNeedTip(gem.Id != present);
      card.at<Button>("btnItem").soundTag = SOUNDTAG_INSTALL;
      // The id is copied because gem refers to an entry of the list, which may have been filled
      // anew by the time of the tap. The picker hides before the choice is passed on, so whatever
      // the choice opens or redraws comes after it.
      item.onTap([=, this, id = gem.Id] {
        hide();
        chosen(id);
      });
    });
    list_.scrollToStart();
  }

 protected:
  GemPickWnd(std::string winName, const WndTraits& own) : mxBaseWnd(std::move(winName), own) {
    // What it offers, or what it chooses for, may be gone.
    whileShown({Event_Update_Item, Event_Update_Equip, Event_Update_Hero}, [this] { hide(); });
  }

 private:
  ListView& list_ = at<ListView>("list");
};

class qnEquipDetail_GemsSelectWnd : public Wnd<qnEquipDetail_GemsSelectWnd, GemPickWnd> {};
class qnGemComSelectWnd : public Wnd<qnGemComSelectWnd, GemPickWnd> {};

void showGemsSelect(const std::string& equipId, int holeIndex) {
  const EquipInfo* const equip = ownedEquip(equipId);
  // Only open holes are in the list. An index of 0 wraps round to a huge number and is turned away
  // here too.
  if (!equip || size_t(holeIndex) - 1 >= equip->GemList.size()) return;
  const GemHole& hole = equip->GemList[size_t(holeIndex) - 1];
  std::vector<ResourceStack> gems;
  // The stacks are copied, so the window holds no pointers into the handler's data.
  for (const ResourceStack* stack : g_Self->kGemHandler->getGemsAtType(hole.Shape, nullptr)) gems.push_back(*stack);
  // The slot is worked out when a gem is chosen and not when the window opens, so it follows a
  // piece that has changed its place. The hole's present gem goes along to be greyed out.
  openWnd<qnEquipDetail_GemsSelectWnd>(
      std::move(gems), [=](int gemId) { GS_Equip_GemSet_Req(slotOfEquip(equipId), holeIndex, gemId); }, hole.GemTid);
}

void showGemComSelectWnd(const std::vector<ResourceStack>& gems, std::function<void(int)> chosen) {
  openWnd<qnGemComSelectWnd>(gems, std::move(chosen));
}
