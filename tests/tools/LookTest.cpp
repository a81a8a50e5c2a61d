/*
 * Checks that a faulty kit.txt makes the constructor of Look throw a SourceError that names the
 * file, the line, the column and the mistake. Each case works in a temporary copy of the real
 * look.
 */
#include "tools/pack/drawing/Look.h"

#include "tests/support/TemporaryFolder.h"
#include "tools/pack/files.h"

#include <gtest/gtest.h>

namespace {

using namespace pack;

TEST(Look, SaysWhereTheKitIsWrong) {
    // Lines and columns count from 1: in the third case 'y' is the 18th character.
    const struct {
        const char *line;
        const char *fault;
    } cases[] = {
        {"hat  sM1,2L3,4", ":1:1: a line of the kit is 'name = pieces' or 'name: values'"},
        {"hat = sM1,2L3,4\nhat = sO1,2,3", ":2:1: 'hat' stands in the kit already"},
        {"hat = sM1,2L3,4; yO5,5,5", ":1:18: no colour has the letter 'y'"},
        {"hat = s3M1,2L3", ":1:13: L takes 2 numbers"},
        {"hat = sL1,2", ":1:8: a path starts with M, O or R"},
        {"hat = sM1,2V3", ":1:12: a path has no command 'V'; there are M L Q C Z O R"},
        {"hat = s", ":1:8: a path is missing"},
        {"hat = | sM1,2L3,x", ":1:17: a number is missing in this path"},
        {"skin: #12345", ":1:6: '#12345' is not a colour; one is written #RRGGBB"},
    };
    for (const auto &[line, fault] : cases) {
        TemporaryFolder folder;
        // The copy comes first: without an option to overwrite, it would throw on a kit.txt that
        // is there already.
        std::filesystem::copy("resources/look", folder.path());
        std::string kit = folder.write("kit.txt", line);
        try {
            Look look(folder.path());
            ADD_FAILURE() << line << " was taken";
        } catch (const SourceError &error) {
            EXPECT_EQ(error.what(), kit + fault);
        }
    }
}

} // namespace
