// The client's figures. Each is measured by a function in a tests/bench/bench_<area>.cpp file:
//
//   FIGURE(tables_load_ms, "ms") { return millisecondsPer([] { loadTables(); }); }
//
// `build/bench` prints one line each: name, value, unit. `build/bench NAME...` measures those alone.
#pragma once
#include <functional>
#include <string>
#include <vector>

struct Figure {
  Figure(std::string name, std::string unit, double (*measure)());
};

#define FIGURE(name, unit)                              \
  static double name();                                 \
  static const Figure name##_figure{#name, unit, name}; \
  static double name()

double millisecondsOf(const std::function<void()>& work);
// The median of many runs.
double millisecondsPer(const std::function<void()>& work);

// For what needs a process of its own: runs the benchmark anew with these settings in its environment ("A=1 B=2") for
// that figure, and reads the numbers that it prints.
std::vector<double> measuredApart(const std::string& settings, const std::string& figure);
