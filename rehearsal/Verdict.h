#pragma once

#include "rehearsal/Run.h"

// Reports a figure that the game's pace is held to, and fails the journey that it is called in if it isn't met.
//     judge(minutes <= 20, "level 10 after %.0f minutes (at most 20)", minutes);
template <class... Values>
bool judge(bool isMet, const char *format, Values... values) {
    report("%s ", isMet ? "  ok  " : "MISSED");
    report((std::string(format) + "\n%s").c_str(), values..., "");
    if (!isMet)
        ADD_FAILURE() << "missed";
    return isMet;
}
