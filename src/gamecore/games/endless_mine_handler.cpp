/*
 * Tells how far the mine has been dug and what can be claimed or exchanged there. The award checks
 * read their data through base(), so they also work before the mine is entered, while the next
 * target is taken from the entered mine itself.
 */
#include "gamecore/games/endless_mine_handler.h"

#include "engine/lists.h"
#include "gamecore/events/event_offer.h"
#include "gamecore/player/game_data.h"

// Until the mine is entered, and again when a new one has opened, the player's state tells enough for the red point.
const EndlessMineBaseInfo& qnEndlessMineHandler::base() const {
  const EndlessMineBaseInfo &entered = EndlessMineInfo->EndlessMineBaseInfo, &told = *g_GameData->EndlessMineBaseInfo;
  // Equal start times keep the entered mine; if it started at 100 and the player's state says 200,
  // the latter is used.
  return EndlessMineInfo && entered.StartTm >= told.StartTm ? entered : told;
}

int qnEndlessMineHandler::getNextTargetDepth() const {
  const std::vector<TargetEntry>& targets = EndlessMineInfo->EndlessMineBaseInfo.TargetList;
  // With targets 10, 20 and 30 at depth 15, the goal is 10 while its state is YES, and 20
  // afterwards.
  for (const TargetEntry& target : targets)
    if (target.Target > getEndlessCurDepth() || target.State == ECommonState::YES) return int(target.Target);
  return targets.empty() ? 0 : int(targets.back().Target);
}

const MineProps* qnEndlessMineHandler::getPropsInfoById(int propsId) const {
  const std::vector<MineProps>& all = base().PropsList;
  return findIn(all, propsId, &MineProps::PropsId);
}

int qnEndlessMineHandler::affordable(const MineExchange& entry) const {
  const MineProps* const ore = getPropsInfoById(kMineOre);
  // An entry without a positive cost counts as not affordable, so it raises no red point.
  if (entry.Cost <= 0) return 0;
  return OfferLimit{entry.Limit, entry.Count}.cap(timesPayable(ore ? ore->Count : 0, entry.Cost));
}

bool qnEndlessMineHandler::hasEndlessTargetAward() const {
  return contains(base().TargetList, int(ECommonState::YES), &TargetEntry::State);
}

bool qnEndlessMineHandler::hasEndlessExchangeAward() const {
  return std::ranges::any_of(base().ExchangeList, [this](const MineExchange& entry) { return affordable(entry) > 0; });
}
