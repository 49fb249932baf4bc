// Live events of those kinds run from now on, whatever the calendar says, and the client knows of them.
#pragma once
#include "drive/driver.h"
#include "gamebase/events.h"
#include "gamecore/requests.h"
#include "practice/events/schedule.h"

inline void startEvents(Driver& driver, std::initializer_list<std::string_view> kinds) {
  driver.world().transact([&] {
    for (const std::string_view kind : kinds) startEvents(driver.world(), driver.player().serverId, kind);
  });
  bool areKnown = false;
  const EventToken token = g_GameEventMgr.registerEvent(Event_Update_Data, [&] { areKnown = true; });
  g_SendRequest("GS_Game_Data_Req", json::object());
  driver.waitFor("the events", [&] { return areKnown; });
  driver.wait(0.2);
}

// Of the first event of that list.
template <class Event>
std::string uuidOf(EventList<Event> list) {
  return (operateInfo().*list).at(0).BaseInfo.UUID;
}
