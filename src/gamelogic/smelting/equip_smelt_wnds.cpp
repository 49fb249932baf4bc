// Equipment that nobody wears, and its fragments, become equipment soul.
#include "engine/lists.h"
#include "gamebase/audio_system.h"
#include "gamebase/award.h"
#include "gamebase/color.h"
#include "gamebase/language.h"
#include "gamebase/tab_row.h"
#include "gamecore/equip/equip_frag_handler.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/bag/bag_cell.h"
#include "gamelogic/bag/screens.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/award_grid.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/pick_cell.h"
#include "gamelogic/smelting/furnace.h"
#include "gamelogic/smelting/msg_smelt.h"
#include "gamelogic/smelting/screens.h"
#include "gamelogic/tips/screens.h"

namespace {
// Null once the piece is gone, so an id kept from earlier has to be looked up again before use.
const EquipInfo* pieceInBag(const std::string& equipId) { return g_Self->kEquipHandler->find(equipId); }

// Without what has been sold, worn or used up meanwhile.
SmeltChoice stillOwned(SmeltChoice choice) {
  // Both kinds are kept or dropped entry by entry. A stack of fragments goes as a whole; its count
  // is not lowered to what is left.
  std::erase_if(choice.equipIds, [](const std::string& id) { return !pieceInBag(id); });
  std::erase_if(choice.fragments, [](const Award& stack) { return !g_Self->kDataChange->owns({stack}); });
  return choice;
}
}  // namespace

// choice_ holds everything ticked, across the shelves, since a change of shelf refills the list
// and leaves the choice alone. A tap or the quick selection changes it, onSmelt() hands a copy to
// the preview, and the preview sends the requests. The server's answer then starts the fire and
// empties the choice.
class qnDecompose_equip : public Wnd<qnDecompose_equip, FurnaceWnd> {
 public:
  static constexpr WndTraits traits{.layout = "equip_decompose", .keep = ERetainLevel::Lv2, .full = true};

  qnDecompose_equip() {
    constexpr int titles[] = {10489, 11686, 11687, 11688, 11689};
    // Tabs count from 1 and the titles from 0, and there must be a title for each tab: five at
    // most.
    for (int tab = 1; tab <= shelves_.count(); ++tab) shelves_.tab(tab).setTitle(text(titles[tab - 1]));
    button("btnFast", [this] {
      // The callback looks the window up again instead of holding this one. What it brings
      // replaces the earlier ticks rather than adding to them.
      showDecomposeEquipSetWnd(shelves_.current() == kFragmentShelf,
                               [](const SmeltChoice& choice) { findOrMakeWnd<qnDecompose_equip>().choose(choice); });
    });
    button("btnSmelt", [this] { onSmelt(); });
    // Keeps the rule that each chosen piece is still in the bag, on which onSmelt() relies when it
    // looks the pieces up without a test for null.
    whileShown({Event_Update_Data}, [this] { choose(stillOwned(choice_)); });
    whileShown({Event_Smelt_EquipFrag_Ack}, [this] { blaze(2, [this] { choose({}); }); });
  }

  void refresh() {
    introduce(ENewTagType::SmeltEquipMelt, RuleType_EquipSmelt);
    // Cleared before the shelf is selected, because that refills the list from the choice. The
    // shelf of the last visit is kept; 1 is for the time when none was chosen yet.
    choice_ = {};
    shelves_.select(std::max(shelves_.current(), 1));
  }

 private:
  static constexpr double kHoldSeconds = 1.5;

  void choose(SmeltChoice choice) {
    choice_ = std::move(choice);
    fillList();
  }

  void fillList() {
    std::vector<BagEntry> entries;
    // An entry without a piece is a stack of fragments. A piece also carries its own id, as two of
    // the same template are ticked separately; for fragments the template is enough.
    for (const EquipEntry& entry : g_Self->kEquipHandler->getUnHeroEquipList(shelves_.current()))
      entries.push_back(entry.equip ? BagEntry{EResourceType::Equip, entry.templateId(), entry.equip->EquipId}
                                    : BagEntry{EResourceType::EquipFrag, entry.templateId()});
    // Lowest quality first. Being stable, the sort leaves entries of equal quality in the
    // handler's order.
    std::ranges::stable_sort(entries, {}, [](const BagEntry& entry) { return mxEquipTable.getEquipQuality(entry.id); });
    list_.fill(std::move(entries), [this](Node& cell, const BagEntry& entry) { showEntry(cell, entry); });
    showChoice();
    at("spriteEmpty").visible = list_.count() == 0;
    at<Label>("lbCount").setText(numText(list_.count()));
  }

  // The cells take their ticks and counts from choice_, so every change of it has to be followed
  // by this call. choose() reaches it through fillList().
  void showChoice() {
    list_.refresh();
    at<Button>("btnSmelt").setGray(choice_.empty());
  }

  double containsEquipFragId(int equipTid) const {
    const auto found = findIn(choice_.fragments, equipTid, &Award::id);
    return found ? found->count : 0;
  }
  bool containsEquipId(const std::string& equipId) const { return contains(choice_.equipIds, equipId); }

  void showEntry(Node& cell, const BagEntry& entry) {
    cell.name = "thing" + numText(entry.id);
    qnItem item = showBagItem(cell, entry);
    // Both actions hold a copy of the entry, as the one passed in belongs to the list. A tap
    // toggles it, a press of 1.5 seconds opens the tips.
    onPickOrHold(
        cell, kHoldSeconds, [this, entry] { toggle(entry); }, [entry] { showEquipFragTipsWnd(entry.id); });
    if (entry.type == EResourceType::Equip) return showPick(cell, containsEquipId(entry.key));
    // Here it is not how many make a piece that counts, but how many go.
    const double count = containsEquipFragId(entry.id);
    const int owned = g_Self->kEquipFragHandler->count(entry.id);
    cell.at("pieces").visible = cell.at("point").visible = false;
    item.setItemNumber(numText(owned));
    showPick(cell, count > 0, (isLanguageZh() ? text(10150) : "") + fillText("%d/%d", count, owned));
  }

  void toggle(const BagEntry& entry) {
    if (entry.type == EResourceType::Equip) {
      // Nothing erased means that it was not ticked, so it is added now. Fragments work the same
      // way, except that adding them may first ask for a number.
      if (std::erase(choice_.equipIds, entry.key) == 0) choice_.equipIds.push_back(entry.key);
    } else if (!std::erase_if(choice_.fragments, [&](const Award& stack) { return stack.id == entry.id; })) {
      askHowMany({entry.type, entry.id, double(g_Self->kEquipFragHandler->count(entry.id))});
    }
    showChoice();
  }

  void askHowMany(const Award& owned) {
    // The answer may come long after toggle() has redrawn the cells, so this holds the window
    // through a Ref and redraws once more itself. A count of 0 leaves the choice as it was.
    const auto take = [self = Ref<qnDecompose_equip>(this)](int count, const Award& stack) {
      if (count > 0) self->choice_.fragments.push_back({stack.type, stack.id, double(count)});
      self->showChoice();
    };
    // With a single fragment there is nothing to ask, and it is taken at once.
    owned.count > 1 ? showBagItemCountSelWnd(owned, take) : take(1, owned);
  }

  void onSmelt() const {
    if (!attempt({need(!choice_.empty(), 10696)})) return;
    // Holds a copy, so what is previewed is what was ticked at the tap, even if the question below
    // is answered later.
    const auto preview = [choice = choice_] { showDecomposeEquipGetWnd(choice); };
    // One such piece among the chosen is enough to ask first. Fragments are not looked at.
    const bool isPrecious = std::ranges::any_of(
        choice_.equipIds, [](const std::string& id) { return mxEquipHandler::isEquipGemShapeSame(*pieceInBag(id)); });
    if (!isPrecious) return preview();
    showMessageBoxWnd(text(11800), preview);
  }

  SmeltChoice choice_;
  ListView& list_ = at<ListView>("list");
  // Stands after list_, which its callback uses. A new shelf starts at the top, while choose()
  // refills the same shelf without scrolling.
  TabRow shelves_{at("shelves"), [this](int) {
                    fillList();
                    list_.scrollToStart();
                  }};
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::EquipSoul}};
};

// All of some qualities at once. The ticks stay for the next time.
class qnDecomposeEquipSetWnd : public Wnd<qnDecomposeEquipSetWnd> {
 public:
  static constexpr WndTraits traits{.layout = "talisman_notify", .keep = ERetainLevel::Lv2, .popIn = true};

  qnDecomposeEquipSetWnd() {
    // Done here and not in refresh(), so it is just the state of the first opening.
    option(EQuality::Green).set(true);
    button("btnNo", [this] { hide(); }).soundTag = SOUNDTAG_CANCEL;
    button("btnYes", [this] { onSure(); }).soundTag = SOUNDTAG_INSTALL;
  }

  void refresh(bool ofFragments, std::function<void(const SmeltChoice&)> chosen) {
    ofFragments_ = ofFragments;
    chosen_ = std::move(chosen);
  }

 private:
  // The names count one below the quality: quality 3 is found at "option2".
  CheckBox& option(int quality) { return at<CheckBox>("option" + numText(quality - 1)); }

  static SmeltChoice allOf(const std::vector<int>& qualities, bool fragments) {
    const mxEquipHandler& equips = *g_Self->kEquipHandler;
    SmeltChoice choice;
    // One loop serves both kinds. A piece goes by its own id, fragments by their id and the number
    // that the handler selected.
    for (const EquipEntry& entry :
         fragments ? equips.getFastSmeltEquipFrag(qualities) : equips.getFastSmeltEquip(qualities))
      if (entry.equip)
        choice.equipIds.push_back(entry.equip->EquipId);
      else
        choice.fragments.push_back({EResourceType::EquipFrag, entry.frag->Id, double(entry.selNum)});
    return choice;
  }

  void onSure() {
    hide();
    std::vector<int> qualities;
    for (int quality = EQuality::Green; quality <= EQuality::Golden; ++quality)
      if (option(quality).isOn()) qualities.push_back(quality);
    // Copies all it needs, as the window is already hidden and could be opened for something else
    // before the question is answered. The bag is searched only when this runs, so what is chosen
    // fits the bag of that moment.
    const auto take = [qualities, fragments = ofFragments_, chosen = chosen_] { chosen(allOf(qualities, fragments)); };
    // The qualities were gathered in rising order, so the last is the highest: Green with Purple
    // asks first, Green alone does not. The test for empty must come before back().
    const bool isPrecious = !qualities.empty() && qualities.back() >= EQuality::Purple;
    if (!isPrecious) return take();
    showMessageBoxWnd(text(11666), take);
  }

  bool ofFragments_ = false;
  std::function<void(const SmeltChoice&)> chosen_;
};

// What it will bring: the tables know it of fragments, the server of whole pieces.
class qnDecomposeEquipGetWnd : public Wnd<qnDecomposeEquipGetWnd> {
 public:
  static constexpr WndTraits traits{.layout = "equipdecomposeseget", .keep = ERetainLevel::Lv2, .popIn = true};

  qnDecomposeEquipGetWnd() {
    button("btnNo", [this] { hide(); });
    button("btnYes", [this] { onSure(); }).soundTag = SOUNDTAG_INSTALL;
    // An answer may still arrive for an earlier choice. If the present one has fragments only, it
    // is ignored.
    whileShown({Event_Smelt_EquipMeltCalc_Ack}, [this] {
      if (!choice_.equipIds.empty()) refreshGetItems(SmeltEquipMeltCalcAck);
    });
    whileShown({Event_Update_Equip}, [this] { hide(); });
  }

  void refresh(const SmeltChoice& choice) {
    // Time may have passed since the ticks, so the choice is filtered again. This also makes the
    // lookup of each piece's quality below valid. If nothing remains, the window closes.
    choice_ = stillOwned(choice);
    if (choice_.empty()) return hide();
    int best = EQuality::White;
    for (const Award& stack : choice_.fragments) best = std::max(best, mxEquipTable.getEquipQuality(stack.id));
    for (const std::string& id : choice_.equipIds) best = std::max(best, pieceInBag(id)->Quality);
    at<Label>("lbTip").setText(text(11593, getItemColorDesc(best)));
    // Shows the yield of the fragments at once and clears what earlier pieces brought. The answer
    // to the request then draws both together.
    refreshGetItems({});
    if (!choice_.equipIds.empty()) GS_Smelt_EquipMeltCalc_Req(choice_.equipIds);
  }

 private:
  std::vector<Award> calculateGetItems() const {
    std::vector<Award> yields;
    double soul = 0;
    for (const Award& stack : choice_.fragments) {
      const EquipRow* const piece = mxEquipTable.getRecord(stack.id);
      const EquipQualityRow* const row = piece ? mxEquipQualityTable.getRecord(piece->quality) : nullptr;
      if (!row) continue;
      // For 10 fragments whose row gives 3 soul and 2 items each, this adds 30 soul and an award
      // of 20 items. Types up to Armor bring the fate item, the later ones the suit item.
      // Fragments without a row in the tables are skipped.
      soul += row->smeltEquipSoul * stack.count;
      yields.push_back(piece->type <= EEquipType::Armor
                           ? Award{EResourceType::Item, row->fateItem, row->fateItemNum * stack.count}
                           : Award{EResourceType::Item, row->suitItem, row->suitItemNum * stack.count});
    }
    yields.push_back(coins(EMoneyType::EquipSoul, soul));
    // Removes awards of nothing, such as the soul when only whole pieces were chosen.
    std::erase_if(yields, [](const Award& yield) { return yield.count <= 0; });
    return yields;
  }

  void refreshGetItems(const std::vector<Award>& ofPieces) {
    std::vector<Award> yields = calculateGetItems();
    append(yields, ofPieces);
    showAwardGrid(at<ListView>("list"), mergeAwards(yields));
  }

  void onSure() {
    hide();
    // Both requests go out even if one of the lists is empty. The furnace window waits for the
    // answer to the second.
    GS_Smelt_EquipMeltConfirm_Req(choice_.equipIds);
    GS_Smelt_EquipFragMelt_Req(choice_.fragments);
  }

  SmeltChoice choice_;
};

void showEuipSmeltWnd() { openWnd<qnDecompose_equip>(); }
void showDecomposeEquipSetWnd(bool ofFragments, std::function<void(const SmeltChoice&)> chosen) {
  openWnd<qnDecomposeEquipSetWnd>(ofFragments, std::move(chosen));
}
void showDecomposeEquipGetWnd(const SmeltChoice& choice) { openWnd<qnDecomposeEquipGetWnd>(choice); }
