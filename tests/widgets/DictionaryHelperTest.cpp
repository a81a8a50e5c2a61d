/*
 * Checks how members are read from parsed JSON: the wanted value where the type fits, the caller's
 * default where it doesn't. Two tests read from small documents made by parsed, one member by
 * member and one by array index. The last calls the parser directly, since there a refusal is one
 * of the expected results.
 */
#include "extensions/Studio/Reader/DictionaryHelper.h"

#include <gtest/gtest.h>
#include <string>

using orvel2d::extension::JsonValue;
using Json = orvel2d::extension::DictionaryHelper;

namespace {

// A failed parse is noted with the text, but the document is still returned: a function with a
// result can't use ASSERT.
rapidjson::Document parsed(const std::string &text) {
    rapidjson::Document document;
    EXPECT_TRUE(Json::parse(text, document)) << text;
    return document;
}

} // namespace

TEST(DictionaryHelper, givesTheDefaultForWhatItCannotRead) {
    const rapidjson::Document object = parsed(R"({"none": null, "flag": true, "whole": 290, "part": -2.9, "far": 5e9,
        "text": "gate", "list": [1.5, "two", null], "twice": 1, "twice": 2})");
    // Each row holds what every getter should give for one key, with 7, true and "usual" as the
    // defaults. A fraction is cut towards zero (-2.9 gives -2), 5e9 is too large for an int and
    // gives 7, and of two members with one name the first counts.
    const struct {
        const char *key;
        int whole;
        float number;
        bool flag;
        std::string text;
        int count;
    } members[] = {{"missing", 7, 7, true, "usual", 7},   {"none", 7, 7, true, "usual", 7},
                   {"flag", 7, 7, true, "usual", 7},      {"whole", 290, 290, true, "usual", 7},
                   {"part", -2, -2.9f, true, "usual", 7}, {"far", 7, 5e9f, true, "usual", 7},
                   {"text", 7, 7, true, "gate", 7},       {"list", 7, 7, true, "usual", 3},
                   {"twice", 1, 1, true, "usual", 7}};
    for (const auto &[key, whole, number, flag, text, count] : members) {
        EXPECT_EQ(Json::getIntValue_json(object, key, 7), whole) << key;
        EXPECT_EQ(Json::getFloatValue_json(object, key, 7), number) << key;
        EXPECT_EQ(Json::getBooleanValue_json(object, key, true), flag) << key;
        EXPECT_EQ(Json::getStringValue_json(object, key, "usual"), text) << key;
        EXPECT_EQ(Json::getArrayCount_json(object, key, 7), count) << key;
        // These values have no members, so even a key that exists in the document gives the
        // default.
        for (const JsonValue *noObject : {&object["none"], &object["whole"], &object["list"]})
            EXPECT_EQ(Json::getIntValue_json(*noObject, key, 7), 7) << key;
    }
    EXPECT_TRUE(Json::checkObjectExist_json(object, "none"));
    EXPECT_FALSE(Json::checkObjectExist_json(object, "missing"));
}

TEST(DictionaryHelper, staysInsideArrays) {
    const rapidjson::Document object = parsed(R"({"list": [1.5, "two", null], "text": "gate"})");
    EXPECT_EQ(Json::getFloatValueFromArray_json(object, "list", 0, 7), 1.5f);
    EXPECT_STREQ(Json::getStringValueFromArray_json(object, "list", 1), "two");
    // Index 1 is a string and 2 is null; the others lie outside the list, up to the largest int.
    for (int index : {-1, 1, 2, 3, 2147483647})
        EXPECT_EQ(Json::getFloatValueFromArray_json(object, "list", index, 7), 7) << index;
    // A string isn't an array, so no index in it is valid and a null value comes back.
    EXPECT_TRUE(Json::getDictionaryFromArray_json(object, "text", 0).IsNull());
    EXPECT_STREQ(Json::shareHelper()->getSubDictionaryFromArray_json(object, "list", 1).GetString(), "two");
    EXPECT_FALSE(Json::isArrayIndexValid_json(object, 0));
}

TEST(DictionaryHelper, parsesWhatIsWholeAndNotTooDeep) {
    // nested(3) is "[[[]]]". The limit lies somewhere from 200 levels, which pass, to 1000, which
    // don't.
    const auto nested = [](int depth) { return std::string(depth, '[') + std::string(depth, ']'); };
    rapidjson::Document document;
    // A byte order mark and spaces at the end are accepted. The length of 4 keeps the zero byte in
    // the string; what follows it is ignored.
    for (const std::string &text :
         {std::string("{}"), std::string("\xEF\xBB\xBF{} "), std::string("{}\0?", 4), nested(200)})
        EXPECT_TRUE(Json::parse(text, document)) << text;
    // A zero byte in front leaves an empty text, and a second value after the first is refused.
    // The million brackets would exhaust the stack of a recursive parser without a limit.
    for (const std::string &text : {std::string(), std::string("\0{}", 3), std::string("{} {}"),
                                    std::string("{\"a\":}"), nested(1000), std::string(1000000, '[')})
        EXPECT_FALSE(Json::parse(text, document)) << text.substr(0, 20);
}
