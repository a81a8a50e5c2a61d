/*
 * Checks two tables whose rows carry a varying number of parts. A scene has four leading columns
 * and six for each line, a notice has two and then two for each segment, and a count in the row
 * says how many parts to read. The number given to TableFile is the width of the table, and one
 * too narrow for the leading columns is refused.
 */
#include "Classes/Data/Tables/StoryTable.h"
#include "Classes/Data/Tables/NoticeTables.h"

#include "tests/support/LogLines.h"
#include "tests/support/TableFile.h"

#include <gmock/gmock.h>

using namespace Dunmarrow;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(StoryTable, ReadsAsManyLinesAsASceneHas) {
    TableFile file(16);
    file.row(7, 2, 5, 1, 0, 3, 0, 0, "Latch", "first", 2, 4, 0, 0, "dropped", "dropped");
    file.row(7, 2, 5, 2, 0, 3, 0, 0, "", "again", 1, 1, 0, 0, "", "second");
    // It asks for three lines while 16 columns hold (16 - 4) / 6 = 2, so the third stays empty.
    file.row(8, 1, 1, 3, 0, 3, 0, 0, "", "a", 1, 1, 0, 0, "", "b");
    CPlotBaseDataList plots;
    LogLines log;
    ASSERT_TRUE(file.load(plots));
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ASSERT: Info{error data} {readBuffer, 60}")) << "one key twice";

    // The key is 7 * 100 + 2 * 10 + 5.
    const SPlotBaseData &scene = *plots.GetBasePlotData(725);
    ASSERT_EQ(scene.lines.size(), 1);
    EXPECT_STREQ(scene.lines[0].text, "first");
    EXPECT_STREQ(scene.lines[0].speaker, "Latch");
    const SPlotBaseData &last = *plots.GetBasePlotData(811);
    EXPECT_EQ(last.order, 2);
    ASSERT_EQ(last.lines.size(), 3);
    EXPECT_STREQ(last.lines[1].text, "b");
    EXPECT_EQ(last.lines[2].text, nullptr) << "the file has only two";
    EXPECT_FALSE(plots.GetBasePlotData(726));
}

TEST(StoryTable, RefusesCountsThatCannotBe) {
    // A bad count ends the load, but the row read before it stays available.
    for (const int lines : {-1, 0x7FFFFFFF}) {
        CPlotBaseDataList plots;
        EXPECT_FALSE(TableFile(4).row(7, 1, 1, 0).row(7, 1, 2, lines).load(plots));
        EXPECT_TRUE(plots.GetBasePlotData(711));
        EXPECT_FALSE(plots.GetBasePlotData(712));
    }
    CPlotBaseDataList narrow;
    EXPECT_FALSE(TableFile(3).row(7, 1, 1, 0).load(narrow));
    CWorldNoticeDataList notices;
    EXPECT_FALSE(TableFile(1).row(1, 0).load(notices));

    CPlotBaseDataList uneven;
    LogLines log;
    // Fifteen columns leave 11 after the first four: one line and 5 over. That is logged, yet the
    // table loads.
    ASSERT_TRUE(TableFile(15).row(7, 1, 1, 1, 0, 3, 0, 0, "", "a").load(uneven));
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ASSERT: {readBuffer, 12}"));
}

// Lookups go by place from 1, so the row with id 9 is type 1.
TEST(NoticeTables, FindTemplatesByTheirPlace) {
    CWorldNoticeDataList notices;
    ASSERT_TRUE(TableFile(7).row(9, 2, 2, "", 1, " wins").row(8, 1, 1, "quiet", 1, "dropped").load(notices));
    ASSERT_EQ(notices.GetNoticeBaseByType(1)->segments.size(), 2);
    EXPECT_STREQ(notices.GetNoticeBaseByType(1)->segments[1].text, " wins");
    EXPECT_EQ(notices.GetNoticeBaseByType(2)->segments.size(), 1);
    LogLines log;
    EXPECT_FALSE(notices.GetNoticeBaseByType(0));
    EXPECT_FALSE(notices.GetNoticeBaseByType(3));
    EXPECT_EQ(log.take().size(), 2);
}
