#include "tests/support/Allocations.h"

// The linker leads the program's own calls of `operator new` here; CMakeLists.txt beside this file says so.

static thread_local std::size_t s_count = 0;

std::size_t allocationCount() {
    return s_count;
}

extern "C" {
void *__real__Znwm(std::size_t size);
void *__real__Znam(std::size_t size);

void *__wrap__Znwm(std::size_t size) {
    ++s_count;
    return __real__Znwm(size);
}

void *__wrap__Znam(std::size_t size) {
    ++s_count;
    return __real__Znam(size);
}
}
