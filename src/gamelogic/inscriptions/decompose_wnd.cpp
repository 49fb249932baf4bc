// Inscriptions of the bag are broken up for what their level yields.
#include "engine/list_view.h"
#include "engine/lists.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/tab_row.h"
#include "gamecore/equip/mowen_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/bag/bag_cell.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/pick_cell.h"
#include "gamelogic/inscriptions/parts.h"
#include "gamelogic/inscriptions/screens.h"
#include "gamelogic/smelting/msg_smelt.h"

namespace {
using MowenIds = std::vector<std::string>;

// The text that asks whether he really means these; 0 when none is worth a question.
int doubtAbout(const MowenIds& ids) {
  // These two are judged one inscription at a time, so the first in the list that meets either
  // decides the question. The comparison with worn ones follows when none did.
  constexpr int manyExcellent = 3, highLevel = 10;
  std::map<int, int> bestQuality;  // by place
  for (const std::string& id : ids) {
    // Each id must still be owned, as the result is used without a test.
    const MowenInfo& mowen = *ownedMowen(id);
    if (std::ranges::count(mowen.SubAttrList, int(ETrueORFalse::True), &MowenSubAttr::Excellence) >= manyExcellent)
      return 11816;
    if (mowen.Level >= highLevel) return 11817;
    int& best = bestQuality[mowenRowOf(mowen).type];
    best = std::max(best, mowenRowOf(mowen).quality);
  }
  // With qualities 3 and 5 chosen for one place, 5 is kept; a working hero who wears a 4 there
  // brings up the question. A place of which nothing was chosen reads as 0.
  for (const HeroInfo* hero : g_Self->kHeroHandler->getWorkHeros())
    for (const WornMowen& worn : hero->MowenList)
      if (bestQuality[worn.MowenType] > mowenRowOf(worn.Mowen).quality) return 11815;
  return 0;
}

// Gone already, or locked since it was chosen.
bool isKept(const std::string& id) {
  const MowenInfo* const mowen = g_Self->kMowenHandler->find(id);
  return !mowen || isLocked(*mowen);
}

// Filtered at the last moment, because the player may have answered a question long after
// choosing. If nothing is left, no request is sent.
void breakUp(MowenIds ids) {
  std::erase_if(ids, isKept);
  if (!ids.empty()) GS_Bag_MowenDecompose_Req(ids);
}
}  // namespace

// selectList_ is the one record of what is chosen. Every change of it goes through select(), which
// also renews the total and redraws the cells, so the three agree.
class qnMowenDecomposeWnd : public Wnd<qnMowenDecomposeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "mowen_decompose", .keep = ERetainLevel::Lv2, .full = true};

  qnMowenDecomposeWnd() {
    titlePlaces(places_);
    button("btnClear", [this] { select({}); });
    button("btnSelect", [] {
      showMowenFilterWnd(
          [](const MowenTicks& ticks) { findOrMakeWnd<qnMowenDecomposeWnd>().refreshSelectList(ticks); });
    });
    button("btnDecompose", [this] { onDecompose(); });
    whileShown({Event_Update_Data}, [this] {
      // The choice is set aside first because fillList() ends by clearing it. What is gone or
      // locked has to leave before select(), which looks up each id for its yield.
      MowenIds chosen = selectList_;
      std::erase_if(chosen, isKept);
      fillList();
      select(std::move(chosen));
    });
  }

  // The place of the last visit is opened again, or the first one if none was chosen yet.
  void refresh() { places_.select(std::max(places_.current(), 1)); }

 private:
  static constexpr double kHoldSeconds = 1;

  // The least worth first.
  std::vector<const MowenInfo*> listed() const {
    auto mowens = g_Self->kMowenHandler->getUnHeroMowenList({{places_.current()}, {}});
    std::ranges::stable_sort(mowens, {}, [](const MowenInfo* mowen) {
      // Collected is compared first and quality next, so the level matters just between pieces of
      // the same suit and quality. Equal ones keep the handler's order.
      return std::tuple(mowen->Collected, mowenRowOf(*mowen).quality, mowenRowOf(*mowen).suitId, mowen->Level);
    });
    return mowens;
  }

  void fillList() {
    MowenIds ids;
    for (const MowenInfo* mowen : listed()) ids.push_back(mowen->MowenId);
    list_.fill(std::move(ids), [this](Node& cell, const std::string& id) { showCell(cell, id); });
    at("spriteEmpty").visible = list_.count() == 0;
    // This counts all that the player has, not just the chosen place.
    at<Label>("lbCount").setText(outOf(g_GameData->MowenList.size(), kMowenRoom));
    // A choice made at another place would be broken up unseen, so it ends with the list it was
    // made from.
    select({});
  }

  void showCell(Node& cell, const std::string& id) {
    const MowenInfo* const mowen = ownedMowen(id);
    // An inscription can be gone before the list is filled anew; its cell is then left as it was.
    if (!mowen) return;
    cell.name = "thing" + numText(mowen->TemplateId);
    showBagItem(cell, {EResourceType::Mowen, mowen->TemplateId, id});
    cell.at("new").visible = false;
    cell.at<Label>("lbYield").setText(formatMoney(yieldOf(*mowen)));
    // The mark is read from selectList_ at each drawing, so a refresh of the list is enough to
    // show a new choice.
    showPick(cell, contains(selectList_, id));
    onPickOrHold(
        cell, kHoldSeconds, [this, id] { toggle(id); }, [id] { showMowenTipsWnd(ownedMowen(id), 0, true); });
  }

  void select(MowenIds ids) {
    selectList_ = std::move(ids);
    double total = 0;
    // Each id must be owned here, since the result is dereferenced.
    for (const std::string& id : selectList_) total += yieldOf(*ownedMowen(id));
    at<Label>("lbTotal").setText(formatMoney(total));
    list_.refresh();
  }

  void toggle(const std::string& id) {
    // A locked one can't be chosen by hand; refreshSelectList() skips them as well, and breakUp()
    // drops those locked later.
    if (!attempt({need(!isLocked(*ownedMowen(id)), 11813)})) return;
    MowenIds ids = selectList_;
    // Nothing erased means that it was not chosen yet, so it is added: with A and B chosen, a tap
    // on B leaves A, and another brings B back.
    if (std::erase(ids, id) == 0) ids.push_back(id);
    select(std::move(ids));
  }

  void refreshSelectList(const MowenTicks& ticks) {
    MowenIds ids;
    // The filter picks among the current place alone, and its result replaces the former choice
    // instead of adding to it.
    for (const MowenInfo* mowen : listed())
      if (!isLocked(*mowen) && isOfSuits(*mowen, ticks)) ids.push_back(mowen->MowenId);
    select(std::move(ids));
  }

  void onDecompose() const {
    if (!attempt({need(!selectList_.empty(), 10696)})) return;
    const int doubt = doubtAbout(selectList_);
    if (doubt == 0) return breakUp(selectList_);
    // The box keeps its own copy, so a yes applies to the ones that were asked about, even if the
    // choice has changed since.
    showMessageBoxWnd(text(doubt), [ids = selectList_] { breakUp(ids); });
  }

  MowenIds selectList_;
  ListView& list_ = at<ListView>("list");
  // A new place starts at the top, while an update of data calls fillList() without scrolling.
  TabRow places_{at("places"), [this](int) {
                   fillList();
                   list_.scrollToStart();
                 }};
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Mochen}};
};

void showMowenDecomposeWnd() { openWnd<qnMowenDecomposeWnd>(); }
