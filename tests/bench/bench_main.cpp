/*
 * Keeps the list of figures, times work and prints the results. Each Figure constructed adds its
 * name, unit and function to one shared list; main sorts the list, checks the names it was given
 * and measures the wanted figures one by one. A figure that needs a fresh process goes through
 * measuredApart, which runs this same program again and reads the numbers it prints.
 */
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <string_view>
#include <vector>

#include "bench.h"
#include "engine/log.h"

namespace {
struct Entry {
  std::string name, unit;
  double (*measure)();
};
// The list is a local static, so it exists when the first Figure asks for it, even before main
// begins.
std::vector<Entry>& figures() {
  static std::vector<Entry> all;
  return all;
}
double now() {
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}
}  // namespace

Figure::Figure(std::string name, std::string unit, double (*measure)()) {
  figures().push_back({std::move(name), std::move(unit), measure});
}

double millisecondsOf(const std::function<void()>& work) {
  const double start = now();
  work();
  return now() - start;
}

// The first run only warms up. Then work repeats for 500 ms and at least 5 times, and the middle
// run counts: of 6 sorted runs, the one at index 3.
double millisecondsPer(const std::function<void()>& work) {
  work();
  std::vector<double> runs;
  const double end = now() + 500;
  do runs.push_back(millisecondsOf(work));
  while (now() < end || runs.size() < 5);
  std::ranges::nth_element(runs, runs.begin() + static_cast<std::ptrdiff_t>(runs.size() / 2));
  return runs[runs.size() / 2];
}

std::vector<double> measuredApart(const std::string& settings, const std::string& figure) {
  std::vector<double> numbers;
  // The path needs our own pid: under /proc/self the shell that popen starts would find itself.
  const std::string command = settings + " /proc/" + std::to_string(getpid()) + "/exe " + figure;
  if (std::FILE* const output = popen(command.c_str(), "r")) {
    for (double number; std::fscanf(output, "%lf", &number) == 1;) numbers.push_back(number);
    pclose(output);
  }
  return numbers;
}

int main(int argc, char** argv) {
  setLogEnabled(false);
  setenv("LC_ALL", "zh_CN.UTF-8", 1);  // the same figures on every machine
  std::ranges::sort(figures(), {}, &Entry::name);
  // A name that is not known ends the program before anything is measured.
  for (const std::string_view name : std::vector<std::string_view>(argv + 1, argv + argc))
    if (std::ranges::count(figures(), name, &Entry::name) == 0) {
      std::fprintf(stderr, "there is no figure %s\n", name.data());
      return 2;
    }
  for (const Entry& figure : figures()) {
    const bool wanted =
        argc < 2 || std::any_of(argv + 1, argv + argc, [&](const char* name) { return figure.name == name; });
    if (wanted) std::printf("%-24s %12.4g %s\n", figure.name.c_str(), figure.measure(), figure.unit.c_str());
  }
}
