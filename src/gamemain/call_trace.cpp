#include "gamemain/call_trace.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <cstdlib>
#include <memory>

namespace {
void* calls[48];
int callCount = 0;

std::string nameOf(void* call) {
  Dl_info info{};
  if (dladdr(call, &info) == 0 || !info.dli_sname) return "?";
  const std::unique_ptr<char, decltype(&std::free)> plain(
      abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr), &std::free);
  return plain ? plain.get() : info.dli_sname;
}
}  // namespace

// By the time an exception is caught its calls are gone, so they are noted when it is thrown: under the name that the
// compiler calls for each `throw`.
[[noreturn]] void noteAndThrow(void* thrown, void* type, void (*destroy)(void*)) __asm__("__cxa_throw");

void noteAndThrow(void* thrown, void* type, void (*destroy)(void*)) {
  callCount = backtrace(calls, std::size(calls));
  static const auto systemThrow = reinterpret_cast<decltype(&noteAndThrow)>(dlsym(RTLD_NEXT, "__cxa_throw"));
  systemThrow(thrown, type, destroy);
  std::abort();
}

std::string callTraceOfLastThrow() {
  std::string trace;
  for (int i = 1; i < callCount; ++i) trace += nameOf(calls[i]) + "\n";
  return trace;
}
