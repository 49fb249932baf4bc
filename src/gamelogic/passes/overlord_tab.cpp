// The overlord pass on the task page: first the choice of its hero, then its levels and their awards.
#include "engine/button.h"
#include "engine/list_view.h"
#include "gamebase/time_text.h"
#include "gamecore/goals/overlord_handler.h"
#include "gamecore/goals/overlord_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/pass_progress.h"
#include "gamelogic/common/pass_row.h"
#include "gamelogic/passes/screens.h"
#include "gamelogic/passes/theme_chooser.h"
#include "gamelogic/tasks/msg_task.h"
#include "gamelogic/tasks/task_tab.h"

namespace {
// Shows one of two halves: the chooser while the pass has no hero, and the levels once it has one.
// What is shown is read from the handler and the game data at each refresh. The tab itself
// remembers only a claim under way and the level it last scrolled to.
class qnTaskWnd_Overlord : public TaskTab {
 public:
  explicit qnTaskWnd_Overlord(Node& layer) : layer_(layer) {
    pass_.at<Button>("btnClaimAll").onTap([this] {
      // Claiming all sends the level reached, by the same request that a single row sends with its
      // own level.
      attempt({need(overlord().hasOverlordLevelGift(), 10265)}, [this] { claim(levelInfo().Level); });
    });
    pass_.at<Button>("btnActive").setTitle(text(11339));
    pass_.at<Button>("btnActive").onTap(showOverlordActiveWnd);
    pass_.at<Button>("btnScore").onTap(showOverlordScoreWnd);
    pass_.at<Button>("btnRank").onTap(onRank);
    // The forecast in that window reads the ranking, so a new one is asked for. The window does
    // not wait: it redraws when the list arrives.
    pass_.at<Button>("btnBuyLevel").onTap([] {
      GS_Overlord_RankList_Req();
      showOverlordLevelUpWnd();
    });
  }

  void open() override {
    // No level equals -1, so the next refresh that gets as far as the list scrolls to the player's
    // level again.
    levelInView_ = -1;
    refresh();
  }
  void refresh() override {
    const int theme = overlord().getThemeHeroId();
    layer_.at("chooser").visible = theme == 0;
    pass_.visible = theme != 0;
    // Before the returns below, so that the time is right in both halves.
    onFrame();
    if (theme == 0) return chooser_.refresh();
    chooser_.forget();
    // If the hero cannot be shown, the rest stays as it was, and a claim under way keeps its flag
    // for a later refresh.
    if (!hero_.show(theme)) return;
    // Reads the flag and clears it in one step, so one claim gives one cheer, however many updates
    // follow.
    if (std::exchange(isGetReq_, false)) hero_.cheer();
    progress_.show(levelInfo().Level, numText(levelInfo().Level), levelInfo().Exp, kOverlordBaseTable->levelExp);
    refreshButtons();
    refreshLevels(theme);
  }

  void onFrame() override { lbTime_.setText(getPassTime1(overlord().getOverlordLeftTime())); }

 private:
  static const mxOverlordHandler& overlord() { return *g_Self->kOverlordHandler; }
  static const OverlordLevelInfo& levelInfo() { return *g_GameData->OverlordInfo->LevelInfo; }

  // A ranking older than `freshFor` is asked for again, and the window is not opened from here in
  // that case. A fresher one is shown straight away.
  static void onRank() {
    constexpr double freshFor = 10;
    if (isOlderThan(freshFor, overlord().lastRefreshTime)) return GS_Overlord_RankList_Req(true);
    showOverlordRankWnd();
  }

  void claim(int level) {
    isGetReq_ = true;
    GS_Overlord_LevelAward_Req(level);
  }

  void refreshButtons() {
    const bool isBought = overlord().isOverlordActive();
    const int rank = overlord().getSelfRank();
    pass_.at("btnActive").visible = !isBought;
    for (const char* ranked : {"btnRank", "btnScore", "ownRank"}) pass_.at(ranked).visible = isBought;
    // A rank of 0 or less means no place in the ranking, and text 10232 takes the place of the
    // number.
    pass_.at<Label>("lbOwnRank").setText(text(11718) + (rank > 0 ? numText(rank) : text(10232)));
    pass_.at("btnScore/point").visible = overlord().hasOverlordExchangeGift();
    pass_.at<Button>("btnClaimAll").setGray(!overlord().hasOverlordLevelGift());
    pass_.at("btnClaimAll/point").visible = overlord().hasOverlordLevelGift();
  }

  void refreshLevels(int theme) {
    std::vector<PassLevel> levels;
    for (const OverlordLevelRow& row : mxOverlordLevelAwardTable.records)
      levels.push_back({row.level, row.lowAward, row.paidAwards(theme)});
    auto& list = pass_.at<ListView>("listLevels");
    showPassLevels(list, std::move(levels),
                   {.reach = levelInfo().Level,
                    .freeTaken = levelInfo().LowAward,
                    .paidTaken = levelInfo().HighAward,
                    .bought = overlord().isOverlordActive(),
                    .claim = [this](int level) { claim(level); },
                    .offer = showOverlordActiveWnd});
    // Scrolls only if the level differs from the one last scrolled to, so other updates leave the
    // list where the player put it. Among 80 rows, level 7 brings cell 5 to the start, level 1
    // cell 0, and level 90 cell 78.
    if (std::exchange(levelInView_, levelInfo().Level) != levelInfo().Level)
      list.scrollCellToStart(std::max(0, std::min(levelInfo().Level, list.count()) - 2));
  }

  // The order of these members matters: they are initialised from top to bottom, and `pass_` needs
  // `layer_`, while `progress_` and `hero_` need `pass_`.
  Node& layer_;
  Node& pass_ = layer_.at("pass");
  Label& lbTime_ = layer_.at<Label>("lbPassTime");
  PassProgress progress_{pass_};
  qnOverlordHeroWnd chooser_{layer_.at("chooser")};
  PrizeHero hero_{pass_.at("theme")};
  bool isGetReq_ = false;  // the hero cheers at the answer
  int levelInView_ = -1;   // the list has been brought to it: from there it is the player's
};
}  // namespace

std::unique_ptr<TaskTab> createTaskOverlord(Node& layer) { return std::make_unique<qnTaskWnd_Overlord>(layer); }
