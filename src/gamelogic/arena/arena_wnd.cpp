// The arena: its three best, the player's rank, and five whom he may challenge.
#include "engine/stage.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/guide.h"
#include "gamebase/slots.h"
#include "gamebase/time_text.h"
#include "gamecore/combat_system.h"
#include "gamecore/contests/arena_handler.h"
#include "gamecore/contests/arena_tables.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/rule_types.h"
#include "gamecore/social/rank_handler.h"
#include "gamecore/social/rank_tables.h"
#include "gamelogic/arena/msg_arena.h"
#include "gamelogic/arena/screens.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/more_fights.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/common/player_line.h"
#include "gamelogic/common/podium.h"
#include "gamelogic/ranks/msg_rank.h"
#include "gamelogic/shop/screens.h"
#include "gamelogic/team/msg_formation.h"

namespace {
constexpr double kChangeAllPause = 5;

void offerArenaFights() {
  if (g_GameData->ArenaInfo) offerMoreFights(EBuyType::E_Arena);
}

// Whoever stands below the player is swept, not fought.
void showArenaOpponent(Node& line, const ArenaOpponent& opponent) {
  const long long id = opponent.RoleBaseInfo.RoleId;
  const int rank = opponent.Rank;
  // A smaller number is the better rank: at 50 the player sweeps rank 60 but has to fight rank 40.
  // Without ArenaInfo it is a fight.
  const bool canSweep = g_GameData->ArenaInfo && g_GameData->ArenaInfo->Rank < rank;
  showPlayerLine(line, opponent.RoleBaseInfo);
  showPlace(line, rank);
  // id and rank are captured as copies, because opponent belongs to a list that may be replaced
  // before the tap.
  line.at<Button>("btnPlayer").onTap([=] { GS_Formation_TipsInfo_Req(id, EFormationTip::Arena, rank); });

  auto& fight = line.at<Button>("btnFight");
  const std::string look = canSweep ? "parts/small_secondary" : "parts/small_primary";
  fight.setPicture(look);
  fight.setPicture(look + "_down", ButtonState::Pressed);
  fight.setTitle(text(canSweep ? 10874 : 10875));
  // With no fight left the button is gray, and canChanllenge() answers a tap with the offer of
  // more.
  fight.setGray(!g_Self->kArenaHandler->hasArenaCanFight());
  fight.onTap([=] {
    if (canChanllenge()) canSweep ? GS_Arena_SaoDang_Req() : GS_Arena_FightPreview_Req(id, rank);
  });
}
}  // namespace

// Runs two checks and no action of its own, so the caller goes on when it returns true. An empty
// formation gives the message 10694; a lack of fights leads to the offer to buy some.
bool canChanllenge() {
  return attempt(
      {need(!g_Self->kFormation->isEmpty(), 10694), need(g_Self->kArenaHandler->hasArenaCanFight(), offerArenaFights)});
}

// Shows what the handlers and g_GameData hold, with a method for each part, so that an event can
// redraw just the part it concerns. Showing the window asks the server for opponents and for the
// ranking, and their arrival redraws it through the events.
class qnArenaWnd : public Wnd<qnArenaWnd> {
 public:
  static constexpr WndTraits traits{.layout = "arena", .full = true};

  qnArenaWnd() {
    button("attempts/btnAdd", offerArenaFights);
    button("btnRule", [] { showRuleWnd(RuleType_Arena); });
    button("btnShop",
           [] { attempt({unlocked(EFuncType::Shop3)}, [] { showShopWnd(EShopType::Shop3, EMoneyType::Arena); }); });
    button("btnRankAward", showArenaRankAwardWnd);
    button("btnRecord", showArenaRecordWnd);
    whileShown({Event_Update_BaseInfo}, [this] { refreshRoleInfo(); });
    whileShown({Event_Update_ArenaInfo}, [this] { refresh(); });
    whileShown({Event_Update_Rank}, [this] { refreshTop(); });
    whileShown({Event_Update_ArenaCombatList, Event_Update_Data}, [this] { refreshPlayList(); });
    // Registered apart from the whileShown() handlers, so that hearing of a victory doesn't depend
    // on this window being on show.
    registerEvent(Event_BalanceOver_Win, onBalanceOverWin);
  }

  void refresh() {
    g_Guide->execGuide(GUIDE_STEP_ARENA, 1);
    refreshRoleInfo();
    refreshTop();
    refreshPlayList();
    // Draws the countdowns at once instead of up to a second later.
    onSecond();
  }

  void onFrameUpdate(float) override { notifyRecord_.visible = g_Self->kArenaHandler->recordNotify; }
  void onSecond() override {
    const double left = refreshTime_ - getGlobalTime();
    btnChangeAll_.setTitle(left > 0 ? SprintfMMSS(left) : text(11156));
    btnChangeAll_.setEnabled(left <= 0);
    at<Label>("lbCountdown").setText(text(10042, g_Self->kTimeHandler->getArenaRefreshLeftTime()));
  }

 private:
  static const ArenaInfo& info() { return *g_GameData->ArenaInfo; }

  void onShow() override {
    // Reopening the window during the pause after onChangeAll() doesn't ask again. refreshTime_
    // starts at 0, so the first showing does.
    if (refreshTime_ <= getGlobalTime()) GS_Arena_CombatList_Req();
    GS_Rank_List_Req(ERankType::Arena, false);
    g_Self->kNewTagHandler->setStateValue(ENewTagType::Arena, NEWTAG_STATE_OPENED);
  }

  void onChangeAll() {
    // Set before onSecond(), which then turns the button off at once and not at the next second. A
    // tap at 100 sets 105; at 103 the title counts 2 seconds.
    refreshTime_ = getGlobalTime() + kChangeAllPause;
    onSecond();
    GS_Arena_CombatList_Req();
  }

  static void onBalanceOverWin() {
    if (g_CombatSystem->combatData.combatType != COMBAT_TYPE_ARENA) return;
    // A smaller best rank is a better one, and a new best takes the place of the plain rise. Ranks
    // and awards are copied now, since the windows open when the combat is left and the handler
    // may hold other values by then. A victory that doesn't improve the rank shows nothing, as
    // showArenaRankUp() drops it.
    const mxArenaHandler& arena = *g_Self->kArenaHandler;
    const int from = arena.oldRank, to = info().Rank, best = info().BestRank;
    if (arena.oldBestRank > best)
      g_CombatSystem->whenLeft([=, awards = arena.AwardList] { showArenaHistoryBestWnd(from, best, awards); });
    else
      g_CombatSystem->whenLeft([=] { showArenaRankUp(from, to); });
  }

  void refreshRoleInfo() {
    showPlayerHead(at("own/head"), *g_GameData->RoleBaseInfo);
    at<Label>("own/lbLevel").setText(text(10014, g_Self->getLevel()));
    if (!g_GameData->ArenaInfo) return;
    // Where he has moved, the best three may have, too.
    if (const int last = std::exchange(lastSelfRank_, info().Rank); last != -1 && last != info().Rank)
      GS_Rank_List_Req(ERankType::Arena, false);
    const ArenaDailyAwardRow* const band = mxArenaDailyAwardTable.getRecord(info().Rank);
    at<Label>("own/lbRank").setText(foramatCurrency(info().Rank));
    at<Label>("own/lbAward").setText("×" + formatMoney(band ? band->rankMoney : 0));
  }

  void refreshTop() { showPodium(at("podium"), g_Self->kRankHandler->rankList[ERankType::Arena]); }
  void refreshPlayList() {
    showAttempts(at("attempts"), info().CombatCount, info().DailyCount);
    // The ids in their order tell whether the list has changed. Where it is the same, as after an
    // Event_Update_Data about something else, a touch under way goes on.
    std::vector<long long> opponents;
    for (const ArenaOpponent& opponent : g_Self->kArenaHandler->PlayerList) opponents.push_back(opponent.id());
    // Whoever has taken another's place isn't the one whom the finger means.
    if (std::exchange(opponents_, opponents) != opponents) stage().cancelTouchIn(at("opponents"));
    fillSlots(at("opponents"), g_Self->kArenaHandler->PlayerList, showArenaOpponent);
  }

  Button& btnChangeAll_ = button("btnChangeAll", [this] { onChangeAll(); });
  Node& notifyRecord_ = at("btnRecord/point");
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Arena}};
  std::vector<long long> opponents_;
  double refreshTime_ = 0;  // no other opponents before then
  // -1 until a rank has been drawn, so that the first drawing doesn't ask for the ranking, which
  // onShow() does anyway.
  int lastSelfRank_ = -1;
};

void showArenaWnd() {
  findOrMakeWnd<qnArenaWnd>().refresh();
  showWnd<qnArenaWnd>();
}
