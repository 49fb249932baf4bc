// The activities of a new player: the awards of his first thirty days, and the level pass.
#include <cmath>
#include <ranges>

#include "engine/lists.h"
#include "gamebase/time_text.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/activity_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"

static constexpr double kLoginDaySeconds = 24 * 3600;

// Counts days by refreshes, not by full days since the start: if the next refresh is 10 hours
// after StartTm, 10/24 rounds up to day 1; if it is 34 hours after, to day 2. Before the data is
// there it is day 1.
int mxActivityHandler::getCreateDay() const {
  const Part<NoviceLogin>& login = g_GameData->ActivityInfo->NoviceLogin;
  if (!login || !g_GameData->RoleCommonInfo) return 1;
  return int(std::ceil((g_GameData->RoleCommonInfo->NextRefresh - login->StartTm) / kLoginDaySeconds));
}

// A day that the list doesn't hold counts as ended.
int mxActivityHandler::getNoviceLoginState(int day) const {
  const std::vector<NoviceLoginDay>& days = g_GameData->ActivityInfo->NoviceLogin->DayList;
  const auto found = findIn(days, day, &NoviceLoginDay::Day);
  return found ? found->State : int(ECommonState::END);
}

bool mxActivityHandler::isNoviceLoginOpen() const {
  return std::ranges::any_of(mxNoviceLoginTable.records, [this](const NoviceLoginRow& row) {
    return getNoviceLoginState(row.day) != ECommonState::END;
  });
}

bool mxActivityHandler::getNoviceLoginNotify() const {
  return std::ranges::any_of(mxNoviceLoginTable.records, [this](const NoviceLoginRow& row) {
    return getNoviceLoginState(row.day) == ECommonState::YES;
  });
}

// Searches from the last row back for a day in state YES, but day 7 takes precedence across the
// border of the first week: while day 7 has not ended, a YES on day 5 gives 5, and one on day 9
// gives 7.
int mxActivityHandler::getNoviceLoginMainDay() const {
  const bool isWeekOver = getNoviceLoginState(7) == ECommonState::END;
  for (const NoviceLoginRow& row : std::views::reverse(mxNoviceLoginTable.records))
    if (getNoviceLoginState(row.day) == ECommonState::YES) return isWeekOver == (row.day > 7) ? row.day : 7;
  // With no day in state YES, the first one in state NO is shown, or 30 when there is none.
  for (const NoviceLoginRow& row : mxNoviceLoginTable.records)
    if (getNoviceLoginState(row.day) == ECommonState::NO) return row.day;
  return 30;
}

// The day under way counts only with what is left of it: from day 3 to day 5 that is one full day
// plus the time until the next refresh. Without a later day the text is empty.
std::string mxActivityHandler::getNoviceLoginNextTime() const {
  const int today = getCreateDay(), days = mxNoviceLoginTable.getNextDay(today) - today;
  if (days <= 0) return {};
  return getPassTime1((days - 1) * kLoginDaySeconds + g_Self->kTimeHandler->getRefreshLeftTime().seconds);
}

const Zhanling* mxActivityHandler::getZhanlingData() const {
  const Part<Zhanling>& pass = g_GameData->ActivityInfo->Zhanling;
  return pass ? &*pass : nullptr;
}

// LowAward and HighAward mark how far awards were taken. With Reach 10, LowAward 10 and HighAward
// 5, levels 6 to 10 wait, but only if the pass is active.
bool mxActivityHandler::hasZhanlingNotify() const {
  const Zhanling* const pass = getZhanlingData();
  return pass && std::ranges::any_of(mxZhlLevelTable.records, [pass](const ZhlLevelRow& row) {
           return row.pass <= pass->Reach &&
                  (row.pass > pass->LowAward || (pass->Active && row.pass > pass->HighAward));
         });
}
