// What may drop: on the idle road, or from a trial boss.
#include "engine/label.h"
#include "gamebase/base_wnd.h"
#include "gamebase/color.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/idle_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/award_grid.h"
#include "gamelogic/common/item.h"
#include "gamelogic/idle/screens.h"

// One window serves two callers: refresh() gathers the drops of the player's idle level itself,
// refreshTrialBoss() is handed them. Both set "outlook", so that neither shows what the other left
// in a window that is kept.
class qnIdlePreviewWnd : public Wnd<qnIdlePreviewWnd> {
 public:
  static constexpr WndTraits traits{.layout = "idle_preview", .keep = ERetainLevel::Lv2, .popIn = true};

  void refresh() {
    refreshOutlook(g_Self->kIdleHandler->getCurChapterId());
    std::vector<Award> drops;
    // Without a row for the level the drops stay empty, and the grid is still filled so that
    // former awards go.
    if (const IdleLevelRow* const level = mxIdleLevelTable.getRecord(g_GameData->IdleInfo->LevelId))
      for (const IdleRandomRow* const row : mxIdleRandomTable.getRecords(level->randomId))
        drops.push_back(row->award());
    showAwardGrid(list_, drops,
                  [](Node& cell, const Award& drop) { qnItem(cell).refreshAward(drop, {.count = false}); });
  }

  void refreshTrialBoss(const std::vector<Award>& drops, int randBox) {
    at("outlook").visible = false;
    // The number on the item is taken up by its rate in the box instead of an amount.
    showAwardGrid(list_, drops, [randBox](Node& cell, const Award& drop) {
      showNameless(cell, drop);
      qnItem(cell).setItemNumber(mxRandBoxTable.getRateString(randBox, drop.type, drop.id));
    });
  }

 private:
  // Better things are announced when they are near.
  void refreshOutlook(int chapter) {
    // In chapter 5 a better chapter 7 is announced as 2 away, while chapter 8 is still too far.
    const IdleChapterRow* const better = mxIdleChapterTable.getNextQualityRecord(chapter);
    at("outlook").visible = better && better->id - chapter <= 2;
    // Past this line better is known to be set, since a null one has just hidden the node.
    if (!at("outlook").visible) return;
    at<Label>("lbChapters").setText(text(11721, better->id - chapter));
    at<Label>("lbQuality").setText(text(11720, getItemColorDesc(better->quality)));
    setColorName(at<Label>("lbQuality"), better->quality);
  }

  ListView& list_ = at<ListView>("listAwards");
};

void showIdlePreviewWnd() { openWnd<qnIdlePreviewWnd>(); }
void showTrialBossPreviewWnd(const std::vector<Award>& drops, int randBox) {
  showWnd<qnIdlePreviewWnd>().refreshTrialBoss(drops, randBox);
}
