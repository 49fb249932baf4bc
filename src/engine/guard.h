// The one guard around every entry from outside: frame, touch, timer, network. What fails inside is reported, the call
// is abandoned, and the client goes on.
#pragma once
#include <exception>
#include <string>

// The client's crash trap sets itself here; without one the fault is only logged.
using FaultReporter = void (*)(const std::string& message);
void setFaultReporter(FaultReporter reporter);
void reportFault(const std::string& message);

template <class Work>
void guarded(const Work& work) {
  try {
    work();
  } catch (const std::exception& fault) { reportFault(fault.what()); } catch (...) {
    reportFault("unknown fault");
  }
}
