// The client's figures. Each is measured by a function in a tests/bench/bench_<area>.cpp file:
//
//   FIGURE(tables_load_ms, "ms") { return millisecondsPer([] { loadTables(); }); }
//
// `build/bench` prints one line each: name, value, unit. `build/bench NAME...` measures those alone.
#pragma once
#include <functional>
#include <string>

struct Figure {
  Figure(std::string name, std::string unit, double (*measure)());
};

#define FIGURE(name, unit)                              \
  static double name();                                 \
  static const Figure name##_figure{#name, unit, name}; \
  static double name()

// The median of many runs.
double millisecondsPer(const std::function<void()>& work);
