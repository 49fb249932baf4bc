// A stage with a general or a boss: who waits there, what it drops, and the sweeps that three stars have earned.
#include "gamebase/base_wnd.h"
#include "gamebase/known_row.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/parts.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"

class qnLevelWnd : public Wnd<qnLevelWnd> {
 public:
  static constexpr WndTraits traits{.layout = "level", .popIn = true};

  qnLevelWnd() {
    button("btnFight", [this] { previewStage(levelId_); });
    button("btnSweep", [this] { sweepStage(levelId_, 1); });
    button("btnBatchSweep", [this] { sweepStage(levelId_, 10); });
    // The window stays open after a tap on btnFight and closes only once the preview has been
    // answered.
    registerEvent(Event_GS_Force_FightPreview_Ack, [this] { hide(); });
    registerEvent(Event_Update_Data, [this] { showCost(); });
  }

  void refresh(int levelId) {
    const ForceLevelRow* const level = mxForceLevelTable.getRecord(levelId);
    if (!level) return hide();
    levelId_ = levelId;
    at<Label>("lbTitle").setText(stageNumber(levelId) + " " + stageName(*level));
    at("stars").visible = level->symbol != 0;
    showStars(at("stars"), g_Self->kForceHandler->getStarsByLevelId(levelId));
    // Only the last team of the stage is shown; a stage without teams passes 0.
    showEnemies(level->npcList.empty() ? 0 : level->npcList.back());
    showDrops(at("drops"), level->awardList);
    showCost();
    // The sweep buttons appear only after three stars.
    at("sweeps").visible = g_Self->kForceHandler->getForceCanFightSweep(levelId).threeStars;
  }

 private:
  // From the right to the left.
  void showEnemies(int team) {
    // Places are filled from enemy5 downwards, so three heroes take 5, 4 and 3, and the loop at
    // the end hides 2 and 1. A hero missing from the table is skipped without using up a place. A
    // team may have five known heroes at most, as there is no check here.
    int icon = 5;
    for (const auto [heroTid, slot] : mxForceNpcTable.getLevelHeroList(team)) {
      const HeroRow* const hero = mxHeroTable.getRecord(heroTid);
      if (!hero) continue;
      Node& enemy = at("enemy" + numText(icon--));
      enemy.visible = true;
      enemy.at("boss").visible = slot == mxForceNpcTable.getBossIndex(team);
      qnItem face(enemy.at("face"));
      face.refreshNpc(heroTid, hero->rarity, knownRow(mxForceNpcTable.getRecord(team)).bossLvl);
      face.setNeedTip(false);
    }
    for (; icon > 0; --icon) at("enemy" + numText(icon)).visible = false;
  }
  // The price is for a single run. It is shown again on every update of the data while the rest of
  // the window stays as it was.
  void showCost() { showPrice(at("price"), staminaFor(1)); }

  int levelId_ = 0;
};

void showLevelWnd(int levelId) { openWnd<qnLevelWnd>(levelId); }
