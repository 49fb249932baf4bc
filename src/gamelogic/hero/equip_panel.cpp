// What a hero wears, on both sides of him, and the buttons that do something to all of it at once.
#include <algorithm>
#include <deque>

#include "gamebase/audio_system.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/forge/parts.h"
#include "gamelogic/forge/screens.h"
#include "gamelogic/hero/equip_slot.h"
#include "gamelogic/hero/hero_panel.h"
#include "gamelogic/hero/msg_hero.h"

namespace {
// The worn pieces lie in a node outside the panel's own layer, while the talisman and the buttons
// belong to the layer. draw() brings all of them up to date from the same hero.
class EquipPanel : public HeroPanel {
 public:
  EquipPanel(Node& layer, Node& slots, HeroHost& host) : HeroPanel(layer, host) {
    for (int type = EEquipType::Weapon; type <= EEquipType::Magic; ++type)
      slots_.emplace_back(slots.at("equipSlot" + numText(type)), type);
    // The talisman comes last and is refreshed with the others, even while its slot is hidden.
    slots_.emplace_back(talisman_, kTalismanSlot);
    btnTakeOn_.soundTag = SOUNDTAG_INSTALL;
    btnTakeOff_.soundTag = SOUNDTAG_REMOVE;
  }
  int money() const override { return EMoneyType::Gold; }

 private:
  void draw() override {
    talisman_.visible = showsTalismanSlot();
    for (mxHeroEquipSlot& slot : slots_) slot.refresh(&hero_);
    btnGem_.visible = !mxFunHelper.isLockNoTip(EFuncType::EquipGem);
    btnGem_.at("point").visible = g_Self->kHeroHandler->getHeroEquipCanGem(&hero_);
    // Gray and point are opposites here and for btnFast: a button either has something to do and
    // says so, or is gray. btnTakeOff is gray when nothing is worn, and has no point.
    btnTakeOn_.setGray(!isBetterInBag());
    btnTakeOn_.at("point").visible = !btnTakeOn_.isGray();
    btnFast_.setGray(!canRaiseWorn(hero_));
    btnFast_.at("point").visible = !btnFast_.isGray();
    btnTakeOff_.setGray(hero_.EquipList.empty());
  }

  // An empty slot is content with any piece the hero's type can wear, while a filled one needs
  // something better than what is worn. The first slot that gains ends the search, since the
  // button dresses the whole hero at once.
  bool isBetterInBag() const {
    for (int type = EEquipType::Weapon; type <= EEquipType::Magic; ++type)
      if (mxHeroHandler::wornEquip(hero_, type) ? g_Self->kHeroHandler->hasBestEquipCanChange(&hero_, type)
                                                : g_Self->kEquipHandler->hasEquipFor(type, row_->heroType))
        return true;
    return false;
  }

  // A deque leaves its elements where they are when more are added at the end, so a slot keeps its
  // address while the constructor fills the list.
  std::deque<mxHeroEquipSlot> slots_;
  Node& talisman_ = layer.at("talismanSlot");
  Button& btnTakeOn_ = button("btnTakeOn", [this] { GS_Hero_EquipTakeon_Req(hero_.key()); });
  Button& btnTakeOff_ = button("btnHeroDown", [this] { GS_Hero_EquipTakeoff_Req(hero_.key()); });
  Button& btnGem_ = button("btnGem", [this] { showHeroGemWnd(hero_); });
  Button& btnFast_ = button("btnFast", [this] { raiseWorn(hero_); });
};
}  // namespace

HeroPanelPtr createHeroDetailEquipPanel(Node& layer, Node& slots, HeroHost& host) {
  return std::make_unique<EquipPanel>(layer, slots, host);
}
