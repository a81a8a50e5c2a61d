/*
 * Runs the game's loaders over the built package and checks that its contents fit what the code
 * expects of them. The fixture sets the search paths before each test, and each test then loads
 * what it needs: texts, settings, the word list or the quiz database. A failure here therefore
 * usually points to the data or to a number in these lists rather than to a loader.
 */
#include "Classes/Common/ClientSettings.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/SqliteQuery.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/BattleProps.h"
#include "Classes/Data/Tables/SensitiveWords.h"
#include "Classes/Game/SearchPaths.h"
#include "engine/files/CCFileUtils.h"

#include <gmock/gmock.h>

using testing::Each;
using testing::HasSubstr;
using testing::Not;

namespace {

// The application package that the build has made, read by the game's own code.
class Package : public testing::Test {
protected:
    Package() { initializePaths(); }
    ~Package() override { orvel2d::CCFileUtils::purgeFileUtils(); }
};

} // namespace

TEST_F(Package, textsHaveThePlacesThatTheGameFills) {
    LoadStrings();
    // These texts take one whole number; one that lost its placeholder would not show 4711.
    for (const int id : {62,  67,  73,  90,  99,  119, 123, 128, 134, 142, 144, 146, 147, 148, 162,
                         163, 164, 186, 207, 212, 244, 249, 272, 54,  55,  56,  275, 276, 277})
        EXPECT_THAT(formatString(GetString(id), 4711), HasSubstr("4711")) << id;
    // These take a string instead, so an id must stand in the list that matches its placeholder.
    for (const int id : {45, 199, 200, 201, 202, 203, 236, 237, 238, 239, 240, 241})
        EXPECT_THAT(formatString(GetString(id), "Ailwin"), HasSubstr("Ailwin")) << id;
    EXPECT_STREQ(formatString(GetString(255), 3, 4), "3/4");
    // The second number has to be padded to two digits, as the seconds of a clock are: 3 and 4
    // give 3:04.
    EXPECT_THAT(formatString(GetString(74), 3, 4), HasSubstr("3:04"));
    EXPECT_STREQ(formatString(GetString(88), 0.5), "0.50");
}

TEST_F(Package, otherTextsAreShownAsTheyStand) {
    LoadStrings();
    const auto check = [](int first, int last) {
        for (int id = first; id <= last; ++id) {
            // The assertion leaves only the lambda, so a null text ends its own range while the
            // other ranges are still checked.
            ASSERT_NE(GetString(id), nullptr) << id;
            EXPECT_THAT(GetString(id), Not(HasSubstr("%"))) << id;
            // A number beyond the table gets the pointer of text 1, and so does 0. Comparing
            // pointers thus uncovers ids that the table lacks; id 1 itself is exempt.
            EXPECT_TRUE(id == 1 || GetString(id) != GetString(0)) << id;
        }
    };
    constexpr std::pair<int, int> kRanges[] = {
        {1, 8},     {10, 10},   {27, 27},   {29, 41},   {50, 50},   {52, 52},   {57, 57},   {59, 60},   {64, 66},
        {68, 72},   {75, 84},   {86, 86},   {89, 89},   {94, 96},   {100, 106}, {109, 110}, {112, 112}, {120, 121},
        {124, 127}, {129, 132}, {150, 153}, {155, 155}, {158, 159}, {161, 161}, {165, 170}, {178, 178}, {180, 181},
        {183, 185}, {187, 187}, {197, 198}, {204, 206}, {213, 213}, {219, 221}, {226, 226}, {234, 235}, {243, 243},
        {245, 248}, {250, 254}, {256, 260}, {264, 271}, {273, 274}};
    for (const auto &[first, last] : kRanges)
        check(first, last);
}

TEST_F(Package, speaksOneLanguage) {
    const auto expectEnglish = [](const char *text) {
        // In UTF-8 these bytes begin the characters from U+3000 to U+9FFF, which include the
        // common Chinese ones and their punctuation. Accented Latin letters begin with lower bytes
        // and pass.
        constexpr const char *kChineseLeadBytes = "\xE3\xE4\xE5\xE6\xE7\xE8\xE9";
        // Null is allowed, since not every number has a text. The message is built only on
        // failure, when the text cannot be null.
        EXPECT_FALSE(text && std::strpbrk(text, kChineseLeadBytes)) << text;
    };
    LoadStrings();
    LoadErrorTips();
    for (std::uint32_t id = 0; id < 2000; ++id) {
        expectEnglish(GetString(id));
        expectEnglish(GetErrorTips(id));
    }
    for (const char *name : Dunmarrow::BattlePropName)
        expectEnglish(GetWord(name));
}

TEST_F(Package, everyErrorHasItsText) {
    LoadErrorTips();
    // 136 is the highest code that has a text, as GameTextsTest shows; a new code needs this bound
    // raised.
    for (std::uint32_t code = 0; code <= 136; ++code)
        EXPECT_TRUE(isNonEmptyString(GetErrorTips(code))) << code;
}

TEST_F(Package, settingsAreWhole) {
    testing::internal::CaptureStdout();
    readAppInternalConfig();
    readPlatformConfig();
    std::fflush(stdout);
    // Complaints about a wrong value contain this word, as in "is not a whole number".
    EXPECT_THAT(testing::internal::GetCapturedStdout(), Not(HasSubstr("not")));
    EXPECT_EQ(g_nPlatformId, 14);
    for (const SLoginServerAddress &address : LoginServerAddress) {
        EXPECT_STREQ(address.Ip, "127.0.0.1");
        EXPECT_NE(address.Port, 0);
    }
    EXPECT_GT(HeroScale.Hero_scale, 0);
    EXPECT_GT(HeroScale.Hero_Captain, 0);
    EXPECT_EQ(QQJoinGroups.size(), 2);
    // Reads the struct as 21 consecutive 32-bit numbers, so that each is checked without being
    // named. The count has to grow with the struct, or new levels go untested.
    const auto &levels = reinterpret_cast<const std::array<std::int32_t, 21> &>(LevelFunctionLimit);
    EXPECT_THAT(levels, Each(testing::Gt(0)));
    // The guide's groups follow each other.
    EXPECT_LT(LevelFunctionLimit.Open_HeroEvo, LevelFunctionLimit.Open_Friend);
    EXPECT_LT(LevelFunctionLimit.Open_Friend, LevelFunctionLimit.Open_EquipRefine);
    EXPECT_LT(LevelFunctionLimit.Open_EquipRefine, LevelFunctionLimit.Open_HeroShenGe);
}

TEST_F(Package, wordsAreReadToTheEnd) {
    std::vector<std::string> words;
    // True means that the reading reached the end of the file; an empty line in between would stop
    // it early and give false.
    EXPECT_TRUE(InitSensitiveData(words, "data/SensitiveWord.txt"));
    EXPECT_FALSE(words.empty());
}

TEST_F(Package, quizHasQuestionsOfEverySubject) {
    CSqliteDatabase database;
    ASSERT_TRUE(database.open("data/questions.db"));
    // Each subject completes a table name, such as ScienceQuestion, so the spelling has to be that
    // of the database, "Etertainment" included.
    for (const char *subject : {"Science", "Lifestyle", "History", "Geography", "Sport", "Etertainment"}) {
        ASSERT_TRUE(database.Query(formatString("select * from %sQuestion", subject)));
        EXPECT_GE(database.GetResult().rows, 10);
        EXPECT_EQ(database.GetResult().columns, 6);
    }
}
