// What each chapter of the idle road gives once, to whoever passes it.
#include <algorithm>

#include "engine/label.h"
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/claim_button.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/idle_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/common/item.h"
#include "gamelogic/idle/screens.h"

namespace {
constexpr size_t kListedChapters = 10;

// Points into the chapter table and owns nothing; only the order and the choice of rows are made
// anew for each list.
struct ChapterAward {
  Claim claim;
  const IdleChapterRow* chapter;
};

// What can be taken, then what comes next; the room that is left goes to what was taken last.
std::vector<ChapterAward> listedChapters(const IdleProgress& idle) {
  std::vector<ChapterAward> list;
  for (const IdleChapterRow& chapter : mxIdleChapterTable.records) {
    const int state = idle.getFirstAwardState(chapter.id);
    list.push_back({claimOf(state == ECommonState::YES, state == ECommonState::END), &chapter});
  }
  // Sorts by the order of the Claim values alone. Being stable, it keeps the table's order within
  // each group, and the search below relies on that to find the oldest taken chapter first.
  std::ranges::stable_sort(list, {}, &ChapterAward::claim);
  while (list.size() > kListedChapters) {
    // Of 14 chapters with 9 taken, the first four taken ones go and ten rows remain. When no taken
    // one is left, the last row goes, so the chapters furthest ahead are dropped and those next in
    // line stay.
    const auto oldest = std::ranges::find(list, Claim::Taken, &ChapterAward::claim);
    list.erase(oldest != list.end() ? oldest : list.end() - 1);
  }
  return list;
}
}  // namespace

// Keeps no state of its own: each update builds the list anew from the progress, so a claimed
// award moves to its new place with the next event.
class qnFirstAwardWnd : public Wnd<qnFirstAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "first_award", .keep = ERetainLevel::Lv2, .popIn = true};

  qnFirstAwardWnd() {
    whileShown({Event_Update_Idle, Event_Update_Data}, [this] { refresh(); });
  }

  void refresh() {
    const IdleProgress idle = g_Self->kIdleHandler->progress();
    at<Label>("lbPassed").setText(text(10163, mxIdleLevelTable.getPassChapterId(idle.info.LevelId)));
    at<ListView>("list").fill(listedChapters(idle), [](Node& cell, const ChapterAward& entry) {
      // The claim button calls back after the list has been filled, when the entries are gone, so
      // it keeps a copy of the id.
      const int id = entry.chapter->id;
      cell.at<Label>("lbChapter").setText(text(10155, id));
      showAwards(cell.at("awards"), entry.chapter->awardList);
      showClaim(cell.at("claim"), entry.claim, {.take = [id] { GS_Idle_PassChapterAward_Req(id); }});
    });
  }
};

void showFirstAwardWnd() { openWnd<qnFirstAwardWnd>(); }
