// The rows of stages that drop what is wanted. Those that the player has mastered are swept on the spot.
#include <cmath>

#include "gamebase/bubble.h"
#include "gamebase/layout.h"
#include "gamebase/resource_view.h"
#include "gamebase/slots.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/modes/force_elite_handler.h"
#include "gamecore/modes/force_elite_tables.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/modes/trial_boss_handler.h"
#include "gamecore/modes/trial_boss_tables.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/campaign/parts.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/sources/rows.h"
#include "gamelogic/sources/screens.h"
#include "gamelogic/trials/msg_trial.h"

namespace {
// Limits what trialBossDrops adds to a row. A list of certain drops that is already this long or
// longer is returned whole, not cut.
constexpr size_t kDrops = 5;

long long stamina() { return g_Self->kMoneyHandler->getResourceMoneyByType(EMoneyType::Tili); }

// `mode`: the function whose events double these drops, if any do.
Node& addStageRow(Node& list, std::string name, const std::string& title, const std::vector<Award>& drops, int mode) {
  // The foot of the row is left to the caller: addStageRow only fills the title and the drops,
  // then hands back the node for offerSweeps or showClosed.
  Node& row = list.add(loadLayoutNode("tb_getway_stage"));
  row.name = std::move(name);
  row.at<Label>("lbStage").setText(title);
  // With mode 0 the short circuit keeps isDoubled from being asked at all, so no drop carries the
  // mark.
  fillSlots(row.at("drops"), drops, [mode](Node& slot, const Award& drop) {
    qnItem(slot.at("item")).refreshAward(drop);
    slot.at("double").visible = mode != 0 && isDoubled(drop, mode);
  });
  // All three foot parts start hidden, and each caller shows what fits. A row that goes through
  // neither offerSweeps nor showClosed would have no button to act on.
  row.at("sweeps").visible = row.at("closed").visible = row.at("locked").visible = false;
  return row;
}

struct Batch {
  int runs;
  std::string title;
};
Batch fiveRuns() { return {5, getLayoutTextTable("扫荡五次")}; }

// Fills both sweep buttons from one loop, the single run and the batch. The price is the cost of
// one run times the runs: at cost 10 and five runs the buttons show 10 and 50.
void offerSweeps(Node& row, int cost, const Batch& many, const std::function<void(int runs)>& sweep) {
  row.at("sweeps").visible = true;
  for (const auto& [name, batch] :
       {std::pair{"btnOnce", Batch{1, getLayoutTextTable("扫荡一次")}}, {"btnMany", many}}) {
    auto& button = row.at<Button>(name);
    button.at<Label>("lbRuns").setText(batch.title);
    markPrice(button.at<Label>("lbCost"), coins(EMoneyType::Tili, cost * batch.runs));
    // The closure copies cost, sweep and runs, because the button is tapped long after this call
    // and its loop variables are gone.
    onTapUnguided(button, [cost, sweep, runs = batch.runs] {
      // Stamina is read at the tap, not when the row is built, since earlier sweeps may have spent
      // it. Too little of it leads to the ways of getting stamina, and no request is sent.
      if (stamina() < runs * cost) return showGetWayWnd(EResourceType::Money, EMoneyType::Tili);
      sweep(runs);
    });
  }
}

void showClosed(Node& row, const std::string& note, std::function<void()> go) {
  row.at("closed").visible = true;
  row.at<Label>("lbClosed").setText(note);
  onTapUnguided(row.at<Button>("btnGo"), std::move(go));
}
// Of what is still locked he learns what opens it.
template <int func>
void askToWinFirst() {
  // The bubble comes only when the function itself is open and merely the stage has not been
  // reached. As func is a template argument, an instance can be handed to showClosed without a
  // lambda.
  if (!mxFunHelper.isLockAndTip(func)) g_Bubble.bubbleInfo(text(11252));
}

// As many as bring what is lacking, as far as the stamina goes; without stamina for one, what it would take.
Batch campaignBatch(double lacking) {
  // With nothing lacking there is no goal to count towards, so ten runs are offered whatever the
  // stamina.
  if (lacking <= 0) return {10, text(11454)};
  // Counts on one piece a run, or two while the event doubles drops, and rounds up: 7 lacking
  // under a double drop gives 3.5, so 4 runs.
  const double needed = std::ceil(lacking / (g_Self->kOperateHandler->isOperateDoubleDrop(EFuncType::Force) ? 2 : 1));
  const long long paid = stamina() / FORCE_TILI;
  // If 4 runs are needed and stamina pays for 3, 3 are offered. If it pays for none, all 4 stay on
  // the button and the tap leads to stamina. The 1e6 still bounds the number that is converted to
  // int.
  return {int(std::min(needed, paid > 0 ? double(paid) : 1e6)), text(11455)};
}

// What is certain first. What else the chest may hold follows, or the wanted thing, so that it is always to be seen.
std::vector<Award> trialBossDrops(const TrialBossAwardRow& layer, const WayEntry& way) {
  std::vector<Award> drops = layer.awardList;
  if (drops.size() >= kDrops) return drops;
  // Only type and id are compared, so a certain drop of any count passes for the wanted thing.
  if (std::ranges::none_of(drops,
                           [&](const Award& drop) { return drop.type == way.itemType && drop.id == way.itemId; })) {
    drops.push_back({way.itemType, way.itemId, 1});
    return drops;
  }
  // Reached only when the wanted thing is among the certain drops. The chest then fills the row up
  // to four: two certain drops leave room for two more.
  for (const Award& more : layer.awardshow)
    if (drops.size() < kDrops - 1) drops.push_back(more);
  return drops;
}
}  // namespace

void addCampaignRow(Node& list, int levelId, double lacking) {
  const ForceLevelRow* const level = mxForceLevelTable.getRecord(levelId);
  if (!level) return;
  // The id packs both numbers: 30012 is chapter 3, stage 12.
  const int chapter = levelId / 10'000, stage = levelId % 10'000;
  const mxForceHandler& force = *g_Self->kForceHandler;
  Node& row = addStageRow(list, "campaign", text(10141, chapter, stage, ""), level->awardList, EFuncType::Force);
  const bool passed = levelId <= g_GameData->ForceInfo->LevelId;
  // A sweep needs a passed level with three stars. Anything less falls through to the closed row
  // below.
  if (passed && force.getForceCanFightSweep(levelId).threeStars)
    return offerSweeps(row, FORCE_TILI, campaignBatch(lacking),
                       [levelId](int runs) { GS_Force_SaoDang_Req(levelId, runs, true); });
  showClosed(row, text(10089, chapter, stage), [chapter] { showForceLevelWnd(chapter); });
  // Exactly one of the two shows: the button for a passed level in an unlocked chapter, otherwise
  // the lock.
  row.at("btnGo").visible = passed && force.isForceUnLock(chapter);
  row.at("locked").visible = !row.at("btnGo").visible;
}

void addEliteRow(Node& list, int levelId) {
  const ForceEliteLevelRow* const level = mxForceEliteLevelTable.getRecord(levelId);
  if (!level) return;
  const std::string boss = resourceView(EResourceType::Hero, mxForceEliteNpcTable.getBossTemplateId(levelId)).name;
  Node& row =
      addStageRow(list, "elite", text(10090, level->index, text(11351, boss)), level->awardList, EFuncType::ForceElite);
  // The stored level itself counts as won, so only higher ones are closed.
  if (levelId > g_GameData->ForceEliteInfo->LevelId)
    return showClosed(row, text(11677, level->index), askToWinFirst<EFuncType::ForceElite>);
  offerSweeps(row, kForceEliteBaseTable->constTili, fiveRuns(),
              [levelId](int runs) { GS_ForceElite_SaoDang_Req(levelId, runs); });
}

void addTrialBossRow(Node& list, const WayEntry& way) {
  const int boss = way.forceId, layer = way.levelId;
  const TrialBossAwardRow* const awards = mxTrialBossAwardTable.getRecord(boss, layer);
  if (!awards) return;
  const mxTrialBossHandler& bosses = *g_Self->kTrialBossHandler;
  Node& row =
      addStageRow(list, "boss" + numText(boss), mxTrialBossTable.getTrialBossName(boss) + " - " + numText(layer),
                  trialBossDrops(*awards, way), 0);
  // The opening days are tested before the layer, so a boss that is shut shows its days even if
  // the layer has not been reached either.
  if (!bosses.isTrialBossOpen(boss))
    return showClosed(row, mxTrialBossTable.getOpenDays(boss), askToWinFirst<EFuncType::TrialBoss>);
  if (layer > bosses.getTrialBossLevel(boss))
    return showClosed(row, text(11677, layer), askToWinFirst<EFuncType::TrialBoss>);
  offerSweeps(row, bosses.getTrialBossCostTili(boss), fiveRuns(),
              [=](int runs) { GS_TrialBoss_SaoDang_Req(boss, layer, runs); });
}
