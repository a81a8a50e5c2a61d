#pragma once

#include "tests/journey/kit/Traveller.h"

#include <span>
#include <string>
#include <vector>

// One thing that `rehearse` can do. It makes itself known by being there:
//
//     static bool strolls(const Run::Arguments &arguments) {
//         return rehearse({.name = "stroll", .seed = arguments.number(0, 1)}, story);
//     }
//     static const Run s_run("stroll", "[SEED]", "walks about", strolls);
struct Run {
    struct Arguments { // those behind the run's name
        unsigned number(std::size_t index, unsigned otherwise) const;

        std::vector<std::string> words;
    };
    using Function = bool (*)(const Arguments &); // whether all went well

    Run(const char *name, const char *usage, const char *purpose, Function function);
    static std::span<const Run> all();

    const char *name;
    const char *usage;
    const char *purpose;
    Function function;
};

// To whoever has started the program, also from inside a journey, whose own output goes to its log.
[[gnu::format(printf, 1, 2)]] void report(const char *format, ...);

// Plays a journey, and reports what went wrong in it.
bool rehearse(const Journey &journey, const Story &story);
