/*
 * Plays a whole month of the grade race for each of several arena ranks, with a new player each
 * time, and prints the grade he ends in and his share of defeats.
 */
#include "seasons.h"

#include <cstdio>

#include "gamecore/contests/grade_handler.h"
#include "gamecore/contests/grade_tables.h"
#include "sensible_player.h"

void compareSeasons(int seed) {
  for (const int rank : {5, 20, 50, 100, 150, 200}) {
    SensiblePlayer he(seed);
    // He starts within a month, so he sleeps until the next one begins.
    for (const int month = monthOf(today()); monthOf(today()) == month;) he.sleep();
    int grade = 0, fights = 0, lost = 0;
    for (const int month = monthOf(today()); monthOf(today()) == month; he.sleep()) {
      he.becomeLike(rank);
      runGradeRace(he);
      grade = he.data().GradeRaceInfo->AchieveInfo.GradeId;
      // Counted before the loop's sleep, which empties the list.
      fights += int(he.fights.size());
      lost += int(std::ranges::count(he.fights, 0, &SensiblePlayer::Fight::stars));
    }
    std::printf("rank %3d  %7.0f  %3d fights, %2d of 100 lost  ends in %s\n", rank, he.data().RoleBaseInfo->FV, fights,
                100 * lost / std::max(fights, 1), mxGradeTable.getNameById(grade).c_str());
  }
}
