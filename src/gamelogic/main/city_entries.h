// The houses and buttons of the city: when each shows, what marks it, and where it leads.
#pragma once
#include <span>

class Button;

struct CityEntry {
  const char* name;  // in the layout
  bool (*isShown)();
  void (*press)(const Button& button);
  bool (*isNew)() = nullptr;
  bool (*isRed)() = nullptr;  // the point shows only while the entry is not new
  double (*timeLeft)() = nullptr;
  int lock = 0;  // the function whose lock a closed house tells of
};
std::span<const CityEntry> cityEntries();

// What the VIP button offers: the first of these that the player has not bought.
enum class CityOffer { Novice, MonthCard, WeekCard, None };
CityOffer cityOffer();
