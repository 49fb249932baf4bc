// Awards that change with the months of the year.
#pragma once
#include "gamebase/award.h"

template <class T>
struct MonthAwards {
  T month1{}, month2{}, month3{}, month4{}, month5{}, month6{}, month7{}, month8{}, month9{}, month10{}, month11{},
      month12{};
  // From 1 to 12; nothing for another month.
  const T* ofMonth(int month) const {
    const T* const all[]{&month1, &month2, &month3, &month4,  &month5,  &month6,
                         &month7, &month8, &month9, &month10, &month11, &month12};
    return month >= 1 && month <= 12 ? all[month - 1] : nullptr;
  }
  FIELDS(month1, month2, month3, month4, month5, month6, month7, month8, month9, month10, month11, month12)
};
