// The screens of the holiday event.
#pragma once
#include <string>

void showHolidayTaskWnd(const std::string& uuid);
void showHolidayTaskActiveWnd(const std::string& uuid);  // its paid awards, for real money
