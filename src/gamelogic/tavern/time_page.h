// The tavern's tab for heroes whom an event offers for a while: <bar_time/>.
#pragma once
#include <string>

class Node;
struct LimitTimeHero;

class qnBarWnd_Time {
 public:
  explicit qnBarWnd_Time(Node& page);
  qnBarWnd_Time(const qnBarWnd_Time&) = delete;

  void refresh();
  int hero() const;  // of the event that is shown; 0 when none runs

 private:
  const LimitTimeHero* event() const;  // the chosen one, or the first when that is over
  void refreshChoice();
  void refreshHero(const LimitTimeHero& event);
  void refreshDraw(const LimitTimeHero& event);
  void onBar() const;

  Node& page_;
  std::string chosen_;
};
