#include <dlfcn.h>

// The search for leaks follows pointers from the threads' own memory too. For what libraries that were loaded later
// keep there, it guesses the bounds, and may then read where nothing is. Without that guess it finds the same memory
// through the system's list.
extern "C" const char* __asan_default_options();
const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

// The graphics driver keeps its state there until the program ends, but would be unloaded with the last canvas: then
// nothing would point to it any longer.
[[maybe_unused]] static void* const driver = dlopen("libEGL_mesa.so.0", RTLD_LAZY | RTLD_NODELETE);
