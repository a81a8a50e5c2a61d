#include "Classes/Common/SensitiveWords.h"

#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>

TEST(SensitiveWords, areReadInOrder) {
    const TemporaryFolder folder;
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
