// A popup for one of many records is read with each of them: the longest name is seldom the one that somebody looks at.
#include "drive/proofreader.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/main/screens.h"
#include "in_game.h"

namespace {
struct EveryRecord : InGame {
  // As it stands when its opening has been played.
  static void expectFlawless(const std::string& window, int record) {
    // ASSERT_TRUE leaves only this function, so a window that fails to open costs one record and
    // the others are still read.
    ASSERT_TRUE(isShown(window)) << window << " " << record;
    Node& shown = *g_Windows.findExistWin(window);
    shown.stopActions();
    // Stopping the actions could leave these parts half faded or small, so they are put into their
    // final state by hand. A window that lacks one of them is passed over for it.
    for (const char* late : {"titles", "nodeAward", "banner"})
      if (Node* const part = shown.find(late)) {
        part->stopActions();
        part->visible = true;
        part->opacity = 1;
        part->scale = {1, 1};
      }
    for (const std::string& fault : proofread(shown))
      ADD_FAILURE() << window << " " << record << " " << getLanguageKey() << ": " << fault;
  }

  template <class Open>
  void expectFlawless(const std::string& window, int record, Open open) {
    // Set before open(), since the animation would start with the window.
    g_EnableWndScaleAnim = false;
    open();
    expectFlawless(window, record);
  }

  void readAll() {
    RoleBaseInfo& role = g_GameData.edit().RoleBaseInfo.edit();
    // The loop counts with the player's own level, so each opening finds him at the next one, up
    // to the highest of this version.
    for (role.Level = 1; role.Level <= g_VersionMgr.getMaxRoleLevel(); ++role.Level)
      expectFlawless("qnShowLevelUpWnd", role.Level, checkShowLevelUpWnd);
    for (const VipLevelPackRow& row : mxVipLevelPackTable.records) {
      role.VipLevel = row.lvl;
      expectFlawless("qnShowVipLevelUpWnd", row.lvl, showVipLevelUpWnd);
    }

    role.Level = 1;  // with all still ahead of him
    for (const FunctionRow& row : mxFunctionUnlockTable.records) {
      expectFlawless("qnLockTipWnd", row.id, [&] { showLockTipWnd(EFuncType(row.id)); });
      if (row.showTime != EFunShowTime::NoTip) expectFlawless("qnNewFuncWnd", row.id, [&] { showNewFuncWnd(&row); });
    }

    for (int chapter = 2; chapter <= mxForceTable.getVersionMax(); ++chapter)
      expectFlawless("qnShowNewForceChapterWnd", chapter, [&] { showNewForceChapterWnd(chapter, {}); });
    // Stages can share a boss; the set lets each be shown once. The boss is the last of a stage's
    // npcList, which must not be empty where bossShow is above 0.
    std::set<int> bosses;
    for (const ForceLevelRow& stage : mxForceLevelTable.records)
      if (stage.bossShow > 0) bosses.insert(mxForceNpcTable.getBossTemplateId(stage.npcList.back()));
    for (const int boss : bosses) expectFlawless("qnShowNewBossWnd", boss, [&] { showNewBossWnd(boss); });
  }
};
}  // namespace

TEST_F(EveryRecord, FitsItsPopup) {
  enter();
  fakeState();
  for (const ELanguageType language : {ELanguageType::zh_cn, ELanguageType::en, ELanguageType::fr}) {
    setLanguageConfig(language);
    // Windows kept from the last language would still carry its texts, so they are freed before
    // anything is shown in the new one.
    g_Windows.freeAllExistWin();
    showMain();
    readAll();
  }
}
