/*
 * Checks the two role tables whose answers are drawn at random: names joined from parts, and talks
 * chosen by gender and level. The tests either leave just one possible result or draw thousands of
 * times and look at which ids turn up.
 */
#include "Classes/Data/Tables/RoleTables.h"

#include "platform/Chance.h"
#include "tests/support/LogLines.h"
#include "tests/support/TableFile.h"

#include <gmock/gmock.h>

#include <map>

using namespace Dunmarrow;
using testing::AnyOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Key;
using testing::StartsWith;
using testing::UnorderedElementsAre;

TEST(RoleTables, PutNamesTogether) {
    CRoleNameBaseData names;
    LogLines log;
    // With no parts loaded, the counts of the three groups take the place of a name.
    EXPECT_STREQ(names.GetRoleNameBase(), "X:0,M:0,W:0");
    EXPECT_THAT(log.take(), ElementsAre(HasSubstr("Info{[ORVEL]: ERROR: X:0,M:0,W:0}")));

    TableFile file;
    // A name joins a text of type 1 with one of type 3. The empty type 3 text must never be drawn,
    // or "Al" alone could come out.
    file.row(1, "Al").row(3, "").row(3, "bert").row(2, "ma").row(4, "x");
    ASSERT_TRUE(file.load(names));
    EXPECT_THAT(log.take(), ElementsAre(HasSubstr("{role name base data error!} {readBuffer")));
    EXPECT_STREQ(names.GetRoleNameBase(), "Albert");
}

TEST(RoleTables, CutNamesBetweenLetters) {
    CRoleNameBaseData names;
    const std::string surname(50, 'a');
    // Each of these letters takes three bytes in UTF-8. Four bring the name to 62 bytes; a fifth
    // would make 65 and is dropped whole rather than cut in the middle.
    ASSERT_TRUE(TableFile().row(1, surname).row(3, "霜霜霜霜霜").load(names));
    EXPECT_EQ(names.GetRoleNameBase(), surname + "霜霜霜霜");
}

TEST(RoleTables, TalkByGenderAndLevel) {
    CRoleTalkData talks;
    EXPECT_FALSE(talks.GetRoleTalkByGenderAndLvl(1, 1));
    TableFile file;
    file.row(1, 1, 0, 0, 0, 0, 0, "").row(2, 1, 0, 0, 0, 0, 0, "").row(3, 0, 0, 0, 0, 0, 0, "");
    // The four numbers after the type are the first and last id of a group and its lowest and
    // highest level. Level 5 reaches 300, 301 and 303, level 30 reaches 302 and 303, and level 100
    // only 303.
    file.row(300, 2, 300, 301, 1, 20, 0, "").row(301, 2, 300, 301, 1, 20, 0, "");
    file.row(302, 2, 302, 302, 21, 99, 0, "").row(303, 2, 303, 303, 1, 100, 0, "");
    ASSERT_TRUE(file.load(talks));
    const auto heard = [&](int gender, int level) {
        std::map<int, int> count;
        for (int i = 0; i < 4000; ++i)
            count[talks.GetRoleTalkByGenderAndLvl(gender, level)->id] += 1;
        return count;
    };
    // A fixed seed makes the draws the same in each run.
    platform::Chance::seed(1);
    EXPECT_THAT(heard(1, 5), UnorderedElementsAre(Key(1), Key(2), Key(300), Key(301), Key(303)));
    EXPECT_THAT(heard(0, 30), UnorderedElementsAre(Key(3), Key(302), Key(303)));
    // No talk has gender 7, so the first talk stands in for that part.
    EXPECT_THAT(heard(7, 100), UnorderedElementsAre(Key(1), Key(303)));
    // About three draws in four go to the talks by gender, the rest to the groups by level.
    EXPECT_NEAR(heard(0, 30)[3], 3000, 200);
}

// Talks that point anywhere, and groups that are empty.
TEST(RoleTables, FallBackToTheFirstTalk) {
    CRoleTalkData talks;
    TableFile file;
    // This group points at ids that have no rows, and the next one ends before it starts. Neither
    // may give null or a row of its own.
    file.row(1, 5, 0, 0, 0, 0, 0, "").row(300, 5, 9000, 9010, 1, 50, 0, "");
    ASSERT_TRUE(file.row(301, 5, 300, 299, 51, 99, 0, "").load(talks));
    // Runs through genders 0 to 2 and levels 0 to 119, so levels outside both groups are covered
    // too.
    for (int i = 0; i < 1000; ++i)
        EXPECT_EQ(talks.GetRoleTalkByGenderAndLvl(i % 3, i % 120)->id, 1);
}
