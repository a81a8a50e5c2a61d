/*
 * Parses property lists from strings and compares them as single lines of text. list() wraps a
 * piece of content into a whole document, read() parses it, and show() flattens the result or
 * read() gives the word "malformed". Writing is checked by parsing the printed text again, so it
 * depends on the parser being right.
 */
#include "platform/PropertyList.h"

#include <gtest/gtest.h>

using platform::parsePropertyList;
using platform::printPropertyList;
using platform::PropertyValue;

namespace {

// One line for a whole value: {key: text, key: [text, text]}.
std::string show(const PropertyValue &value) {
    // A text stands without quotes, so a number and a text of the same digits look alike; the
    // parser keeps both as text. In a dictionary, keys[i] belongs to children[i], and the two
    // lists must be equally long.
    if (value.kind == PropertyValue::Kind::Text)
        return value.text;
    const bool dictionary = value.kind == PropertyValue::Kind::Dictionary;
    std::string text(1, dictionary ? '{' : '[');
    for (std::size_t i = 0; i < value.children.size(); ++i)
        text += (i ? ", " : "") + (dictionary ? value.keys[i] + ": " : "") + show(value.children[i]);
    return text + (dictionary ? '}' : ']');
}

std::string read(const std::string &xml) {
    const auto value = parsePropertyList(xml);
    return value ? show(*value) : "malformed";
}

std::string list(const std::string &content) {
    // The declaration, the comment and the line breaks around the content are there so that each
    // case also shows they are skipped.
    return "<?xml version=\"1.0\"?>\n<!-- a list --><plist version=\"1.0\">\n" + content + "\n</plist>";
}

} // namespace

TEST(PropertyList, reads) {
    // Numbers come out in one plain form: " +5 " is 5, 0x10 is 16 and 1.50 is 1.5, while true and
    // false become 1 and 0. Dates and data are left out together with their keys, so of a, b and c
    // only c remains.
    const std::pair<const char *, const char *> cases[] = {
        {"<dict><key>name</key><string>Ailsa &amp; 黄金</string></dict>", "{name: Ailsa & 黄金}"},
        {"<dict>\n <key>frame</key>\n <string> </string> </dict>", "{frame:  }"},
        {"<array><integer> +5 </integer><integer>0x10</integer><integer>-7</integer></array>", "[5, 16, -7]"},
        {"<array><real>1.50</real><real>0.1</real><true/><false/></array>", "[1.5, 0.1, 1, 0]"},
        {"<array><real>100000</real><real>-2e6</real><real>1e300</real></array>", "[100000, -2000000, 1e+300]"},
        {"<dict><key>a</key><date>2014-05-06T00:00:00Z</date><key>b</key><data>AAAA</data><key>c</key><array/></dict>",
         "{c: []}"},
        {"<dict><key>a</key><dict><key>b</key><string/></dict></dict>", "{a: {b: }}"},
        {"<string><![CDATA[<b>]]></string>", "<b>"},
    };
    for (const auto &[content, expected] : cases)
        EXPECT_EQ(read(list(content)), expected) << content;
}

TEST(PropertyList, refusesWhatIsMalformed) {
    // Among these are a second root, a key without a value, a value without a key, a key outside a
    // dictionary, a number that is none, and \xff, which no UTF-8 text contains.
    for (const char *content : {"<dict><key>a</key></dict><string/>", "<dict><string>no key</string></dict>",
                                "<dict><key>a</key><key>b</key><string/></dict>", "<array><key>a</key></array>",
                                "<integer>five</integer>", "<real/>", "<string><dict/></string>", "<colour/>",
                                "<string>&unknown;</string>", "<string>\xff</string>", "<key>a</key>"})
        EXPECT_EQ(read(list(content)), "malformed") << content;

    const std::string whole = list("<dict><key>a</key><array><string>b</string></array></dict>");
    // Each shorter piece, the empty one included, lacks the end of the closing tag and must be
    // refused.
    for (std::size_t length = 0; length < whole.size(); ++length)
        EXPECT_EQ(read(whole.substr(0, length)), "malformed") << length;

    // A parser that called itself for each level without a limit could run out of stack before it
    // saw that nothing is closed.
    std::string deep;
    for (int i = 0; i < 100000; ++i)
        deep += "<array>";
    EXPECT_EQ(read(deep), "malformed");
}

TEST(PropertyList, keepsTextsThroughWritingAndReading) {
    PropertyValue value{.kind = PropertyValue::Kind::Dictionary, .text = {}, .children = {}, .keys = {}};
    // Each text serves as key and as value. XML readers turn a plain \r\n into \n, so the carriage
    // return survives only if it is written as a character reference.
    for (const char *text : {"<a href=\"x\">&amp;</a>", "two\r\nlines\tand a tab ", "黄金骑士", ""}) {
        value.keys.emplace_back(text);
        value.children.push_back({.kind = PropertyValue::Kind::Text, .text = text, .children = {}, .keys = {}});
    }
    EXPECT_EQ(read(printPropertyList(value)), show(value));

    // What XML cannot hold doesn't spoil the rest.
    const PropertyValue cut{.kind = PropertyValue::Kind::Text,
                            .text = "a\x01"
                                    "b\xe9",
                            .children = {},
                            .keys = {}};
    // \x01 isn't allowed in XML and is dropped; the lone \xe9 isn't UTF-8 and becomes U+FFFD, the
    // three bytes at the end. The literal above is in two pieces because the b would otherwise be
    // read as part of the hex escape.
    EXPECT_EQ(read(printPropertyList(cut)), "ab\xef\xbf\xbd");
}
