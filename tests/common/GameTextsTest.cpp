/*
 * Checks how texts are looked up by number, by word and by error code after being loaded from
 * small plist files. Each test writes its files into a temporary folder on the search path, calls
 * a loader and then asks for texts. The loaded texts are global, so a test relies on its own load
 * call to replace those of the test before.
 */
#include "Classes/Common/GameTexts.h"

#include "engine/files/CCFileUtils.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>

using orvel2d::CCFileUtils;

namespace {

class GameTexts : public testing::Test {
protected:
    GameTexts() { CCFileUtils::sharedFileUtils()->addSearchPath(folder.path()); }
    // Dropping the shared instance also drops the search path to the folder that is about to
    // vanish.
    ~GameTexts() override { CCFileUtils::purgeFileUtils(); }

    void write(const std::string &name, const std::string &entries) {
        folder.write("localization/chs/fonts/" + name, "<plist><dict>" + entries + "</dict></plist>");
    }

    TemporaryFolder folder;
};

std::string entry(const std::string &key, const std::string &text) {
    return "<key>" + key + "</key><string>" + text + "</string>";
}

} // namespace

TEST_F(GameTexts, areFoundByNumber) {
    write("strings.xml", entry("Number", "3") + entry("1", "one") + entry("2", "") + entry("3", "三"));
    LoadStrings();
    EXPECT_STREQ(GetString(3), "三");
    // An empty entry within the range gives null, whereas the numbers outside 1 to 3 below fall
    // back to text 1.
    EXPECT_EQ(GetString(2), nullptr);
    for (const std::uint32_t id : {0u, 1u, 4u, 0xFFFFFFFFu})
        EXPECT_STREQ(GetString(id), "one");
}

TEST_F(GameTexts, fixedWordsGiveWayToEntries) {
    write("strings.xml", entry("Number", "1") + entry("1", "one") + entry("生命", "Life") + entry("攻击", ""));
    LoadStrings();
    EXPECT_STREQ(GetWord("生命"), "Life");
    // A word without a filled entry comes back as it is. "1" and "Number" have entries, but these
    // do not count as words.
    for (const char *word : {"攻击", "防御", "1", "Number", ""})
        EXPECT_STREQ(GetWord(word), word);
    // Loading again forgets the words of the previous file, so the translation must be gone.
    write("strings.xml", entry("Number", "1"));
    LoadStrings();
    EXPECT_STREQ(GetWord("生命"), "生命");
}

TEST_F(GameTexts, damagedFilesGiveNoTexts) {
    // The count decides whether there are texts at all: with an empty, zero, negative, huge or
    // non-numeric one even the existing entry 1 is not served.
    for (const char *number : {"", "0", "-5", "2000000000", "many"}) {
        write("strings.xml", entry("Number", number) + entry("1", "one"));
        LoadStrings();
        EXPECT_EQ(GetString(0), nullptr) << number;
        EXPECT_EQ(GetString(1), nullptr) << number;
    }
    folder.write("localization/chs/fonts/strings.xml", "<plist><dict><key>Number");
    LoadStrings();
    LoadErrorTips(); // missing
    EXPECT_EQ(GetString(1), nullptr);
    EXPECT_EQ(GetErrorTips(1), nullptr);
}

TEST_F(GameTexts, errorsAreFoundByCode) {
    write("errortips.xml", entry("ERROR_NONE", "fine") + entry("ERROR_GUILD_SAMENAME", "taken"));
    LoadErrorTips();
    EXPECT_STREQ(GetErrorTips(0), "fine");
    // Code 1 shares the text of code 0, but code 2, which has no entry here, gives null instead of
    // a fallback.
    EXPECT_STREQ(GetErrorTips(1), "fine");
    EXPECT_EQ(GetErrorTips(2), nullptr);
    EXPECT_STREQ(GetErrorTips(136), "taken");
    EXPECT_EQ(GetErrorTips(137), nullptr);
}
