/*
 * Starts a single run, chosen by the first argument from those that the other files define. The
 * surroundings and the data folder must be ready before it is called, and it gets the remaining
 * arguments. The exit code is 0 if it went well, 1 if not.
 */
#include "rehearsal/Run.h"
#include "tests/support/Surroundings.h"
#include "tests/support/TemporaryFolder.h"

// Returns 2, so that a script can tell a wrong name from a run that failed.
static int explain() {
    report("rehearse RUN, in the project's folder, plays the game by itself. The runs:\n");
    for (const Run &run : Run::all())
        report("  %-24s %s\n", (std::string(run.name) + " " + run.usage).c_str(), run.purpose);
    return 2;
}

int main(int count, char **arguments) {
    const auto run = std::ranges::find(Run::all(), std::string_view(count > 1 ? arguments[1] : ""), &Run::name);
    if (run == Run::all().end())
        return explain();
    prepareSurroundings();
    const TemporaryFolder data; // nothing is written among the user's own files
    setenv("XDG_DATA_HOME", data.path().c_str(), 1);
    return run->function({{arguments + 2, arguments + count}}) ? 0 : 1;
}
