// Game events: any code posts them, whoever cares observes them. All observers run before `sendEvent` returns.
//
//   tokens_.push_back(g_GameEventMgr.registerEvent(Event_Update_Data, [this] { refresh(); }));
//   g_GameEventMgr.sendEvent(Event_GS_Force_FightPreview_Ack, levelId);
#pragma once
#include <array>
#include <functional>
#include <memory>
#include <vector>

#include "gamebase/game_event.h"

// The two numbers that some events carry, such as a level or a player; 0 when there is none.
struct EventParams {
  long long param1 = 0, param2 = 0;
};

// An observation lasts as long as its token.
using EventToken = std::shared_ptr<void>;

class mxGameEventMgr {
 public:
  using Handler = std::function<void(const EventParams&)>;

  template <class F>
  [[nodiscard]] EventToken registerEvent(GameEvent event, F handler) {
    if constexpr (std::is_invocable_v<F, const EventParams&>)
      return observe(event, std::move(handler));
    else
      return observe(event, [handler = std::move(handler)](const EventParams&) mutable { handler(); });
  }
  void sendEvent(GameEvent event, long long param1 = 0, long long param2 = 0);

 private:
  EventToken observe(GameEvent event, Handler handler);

  std::array<std::vector<std::weak_ptr<Handler>>, Event_Count> observers_;
};

extern mxGameEventMgr& g_GameEventMgr;
