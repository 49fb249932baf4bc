/*
 * Looks up live events in the player's model and answers only with those that run now. The lookups
 * by id share showing(), which matches the UUID and leaves the time to isShowTime(), so all of
 * them keep the same limits. The server's clock decides, not the device's.
 */
#include "gamecore/feature/operate_handler.h"

#include <algorithm>

#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"

namespace {
// Event is the element type of the list, so a caller gets his own record back, such as a
// RechargeGift with its goods. The pointer leads into the list and must not outlive it or a change
// to it.
template <class Event>
const Event* showing(const std::vector<Event>& events, const std::string& uuid) {
  // The lambda takes the common base, so one test fits every kind of event.
  const auto found = std::ranges::find_if(events, [&](const OperateEvent& event) {
    const OperateBaseInfo& base = event.BaseInfo;
    return base.UUID == uuid && g_Self->kOperateHandler->isShowTime(base.StartTm, base.EndTm);
  });
  return found == events.end() ? nullptr : &*found;
}
}  // namespace

bool mxOperateHandler::isShowTime(double startTm, double endTm) const {
  const double now = g_Self->kTimeHandler->getServerTime();
  // The first test turns away an event with no times at all. One from 0 to 500 shows up to and
  // including 500, while one from 500 to 0 never shows.
  return (startTm != 0 || endTm != 0) && startTm <= now && now <= endTm;
}

const RechargeGift* mxOperateHandler::getRechargeGiftByActId(const std::string& uuid) const {
  return showing(g_GameData->OperateInfo->RechargeGiftList, uuid);
}
// At EndTm itself the gift still runs and the answer is 0, so only a negative value means that
// it's gone.
double mxOperateHandler::getDirectGiftLeftTime(const std::string& uuid) const {
  const RechargeGift* const event = getRechargeGiftByActId(uuid);
  return event ? event->BaseInfo.EndTm - g_Self->kTimeHandler->getServerTime() : -1;
}
const OperateEvent* mxOperateHandler::getFashionGiftByActId(const std::string& uuid) const {
  return showing(g_GameData->OperateInfo->LimitTimeFashionList, uuid);
}
const OperateEvent* mxOperateHandler::getFashionShopByActId(const std::string& uuid) const {
  return showing(g_GameData->OperateInfo->FashionShopList, uuid);
}

// Several events may name the same feature; one that runs now is enough.
bool mxOperateHandler::isOperateDoubleDrop(int funcType) const {
  return std::ranges::any_of(g_GameData->OperateInfo->DoubleDropList, [&](const DoubleDrop& event) {
    return event.FuncType == funcType && isShowTime(event.BaseInfo.StartTm, event.BaseInfo.EndTm);
  });
}
