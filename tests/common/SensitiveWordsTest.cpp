/*
 * Checks the reading of the word list, the test for unfit names and the masking of words in
 * sentences. The reading tests use files of their own. The other two put a short list into the
 * global data manager while they run.
 */
#include "Classes/Data/Tables/SensitiveWords.h"

#include "Classes/Data/Tables/CGameDataManager.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>

TEST(SensitiveWords, areReadInOrder) {
    const TemporaryFolder folder;
    // An empty line stops the reading and makes the result false; a line break at the very end has
    // the same effect. Blanks and duplicates are kept, empty fields dropped. The literals are
    // split after the byte order mark because a following "a" or "b" would be taken as part of the
    // hex escape.
    struct {
        const char *content;
        bool isWhole;
        std::vector<std::string> words;
    } const cases[] = {
        {"\xEF\xBB\xBF"
         "a,b",
         true,
         {"a", "b"}},
        {"\xEF\xBB\xBF"
         "b, a ,,b\r\n,,\r\n中",
         true,
         {"b", " a ", "b", "中"}},
        {"\xEF\xBB\xBF"
         "a,b,,c\r\n",
         false,
         {"a", "b", "c"}},
        {"\xEF\xBB\xBF"
         "a\r\n\r\nb",
         false,
         {"a"}},
        {"", false, {}},
    };
    for (const auto &[content, isWhole, words] : cases) {
        std::vector<std::string> found;
        EXPECT_EQ(InitSensitiveData(found, folder.write("words.txt", content)), isWhole) << content;
        EXPECT_EQ(found, words);
    }
    std::vector<std::string> found;
    EXPECT_FALSE(InitSensitiveData(found, folder.path() + "missing.txt"));
}

namespace {

// The manager's words are those of the test while this lives.
class SensitiveTexts : public testing::Test {
protected:
    SensitiveTexts() : m_kept(std::exchange(words(), {"rogue", "坏人", "🐉龙"})) {}
    ~SensitiveTexts() override { words() = m_kept; }

private:
    static std::vector<std::string> &words() {
        // The cast lets the fixture swap the manager's own list, which its destructor puts back
        // for later tests.
        return const_cast<std::vector<std::string> &>(Dunmarrow::CGameDataManager::getInstance().GetSensitiveWord());
    }
    std::vector<std::string> m_kept;
};

} // namespace

TEST_F(SensitiveTexts, areFound) {
    for (const char *text : {"Mara", "Gm", "龙骑士"})
        EXPECT_FALSE(IsContainSensitiveWord(text)) << text;
    // Names are judged more strictly than sentences: a blank, a hyphen or a percent sign is
    // enough, and empty or null text counts as unfit too.
    for (const char *text : {"", "a b", "a-b", "GM Mara", "a\\n", "ＧＭ", "the rogue", "好坏人", "100%"})
        EXPECT_TRUE(IsContainSensitiveWord(text)) << text;
    EXPECT_TRUE(IsContainSensitiveWord(nullptr));
}

TEST_F(SensitiveTexts, areMaskedInSentencesWhereverTheyStand) {
    // A null in "shown" means that the sentence stays as written. Each character, not each byte,
    // gives one star: the two characters of 🐉龙 take seven bytes but become "**". Words are also
    // masked inside longer ones.
    const struct {
        const char *written, *shown;
    } cases[] = {
        {"", ""},
        {"Well-done (all of you): 3/5 wins", nullptr},
        {":-) 100% [sic] <3 a\\n; 'tis = x++", nullptr},
        {"GM? My gm judgment", nullptr},
        {"rogue", "*****"},
        {"rogue,rogue (rogue)", "*****,***** (*****)"},
        {"a roguery, rogues, 1rogue", "a *****ry, *****s, 1*****"},
        {"好坏人！坏人rogue", "好**！*******"},
        {"a🐉龙b", "a**b"},
    };
    for (const auto &[written, shown] : cases)
        EXPECT_EQ(ReplaceSensitiveWord(written), shown ? shown : written);
}
