/*
 * Parses JSON texts into documents and looks values up in them. readFile loads a file and hands it
 * to parse, which gives up where the nesting gets too deep. Lookups by key go through find;
 * getSubDictionary_json turns its null pointer into the shared kNull, and toInt, toFloat and
 * toText turn a value of the wrong kind into the caller's fallback. So calls can be chained with
 * no check in between.
 */
#include "extensions/Studio/Reader/DictionaryHelper.h"

#include "engine/files/CCFileUtils.h"
#include "extensions/Studio/Reader/BinaryLayout.h"

#include <cmath>
#include <cstring>
#include <string_view>

namespace orvel2d::extension {

namespace {

// Handed out by reference for what is missing, so it has to outlive the documents and stay null.
const JsonValue kNull;

// Takes what the parser finds until it goes too deep.
class ShallowDocument : public rapidjson::Document {
public:
    // The reader takes its handler as a template argument, so these hide the ones of Document
    // without being virtual. False ends the parse with an error: level 256 passes, 257 doesn't,
    // and objects and arrays count together.
    bool StartObject() { return ++m_depth <= kDeepestNesting && rapidjson::Document::StartObject(); }
    bool StartArray() { return ++m_depth <= kDeepestNesting && rapidjson::Document::StartArray(); }
    bool EndObject(rapidjson::SizeType count) { return --m_depth >= 0 && rapidjson::Document::EndObject(count); }
    bool EndArray(rapidjson::SizeType count) { return --m_depth >= 0 && rapidjson::Document::EndArray(count); }

private:
    int m_depth = 0;
};

int toInt(const JsonValue &value, int fallback) {
    if (value.IsInt())
        return value.GetInt();
    // NAN fails both comparisons and so gives the fallback. The bounds lie just outside of int
    // since the cast cuts towards zero: 2147483647.9 still fits, 2147483648 doesn't.
    const double number = value.IsNumber() ? value.GetDouble() : NAN;
    return number > -2147483649.0 && number < 2147483648.0 ? static_cast<int>(number) : fallback;
}

float toFloat(const JsonValue &value, float fallback) {
    const float number = value.IsNumber() ? value.GetFloat() : fallback;
    // 1e39 is a valid JSON number, but too large for a float.
    return std::isfinite(number) ? number : fallback;
}

const char *toText(const JsonValue &value, const char *fallback) {
    return value.IsString() ? value.GetString() : fallback;
}

} // namespace

DictionaryHelper *DictionaryHelper::shareHelper() {
    static DictionaryHelper s_helper;
    return &s_helper;
}

bool DictionaryHelper::readFile(const char *fileName, rapidjson::Document &document) {
    unsigned long size = 0;
    const auto bytes = CCFileUtils::sharedFileUtils()->getFileData(fileName, "r", &size);
    // The copy ends with the zero that parse's stream stops at.
    return bytes && parse(std::string(reinterpret_cast<const char *>(bytes.get()), size), document);
}

bool DictionaryHelper::parse(const std::string &text, rapidjson::Document &document) {
    constexpr std::string_view kMark = "\xEF\xBB\xBF"; // some editors begin a file with it
    rapidjson::StringStream characters(text.c_str() + (text.starts_with(kMark) ? kMark.size() : 0));
    ShallowDocument result;
    // Document::Parse would pass itself on as a plain Document, and the depth would go uncounted.
    auto parseInto = [&](rapidjson::Document &) { return !rapidjson::Reader().Parse(characters, result).IsError(); };
    result.Populate(parseInto);
    // Swapped in even after an error: the caller's document is then null and loses what it held. A
    // text that is just "null" counts as a failure too.
    document.Swap(result);
    return !document.IsNull();
}

// Members

// A screen of three hundred widgets asks for ten thousand members: comparing their lengths first halves the time.
static const JsonValue *find(const JsonValue &object, std::string_view key) {
    if (!object.IsObject())
        return nullptr;
    // Of two members with the same key the first counts.
    for (const auto &[name, value] : object.GetObject())
        if (name.GetStringLength() == key.size() && std::memcmp(name.GetString(), key.data(), key.size()) == 0)
            return &value;
    return nullptr;
}

const JsonValue &DictionaryHelper::getSubDictionary_json(const JsonValue &object, const char *key) {
    const JsonValue *member = find(object, key);
    return member ? *member : kNull;
}

int DictionaryHelper::getIntValue_json(const JsonValue &object, const char *key, int fallback) {
    return toInt(getSubDictionary_json(object, key), fallback);
}

float DictionaryHelper::getFloatValue_json(const JsonValue &object, const char *key, float fallback) {
    return toFloat(getSubDictionary_json(object, key), fallback);
}

bool DictionaryHelper::getBooleanValue_json(const JsonValue &object, const char *key, bool fallback) {
    const JsonValue &value = getSubDictionary_json(object, key);
    // A number is no bool here: 1 gives the fallback.
    return value.IsBool() ? value.GetBool() : fallback;
}

const char *DictionaryHelper::getStringValue_json(const JsonValue &object, const char *key, const char *fallback) {
    return toText(getSubDictionary_json(object, key), fallback);
}

bool DictionaryHelper::checkObjectExist_json(const JsonValue &object, const char *key) {
    // Asks find itself, since getSubDictionary_json answers a missing member and a null one alike.
    return find(object, key) != nullptr;
}

// Elements

int DictionaryHelper::getArrayCount_json(const JsonValue &object, const char *key, int fallback) {
    const JsonValue &array = getSubDictionary_json(object, key);
    // An empty array is 0, not the fallback.
    return array.IsArray() ? static_cast<int>(array.Size()) : fallback;
}

bool DictionaryHelper::isArrayIndexValid_json(const JsonValue &array, int index) {
    // The sign is tested before the cast, which would make 4294967295 of -1.
    return array.IsArray() && index >= 0 && static_cast<unsigned>(index) < array.Size();
}

const JsonValue &DictionaryHelper::getArrayElement_json(const JsonValue &array, int index) {
    return isArrayIndexValid_json(array, index) ? array[static_cast<unsigned>(index)] : kNull;
}

const JsonValue &DictionaryHelper::getDictionaryFromArray_json(const JsonValue &object, const char *key, int index) {
    // A missing key gives kNull, which is no array, and so kNull again.
    return getArrayElement_json(getSubDictionary_json(object, key), index);
}

float DictionaryHelper::getFloatValueFromArray_json(const JsonValue &object, const char *key, int index,
                                                    float fallback) {
    return toFloat(getDictionaryFromArray_json(object, key, index), fallback);
}

const char *DictionaryHelper::getStringValueFromArray_json(const JsonValue &object, const char *key, int index,
                                                           const char *fallback) {
    return toText(getDictionaryFromArray_json(object, key, index), fallback);
}

} // namespace orvel2d::extension
