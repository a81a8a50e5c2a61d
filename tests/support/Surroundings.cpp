#include "tests/support/Surroundings.h"

#include <cstdlib>
#include <dlfcn.h>
#include <sanitizer/lsan_interface.h>

// Fontconfig keeps what it has read for the life of the program; libsndfile loses a little with each damaged Ogg file.
extern "C" const char *__lsan_default_suppressions() {
    return "leak:libfontconfig\nleak:libvorbis\n";
}
// The sanitizer guesses where a loaded library's thread-local variables lie, and now and then so wrongly that the count
// of leaks crashes. It finds them without that.
extern "C" const char *__asan_default_options() {
    return "intercept_tls_get_addr=0";
}
extern "C" const char *__lsan_default_options() {
    return "print_suppressions=0";
}
extern "C" const char *__ubsan_default_options() {
    return "print_stacktrace=1";
}
// cpp-httplib keeps its patterns in statics, and isn't built for the sanitizer, which so misses the guard round them.
extern "C" const char *__tsan_default_suppressions() {
    return "race:libfontconfig\nrace:regex_traits\n";
}

// What it loses while it reads its settings is not counted at all: to look a leak up among the suppressed ones would
// cost every test half a second.
static void startFontconfig() {
#if __has_feature(address_sanitizer)
    const __lsan::ScopedDisabler uncounted;
    if (const auto start = reinterpret_cast<int (*)()>(dlsym(RTLD_DEFAULT, "FcInit")))
        start();
#endif
}

void prepareSurroundings() {
    // Mesa unloads its driver before leaks are counted; kept loaded, its allocations can be told from ours.
    dlopen("libEGL_mesa.so.0", RTLD_LAZY | RTLD_NODELETE);
    dlopen("/usr/lib/x86_64-linux-gnu/dri/swrast_dri.so", RTLD_LAZY | RTLD_NODELETE);
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    setenv("ALSOFT_DRIVERS", "null", 0); // a sound device that nobody hears
    // Where there is a display, SDL would look for the desktop's message bus, and libdbus loses memory over that.
    setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", 1);
    // The software renderer draws without threads of its own: many tests run at once, and the thread sanitizer can't
    // see how its threads keep in step.
    setenv("LP_NUM_THREADS", "0", 0);
#if __has_feature(thread_sanitizer)
    setenv("MESA_SHADER_CACHE_DISABLE", "true", 0); // it writes with threads too; elsewhere it saves time
#endif
    startFontconfig();
}
