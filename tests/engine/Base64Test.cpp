#include "engine/base/base64.h"
#include <gtest/gtest.h>

using namespace orvel2d;

TEST(Base64, decodes) {
    const struct {
        std::string text, bytes;
    } cases[] = {
        {"", ""},
        {"Zg==", "f"},
        {"Zm8=", "fo"},
        {"Zm9v", "foo"},
        {"Zm 9v\r\nYm-Fy", "foobar"}, // other letters are skipped
        {"Zm9vYm", "foo"},            // without an end, pending letters are dropped
        {"Zm9v=Zm9v", "foo"},         // '=' ends the text
        {"Zm9vZ===", ""},             // one letter makes no byte: bad
        {"+/+/AP8A", "\xFB\xFF\xBF" + std::string("\0\xFF\0", 3)},
    };
    for (const auto &[text, bytes] : cases) {
        const auto decoded = decodeBase64(text);
        EXPECT_EQ(std::string(decoded.begin(), decoded.end()), bytes) << text;
    }
}
