// Live events, for tests in the running game.
#pragma once
#include "drive/driver.h"
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/events.h"
#include "gamecore/events/event_hub.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/requests.h"
#include "practice/events/schedule.h"

// Those kinds run from now on, whatever the calendar says, and the client knows of them.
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

// Scrolls the open hub to that kind's tab, and names it.
inline std::string hubTabOf(Driver& driver, EOperateType kind) {
  const std::vector<HubTab> tabs = hubTabs();
  const auto place = std::ranges::find(tabs, kind, &HubTab::kind) - tabs.begin();
  g_Windows.findExistWin("qnOperateWnd")->at<ListView>("listTabs").scrollToCell(int(place));
  driver.wait(0.1);
  return "tab" + std::string(enumName<EOperateType>(kind));
}
