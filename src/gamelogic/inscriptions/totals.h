// What the inscriptions of a hero add to each of his attributes.
#pragma once
#include <map>
#include <string>

struct HeroInfo;

struct MowenTotal {
  double flat = 0, rate = 0;
  bool hasBoth() const { return flat != 0 && rate != 0; }
  std::string text(int decimals) const;  // of the rate
};
std::map<int, MowenTotal> mowenTotals(const HeroInfo& hero);
