// The two heroes whom the player hopes to draw.
#include <algorithm>

#include "engine/list_view.h"
#include "engine/lists.h"
#include "gamebase/base_wnd.h"
#include "gamebase/tab_row.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/bar_handler.h"
#include "gamecore/trade/bar_tables.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/tavern/msg_bar.h"
#include "gamelogic/tavern/parts.h"
#include "gamelogic/tavern/screens.h"

namespace {
// Null when the player does not have the hero; callers rely on that to tell the two cases apart.
const HeroBaseInfo* heldHero(int heroTid) {
  const HeroInfo* const hero = ownHero(heroTid);
  return hero ? &hero->HeroBaseInfo : nullptr;
}

// Of one country, or with 0 of all: those whom the player has come first, the most stars first.
std::vector<BarHopeHeroRow> getHeroList(int country) {
  std::vector<BarHopeHeroRow> rows;
  // A row whose hero is missing from the hero table is left out, whatever the country.
  for (const BarHopeHeroRow& row : mxBarHopeHeroTable.records)
    if (const HeroRow* const hero = mxHeroTable.getRecord(row.id); hero && (country == 0 || hero->country == country))
      rows.push_back(row);
  std::ranges::sort(rows, {}, [](const BarHopeHeroRow& row) {
    const HeroBaseInfo* const held = heldHero(row.id);
    // Sorted upwards, and false comes before true, so held heroes lead. The stars are negated to
    // put the most first: 5 stars give -5, ahead of -3. Equal stars go by the lower star required,
    // then by id; heroes not held go by id alone.
    return std::tuple(!held, held ? -held->Star : 0, held ? row.star : 0, row.id);
  });
  return rows;
}

// The result has kHopeSlots entries with 0 for an empty wish, so it can be compared directly with
// the window's own list.
std::vector<int> wishesMade() {
  std::vector<int> heroes;
  for (int slot = 1; slot <= kHopeSlots; ++slot) {
    const HopeHero* const hope = g_Self->kBarHandler->getBarHopeHero(slot);
    heroes.push_back(hope ? hope->TemplateId : 0);
  }
  return heroes;
}
}  // namespace

// Edits a copy of the wishes, hopeIds_, and sends it only on confirming. Each change goes through
// put, which redraws the slots and the list; the stored wishes change with the server's answer,
// which also closes the window.
class qnBarHopeHeroWnd : public Wnd<qnBarHopeHeroWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bar_hopehero", .keep = ERetainLevel::Lv2, .popIn = true};

  qnBarHopeHeroWnd() {
    // The answer to GS_Bar_Data_Req posts this event too, so fresh tavern data closes the window
    // as well.
    registerEvent(Event_SetHopeHero_Ack, [this] { hide(); });
  }

  void refresh() {
    // Drops any choice left from an earlier opening. It comes before the tab is selected, since
    // fillList marks the chosen heroes by this list.
    hopeIds_ = wishesMade();
    countries_.select(1);
    refreshDetail();
    onSecond();
  }
  void onSecond() override {
    const std::string left = countDownWishes();
    at<Label>("lbReset").setText(left.empty() ? "" : text(11251) + left);
  }

 private:
  bool isChosen(int heroTid) const { return contains(hopeIds_, heroTid); }

  void fillList(int country) {
    list_.fill(getHeroList(country), [this](Node& cell, const BarHopeHeroRow& row) {
      const HeroBaseInfo* const held = heldHero(row.id);
      HeroFace face = tavernFace(row.id, held);
      // Dimmed heroes cannot be wished for yet, but can still be tapped: choose then tells the
      // player what is wanting.
      face.dimmed = !held || held->Star < row.star;
      face.selected = isChosen(row.id);
      showFace(cell, face).onTap([this, row] { choose(row); });
    });
    list_.scrollToCell(0);
  }

  void refreshDetail() {
    for (int slot = 1; slot <= kHopeSlots; ++slot) {
      Node& place = at("place" + numText(slot));
      // Whether a wish is obtained comes from the stored wishes, while the hero shown comes from
      // the edited copy.
      const HopeHero* const made = g_Self->kBarHandler->getBarHopeHero(slot);
      const bool isObtained = made && made->isObtained();
      const int hero = hopeIds_[size_t(slot) - 1];
      showWish(place, hero, isObtained);
      auto& remove = place.at<Button>("btnDec");
      remove.visible = hero != 0;
      remove.gray = isObtained;
      remove.onTap([=, this] { attempt({need(!isObtained, 11506)}, [&] { put(size_t(slot) - 1, 0); }); });
    }
    // Confirming is possible only while the copy differs from the stored wishes; undoing a change
    // by hand disables the button again.
    btnConfirm_.setEnabled(hopeIds_ != wishesMade());
  }

  // The row is taken by value, so it stays valid while put refreshes the list whose cell called
  // this.
  void choose(BarHopeHeroRow row) {
    if (isChosen(row.id)) return;
    const HeroBaseInfo* const held = heldHero(row.id);
    // The index of the first empty slot, or the size when there is none: {12, 0} gives 1, and {12,
    // 7} gives 2, which fails the first condition.
    const auto empty = size_t(std::ranges::find(hopeIds_, 0) - hopeIds_.begin());
    attempt({need(empty < hopeIds_.size(), 11503), need(held != nullptr, 11504),
             need(held && held->Star >= row.star, text(11502, row.star))},
            [&] { put(empty, row.id); });
  }

  void put(size_t index, int heroTid) {
    hopeIds_[index] = heroTid;
    refreshDetail();
    list_.refresh();
  }

  std::vector<int> hopeIds_;  // 0 for an empty slot
  ListView& list_ = at<ListView>("list");
  // Tabs count from 1, so the first passes 0, which getHeroList takes as all countries.
  TabRow countries_{at("countries"), [this](int tab) { fillList(tab - 1); }};
  Button& btnConfirm_ = button("btnConfirm", [this] { GS_Bar_SetHopeHero_Req(hopeIds_); });
};

void showBarHopeHeroWnd() { openWnd<qnBarHopeHeroWnd>(); }
