// A won battle: its best heroes, what it brought, and the way on.
#include <algorithm>

#include "engine/lists.h"
#include "engine/progress_bar.h"
#include "gamebase/award.h"
#include "gamebase/bubble.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamebase/guide.h"
#include "gamebase/resource_view.h"
#include "gamebase/slots.h"
#include "gamebase/text.h"
#include "gamecore/combat/result_info.h"
#include "gamecore/combat_system.h"
#include "gamecore/contests/bgz_handler.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/idle_tables.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/modes/pata_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/player_levels.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/chat_record.h"
#include "gamelogic/chat/msg_chat.h"
#include "gamelogic/combat/result/balance_wnd.h"
#include "gamelogic/combat/result/victors.h"
#include "gamelogic/combat/result/ways_on.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/doors/screens.h"

namespace {
// The most awards the window lists; refreshAwards cuts off the rest.
constexpr size_t kAwards = 11;

bool isRoleExp(const Award& award) { return award.type == EResourceType::Money && award.id == EMoneyType::RoleExp; }

// Each of these modes has its own double-drop event, with one for all the trials together; in
// other modes nothing is doubled.
bool isItemDouble(int combatType) {
  const mxOperateHandler& events = *g_Self->kOperateHandler;
  if (combatType == COMBAT_TYPE_FORCE) return events.isOperateDoubleDrop(EFuncType::Force);
  if (combatType == COMBAT_TYPE_FORCEELITE) return events.isOperateDoubleDrop(EFuncType::ForceElite);
  return isCombatTypeTrial(combatType) && events.isOperateDoubleDrop(EFuncType::Trial);
}

// The percentage is scaled by the progress of the tween, so every fill starts from an empty bar,
// wherever the one before it ended. The cast means that this action may run on a ProgressBar only.
Ref<Action> fillUp(float seconds, float percent) {
  return tween(seconds, [percent](Node& bar, float t) { static_cast<ProgressBar&>(bar).setPercentage(percent * t); });
}

void shareResult() {
  // While the world channel is still cooling down, the tap does nothing.
  if (!g_Self->kChatHandler->isCdEnd(EChatType::EWorld)) return;
  // The report is copied when the question is asked, so the answer shares this battle whatever
  // combatData holds by then. A null report is dropped without a request or a bubble.
  showMessageBoxWnd(getStringTable(11312), [report = g_CombatSystem->combatData.balanceAckData] {
    if (report.is_null()) return;
    CS_Chat_BattleResult_Req(EChatType::EWorld, at(report, "UUID"));
    g_Bubble.bubbleInfo(getStringTable(11313));
  });
}
}  // namespace

class qnBalanceWinWnd : public Wnd<qnBalanceWinWnd, qnBalanceWnd> {
 public:
  static constexpr WndTraits traits{.layout = "balance_win", .full = true};

  qnBalanceWinWnd() {
    button("btnNext", [this] { onNext(); });
    button("btnDamageStat", [] { showBalanceDataWnd(true); });
    button("btnShare", shareResult);
  }

  void refresh(const CombatData& data) {
    // Decided once per refresh: the title, the return button and onNext all go by this flag.
    isNextFlag_ = waysOn(data.combatType).hasNext();
    at<Button>("btnNext").setTitle(getStringTable(isNextFlag_ ? 10837 : 10413));
    // Without a way on, btnNext itself returns, and a second button for that would be redundant.
    at("btnReturn").visible = isNextFlag_;
    at("btnShare").visible = data.combatType != COMBAT_TYPE_LOCALTEST;
    refreshStars(data);
    refreshTower(data.combatType == COMBAT_TYPE_PATA);
    victors_.refresh();
    refreshAwards(data);

    const bool isIdle = data.combatType == COMBAT_TYPE_IDLE;
    at("nodeIdle").visible = isIdle;
    at("nodeHead").visible = !isIdle;
    at<Label>("lbGain").setText(getStringTable(isIdle ? 11673 : 11672));
    if (isIdle)
      refreshIdle();
    else
      refreshExp(data);
    // Lets onFrameUpdate do its check once more for this victory.
    checkedLevelUp_ = false;
  }

  // WaysOn::next is null in modes without an entry, and there hasNext answers false, so the flag
  // has to be tested before the call. The window is left first, because the ways on count on its
  // being closed.
  void onNext() {
    if (!isNextFlag_) return onReturn();
    leave();
    waysOn(combatType()).next();
  }

  void onReturn() override {
    leave();
    waysOn(combatType()).leave();
  }

  void onFrameUpdate(float) override {
    // exchange hands back the old value: the first frame after a refresh gets false and goes on,
    // all later ones stop here.
    if (std::exchange(checkedLevelUp_, true)) return;
    // The tutorial has its own words for a new companion.
    if (joined_.empty() || g_Guide->isGuiding()) return g_Self->checkShowLevelUp();
    // The new hero's card comes first and the level-up check waits for its callback, so the two
    // don't cover each other.
    showBarGetHeroCardWnd(joined_, [] { g_Self->checkShowLevelUp(); });
  }

 private:
  void onOver() override { announceVictoryOver(); }

  // Only stages with a general or a boss have stars.
  void refreshStars(const CombatData& data) {
    // Read in every mode, though it counts only in the campaign; a stage without a row has no
    // stars.
    const ForceLevelRow* const level = mxForceLevelTable.getRecord(data.stage());
    const bool hasStars = data.combatType == COMBAT_TYPE_FORCE && level && level->symbol > 0;
    at("nodeStar").visible = hasStars;
    at("crest").visible = !hasStars;
    // The result is the number of stars won: with 2, the first and second are lit and the third is
    // gray.
    for (int star = 1; star <= 3; ++star) at("star" + numText(star)).gray = data.result < star;
  }

  // The floor just won is counted when the player moves on.
  void refreshTower(bool inTower) {
    at("nodePata").visible = inTower;
    if (!inTower) return;
    // With a stored Level of 7 the floor just won is 8, so the next is 9. If the nearest box from
    // there on is at floor 10, the label gets 9 and 10 in white; if floor 9 has a box itself, it
    // gets 9 twice, in green.
    const int next = g_GameData->PataInfo->Level + 2;
    int box = next;
    while (!mxPataPassAwardTable.isBoxLayer(box)) ++box;
    auto& label = at<Label>("lbPataPro");
    label.setText(text(11194, next, box));
    label.setFill(box == next ? FONT_COLOR_GREEN : FONT_COLOR_WHITE);
  }

  void refreshAwards(const CombatData& data) {
    std::vector<Award> awards = data.awardList;
    // Experience has its own label and bar. refreshExp finds it in data.awardList, which this copy
    // leaves untouched.
    std::erase_if(awards, isRoleExp);
    const bool doubled = isItemDouble(data.combatType);
    // Judged after the experience is out, so a battle that brought nothing else counts as one
    // without spoils.
    at("lbNone").visible = awards.empty();
    at("items").visible = !awards.empty();
    // Must come before the span is taken, as the span looks into this very vector.
    awards.resize(std::min(awards.size(), kAwards));
    std::span<const Award> left = awards;
    // Each row takes as many awards as it has slots and leaves the rest to the next: with rows of
    // six, 11 awards would fill the first and put five in the second. A row that finds nothing
    // left is hidden.
    for (const auto& row : at("items").children()) {
      row->visible = !left.empty();
      fillSlots(*row, left, [doubled](Node& slot, const Award& award) {
        qnItem(slot).refreshAward(award);
        // The badge needs all three: an event that doubles this mode, an award that can be
        // doubled, and bHave not set.
        slot.at("spriteDouble").visible = doubled && canDropDouble(award) && !award.bHave;
      });
      // The min keeps subspan within its bounds when the last row isn't full.
      left = left.subspan(std::min(left.size(), row->children().size()));
    }
    refreshJoined(awards);
  }

  // A hero among the spoils is named.
  void refreshJoined(const std::vector<Award>& awards) {
    const auto hero = std::ranges::find(awards, EResourceType::Hero, &Award::type);
    // Keeps the first hero found, or makes the list empty if there is none. onFrameUpdate reads it
    // later to show the card, so it has to be renewed even when it ends up empty.
    joined_.assign(hero, hero == awards.end() ? hero : hero + 1);
    at("joined").visible = !joined_.empty();
    // Past this point `hero` points at a real award; before it, it may be the end of the list.
    if (joined_.empty()) return;
    const ResourceView view = resourceView(hero->type, hero->id);
    at<Label>("lbJoined").setText(view.name);
    setColorName(at<Label>("lbJoined"), view.quality);
  }

  void refreshIdle() {
    // The item is drawn without its count, as the rate beside it says how much. A missing level,
    // such as one before the first, leaves the rate blank.
    const auto showRate = [this](const char* item, const IdleLevelRow* level) {
      qnItem(at(item)).refreshAward(coins(EMoneyType::Gold, 1), {.count = false});
      at(item).at<Label>("lbRate").setText(level ? formatMoney(level->gold) + "/h" : "");
    };
    const int beaten = g_GameData->IdleInfo->LevelId;
    showRate("idleBefore", mxIdleLevelTable.getLastRecord(beaten));
    showRate("idleNow", mxIdleLevelTable.getRecord(beaten));
  }

  void refreshExp(const CombatData& data) {
    // The level is the one after the battle, and `need` is what that level asks for.
    const int level = g_Self->getLevel(), need = mxPlayerUpgradeTable.getExpNeed(level);
    const long long exp = g_GameData->RoleCommonInfo->RoleExp;
    const auto award = findIf(data.awardList, isRoleExp);
    const double gained = award ? award->count : 0;
    showPlayerHead(at("head"), *g_GameData->RoleBaseInfo);
    at<Label>("lbLevel").setText(text(10014, level));
    at<Label>("lbExp").setText(outOf(foramatCurrency(double(exp)), foramatCurrency(need)));
    at<Label>("lbGained").setText(getStringTable(10060) + foramatCurrency(gained));
    at("gained").visible = gained > 0;

    std::vector<Ref<Action>> fills;
    // One full run of a second for each level gained since the battle began, then the rest. From
    // level 10 to 12 the bar fills twice to 100, and with 300 of 1200 experience it ends at 25.
    for (int passed = data.backupRoleLevel; passed < std::min(level, MAX_ROLE_LEVEL); ++passed)
      fills.push_back(fillUp(1, 100));
    // With nothing gained the last fill takes a hundredth of a second, so the bar is simply there.
    // A `need` of 0 gives an empty bar instead of a division by zero.
    fills.push_back(fillUp(gained > 0 ? 1 : 0.01f, need > 0 ? 100 * float(exp) / float(need) : 0));
    auto& bar = at<ProgressBar>("barExp");
    // A sequence from an earlier refresh may still be running and would pull at the same bar.
    bar.stopActions();
    bar.setPercentage(0);
    bar.run(sequence(std::move(fills)));
  }

  Victors victors_{at("victors")};
  std::vector<Award> joined_;
  bool isNextFlag_ = false, checkedLevelUp_ = false;
};

void showBalanceWin() {
  const CombatData& data = g_CombatSystem->combatData;
  // The end of a clue hunt has a banner in this window's place.
  if (data.combatType == COMBAT_TYPE_BGZ && g_GameData->BgzInfo->MapBox == ECommonState::YES) {
    showBgzPassWnd();
    // Nobody will close a victory window here, so the battle is finished at once.
    return g_CombatSystem->finish();
  }
  openWnd<qnBalanceWinWnd>(data);
}
