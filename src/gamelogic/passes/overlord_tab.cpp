// The overlord pass on the task page: first the choice of its hero, then its levels and their awards.
#include "engine/button.h"
#include "engine/list_view.h"
#include "engine/progress_bar.h"
#include "gamebase/time_text.h"
#include "gamecore/feature/overlord_handler.h"
#include "gamecore/feature/overlord_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/pass_row.h"
#include "gamelogic/messages/msg_task.h"
#include "gamelogic/passes/screens.h"
#include "gamelogic/passes/theme_chooser.h"
#include "gamelogic/tasks/task_tab.h"

namespace {
class qnTaskWnd_Overlord : public TaskTab {
 public:
  explicit qnTaskWnd_Overlord(Node& layer) : layer_(layer) {
    pass_.at<Button>("btnClaimAll").onTap([this] {
      attempt({need(overlord().hasOverlordLevelGift(), 10265)}, [this] { claim(levelInfo().Level); });
    });
    pass_.at<Button>("btnActive").setTitle(text(11339));
    pass_.at<Button>("btnActive").onTap(showOverlordActiveWnd);
    pass_.at<Button>("btnScore").onTap(showOverlordScoreWnd);
    pass_.at<Button>("btnRank").onTap(onRank);
    pass_.at<Button>("btnBuyLevel").onTap([] {
      GS_Overlord_RankList_Req();
      showOverlordLevelUpWnd();
    });
  }

  void refresh() override {
    const int theme = overlord().getThemeHeroId();
    layer_.at("chooser").visible = theme == 0;
    pass_.visible = theme != 0;
    onFrame();
    if (theme == 0) return chooser_.refresh();
    if (!hero_.show(theme)) return;
    if (std::exchange(isGetReq_, false)) hero_.cheer();
    refreshProgress();
    refreshButtons();
    refreshLevels(theme);
  }

  void onFrame() override { lbTime_.setText(getPassTime1(overlord().getOverlordLeftTime())); }

 private:
  static constexpr float kNearlyFull = 99.99f, kBarStep = 0.2f;

  static const mxOverlordHandler& overlord() { return *g_Self->kOverlordHandler; }
  static const OverlordLevelInfo& levelInfo() { return *g_GameData->OverlordInfo->LevelInfo; }

  static void onRank() {
    constexpr double freshFor = 10;
    if (g_Self->kTimeHandler->getServerTime() - overlord().lastRefreshTime > freshFor)
      return GS_Overlord_RankList_Req(true);
    showOverlordRankWnd();
  }

  void claim(int level) {
    isGetReq_ = true;
    GS_Overlord_LevelAward_Req(level);
  }

  // The pale bar runs ahead, to the end first when a level was gained; the golden one and the figures follow it.
  void refreshProgress() {
    const int level = levelInfo().Level, exp = levelInfo().Exp, levelExp = std::max(1, kOverlordBaseTable->levelExp);
    const float percent = std::min(100.f * float(exp) / float(levelExp), kNearlyFull);
    const auto lead = [this](float to) { return call([this, to] { barLead_.setPercentage(to, kBarStep); }); };
    const auto arrive = [=, this] {
      barExp_.setPercentage(percent);
      pass_.at<Label>("lbExp").setText(numText(exp) + "/" + numText(levelExp));
      pass_.at<Label>("lbPassLevel").setText(numText(level));
    };
    const std::optional<int> before = std::exchange(lastLevel_, level);
    pass_.stopActions();
    if (!before) {
      barLead_.setPercentage(percent);
      return arrive();
    }
    std::vector<Ref<Action>> steps;
    if (*before < level)
      steps = {lead(kNearlyFull), delay(kBarStep), call([this] { barExp_.setPercentage(kNearlyFull); })};
    steps.insert(steps.end(), {lead(percent), delay(kBarStep), call(arrive)});
    pass_.run(sequence(std::move(steps)));
  }

  void refreshButtons() {
    const bool isBought = overlord().isOverlordActive();
    const int rank = overlord().getSelfRank();
    pass_.at("btnActive").visible = !isBought;
    for (const char* ranked : {"btnRank", "btnScore", "ownRank"}) pass_.at(ranked).visible = isBought;
    pass_.at<Label>("lbOwnRank").setText(text(11718) + (rank > 0 ? numText(rank) : text(10232)));
    pass_.at("btnScore/point").visible = overlord().hasOverlordExchangeGift();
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
    list.scrollCellToStart(std::max(0, std::min(levelInfo().Level, list.count()) - 2));
  }

  Node& layer_;
  Node& pass_ = layer_.at("pass");
  Label& lbTime_ = layer_.at<Label>("lbPassTime");
  ProgressBar &barLead_ = pass_.at<ProgressBar>("barLead"), &barExp_ = pass_.at<ProgressBar>("barPassExp");
  qnOverlordHeroWnd chooser_{layer_.at("chooser")};
  PrizeHero hero_{pass_.at("theme")};
  std::optional<int> lastLevel_;
  bool isGetReq_ = false;  // the hero cheers at the answer
};
}  // namespace

std::unique_ptr<TaskTab> createTaskOverlord(Node& layer) { return std::make_unique<qnTaskWnd_Overlord>(layer); }
