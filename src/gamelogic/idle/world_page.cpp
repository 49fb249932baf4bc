// The World tab: the ways into the modes that are fought against the game, above the player's team on its endless
// march.

#include "gamebase/base_wnd.h"
#include "gamebase/layout.h"
#include "gamecore/contests/bgz_handler.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/force_elite_handler.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/mirage_handler.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/modes/trial_boss_handler.h"
#include "gamecore/modes/trial_handler.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/idle/idle_view.h"
#include "gamelogic/main/main_page.h"

namespace {
// Turns a handler of the player into a plain function that fits the table below. g_Self is read
// when it is called, not when the table is built.
template <auto handler>
bool waitsIn() {
  return ((*g_Self).*handler)->hasRedPoint();
}
template <int... tags>
bool isAnyTagNew() {
  return (g_Self->kNewTagHandler->isNewTag(static_cast<ENewTagType>(tags)) || ...);
}
bool isMirageNew() { return g_Self->kNewTagHandler->hasMirageNewTag(); }

// One way into a mode. The button names a node of the layout, the link is what a tap executes, and
// func is the id for both the unlock table and the lock test.
struct WorldEntry {
  const char *button, *link;
  int func;
  bool (*isNew)();
  bool (*hasRedPoint)();
  // 0 stands for none. It can differ from func: "btnTrial" opens by TrialRoundKill but is doubled
  // as Trial.
  int doubledAs = 0;  // the function by which live events double its drops
};
using Tag = ENewTagType;
// Each button needs the children "lock", "site", "double", "new" and "point" in the layout, since
// refresh() and showBadge() reach for them by name.
constexpr WorldEntry kWorldEntries[] = {
    {"btnBgz", "bgz", EFuncType::Bgz, isAnyTagNew<Tag::Bgz>, waitsIn<&mxSelfRole::kBgzHandler>},
    {"btnTrial", "trial", EFuncType::TrialRoundKill, isAnyTagNew<Tag::Trial, Tag::Trial2, Tag::Trial3, Tag::Trial4>,
     waitsIn<&mxSelfRole::kTrialHandler>, EFuncType::Trial},
    {"btnTrialBoss", "trialboss", EFuncType::TrialBoss, isAnyTagNew<Tag::TrialBoss>,
     waitsIn<&mxSelfRole::kTrialBossHandler>},
    {"btnMirage", "mirage", EFuncType::Mirage, isMirageNew, waitsIn<&mxSelfRole::kMirageHandler>},
    {"btnElite", "forceelite", EFuncType::ForceElite, isAnyTagNew<Tag::Elite>, waitsIn<&mxSelfRole::kForceEliteHandler>,
     EFuncType::ForceElite},
    {"btnPata", "pata", EFuncType::Pata, isAnyTagNew<Tag::Pata>, waitsIn<&mxSelfRole::kPataHandler>},
    {"btnWorldBoss", "worldboss", EFuncType::WorldBoss, isAnyTagNew<Tag::WorldBoss>,
     waitsIn<&mxSelfRole::kWorldHandler>},
};
// It stands apart from the table because the chest gets a tap and badges, but no lock, and is not
// a candidate for the next mode.
constexpr WorldEntry kChestEntry{"btnAwards", "idle", EFuncType::Idle, isAnyTagNew<Tag::Idle>,
                                 waitsIn<&mxSelfRole::kIdleHandler>};

// Of the locked modes only this one is seen. Those that this release doesn't have are never it.
const FunctionRow* nextModeToOpen() {
  const FunctionRow* next = nullptr;
  for (const WorldEntry& entry : kWorldEntries) {
    const FunctionRow* const mode = mxFunctionUnlockTable.getRecord(entry.func);
    // The lowest unlockVal wins, so of modes at 30 and 20 the one at 20 is shown. On a tie the
    // earlier entry stays, and a mode without a row is passed over.
    if (mode && mxFunHelper.isLockNoTip(entry.func) && (!next || mode->unlockVal < next->unlockVal)) next = mode;
  }
  return next;
}

// Locks and doubled drops are set in refresh(), badges also once a second from onFrameUpdate().
// The battle behind the islands is driven by the same two calls through view_.
class qnWorldWnd : public MainPage {
 public:
  qnWorldWnd() {
    for (const WorldEntry& entry : kWorldEntries) bind(entry);
    bind(kChestEntry);
    for (const char* part : {"land", "air", "drapes"}) land_.emplace_back(&at(part));
  }

  void refresh(int) override {
    const FunctionRow* const next = nextModeToOpen();
    for (const WorldEntry& entry : kWorldEntries) {
      Node& island = at(entry.button);
      const bool locked = mxFunHelper.isLockNoTip(entry.func);
      // next is null when no listed mode is locked with a row, so it is tested before its id is
      // read.
      island.visible = !locked || (next && next->id == entry.func);
      island.at("lock").visible = island.at("site").gray = locked;
      island.at("double").visible = entry.doubledAs && g_Self->kOperateHandler->isOperateDoubleDrop(entry.doubledAs);
    }
    view_.refresh();
    refreshBadges();
  }

  void onFrameUpdate(float dt) override {
    view_.update(dt);
    // Red points can change while the page stays open, without a refresh(). Looking each second
    // and not each frame spares asking every handler; refreshBadges() sets the clock back, so a
    // refresh() also delays the next look.
    if ((sinceBadges_ += dt) >= 1) refreshBadges();
  }

 private:
  void bind(const WorldEntry& entry) {
    // The link is a pointer to a literal in the table, which lives as long as the program, so the
    // handler may keep it.
    at<Button>(entry.button).onTap([link = entry.link] { execLink(link); });
  }

  void refreshBadges() {
    sinceBadges_ = 0;
    for (const WorldEntry& entry : kWorldEntries) showBadge(entry);
    showBadge(kChestEntry);
    // The chest goes along with the badges, so that it changes its stage while the page is open.
    view_.refreshChest();
  }

  void showBadge(const WorldEntry& entry) {
    Node& node = at(entry.button);
    node.at("new").visible = entry.isNew();
    // "new" takes precedence, so the two marks are not shown together.
    node.at("point").visible = !entry.isNew() && entry.hasRedPoint();
  }

  // The view stores its scene in g_GuajiSystem and takes it out again when the page is destroyed.
  IdleView view_{addLandscape("world"), g_GuajiSystem, [] { return g_MainScene->isOnlyMainVisible(); }};
  float sinceBadges_ = 0;
};
}  // namespace

Ref<MainPage> createWorldWnd() { return make<qnWorldWnd>(); }
