// Fragments of heroes, up to five kinds at once, become hero soul.
#include "engine/list_view.h"
#include "engine/lists.h"
#include "gamebase/audio_system.h"
#include "gamebase/count_text.h"
#include "gamebase/tab_row.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/pick_cell.h"
#include "gamelogic/smelting/furnace.h"
#include "gamelogic/smelting/msg_smelt.h"
#include "gamelogic/smelting/screens.h"
#include "gamelogic/tips/screens.h"

namespace {
// A stack is worth the soul of its hero's rarity times its count: at 10 soul for the rarity, 3
// fragments give 30. An id without a hero row, or a rarity without its own row, counts as 0
// instead of failing.
double soulOf(const Award& fragments) {
  const HeroRow* const hero = mxHeroTable.getRecord(fragments.id);
  const HeroRarityRow* const rarity = hero ? mxHeroRarityTable.getRecord(hero->rarity) : nullptr;
  return rarity ? rarity->soul * fragments.count : 0;
}

// The smallest stacks first.
std::vector<Award> fragmentsOf(const std::vector<int>& rarities, bool withAwakening) {
  std::vector<Award> stacks;
  for (const ResourceStack& stack : g_Self->kHeroHandler->getHerosByRarityType(rarities, withAwakening))
    stacks.push_back({EResourceType::HeroFrag, stack.Id, double(stack.Count)});
  // Stacks of equal size keep the handler's order, so the same stock is listed the same way each
  // time.
  std::ranges::stable_sort(stacks, {}, &Award::count);
  return stacks;
}
}  // namespace

// The slots live in decomposeList_ alone. A popup's choice, the clean button and the answer to a
// smelting go through setMaterials, a tap on a filled slot clears its one entry, and both ways end
// in refreshMaterials, which redraws slots, total and button together.
class qnDecompose_hero : public Wnd<qnDecompose_hero, FurnaceWnd> {
 public:
  static constexpr WndTraits traits{.layout = "hero_decompose", .keep = ERetainLevel::Lv2, .full = true};

  qnDecompose_hero() {
    for (size_t place = 0; place < MAX_MAT_NUM_HERO; ++place) {
      // materials() is called at the tap, not here, so the popup begins with what the slots hold
      // by then.
      slot(place).at<Button>("btnAdd").onTap([this] { showDecomposeHeroSelWnd(materials(), fill); });
      auto& mark = slot(place).at<Button>("btnAwake");
      // The capture binds to the button itself and not to the loop's local name for it, so it
      // stays good after this turn of the loop.
      mark.onTap([&mark] { showTextTip(text(11776), &mark); });
    }
    button("btnAuto", [this] { onAutoAddMat(); }).soundTag = SOUNDTAG_TIP;
    button("btnClean", [this] { setMaterials({}); }).soundTag = SOUNDTAG_REMOVE;
    button("btnDecompose", [this] { onDecompose(); });
    // The slots are emptied on the answer and not on the request, so the materials stay in view
    // until the smelting is confirmed.
    whileShown({Event_Smelt_HeroFrag_Ack}, [this] { blaze(1, [this] { setMaterials({}); }); });
  }

  void refresh() {
    introduce(ENewTagType::SmeltHeroFrag, RuleType_HeroDecompose);
    setMaterials({});
  }

 private:
  // The popups outlive this window: they find the one that there is then.
  static void fill(const std::vector<Award>& fragments) { findOrMakeWnd<qnDecompose_hero>().setMaterials(fragments); }

  // Places count from 0 here and from 1 in the layout: place 0 is "slot1".
  Node& slot(size_t place) { return at(fillText("slot%d", place + 1)); }

  // Leaves out the gaps that emptied slots make: A, nothing, B becomes A, B. The popup and the
  // request get this packed form.
  std::vector<Award> materials() const {
    std::vector<Award> filled = decomposeList_;
    std::erase_if(filled, [](const Award& fragments) { return fragments.count == 0; });
    return filled;
  }

  void setMaterials(std::vector<Award> fragments) {
    decomposeList_ = std::move(fragments);
    // Pads with empty entries or cuts the surplus, so that there is one entry for each slot. The
    // loops and the tap handlers index the list by place and rely on that length.
    decomposeList_.resize(MAX_MAT_NUM_HERO);
    refreshMaterials();
  }

  void refreshMaterials() {
    double soul = 0;
    for (size_t place = 0; place < MAX_MAT_NUM_HERO; ++place) {
      showMaterial(place);
      soul += soulOf(decomposeList_[place]);
    }
    at<Label>("lbGet").setText(formatMoney(soul));
    at<Button>("btnDecompose").setGray(materials().empty());
  }

  void showMaterial(size_t place) {
    const Award& fragments = decomposeList_[place];
    const bool isFilled = fragments.count > 0;
    slot(place).at("item").visible = isFilled;
    slot(place).at("btnAdd").visible = !isFilled;
    slot(place).at("btnAwake").visible = isFilled && mxHeroFashionTable.isFashionHeroAndShow(fragments.id);
    // An empty slot has no award to draw and nothing to take out, so it gets neither picture nor
    // handler here.
    if (!isFilled) return;
    qnItem item(slot(place));
    item.refreshAward(fragments);
    item.onTap([this, place] {
      // Only this entry is blanked. The others keep their places, and the gap shows its add button
      // again.
      decomposeList_[place] = {};
      refreshMaterials();
    });
  }

  void onAutoAddMat() {
    // The old choice is gone before the popup opens, so answering "no" there leaves the slots
    // empty.
    setMaterials({});
    showDecomposeHeroSetWnd(fill);
  }

  void onDecompose() const {
    // The button's grey is only a look as far as this method knows: the emptiness is checked again
    // before the request goes out.
    attempt({need(!materials().empty(), 10731)}, [this] { GS_Smelt_HeroFrag_Req(materials()); });
  }

  std::vector<Award> decomposeList_;  // by slot; a count of 0 is an empty one
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::HeroSoul}};
};

// The choice is made on a copy, tempList_, which spans all rarities while the list shows one tab.
// The caller hears of it only through btnSure; hiding the window otherwise changes nothing in the
// slots.
class qnDecomposeHeroSel : public Wnd<qnDecomposeHeroSel> {
 public:
  static constexpr WndTraits traits{.layout = "hero_decompose_mat", .keep = ERetainLevel::Lv2, .popIn = true};

  qnDecomposeHeroSel() {
    button("btnSure", [this] {
      hide();
      chosen_(tempList_);
    }).soundTag = SOUNDTAG_INSTALL;
    whileShown({Event_Update_Data}, [this] { fillList(); });
  }

  void refresh(const std::vector<Award>& sofar, OnFragments chosen) {
    tempList_ = sofar;
    chosen_ = std::move(chosen);
    // With no tab chosen yet, current() below 1 becomes 1; a later opening keeps its tab. This
    // comes last because the tab's callback fills the list, which reads tempList_.
    rarities_.select(std::max(rarities_.current(), 1));
  }

 private:
  double getSelHeroCount(int heroTid) const {
    const auto found = findIn(tempList_, heroTid, &Award::id);
    return found ? found->count : 0;
  }

  void fillList() {
    // Stacks of awakening heroes are always listed here, unlike in the automatic choice, where a
    // tick decides.
    list_.fill(fragmentsOf({rarities_.current()}, true), [this](Node& cell, const Award& stack) {
      const double count = getSelHeroCount(stack.id);
      cell.name = "frag" + numText(stack.id);
      qnItem item(cell);
      item.refreshAward(stack);
      // Chosen out of owned, so 2 of 7 for a part of a stack and 0 of 7 for one not chosen.
      item.setItemNumber(outOf(count, stack.count));
      item.onTap([this, stack] { onTouch(stack); });
      showPick(cell, count > 0);
      cell.at<Label>("lbSoul").setText("×" + formatMoney(soulOf({stack.type, stack.id, count})));
    });
    at("spriteEmpty").visible = list_.count() == 0;
  }

  void onTouch(const Award& stack) {
    // A touch on a chosen stack takes it out. This stands before the limit check, so that a full
    // choice of five can still be reduced.
    if (std::erase_if(tempList_, [&](const Award& chosen) { return chosen.id == stack.id; })) return list_.refresh();
    if (!attempt({need(tempList_.size() < MAX_MAT_NUM_HERO, 10730)})) return;
    // The count popup may call this after onTouch has returned, hence a Ref to the window and no
    // captured locals.
    const auto take = [self = Ref<qnDecomposeHeroSel>(this)](const Award& fragments, int count) {
      // A count of 0 adds no entry, so it doesn't use up one of the five places.
      if (count > 0) self->tempList_.push_back({fragments.type, fragments.id, double(count)});
      self->list_.refresh();
    };
    // A single fragment leaves no count to ask for and is taken at once.
    stack.count > 1 ? showDecomposeHeroCountSelWnd(stack, take) : take(stack, 1);
  }

  std::vector<Award> tempList_;
  OnFragments chosen_;
  ListView& list_ = at<ListView>("list");
  TabRow rarities_{at("rarities"), [this](int) {
                     fillList();
                     list_.scrollToStart();
                   }};
};

// Which fragments fill the slots by themselves. The ticks stay for the next time.
class qnDecomposeHeroSetWnd : public Wnd<qnDecomposeHeroSetWnd> {
 public:
  static constexpr WndTraits traits{.layout = "herodecomposeset", .keep = ERetainLevel::Lv2, .popIn = true};

  qnDecomposeHeroSetWnd() {
    button("btnNo", [this] { hide(); });
    button("btnYes", [this] { onSure(); }).soundTag = SOUNDTAG_INSTALL;
  }

  void refresh(OnFragments chosen) { chosen_ = std::move(chosen); }

 private:
  void onSure() {
    hide();
    // The options are found by the rarity's number, so the checkbox names in the layout have to
    // follow ERarityType.
    std::vector<int> rarities;
    for (const int rarity : {ERarityType::R, ERarityType::SR})
      if (at<CheckBox>("option" + numText(rarity)).isOn()) rarities.push_back(rarity);
    std::vector<Award> stacks = fragmentsOf(rarities, at<CheckBox>("option3").isOn());
    // The stacks come smallest first, so the cut keeps the smallest: of 1, 2, 4, 8, 9 and 30 the
    // 30 is left out. The min keeps resize from padding a shorter list with empty entries.
    stacks.resize(std::min(stacks.size(), MAX_MAT_NUM_HERO));
    // The action refers to the local stacks, so it has to run before this method returns.
    attempt({need(!stacks.empty(), 10732)}, [&] { chosen_(stacks); });
  }

  OnFragments chosen_;
};

void showHeroSmeltWnd() { openWnd<qnDecompose_hero>(); }
void showDecomposeHeroSelWnd(const std::vector<Award>& sofar, OnFragments chosen) {
  openWnd<qnDecomposeHeroSel>(sofar, std::move(chosen));
}
void showDecomposeHeroSetWnd(OnFragments chosen) { openWnd<qnDecomposeHeroSetWnd>(std::move(chosen)); }
