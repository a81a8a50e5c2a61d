#include "tests/support/Surroundings.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <optional>

int main(int count, char **arguments) {
    prepareSurroundings();
    testing::InitGoogleMock(&count, arguments);
    // Nothing is written among the user's own files. The child of a death test, which can't tidy up, has its parent's
    // folder.
    std::optional<TemporaryFolder> data;
    if (GTEST_FLAG_GET(internal_run_death_test).empty())
        setenv("XDG_DATA_HOME", data.emplace().path().c_str(), 1);
    return RUN_ALL_TESTS();
}
