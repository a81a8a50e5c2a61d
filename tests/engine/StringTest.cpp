/*
 * Pins down the exact results of the string class, the pretty printer and the log. Strings are
 * made through the create functions and then read as values, compared, or put into containers that
 * a visitor prints; log lines are caught from standard output. Many expectations are whole texts,
 * so a change of one tab or line break in the output shows up here.
 */
#include "engine/base/CCArray.h"
#include "engine/base/CCAutoreleasePool.h"
#include "engine/base/CCDictionary.h"
#include "engine/base/CCLog.h"
#include "engine/base/CCSet.h"
#include "engine/base/CCString.h"
#include "engine/base/CCValues.h"
#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

// The object calls back the printer's method for its own class, and containers pass the printer on
// to what they hold; the text gathers in the printer.
std::string printed(CCObject *object) {
    CCPrettyPrinter printer;
    object->acceptVisitor(printer);
    return printer.getResult();
}

std::string logged(const std::string &message) {
    testing::internal::CaptureStdout();
    // The message goes in as an argument, so a percent sign in it is not taken for a format.
    CCLog("%s", message.c_str());
    return testing::internal::GetCapturedStdout();
}

} // namespace

class String : public testing::Test {
protected:
    // Lives as long as one test and takes care of the objects that the create functions return,
    // which the tests do not release.
    CCThreadAutoreleasePool m_pool;
};

TEST_F(String, readsAsNumberAndTruth) {
    // Just the empty text, "0" and "false" are untrue, compared as text: "00" and "False" count as
    // true. Numbers are read from the front up to the first character that does not fit, so
    // "12abc" gives 12 and "no" gives 0.
    const struct {
        const char *text;
        int number;
        float real;
        bool truth;
    } cases[] = {{"", 0, 0, false},  {"0", 0, 0, false}, {"false", 0, 0, false},  {"False", 0, 0, true},
                 {"00", 0, 0, true}, {"no", 0, 0, true}, {"12abc", 12, 12, true}, {" -3.5", -3, -3.5f, true}};
    for (const auto &[text, number, real, truth] : cases) {
        CCString *string = CCString::create(text);
        EXPECT_EQ(string->intValue(), number) << text;
        EXPECT_EQ(string->floatValue(), real) << text;
        EXPECT_EQ(string->boolValue(), truth) << text;
    }
}

TEST_F(String, comparesBytesAndClasses) {
    CCString *string = CCString::create("7");
    EXPECT_TRUE(string->isEqual(CCString::create("7")));
    // The second string has a null byte as its second character; equality looks at the length too,
    // not just up to the null.
    EXPECT_FALSE(string->isEqual(CCString::create(std::string("7\0", 2))));
    EXPECT_FALSE(string->isEqual(CCInteger::create(7)));
    EXPECT_FALSE(string->isEqual(nullptr));
}

TEST_F(String, isMadeOfDataAndFormats) {
    // The given length is an upper limit: a null byte ends the text before it, and without one the
    // text stops after that many bytes.
    EXPECT_EQ(CCString::createWithData(reinterpret_cast<const unsigned char *>("ab\0cd"), 5)->str(), "ab");
    EXPECT_EQ(CCString::createWithData(reinterpret_cast<const unsigned char *>("abcd"), 3)->str(), "abc");
    EXPECT_EQ(CCString::createWithData(nullptr, 3), nullptr);
    EXPECT_EQ(CCString::createWithContentsOfFile("no such file"), nullptr);
    EXPECT_EQ(CCString::createWithFormat("%s %03d", "hero", 7)->str(), "hero 007");
    // The result is cut at 100 * 1024 - 1 characters.
    EXPECT_EQ(CCString::createWithFormat("%s", std::string(200000, 'x').c_str())->length(), 102399u);
}

TEST_F(String, prettyPrinterIndentsContainers) {
    CCArray *array = CCArray::create();
    array->addObject(CCString::create("x"));
    array->addObject(CCString::create("y"));
    EXPECT_EQ(printed(array), "\n<array>\n\t00: x\n\t01: y\n</array>");

    CCDictionary *dictionary = CCDictionary::create();
    dictionary->setObject(CCInteger::create(7), "a");
    EXPECT_EQ(printed(dictionary), "\n<dict>\n\ta: 7\n</dict>");

    // The set comes from new with one reference already, which adopt takes over without adding
    // another.
    const auto set = StrongRef<CCSet>::adopt(new CCSet());
    set->addObject(CCBool::create(true));
    dictionary->setObject(array, "b");
    dictionary->setObject(set, "c");
    dictionary->setObject(CCFloat::create(0.5f), "d");
    // A nested container starts on a new line, one tab deeper than its key. A set is followed by
    // an empty line and an array is not; the expected text holds on to that difference.
    EXPECT_EQ(printed(dictionary),
              "\n<dict>\n\ta: 7\n\tb: \n\t<array>\n\t\t00: x\n\t\t01: y\n\t</array>\n\tc: \n\t<set>\n"
              "\t\ttrue\n\t</set>\n\n\td: 0.500000\n</dict>");
}

TEST_F(String, logWritesOneLineAndCutsIt) {
    EXPECT_EQ(logged(""), "Orvel2d: \n");
    // Of the 20000 characters 16383 remain; the prefix and the line break are not counted in that
    // limit.
    EXPECT_EQ(logged(std::string(20000, 'x')), "Orvel2d: " + std::string(16383, 'x') + "\n");
}
