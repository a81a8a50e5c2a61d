/*
 * Turns JSON text into binary layouts in memory, hands them to a StudioLoader and checks the tree
 * of nodes that comes out. Nodes give their names, values and children only together with the
 * loader that read them, so the loader has to outlive every use of its tree. Some tests compare
 * the tree with the JSON, in both the plain and the packed form; the others cut, flip or rewire
 * bytes and expect a refusal or a tree that can still be walked.
 */
#include "extensions/Studio/Reader/BinaryLayout.h"

#include "tests/support/BinaryLayoutFile.h"

#include <gtest/gtest.h>

using namespace orvel2d::extension;

namespace {

std::string binary(const char *json, bool isPacked = false) {
    rapidjson::Document document;
    document.Parse(json);
    return BinaryLayoutFile(document).bytes(isPacked);
}

// The loader is given a view of the string's bytes. Callers often pass a temporary that is gone
// after the statement, yet read the tree later, so they rely on the loader not needing those bytes
// once it returns.
bool read(StudioLoader &loader, const std::string &file) {
    return loader.ReadStudioBinBuff({reinterpret_cast<const std::uint8_t *>(file.data()), file.size()});
}

// Goes through everything, and counts it.
int walk(const StudioLoader &loader, const StudioNode &node) {
    // strlen runs through each name and value up to its terminator, so a string that points astray
    // is really touched. The leading 1 makes the result positive for any node, even one without
    // name or value.
    int count = 1 + static_cast<int>(std::strlen(node.GetName(loader)) + std::strlen(node.GetValue(loader)));
    count += node.GetType(loader) == StudioNodeType::null;
    for (const StudioNode &child : node.GetChildArray(loader))
        count += walk(loader, child);
    return count;
}

constexpr const char *kFile = R"({"yes": true, "no": false, "nothing": null, "text": "gate", "word": "null",
    "number": 2.5, "inner": {"list": [3, "four", true, {"deep": "null"}, []]}})";

} // namespace

TEST(BinaryLayout, holdsWhatTheDocumentSays) {
    for (const bool isPacked : {false, true}) {
        StudioLoader loader;
        ASSERT_TRUE(read(loader, binary(kFile, isPacked)));
        const StudioNode &root = *loader.GetRootStudioNode();
        EXPECT_EQ(root.GetType(loader), StudioNodeType::object);
        EXPECT_STREQ(root.GetName(loader), "kind 0");
        // The string "null" under "word" must come out as an empty string, while a real null has
        // the value "null"; the type tells them apart.
        const struct {
            const char *key;
            StudioNodeType type;
            const char *value;
        } members[] = {{"yes", StudioNodeType::isTrue, "1"},      {"no", StudioNodeType::isFalse, "0"},
                       {"nothing", StudioNodeType::null, "null"}, {"text", StudioNodeType::string, "gate"},
                       {"word", StudioNodeType::string, ""},      {"number", StudioNodeType::number, "2.5"},
                       {"inner", StudioNodeType::object, ""}};
        for (const auto &[key, type, value] : members) {
            const StudioNode *member = root.findChild(loader, key);
            ASSERT_TRUE(member) << key;
            EXPECT_EQ(member->GetType(loader), type) << key;
            EXPECT_STREQ(member->GetValue(loader), value) << key;
        }
        // The search covers direct members only: "list" lies one level further down, in "inner".
        EXPECT_FALSE(root.findChild(loader, "list"));

        const auto list = root.findChild(loader, "inner")->findChild(loader, "list")->GetChildArray(loader);
        ASSERT_EQ(list.size(), 5u);
        constexpr StudioNodeType kTypes[] = {StudioNodeType::number, StudioNodeType::string, StudioNodeType::isTrue,
                                             StudioNodeType::object, StudioNodeType::array};
        for (std::size_t i = 0; i < list.size(); ++i) {
            EXPECT_EQ(list[i].GetType(loader), kTypes[i]) << i;
            // The bool counts as 0 or 1. Only the object {"deep": "null"} has a child; the empty
            // array has none, like the plain values.
            EXPECT_EQ(list[i].GetChildNum(), kTypes[i] == StudioNodeType::object) << i;
        }
        EXPECT_STREQ(list[0].GetName(loader), "element");
        EXPECT_STREQ(list[1].GetValue(loader), "four");
    }
}

TEST(BinaryLayout, keepsItsFirstFile) {
    StudioLoader loader;
    // A refused file leaves no root behind, and the same loader can still take a good one
    // afterwards.
    EXPECT_FALSE(read(loader, "short"));
    EXPECT_FALSE(loader.GetRootStudioNode());
    EXPECT_TRUE(read(loader, binary(R"({"first": 1})")));
    // The second read reports success but changes nothing: the tree of the first file stays.
    EXPECT_TRUE(read(loader, binary(R"({"second": 1})")));
    EXPECT_TRUE(loader.GetRootStudioNode()->findChild(loader, "first"));
}

// Whatever a file holds, it is refused, or can be walked through to an end.
TEST(BinaryLayout, survivesEveryDamage) {
    for (const bool isPacked : {false, true}) {
        const std::string whole = binary(kFile, isPacked);
        // Every shorter beginning of the file, from no bytes to all but the last, must be refused.
        // Each gets a new loader, since one that has read a file keeps it.
        for (std::size_t length = 0; length < whole.size(); ++length) {
            StudioLoader loader;
            EXPECT_FALSE(read(loader, whole.substr(0, length))) << length;
        }
        for (std::size_t place = 64; place < whole.size(); ++place) {
            // Flips the lowest bit, the highest bit or all bits of one byte. None of the masks is
            // zero, so the byte does change: 0x41 becomes 0x40, 0xC1 or 0xBE.
            for (const char damage : {'\x01', '\x80', '\xFF'}) {
                std::string file = whole;
                file[place] = char(file[place] ^ damage);
                StudioLoader loader;
                // A damaged file may still be accepted, as when the byte belongs to a text. Then
                // the walk has to come to an end.
                if (read(loader, file))
                    EXPECT_GT(walk(loader, *loader.GetRootStudioNode()), 0);
            }
        }
    }
}

TEST(BinaryLayout, refusesWhatHasNoEnd) {
    std::string json = "0";
    // Each round wraps the value in an object with two members, which gives the root and 2 x 60
    // more nodes, numbered 0 to 120.
    for (int i = 0; i < 60; ++i)
        json = R"({"first": )" + json + R"(, "second": 0})";
    const std::string whole = binary(json.c_str());
    StudioLoader loader;
    // The untouched file must pass; otherwise the refusals below could come from its 60 levels and
    // not from the changed nodes.
    EXPECT_TRUE(read(loader, whole));

    const auto nodeArea = std::size_t(88) + *reinterpret_cast<const std::uint32_t *>(&whole[80]);
    // Overwrites byte 4 and bytes 12 to 15 of a 16-byte node, which gives it the children of
    // another; the rest of the node stays. For node 1 these are bytes 20 and 28 to 31 of the node
    // area. The source is always the untouched file.
    const auto copyChildren = [&](std::string &file, int to, int from) {
        constexpr int kNode = 16;
        std::copy_n(&whole[nodeArea + from * kNode + 4], 1, &file[nodeArea + to * kNode + 4]);
        std::copy_n(&whole[nodeArea + from * kNode + 12], 4, &file[nodeArea + to * kNode + 12]);
    };
    std::string circle = whole;
    copyChildren(circle, 1, 0); // the first member holds itself
    EXPECT_FALSE(read(*std::make_unique<StudioLoader>(), circle));

    std::string doubled = whole; // each second member is its first brother once more: 2 to the 60 values
    for (int node = 1; node < 120; node += 2)
        copyChildren(doubled, node + 1, node);
    EXPECT_FALSE(read(*std::make_unique<StudioLoader>(), doubled));

    std::string deep = "0";
    // No node is shared here, there are just 1000 levels. As 60 levels were accepted above, the
    // limit lies somewhere between.
    for (int i = 0; i < 1000; ++i)
        deep = R"({"next": )" + deep + "}";
    EXPECT_FALSE(read(*std::make_unique<StudioLoader>(), binary(deep.c_str())));
}
