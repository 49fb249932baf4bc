#include <dlfcn.h>

#include <cstdlib>

// The search for leaks follows pointers from the threads' own memory too. For what libraries that were loaded later
// keep there, it guesses the bounds, and may then read where nothing is. Without that guess it finds the same memory
// through the system's list.
// Freed memory waits for touches that come too late. A quarter of the usual amount is still seconds of play, and takes
// a sixth off the time of all tests: new memory is dear.
extern "C" const char* __asan_default_options();
const char* __asan_default_options() { return "intercept_tls_get_addr=0:quarantine_size_mb=64"; }

// On a machine that has never drawn, the graphics driver fills its cache of shaders, and forgets some memory over it.
// What was unloaded with the last canvas has no name by the end.
extern "C" const char* __lsan_default_suppressions();
const char* __lsan_default_suppressions() { return "leak:libgallium\nleak:<unknown module>\n"; }

namespace {
[[maybe_unused]] void* const driver = [] {
  // The software renderer compiles its shaders while it runs. What its optimiser makes beside the sanitizers draws
  // nothing but black.
  setenv("GALLIVM_PERF", "nopt", 0);
  // The graphics driver keeps its state until the program ends, but would be unloaded with the last canvas: then
  // nothing would point to it any longer.
  return dlopen("libEGL_mesa.so.0", RTLD_LAZY | RTLD_NODELETE);
}();
}  // namespace
