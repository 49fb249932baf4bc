// The three tabs of the holiday's window, each on its layer.
#pragma once
#include <functional>

#include "gamebase/tab_row.h"

struct HolidayTask;

// The tasks of one day; tomorrow's can be looked at.
class qnHolidayTaskWnd_Task {
 public:
  // `event` gives nothing once it is over.
  qnHolidayTaskWnd_Task(Node& layer, std::function<const HolidayTask*()> event);
  void showToday();
  void refresh(const HolidayTask& event);

 private:
  void refreshDays(const HolidayTask& event);

  Node& layer_;
  const std::function<const HolidayTask*()> event_;
  TabRow days_;
};

// `toNext`: the list goes to the level that he reaches next, unless it stands in sight from the beginning.
void showHolidayLevels(Node& layer, const HolidayTask& event, bool toNext);
// `reminded`: the player has switched a reminder.
void showHolidayScore(Node& layer, const HolidayTask& event, const std::function<void()>& reminded);
