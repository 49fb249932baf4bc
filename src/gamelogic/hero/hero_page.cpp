// The heroes' page of the main window: those the player has and those he is collecting, his team, and the handbook.
#include <algorithm>

#include "gamebase/count_text.h"
#include "gamebase/doudong_effect.h"
#include "gamebase/events.h"
#include "gamebase/known_row.h"
#include "gamebase/layout.h"
#include "gamebase/tab_row.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_filter.h"
#include "gamecore/hero/hero_frag_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/icons.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/bag/screens.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/encyclopaedia/screens.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/hero/sections.h"
#include "gamelogic/main/main_page.h"
#include "gamelogic/sources/screens.h"
#include "gamelogic/team/formation_page.h"

namespace {
enum PageTab { kList = 1, kFormation, kHandbook };
constexpr size_t kCardsInLine = 4, kBookHeroesInLine = 6;

int composeNeed(int heroTid) { return mxHeroStarUpgradeTable.getHeroComposeNeed(heroTid).frag; }

// The filter's "other" group asks for those whose fragments suffice for their next step.
bool passes(const HeroFilter& filter, const HeroFace& face, int heroTid, int fragmentsNeeded) {
  return filter.passes(face.country, face.rarity, face.arms, face.type) &&
         (filter.others.empty() || g_Self->kHeroFragHandler->hasEnoughHeroFrag(heroTid, fragmentsNeeded));
}

struct Card {
  int heroTid;
  HeroFace face;
};

std::vector<Card> getHeroList(const HeroFilter& filter) {
  const mxHeroHandler& heroes = *g_Self->kHeroHandler;
  std::vector<Card> cards;
  for (const HeroInfo* hero : heroes.getListedHeros()) {
    const HeroBaseInfo& base = hero->HeroBaseInfo;
    HeroFace face = faceOf(*hero);
    if (!passes(filter, face, hero->key(), mxHeroStarUpgradeTable.getHeroStarNeed(base.Star, base.StarLevel).frag))
      continue;
    // The star is the special case: of the heroes with something to do, those who can rise in
    // stars get it, the rest a plain point.
    if (heroes.getHeroNotify(hero))
      face.mark = heroes.getHeroCanStarUp(&base) ? HeroFace::Mark::Star : HeroFace::Mark::Point;
    cards.push_back({hero->key(), std::move(face)});
  }
  return cards;
}

std::vector<Card> getHeroFragList(const HeroFilter& filter) {
  std::vector<Card> cards;
  for (const ResourceStack& stack : g_Self->kHeroFragHandler->getSortedHeroFragsByType()) {
    const int needed = composeNeed(stack.Id);
    HeroFace face = faceOf(knownRow(mxHeroTable.getRecord(stack.Id)));
    if (!passes(filter, face, stack.Id, needed)) continue;
    // With 30 needed, 20 owned gives a dimmed face that shows both numbers; 30 owned gives a
    // bright one with a point.
    face.fragments = {stack.Count, needed};
    face.dimmed = stack.Count < needed;
    if (!face.dimmed) face.mark = HeroFace::Mark::Point;
    cards.push_back({stack.Id, std::move(face)});
  }
  return cards;
}

void showHeroCard(Node& cell, const Card& card) {
  cell.name = "hero" + numText(card.heroTid);
  showFace(cell, card.face).onTap([heroTid = card.heroTid] {
    // The tap keeps the id and looks the hero up only then, so one who has left since the drawing
    // opens nothing.
    if (const HeroInfo* hero = ownHero(heroTid)) showHeroDetailWnd(*hero);
  });
}

void showFragCard(Node& cell, const Card& card) {
  cell.name = "frag" + numText(card.heroTid);
  // getHeroFragList() sets the fragments of each card it makes, and the dereference relies on
  // that: a card from getHeroList() must not come here. The numbers are copied, so the tap decides
  // by what was drawn.
  showFace(cell, card.face).onTap([heroTid = card.heroTid, fragments = *card.face.fragments] {
    if (fragments.owned < fragments.needed) return showHeroGetWay(heroTid);
    showFragComposeWnd(heroTid, EEquipSlotType::Hero);
  });
}

bool isOwned(const HeroRow* hero) { return ownHero(hero->id) != nullptr; }

void showBookHero(Node& cell, const HeroRow* hero) {
  cell.name = "book" + numText(hero->id);
  cell.at("lock").visible = !isOwned(hero);
  showFace(cell, {.portrait = getHeroIconPath(hero->id), .quality = hero->rarity + 2, .dimmed = !isOwned(hero)})
      .onTap([hero] { showHeroIntroduceWnd(hero->id); });
}

Section bookSection(int rarity) {
  std::vector<const HeroRow*> heroes = mxHeroTable.getNeedShowList();
  // Works on a local copy, so the table's own list stays whole. The erasing comes before the
  // count, so that the share is that of this rarity alone; the stable sort puts the highest index
  // first and keeps the table's order among equals.
  std::erase_if(heroes, [rarity](const HeroRow* hero) { return hero->rarity != rarity; });
  std::ranges::stable_sort(heroes, std::ranges::greater{}, &HeroRow::index);
  const std::string share = outOf(std::ranges::count_if(heroes, isOwned), heroes.size());
  return {share, heroes, showBookHero, getRarityIconPath(rarity)};
}

class qnHeroWnd : public MainPage {
 public:
  qnHeroWnd() {
    btnFilter_.onTap([this] {
      showHeroFilterWnd(filter_, [this](const HeroFilter& filter) {
        // The filter is replaced before redraw() reads it. The list may have become much shorter,
        // so it starts again from the top.
        filter_ = filter;
        redraw();
        list_.scrollToStart();
      });
    });
    compose_.anchor = {0.5f, 0.5f};
    createDoudongEffect(compose_).playAnimation();
  }

  void refresh(int) override {
    // Emptied before the tab is selected, so that the list is drawn without the filter of the last
    // visit.
    filter_ = {};
    tabs_.select(kList);
  }
  void selectTab(int tab) override { tabs_.select(tab); }

 private:
  void onTab(int tab) {
    root_.at("heroPanel").visible = tab != kFormation;
    // The formation draws itself. redraw() still follows for it, to hide the list and the handbook
    // and to renew the point on the list's tab.
    tab == kFormation ? formation_.refresh() : formation_.hide();
    redraw();
  }

  void redraw() {
    const bool isList = tabs_.current() == kList;
    list_.visible = btnFilter_.visible = isList;
    book_.visible = tabs_.current() == kHandbook;
    // Cleared for whichever tab is shown; only fillList() turns it on, when neither heroes nor
    // fragments pass the filter.
    empty_.visible = false;
    if (isList)
      fillList();
    else if (book_.visible)
      fillSections(book_, kBookHeroesInLine,
                   {bookSection(ERarityType::SSR), bookSection(ERarityType::SR), bookSection(ERarityType::R)});
    refreshCanCompose();
  }

  void fillList() {
    const std::vector<Card> heroes = getHeroList(filter_), fragments = getHeroFragList(filter_);
    empty_.visible = heroes.empty() && fragments.empty();
    // The returned line is kept for the tap on compose_, which scrolls the list to it. It changes
    // with the number of heroes above, so it is taken anew at each filling.
    fragmentsLine_ = fillSections(list_, kCardsInLine,
                                  {{text(10438), heroes, showHeroCard}, {text(10439), fragments, showFragCard}});
  }

  void refreshCanCompose() {
    const mxHeroFragHandler& fragments = *g_Self->kHeroFragHandler;
    tabs_.showPoint(kList, g_Self->kHeroHandler->hasRedPoint() || fragments.hasRedPoint());
    // The shortcut belongs to the list: on another tab the row is null and compose_ is hidden,
    // just as when nothing can be composed. This reads list_.visible, so redraw() must have set it
    // before.
    const HeroRow* const ready = list_.visible ? mxHeroTable.getRecord(fragments.hastHeroFragComposeNotify()) : nullptr;
    compose_.visible = ready != nullptr;
    if (!ready) return;
    HeroFace face = faceOf(*ready);
    face.mark = HeroFace::Mark::Star;
    showFace(compose_, face).onTap([this] { list_.scrollCellToStart(fragmentsLine_, 0.3f); });
  }

  // Declared first, because the references, the formation page and the tab row below look into it
  // while they are being built.
  Node& root_ = add(LayoutReaderLoad("hero"));
  ListView &list_ = root_.at<ListView>("listHeroes"), &book_ = root_.at<ListView>("listHandbook");
  Node &compose_ = root_.at("nodeCanCompose"), &empty_ = root_.at("spriteEmpty");
  Button& btnFilter_ = root_.at<Button>("btnFilter");
  qnFormationWnd formation_{root_.at("formationPage"), root_.at("scenery")};
  TabRow tabs_{root_.at("heroTabs"), [this](int tab) { onTab(tab); }};
  HeroFilter filter_;
  int fragmentsLine_ = 0;
  // A page that isn't seen is filled when the player turns to it.
  const EventToken onData_ = g_GameEventMgr.registerEvent(Event_Update_Data, [this] {
    // Tab 0 means that none has been selected yet, so an update that comes before the first
    // refresh() draws nothing.
    if (isShown() && tabs_.current() != 0) redraw();
  });
};
}  // namespace

Ref<MainPage> createHeroWnd() { return make<qnHeroWnd>(); }
