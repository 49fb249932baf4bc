#include "gamebase/events.h"

#include <utility>

#include "engine/guard.h"

mxGameEventMgr& g_GameEventMgr = *new mxGameEventMgr;

EventToken mxGameEventMgr::observe(GameEvent event, Handler handler) {
  if (event == Event_None || event >= Event_Count) return nullptr;
  auto observer = std::make_shared<Handler>(std::move(handler));
  auto& list = observers_[event];
  std::erase_if(list, [](const auto& known) { return known.expired(); });
  list.push_back(observer);
  return observer;
}

void mxGameEventMgr::sendEvent(GameEvent event, long long param1, long long param2) {
  if (event == Event_None || event >= Event_Count) return;
  const EventParams params{param1, param2};
  // Handlers open and close windows, which come and go as observers: those that join now hear the next event first.
  const auto list = observers_[event];
  for (const auto& known : list)
    if (const auto observer = known.lock()) guarded([&] { (*observer)(params); });
}
