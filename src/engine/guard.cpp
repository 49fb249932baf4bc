/*
 * Keeps one process-wide reporter; setting nullptr brings back logging of faults through warn.
 */
#include "engine/guard.h"

#include "engine/log.h"

namespace {
FaultReporter reporter = nullptr;
}

void setFaultReporter(FaultReporter next) { reporter = next; }
void reportFault(const std::string& message) {
  if (reporter)
    reporter(message);
  else
    warn("fault: " + message);
}
