/*
 * Collects the runs that register themselves during static initialisation, and plays journeys,
 * reporting their troubles to the output the program started with.
 */
#include "rehearsal/Run.h"

#include <cstdarg>
#include <unistd.h>

// Duplicated at startup, so it still leads to the starter once standard output points elsewhere.
static const int s_output = dup(STDOUT_FILENO);

// Made on first use, because a run elsewhere may register before this file's statics exist.
static std::vector<Run> &runs() {
    static std::vector<Run> runs;
    return runs;
}

unsigned Run::Arguments::number(std::size_t index, unsigned otherwise) const {
    return index < words.size() ? unsigned(std::strtoul(words[index].c_str(), nullptr, 10)) : otherwise;
}

Run::Run(const char *name, const char *usage, const char *purpose, Function function)
    : name(name), usage(usage), purpose(purpose), function(function) {
    // Keeps a copy, sorted by name; the string_view makes the comparison go by text, not by
    // address.
    runs().insert(std::ranges::upper_bound(runs(), std::string_view(name), {}, &Run::name), *this);
}

std::span<const Run> Run::all() {
    return runs();
}

void report(const char *format, ...) {
    std::va_list values;
    va_start(values, format);
    vdprintf(s_output, format, values);
    va_end(values);
}

bool rehearse(const Journey &journey, const Story &story) {
    const std::string troubles = troublesOf(journey, story);
    if (!troubles.empty())
        report("%s(the whole log: build/shots/%s.log)\n", troubles.c_str(), journey.name.c_str());
    return troubles.empty();
}
