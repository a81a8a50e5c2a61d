/*
 * Checks what the XML parser tells its delegator, in which order, and what it refuses. A listener
 * joins the calls into one string that looks like markup again, so a whole run can be compared at
 * once. Text goes in from memory through a helper, or from files in a temporary folder.
 */
#include "engine/files/CCSAXParser.h"

#include "tests/support/TemporaryFolder.h"
#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

// Writes down what it is told.
class Listener : public CCSAXDelegator {
public:
    std::string told;

    void startElement(void *, const char *name, const char **attributes) override {
        told += std::string("<") + name;
        // Names and values alternate, and a null in place of a name ends them.
        for (; *attributes; attributes += 2)
            told += std::string(" ") + attributes[0] + "=" + attributes[1];
        told += ">";
    }
    void endElement(void *, const char *name) override { told += std::string("</") + name + ">"; }
    // The length decides where the text ends. As pieces are joined, it does not matter into how
    // many calls a text is split.
    void textHandler(void *, const char *text, int length) override { told += std::string(text, length); }
};

std::string parsed(std::string_view text) {
    Listener listener;
    CCSAXParser parser;
    parser.setDelegator(&listener);
    // On failure the word comes ahead of what was told, so a bare "false" means that the listener
    // heard nothing.
    return parser.parse(text.data(), text.size()) ? listener.told : "false" + listener.told;
}

} // namespace

TEST(SAXParser, tellsElementsInOrder) {
    EXPECT_EQ(parsed("<?xml version='1.0'?><map width='2' name='a&amp;b'><!-- no --><layer/>1 &lt; 2</map>"),
              "<map width=2 name=a&b><layer></layer>1 < 2</map>");
}

TEST(SAXParser, refusesMalformedText) {
    const std::string whole = "<map width='2'><layer>text &#65; <![CDATA[x]]></layer></map>";
    // Each cut leaves the text incomplete, some within an entity or a CDATA section. The listener
    // must not hear even the elements that were complete before the cut.
    for (std::size_t length = 0; length < whole.size(); ++length)
        EXPECT_EQ(parsed(whole.substr(0, length)), "false") << length;
    std::string deep;
    for (int i = 0; i < 100'000; ++i)
        deep += "<a>";
    // Nesting this deep must end in a refusal and not exhaust the stack.
    EXPECT_EQ(parsed(deep), "false");
}

TEST(SAXParser, readsFiles) {
    const TemporaryFolder folder;
    Listener listener;
    CCSAXParser parser;
    parser.setDelegator(&listener);
    EXPECT_TRUE(parser.parse(folder.write("map.tmx", "<map/>").c_str()));
    EXPECT_EQ(listener.told, "<map></map>");
    EXPECT_FALSE(parser.parse(folder.write("empty.tmx", "").c_str()));
    EXPECT_FALSE(parser.parse((folder.path() + "absent.tmx").c_str()));
}
