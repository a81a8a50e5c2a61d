/*
 * Turns a line of words into a change of the faults, by looking its first word up in two tables of
 * member pointers.
 */
#include "standin/Faults.h"

#include <sstream>

namespace standin {

bool Faults::add(const std::string &words) {
    struct {
        const char *name;
        bool Faults::*isOn;
    } const switches[] = {{"refuse", &Faults::refuse}, {"silent", &Faults::silent}, {"endless", &Faults::endless}};
    struct {
        const char *name;
        int Faults::*count;
    } const counts[] = {{"close", &Faults::close},
                        {"pieces", &Faults::pieces},
                        {"join", &Faults::join},
                        {"cut", &Faults::cut},
                        {"result", &Faults::result}};

    std::istringstream stream(words);
    std::string name;
    stream >> name;
    if (name == "well") {
        *this = {};
        return true;
    }
    // A switch takes no number; the assignment itself yields the true that is returned.
    for (const auto &[fault, isOn] : switches)
        if (name == fault)
            return this->*isOn = true;
    // "close 40" sets close to 40 and returns true; without a readable number the answer is false.
    for (const auto &[fault, count] : counts)
        if (name == fault)
            return bool(stream >> this->*count);
    return false;
}

} // namespace standin
